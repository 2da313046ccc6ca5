using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// How likely a boss is to drop a crystal on one difficulty, and how many it can drop in total. They are counted under
/// <see cref="Key"/>, over all battles and modes.
/// </summary>
/// <param name="Level">The boss's campaign level.</param>
public sealed record CrystalRule(int Difficulty, int Level)
{
    public string Key => BossCrystals.GetKey(Difficulty, Level);

    /// <summary>Stands for the boss and the difficulty in reports and transactions.</summary>
    public string Name => string.Create(CultureInfo.InvariantCulture, $"{Difficulty}{Level}");

    /// <summary>The chance of a crystal.</summary>
    public int Percent { get; init; } = BossCrystals.GetChance(Difficulty);

    /// <summary>How many crystals the boss can drop on this difficulty, over all battles.</summary>
    public int MaxCrystals { get; init; } = int.MaxValue;

    /// <summary>
    /// In some modes, the first crystal is certain. This is the key of the saved flag that says whether the player has
    /// got it; null in other modes.
    /// </summary>
    public string? FirstCrystalKey { get; init; }

    /// <summary>
    /// Returns the rule for a level. It has no limit if the level does not belong to a boss of the campaign.
    /// </summary>
    /// <param name="level">0 in modes without levels.</param>
    public static CrystalRule ForLevel(int level, int difficulty) =>
        LevelLibrary.IsBossLevel(level)
            ? ForBoss(level / BossRecord.LevelsPerBoss, difficulty)
            : new(difficulty, level);

    /// <summary>Returns the rule for a boss of the campaign.</summary>
    public static CrystalRule ForBoss(int boss, int difficulty) =>
        new(difficulty, boss * BossRecord.LevelsPerBoss) { MaxCrystals = GetMaxCrystals(boss) };

    /// <summary>
    /// Returns the rule for the current boss of an endless run. Its crystals count as those of the lowest difficulty.
    /// They are certain if the player has reached the boss's level in the campaign, and impossible otherwise.
    /// </summary>
    public static CrystalRule ForEndlessRun()
    {
        int level = LevelManager.EndlessBossLevel;
        int boss = level / BossRecord.LevelsPerBoss;
        return new(Difficulties.Normal, level)
        {
            Percent = CampaignRecords.GetHighestOpenLevel(0) >= level ? 100 : 0,
            MaxCrystals = GetMaxCrystals(GetBossWithSameLimit(boss)),
        };
    }

    /// <summary>
    /// Returns the boss whose limit applies in endless runs. That is usually the boss itself. Only boss 18 has the
    /// limit of boss 30, and the twelve after it have that of the boss before them.
    /// </summary>
    static int GetBossWithSameLimit(int boss) =>
        boss switch
        {
            18 => 30,
            >= 19 and <= 30 => boss - 1,
            _ => boss,
        };

    static int GetMaxCrystals(int boss) =>
        boss is >= 1 and <= GameNumbers.BossCount ? GameNumbers.GetMaxCrystals(boss) : 0;
}
