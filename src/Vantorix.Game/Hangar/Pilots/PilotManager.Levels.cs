namespace Vantorix.Game;

// The experience and levels of pilots.
public partial class PilotManager
{
    /// <summary>The experience that a pilot needs from each level to the next. The level is the index.</summary>
    public static readonly int[] ExperienceToNextLevel =
    [
        0,
        30,
        40,
        50,
        60,
        70,
        80,
        100,
        120,
        140,
        160,
        180,
        200,
        220,
        250,
        280,
        310,
        350,
        390,
        450,
    ];

    public static int MaxLevel => ExperienceToNextLevel.Length;

    /// <summary>The numbers of the player's pilots.</summary>
    static IEnumerable<int> Owned => Enumerable.Range(1, GameNumbers.PilotCount).Where(IsOwned);

    public static int OwnedCount() => Owned.Count();

    /// <summary>Returns the highest level of the player's pilots, or 0 if there are none.</summary>
    public static int HighestLevel() => Owned.Select(LevelOf).DefaultIfEmpty().Max();

    public static int ExperienceOf(int pilot) => ProtectedData.Get(SaveKeys.PilotExperience + pilot);

    /// <summary>Returns the total experience with which a pilot reaches the level.</summary>
    public static int ExperienceForLevel(int level) => ExperienceToNextLevel.Take(level).Sum();

    public static int LevelOf(int pilot)
    {
        int level = MaxLevel;
        while (level > 1 && ExperienceOf(pilot) < ExperienceForLevel(level))
            level--;
        return level;
    }

    /// <summary>Returns the experience gained since the start of the current level.</summary>
    public static int ExperienceInLevel(int pilot) => ExperienceOf(pilot) - ExperienceForLevel(LevelOf(pilot));

    public static bool IsAtMaxLevel(int pilot) => LevelOf(pilot) == MaxLevel;

    /// <summary>Returns the progress towards the next level, from 0 to 1.</summary>
    public static float LevelProgressOf(int pilot) =>
        IsAtMaxLevel(pilot) ? 1 : (float)ExperienceInLevel(pilot) / ExperienceToNextLevel[LevelOf(pilot)];

    /// <summary>Returns the progress as "12/40", or a text that the pilot is at the highest level.</summary>
    public static string LevelProgressText(int pilot) =>
        IsAtMaxLevel(pilot)
            ? Localize("pilot_max")
            : $"{ExperienceInLevel(pilot)}/{ExperienceToNextLevel[LevelOf(pilot)]}";

    public static void AddExperience(int pilot, int amount, string? bindingToken)
    {
        int levelBefore = LevelOf(pilot);
        ProtectedData.Set(SaveKeys.PilotExperience + pilot, ExperienceOf(pilot).AddSaturated(amount));
        if (LevelOf(pilot) > levelBefore && ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogPilotEarned(pilot, LevelOf(pilot), PilotSource.Upgrade, bindingToken);
    }
}
