/*
 * Translates a card's reward id into the save key of its kind and the level it stands for, using
 * one fixed table. Find only looks the id up: it neither reads nor writes the save, so storing the
 * level is left to the caller. The keys are the ones under which AwardGranter.GrantCard stores
 * levels 1 to 4. Null is the normal answer for a reward that is not in the table, so a new card id
 * without a row here is treated like any reward that is no card.
 */
namespace Vantorix.Game;

/// <summary>
/// The talent cards that can be rewards. Bronze cards grant level 1 of their kind, silver cards level 2, gold cards
/// level 3 and platinum cards level 4.
/// </summary>
static class CardRewards
{
    /// <summary>
    /// Not every kind has all four levels: CardSuperTime, for example, has rows only for 3 and 4.
    /// Two ids may share a result, as PlatinumPowerCard and PowerCard4 do, so an id cannot be
    /// derived from key and level. Rows are set through the indexer, so a repeated id would
    /// silently replace the earlier row instead of throwing.
    /// </summary>
    static readonly Dictionary<RewardType, (string Key, int Level)> Cards = new()
    {
        [RewardType.BronzeShieldTimeCard] = (SaveKeys.CardShieldTime, 1),
        [RewardType.GoldShieldTimeCard] = (SaveKeys.CardShieldTime, 3),
        [RewardType.PlatinumShieldTimeCard] = (SaveKeys.CardShieldTime, 4),
        [RewardType.GoldSuperTimeCard] = (SaveKeys.CardSuperTime, 3),
        [RewardType.PlatinumSuperTimeCard] = (SaveKeys.CardSuperTime, 4),
        [RewardType.BronzeDamageCard] = (SaveKeys.CardDamage, 1),
        [RewardType.GoldDamageCard] = (SaveKeys.CardDamage, 3),
        [RewardType.PlatinumDamageCard] = (SaveKeys.CardDamage, 4),
        [RewardType.BronzePowerCard] = (SaveKeys.CardPower, 1),
        [RewardType.GoldPowerCard] = (SaveKeys.CardPower, 3),
        [RewardType.PlatinumPowerCard] = (SaveKeys.CardPower, 4),
        [RewardType.PowerCard4] = (SaveKeys.CardPower, 4),
        [RewardType.BronzeSlowBulletsCard] = (SaveKeys.CardSlowBullet, 1),
        [RewardType.SilverSlowBulletsCard] = (SaveKeys.CardSlowBullet, 2),
        [RewardType.GoldSlowBulletsCard] = (SaveKeys.CardSlowBullet, 3),
        [RewardType.PlatinumSlowBulletsCard] = (SaveKeys.CardSlowBullet, 4),
        [RewardType.BronzeSlowEnemiesCard] = (SaveKeys.CardSlowEnemy, 1),
        [RewardType.SilverSlowEnemiesCard] = (SaveKeys.CardSlowEnemy, 2),
        [RewardType.GoldSlowEnemiesCard] = (SaveKeys.CardSlowEnemy, 3),
        [RewardType.PlatinumSlowEnemiesCard] = (SaveKeys.CardSlowEnemy, 4),
        [RewardType.SilverBombDamageCard] = (SaveKeys.CardBombDamage, 2),
        [RewardType.GoldBombDamageCard] = (SaveKeys.CardBombDamage, 3),
        [RewardType.PlatinumBombDamageCard] = (SaveKeys.CardBombDamage, 4),
        [RewardType.BronzeDroneTimeCard] = (SaveKeys.CardDroneTime, 1),
        [RewardType.SilverDroneTimeCard] = (SaveKeys.CardDroneTime, 2),
        [RewardType.BronzeQuestItemCard] = (SaveKeys.CardQuestDrop, 1),
        [RewardType.PlatinumLuckyShipCard] = (SaveKeys.CardLuckyShip, 4),
        [RewardType.SilverDroneDamageCard] = (SaveKeys.CardDroneDamage, 2),
        [RewardType.PlatinumDroneDamageCard] = (SaveKeys.CardDroneDamage, 4),
        [RewardType.GoldEvolveTimeCard] = (SaveKeys.CardEvolveTime, 3),
        [RewardType.PlatinumEvolveTimeCard] = (SaveKeys.CardEvolveTime, 4),
    };

    /// <summary>
    /// Returns the key under which the level of such cards is stored, and the level that this one grants. Null for
    /// other rewards.
    /// </summary>
    public static (string Key, int Level)? Find(RewardType id) =>
        Cards.TryGetValue(id, out (string, int) card) ? card : null;
}
