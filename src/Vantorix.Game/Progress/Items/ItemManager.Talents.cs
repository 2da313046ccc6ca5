namespace Vantorix.Game;

// Talents, and the cards that grant talent levels.
public partial class ItemManager
{
    public const int MaxTalentLevel = 12;

    static readonly (string Card, TalentID Talent, int LevelsPerCardLevel, int MaxLevel)[] TalentCards =
    [
        (SaveKeys.CARD_SUPER_TIME, TalentID.SUPER_TIME, 3, MaxTalentLevel),
        (SaveKeys.CARD_SHIELD_TIME, TalentID.SHIELD_TIME, 3, MaxTalentLevel),
        (SaveKeys.CARD_BOMB_DAME, TalentID.BOMB_DAMAGE, 3, MaxTalentLevel),
        (SaveKeys.CARD_DAMAGE, TalentID.DAMAGE, 3, MaxTalentLevel),
        (SaveKeys.CARD_SLOW_ENEMY, TalentID.SLOW_ENEMY, 3, MaxTalentLevel),
        (SaveKeys.CARD_SLOW_BULLET, TalentID.SLOW_BULLET, 3, MaxTalentLevel),
        (SaveKeys.CARD_QUEST_DROP, TalentID.QUEST_ITEM, 3, MaxTalentLevel),
        (SaveKeys.CARD_LUCKY_SHIP, TalentID.LUCKY_SHIP, 3, MaxTalentLevel),
        (SaveKeys.CARD_DRONE_TIME, TalentID.DRONE_TIME, 3, MaxTalentLevel),
        (SaveKeys.CARD_DRONE_DAMAGE, TalentID.DRONE_DAMAGE, 3, MaxTalentLevel),
        (SaveKeys.CARD_EVOLVE_TIME, TalentID.EVOLVE_TIME, 3, MaxTalentLevel),
        (SaveKeys.CARD_POWER, TalentID.POWER_UP, 1, 4),
    ];

    /// <summary>
    /// Returns the level of the card, or the card level that its talent corresponds to if that is higher.
    /// </summary>
    public static int LevelOfCard(string card)
    {
        (_, TalentID talent, int levelsEach, _) = Array.Find(TalentCards, row => row.Card == card);
        return Math.Max(GetEncoded(card), GetTalentLevel(talent) / levelsEach);
    }

    /// <summary>Returns the card's talent, and the talent level that a card of this level grants.</summary>
    public static (TalentID Talent, int Level) TalentOfCard(string card, int level)
    {
        (_, TalentID talent, int levelsEach, int maxLevel) = Array.Find(TalentCards, row => row.Card == card);
        return (talent, Math.Min(levelsEach * level, maxLevel));
    }

    /// <summary>Returns the trained level, or the level granted by a card if that is higher.</summary>
    public static int GetTalentLevel(TalentID talent) => Math.Max(TrainedLevelOf(talent), LevelFromCard(talent));

    static int TrainedLevelOf(TalentID talent) => GetEncoded(SaveKeys.TALENT_LEVEL + talent);

    static int LevelFromCard(TalentID talent)
    {
        foreach ((string card, TalentID cardTalent, int levelsEach, int maxLevel) in TalentCards)
        {
            if (cardTalent == talent)
                return Math.Min(levelsEach * GetEncoded(card), maxLevel);
        }
        return 0;
    }

    static int MaxLevelOf(TalentID talent) =>
        talent == TalentID.POWER_UP ? GameNumbers.VALUE_TALENT_POWER_UP.Length : MaxTalentLevel;

    public static void SetTalentLevel(TalentID talent, int level, TalentSource source, string? bindingToken) =>
        StoreTalentLevel(talent, Math.Min(MaxLevelOf(talent), level), source, bindingToken);

    public static void AddTalentLevel(TalentID talent, TalentSource source, string? bindingToken) =>
        SetTalentLevel(talent, GetTalentLevel(talent) + 1, source, bindingToken);

    static void StoreTalentLevel(TalentID talent, int level, TalentSource source, string? bindingToken)
    {
        SetEncoded(SaveKeys.TALENT_LEVEL + talent, level);
        Report("", log => log.OnObtainTalent(talent, level, source, bindingToken));
    }

    /// <summary>
    /// Returns the sum of all trained levels, without the power-up talent. Levels that come only from a card do not
    /// count, so that a gift neither raises the price of training nor uses up its limit.
    /// </summary>
    public static int GetTalentUpgraded() =>
        Enumerable.Range(0, GameNumbers.MAX_TALENT - 1).Sum(static talent => TrainedLevelOf((TalentID)talent));

    /// <summary>
    /// Returns the price of the next level, which depends on the sum of trained levels. Beyond the end of the table,
    /// its last price applies.
    /// </summary>
    public static int GetTalentUpgradeCost()
    {
        List<LevelUserEXP> table = UserEXPManager.Table;
        return table.Count == 0 ? 0 : table[Math.Min(GetTalentUpgraded() + 1, table.Count - 1)].cost;
    }

    public static void ConvertCardToTalent(bool convertNow)
    {
        if (GetStored("CTLNEW") == 1 && !convertNow)
            return;
        foreach ((_, TalentID talent, _, _) in TalentCards)
        {
            if (TrainedLevelOf(talent) < LevelFromCard(talent))
                StoreTalentLevel(talent, LevelFromCard(talent), TalentSource.Convert, SystemToken);
        }
        SetStored("CTLNEW", 1);
    }
}
