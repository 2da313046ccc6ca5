/*
 * Answers yes-or-no questions about the battle as it stands at the moment of the call. IsMet picks
 * the condition's value for the item's rarity, then a switch on the condition id compares it with
 * the wave, ship, weapon or enemies. No result is kept, and chance conditions roll anew, so
 * repeated calls can differ.
 */
namespace Vantorix.Game;

/// <summary>
/// Tests the conditions of expert items. Events (On…) always count as met, because they are checked when they occur.
/// </summary>
static class ExpertConditions
{
    static PlayerController Controller => PlayerController.Instance;

    static int Wave => LevelManager.CurrentOrNextWave;

    /// <summary>
    /// Counts from 1 when Level is 0. With a value of 3, PowerLessThan holds for levels 0 and 1,
    /// PowerGreaterThan from level 2 up.
    /// </summary>
    static int WeaponPower => Controller.Power.Level + 1;

    /// <summary>
    /// With a ChanceFactor of 1, 25 percent gives a threshold of 0.25.
    /// </summary>
    static bool RollChance(float percent) => GameRandom.Fraction <= percent * 0.01f * ExpertItemCatalog.ChanceFactor;

    /// <summary>
    /// Returns whether the battle has what the item needs: two items need a pilot squad, and one needs a drone that the
    /// player owns.
    /// </summary>
    public static bool MeetsRequirements(ExpertItemId item) =>
        item switch
        {
            ExpertItemId.Bomberman or ExpertItemId.ChampionSquad => BattleScreen.Instance is { ActivePilotSquad: > 0 },
            ExpertItemId.DroneRadar => Enumerable.Range(1, GameNumbers.DroneCount).Any(Drones.IsOwned),
            _ => true,
        };

    public static bool IsMet(ExpertItemConditionInfo condition, ExpertItem item)
    {
        float value = condition.Values.GetForRarity((int)item.Rarity);
        // A wave equal to the value meets neither wave comparison. ChancePerWave multiplies the
        // value by the wave, capped at MaxChanceWave: value 2 in wave 7 with a cap of 5 rolls 10
        // percent. That case needs an item whose Info is not null.
        return condition.Id switch
        {
            ExpertItemConditionId.WaveLessThan => Wave < value,
            ExpertItemConditionId.WaveGreaterThan => Wave > value,
            ExpertItemConditionId.PowerLessThan => WeaponPower < value,
            ExpertItemConditionId.PowerGreaterThan => WeaponPower >= value,
            ExpertItemConditionId.PowerIsMax => Controller.Power.IsAtCap,
            ExpertItemConditionId.Chance => RollChance(value),
            ExpertItemConditionId.ChancePerWave => RollChance(value * Math.Clamp(Wave, 0, item.Info!.MaxChanceWave)),
            ExpertItemConditionId.DeathsAtLeast => Controller.Ship.DeathCount >= value,
            ExpertItemConditionId.UsingShip => condition.Ships.Contains(Controller.CurrentShip),
            ExpertItemConditionId.NotUsingShip => !condition.Ships.Contains(Controller.CurrentShip),
            ExpertItemConditionId.HasLaserWeapon => Controller.Weapons.Current.HasLaser,
            ExpertItemConditionId.HasNoLaser => !Controller.Weapons.Current.HasLaser,
            ExpertItemConditionId.HasHomingWeapon => Controller.Weapons.Current.HasHomingShots,
            ExpertItemConditionId.HasNoHoming => !Controller.Weapons.Current.HasHomingShots,
            ExpertItemConditionId.WavesWithoutShip => BattleManager.Instance.ExpertItems.WavesWithoutShip >= value,
            ExpertItemConditionId.BossAlive => Battlefield.Enemies.Exists(static enemy => enemy.IsBossOrPart),
            ExpertItemConditionId.IsShipDropAllowed => !MatchRecords.IsRandomShipMatch(),
            _ => true,
        };
    }
}
