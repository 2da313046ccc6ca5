namespace Vantorix.Game;

/// <summary>
/// The levels of the player's talents. They are trained for gold, one level at a time. A card can grant some of them at
/// once; then the higher level counts.
/// </summary>
public static class TalentLevels
{
    public const int MaxLevel = 12;

    /// <summary>The twelve talents that are trained. The power-up talent is bought instead.</summary>
    public static readonly TalentId[] Trained =
    [
        .. Enum.GetValues<TalentId>().Where(static talent => talent != TalentId.PowerUp),
    ];

    /// <summary>A card that grants some levels of its talent with each of its own levels.</summary>
    readonly record struct TalentCard(
        string Key,
        TalentId Talent,
        int LevelsPerCardLevel = 3,
        int LastTalentLevel = MaxLevel
    )
    {
        public int GetTalentLevel(int cardLevel) => Math.Min(LevelsPerCardLevel * cardLevel, LastTalentLevel);
    }

    static readonly TalentCard[] Cards =
    [
        new(SaveKeys.CardSuperTime, TalentId.SuperTime),
        new(SaveKeys.CardShieldTime, TalentId.ShieldTime),
        new(SaveKeys.CardBombDamage, TalentId.BombDamage),
        new(SaveKeys.CardDamage, TalentId.Damage),
        new(SaveKeys.CardSlowEnemy, TalentId.SlowEnemies),
        new(SaveKeys.CardSlowBullet, TalentId.SlowBullets),
        new(SaveKeys.CardQuestDrop, TalentId.QuestItem),
        new(SaveKeys.CardLuckyShip, TalentId.LuckyShip),
        new(SaveKeys.CardDroneTime, TalentId.DroneTime),
        new(SaveKeys.CardDroneDamage, TalentId.DroneDamage),
        new(SaveKeys.CardEvolveTime, TalentId.EvolveTime),
        new(SaveKeys.CardPower, TalentId.PowerUp, LevelsPerCardLevel: 1, LastTalentLevel: 4),
    ];

    /// <summary>
    /// Returns the level of the card, or the card level that its talent corresponds to if that is higher.
    /// </summary>
    public static int GetCardLevel(string key)
    {
        TalentCard card = Array.Find(Cards, row => row.Key == key);
        return Math.Max(PlayerValues.GetProtected(key), Get(card.Talent) / card.LevelsPerCardLevel);
    }

    /// <summary>Returns the card's talent, and the talent level that a card of this level grants.</summary>
    public static (TalentId Talent, int Level) GetCardTalent(string key, int level)
    {
        TalentCard card = Array.Find(Cards, row => row.Key == key);
        return (card.Talent, card.GetTalentLevel(level));
    }

    /// <summary>Returns the trained level, or the level granted by a card if that is higher.</summary>
    public static int Get(TalentId talent) => Math.Max(GetTrainedLevel(talent), GetLevelFromCard(talent));

    static int GetTrainedLevel(TalentId talent) =>
        PlayerValues.GetProtected(SaveKeys.TalentLevel + StoredNames.Get(talent));

    static int GetLevelFromCard(TalentId talent)
    {
        foreach (TalentCard card in Cards)
        {
            if (card.Talent == talent)
                return card.GetTalentLevel(PlayerValues.GetProtected(card.Key));
        }
        return 0;
    }

    /// <summary>Sets the trained level, but not above the talent's highest one.</summary>
    public static void Set(TalentId talent, int level, TalentSource source, string? bindingToken)
    {
        int newLevel = Math.Min(Talent.Of(talent).MaxLevel, level);
        PlayerValues.SetProtected(SaveKeys.TalentLevel + StoredNames.Get(talent), newLevel);
        ProfileChangeLog.Report(errorPrefix: "", log => log.LogTalentEarned(talent, newLevel, source, bindingToken));
    }

    public static void Raise(TalentId talent, TalentSource source, string? bindingToken) =>
        Set(talent, Get(talent) + 1, source, bindingToken);

    /// <summary>
    /// Returns the sum of all trained levels, without the power-up talent. Levels that come only from a card do not
    /// count, so that a gift neither raises the price of training nor uses up its limit.
    /// </summary>
    public static int CountTrainedLevels() => Trained.Sum(GetTrainedLevel);

    /// <summary>
    /// Returns the price of the next level, which depends on the sum of trained levels. The prices are in the table of
    /// pilot levels: the first trained level costs as much as pilot level 2, the second as much as level 3, and so on.
    /// Beyond the end of the table, its last price applies.
    /// </summary>
    public static int GetTrainingGold()
    {
        List<PilotLevel> table = PilotLevelTable.CurrentLevels;
        if (table.Count == 0)
            return 0;
        int nextLevel = CountTrainedLevels() + 1;
        return table[Math.Min(nextLevel, table.Count - 1)].Cost;
    }

    /// <summary>Raises the talents to the levels that the player's cards grant.</summary>
    public static void ConvertCardsToTalents()
    {
        foreach (TalentCard card in Cards)
        {
            TalentId talent = card.Talent;
            if (GetTrainedLevel(talent) < GetLevelFromCard(talent))
                Set(talent, GetLevelFromCard(talent), TalentSource.Convert, BindingTokens.Missing);
        }
        // Part of the save record. It says that the cards have been converted.
        PlayerValues.SetPlain("CTLNEW", 1);
    }
}
