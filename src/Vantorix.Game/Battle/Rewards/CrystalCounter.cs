using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Counts the crystals that one boss has dropped on one difficulty, and says when it drops another. All modes share the
/// counters.
/// </summary>
/// <param name="Level">The boss's campaign level.</param>
public sealed record CrystalCounter(int Difficulty, int Level)
{
    public string Key => BossCrystals.GetKey(Difficulty, Level);

    /// <summary>Names the counter in reports and transactions.</summary>
    public string Name => string.Create(CultureInfo.InvariantCulture, $"{Difficulty}{Level}");

    /// <summary>The chance of a crystal.</summary>
    public int Percent { get; init; } = BossCrystals.GetChance(Difficulty);

    /// <summary>How many crystals the boss can drop on this difficulty, over all battles.</summary>
    public int MaxCrystals { get; init; } = int.MaxValue;

    /// <summary>A saved flag. The first boss that finds it unset drops a crystal for certain.</summary>
    public string? FirstCrystalKey { get; init; }

    /// <summary>
    /// Returns the counter for a level. It has no limit if the level does not belong to a boss of the campaign.
    /// </summary>
    /// <param name="level">0 in modes without levels.</param>
    public static CrystalCounter ForLevel(int level, int difficulty) =>
        LevelLibrary.IsBossLevel(level)
            ? ForBoss(level / BossRecord.LevelsPerBoss, difficulty)
            : new(difficulty, level);

    /// <summary>Returns the counter for a boss of the campaign.</summary>
    public static CrystalCounter ForBoss(int boss, int difficulty) =>
        new(difficulty, boss * BossRecord.LevelsPerBoss) { MaxCrystals = GetMaxCrystals(boss) };

    /// <summary>
    /// Returns the counter for the current boss of an endless run, which is the one for the first difficulty. Such a
    /// boss always drops a crystal once the player has reached its level in the campaign.
    /// </summary>
    public static CrystalCounter ForEndlessRun()
    {
        int level = LevelManager.EndlessBossLevel;
        return new(Difficulties.Normal, level)
        {
            Percent = CampaignRecords.GetHighestOpenLevel(0) >= level ? 100 : 0,
            MaxCrystals = GetMaxCrystals(GetPlaceInCampaign(level)),
        };
    }

    /// <summary>
    /// Returns the campaign position of an endless run's boss. Some of these bosses have another place in the campaign.
    /// </summary>
    static int GetPlaceInCampaign(int bossLevel) =>
        bossLevel switch
        {
            >= 72 and <= 75 => 30,
            >= 76 and <= 123 => bossLevel / 4 - 1,
            _ => bossLevel / 4,
        };

    static int GetMaxCrystals(int boss) =>
        boss is >= 1 and <= GameNumbers.BossCount ? GameNumbers.GetMaxCrystals(boss) : 0;
}
