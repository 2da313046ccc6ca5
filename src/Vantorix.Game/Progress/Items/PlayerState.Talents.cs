namespace Vantorix.Game;

// Talents, and the cards that grant talent levels.
public partial class PlayerState
{
    public const int MaxTalentLevel = 12;

    static readonly (string Card, TalentId Talent, int LevelsPerCardLevel, int MaxLevel)[] TalentsByCard =
    [
        (SaveKeys.CardSuperTime, TalentId.SUPER_TIME, 3, MaxTalentLevel),
        (SaveKeys.CardShieldTime, TalentId.SHIELD_TIME, 3, MaxTalentLevel),
        (SaveKeys.CardBombDamage, TalentId.BOMB_DAMAGE, 3, MaxTalentLevel),
        (SaveKeys.CardDamage, TalentId.DAMAGE, 3, MaxTalentLevel),
        (SaveKeys.CardSlowEnemy, TalentId.SLOW_ENEMY, 3, MaxTalentLevel),
        (SaveKeys.CardSlowBullet, TalentId.SLOW_BULLET, 3, MaxTalentLevel),
        (SaveKeys.CardQuestDrop, TalentId.QUEST_ITEM, 3, MaxTalentLevel),
        (SaveKeys.CardLuckyShip, TalentId.LUCKY_SHIP, 3, MaxTalentLevel),
        (SaveKeys.CardDroneTime, TalentId.DRONE_TIME, 3, MaxTalentLevel),
        (SaveKeys.CardDroneDamage, TalentId.DRONE_DAMAGE, 3, MaxTalentLevel),
        (SaveKeys.CardEvolveTime, TalentId.EVOLVE_TIME, 3, MaxTalentLevel),
        (SaveKeys.CardPower, TalentId.POWER_UP, 1, 4),
    ];

    /// <summary>
    /// Returns the level of the card, or the card level that its talent corresponds to if that is higher.
    /// </summary>
    public static int LevelOfCard(string card)
    {
        (_, TalentId talent, int levelsEach, _) = Array.Find(TalentsByCard, row => row.Card == card);
        return Math.Max(GetProtected(card), GetTalentLevel(talent) / levelsEach);
    }

    /// <summary>Returns the card's talent, and the talent level that a card of this level grants.</summary>
    public static (TalentId Talent, int Level) TalentOfCard(string card, int level)
    {
        (_, TalentId talent, int levelsEach, int maxLevel) = Array.Find(TalentsByCard, row => row.Card == card);
        return (talent, Math.Min(levelsEach * level, maxLevel));
    }

    /// <summary>Returns the trained level, or the level granted by a card if that is higher.</summary>
    public static int GetTalentLevel(TalentId talent) => Math.Max(TrainedLevelOf(talent), LevelFromCard(talent));

    static int TrainedLevelOf(TalentId talent) => GetProtected(SaveKeys.TalentLevel + talent);

    static int LevelFromCard(TalentId talent)
    {
        foreach ((string card, TalentId cardTalent, int levelsEach, int maxLevel) in TalentsByCard)
        {
            if (cardTalent == talent)
                return Math.Min(levelsEach * GetProtected(card), maxLevel);
        }
        return 0;
    }

    static int MaxLevelOf(TalentId talent) =>
        talent == TalentId.POWER_UP ? GameNumbers.PowerUpTalentValues.Length : MaxTalentLevel;

    public static void SetTalentLevel(TalentId talent, int level, TalentSource source, string? bindingToken) =>
        StoreTalentLevel(talent, Math.Min(MaxLevelOf(talent), level), source, bindingToken);

    public static void RaiseTalentLevel(TalentId talent, TalentSource source, string? bindingToken) =>
        SetTalentLevel(talent, GetTalentLevel(talent) + 1, source, bindingToken);

    static void StoreTalentLevel(TalentId talent, int level, TalentSource source, string? bindingToken)
    {
        SetProtected(SaveKeys.TalentLevel + talent, level);
        ReportToProfileLog("", log => log.LogTalentEarned(talent, level, source, bindingToken));
    }

    /// <summary>
    /// Returns the sum of all trained levels, without the power-up talent. Levels that come only from a card do not
    /// count, so that a gift neither raises the price of training nor uses up its limit.
    /// </summary>
    public static int CountTrainedTalentLevels() =>
        Enumerable.Range(0, GameNumbers.TalentCount - 1).Sum(static talent => TrainedLevelOf((TalentId)talent));

    /// <summary>
    /// Returns the price of the next level, which depends on the sum of trained levels. Beyond the end of the table,
    /// its last price applies.
    /// </summary>
    public static int GetTalentTrainingGold()
    {
        List<PilotLevel> table = PilotLevelTable.CurrentLevels;
        return table.Count == 0 ? 0 : table[Math.Min(CountTrainedTalentLevels() + 1, table.Count - 1)].Cost;
    }

    public static void ConvertCardsToTalents(bool convertNow)
    {
        if (GetStored("CTLNEW") == 1 && !convertNow)
            return;
        foreach ((_, TalentId talent, _, _) in TalentsByCard)
        {
            if (TrainedLevelOf(talent) < LevelFromCard(talent))
                StoreTalentLevel(talent, LevelFromCard(talent), TalentSource.Convert, SystemToken);
        }
        SetStored("CTLNEW", 1);
    }
}
