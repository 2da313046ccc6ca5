namespace Vantorix.Game;

/// <summary>
/// The levels of hell, which are played in order. Every battle pays gold for the maps passed, and the first win of a
/// level also pays stones and a crystal.
/// </summary>
public static class HellLevels
{
    public const int FirstLevel = 70;
    public const int Levels = 10;
    internal const string File = "Levels/Hell";
    const string ClearedKey = "HellLevel";
    const int GoldPerMap = 200;
    const int Stones = 2;
    const int StrengthStep = 5;

    /// <summary>
    /// The maps of each level, by their headings in the file. Consecutive levels have no map in common.
    /// </summary>
    static readonly string[][] Maps =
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
    public static int Level { get; private set; } = 1;

    public static int Cleared => MGEncryptedData.GetInt(ClearedKey);

    /// <summary>Returns the campaign level whose enemies are equally strong.</summary>
    public static int EquivalentCampaignLevel(int level) => FirstLevel + StrengthStep * (level - 1);

    /// <summary>Returns the waves of a map as lines of the file.</summary>
    internal static string[] WavesOf(int level, int map) => WaveFileReader.Read(File)[Maps[level - 1][map - 1]];

    /// <summary>Opens the loadout for the next level, or for the last one again if all were won.</summary>
    public static void OpenNextLevel() => UILoadout.Instance.Show(new HellBattle(Math.Min(Cleared + 1, Levels)));

    public static void Choose(int level) => Level = level;

    /// <summary>Gold collected in the bonus map.</summary>
    public static int BonusGold { get; set; }

    static int GoldOf(int maps) => EndGameGoldManager.WithPilots(GoldPerMap * maps);

    /// <summary>Returns the rewards for the next win of a level.</summary>
    internal static IEnumerable<PossibleReward> NextRewards(int level)
    {
        yield return new(new(TypeRewardAll.GOLD, GoldOf(HellMode.Maps)));
        if (level != Cleared + 1)
            yield break;
        yield return new(new(StoneOf(level), Stones));
        yield return new(new(TypeRewardAll.CRYSTAL, 1));
    }

    static TypeRewardAll StoneOf(int level) => TypeRewardAll.EVOLVE_STONE_1 + level - 1;

    /// <summary>
    /// Grants the rewards. Returns the gold for the result; everything else appears among the items found in the
    /// battle.
    /// </summary>
    public static int Pay(bool isWon, int passedMaps)
    {
        int gold = GoldOf(passedMaps) + BonusGold;
        BonusGold = 0;
        Wallet.UpdateGold(gold, CollectGold.BossReward);
        if (!isWon || Level != Cleared + 1)
            return gold;
        TypeRewardAll stone = StoneOf(Level);
        new RewardList()
            .Grant(stone, Stones, TransactionSource.SpecialMode)
            .Grant(TypeRewardAll.CRYSTAL, 1, TransactionSource.SpecialMode);
        MGEncryptedData.SetInt(ClearedKey, Level);
        MGEncryptedData.Save(false);
        UIGameplay.instance?.foundInBattle.AddRange([.. Enumerable.Repeat(stone, Stones), TypeRewardAll.CRYSTAL]);
        return gold;
    }
}
