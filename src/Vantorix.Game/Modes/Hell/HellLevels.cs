namespace Vantorix.Game;

/// <summary>
/// The levels of hell, which are played in order. Every battle pays gold for the maps passed, and the first win of a
/// level also pays stones and a crystal.
/// </summary>
public static class HellLevels
{
    public const int FirstCampaignLevel = 70;
    public const int LevelCount = 10;
    internal const string WaveFile = "Levels/Hell";
    const string ClearedKey = "HellLevel";
    const int GoldPerMap = 200;
    const int StonesPerFirstWin = 2;
    const int CampaignLevelsPerLevel = 5;

    /// <summary>
    /// The maps of each level, by their headings in the file. Consecutive levels have no map in common.
    /// </summary>
    static readonly string[][] MapNamesByLevel =
    [
        ["Embers", "Chains", "Battery"],
        ["Ashfall", "Throne", "Pit"],
        ["Furnace", "Embers", "Forge"],
        ["Gauntlet", "Swarm", "Graves"],
        ["Throne", "Chains", "Arena"],
        ["Embers", "Furnace", "Brood"],
        ["Ashfall", "Gauntlet", "Avalanche"],
        ["Chains", "Throne", "Court"],
        ["Swarm", "Furnace", "Lantern"],
        ["Throne", "Gauntlet", "Abyss"],
    ];

    /// <summary>The level that is being played, from 1.</summary>
    public static int CurrentLevel { get; set; } = 1;

    /// <summary>Gold collected in the bonus map.</summary>
    public static int BonusGold { get; set; }

    public static int ClearedLevels => SaveData.GetInt(ClearedKey);

    /// <summary>Returns the campaign level whose enemies are equally strong.</summary>
    public static int GetEquivalentCampaignLevel(int level) =>
        FirstCampaignLevel + CampaignLevelsPerLevel * (level - 1);

    /// <summary>Returns the waves of a map as lines of the file.</summary>
    internal static string[] GetWaves(int level, int map) =>
        WaveFileReader.Read(WaveFile)[MapNamesByLevel[level - 1][map - 1]];

    /// <summary>Opens the loadout for the next level, or for the last one again if all were won.</summary>
    public static void OpenNextLevel() =>
        LoadoutPopup.Instance.Show(new HellBattle(Math.Min(ClearedLevels + 1, LevelCount)));

    /// <summary>Whether the next win of a level is the first one, which pays more than gold.</summary>
    static bool IsNewestLevel(int level) => level == ClearedLevels + 1;

    /// <summary>Returns the rewards for the next win of a level.</summary>
    internal static IEnumerable<PossibleReward> GetNextRewards(int level)
    {
        yield return new(new(RewardType.Gold, CalculateGold(HellMode.MapCount)));
        if (!IsNewestLevel(level))
            yield break;
        yield return new(new(GetStone(level), StonesPerFirstWin));
        yield return new(new(RewardType.Crystal, 1));
    }

    /// <summary>
    /// Grants the rewards. Returns the gold for the result; everything else appears among the items found in the
    /// battle.
    /// </summary>
    public static int GrantRewards(bool isWon, int passedMaps)
    {
        int gold = CalculateGold(passedMaps) + BonusGold;
        BonusGold = 0;
        Wallet.EarnGold(gold, GoldSource.BossReward);
        if (!isWon || !IsNewestLevel(CurrentLevel))
            return gold;
        RewardType stone = GetStone(CurrentLevel);
        new RewardList()
            .Grant(stone, StonesPerFirstWin, TransactionSource.SpecialMode)
            .Grant(RewardType.Crystal, 1, TransactionSource.SpecialMode);
        SaveData.SetInt(ClearedKey, CurrentLevel);
        SaveData.Save();
        BattleScreen.Instance?.FoundRewards.AddRange([
            .. Enumerable.Repeat(stone, StonesPerFirstWin),
            RewardType.Crystal,
        ]);
        return gold;
    }

    static int CalculateGold(int maps) => BattleGold.AddPilotBonus(GoldPerMap * maps);

    static RewardType GetStone(int level) => StoneStock.GetReward(level);
}
