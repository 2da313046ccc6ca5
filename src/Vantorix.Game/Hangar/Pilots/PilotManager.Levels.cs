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

    public static int CountOwned() => Owned.Count();

    /// <summary>Returns the highest level of the player's pilots, or 0 if there are none.</summary>
    public static int GetHighestLevel() => Owned.Select(GetLevel).DefaultIfEmpty().Max();

    public static int GetExperience(int pilot) => ProtectedData.Get(SaveKeys.PilotExperience + pilot);

    /// <summary>Returns the total experience with which a pilot reaches the level.</summary>
    public static int GetExperienceForLevel(int level) => ExperienceToNextLevel.Take(level).Sum();

    public static int GetLevel(int pilot)
    {
        int level = MaxLevel;
        while (level > 1 && GetExperience(pilot) < GetExperienceForLevel(level))
            level--;
        return level;
    }

    /// <summary>Returns the experience gained since the start of the current level.</summary>
    public static int GetExperienceInLevel(int pilot) => GetExperience(pilot) - GetExperienceForLevel(GetLevel(pilot));

    public static bool IsAtMaxLevel(int pilot) => GetLevel(pilot) == MaxLevel;

    /// <summary>Returns the progress towards the next level, from 0 to 1.</summary>
    public static float GetLevelProgress(int pilot) =>
        IsAtMaxLevel(pilot) ? 1 : (float)GetExperienceInLevel(pilot) / ExperienceToNextLevel[GetLevel(pilot)];

    /// <summary>Returns the progress as "12/40", or a text that the pilot is at the highest level.</summary>
    public static string DescribeLevelProgress(int pilot) =>
        IsAtMaxLevel(pilot)
            ? Localize("pilot_max_level")
            : $"{GetExperienceInLevel(pilot)}/{ExperienceToNextLevel[GetLevel(pilot)]}";

    public static void AddExperience(int pilot, int amount, string? bindingToken)
    {
        int levelBefore = GetLevel(pilot);
        ProtectedData.Set(SaveKeys.PilotExperience + pilot, GetExperience(pilot).AddSaturated(amount));
        if (GetLevel(pilot) > levelBefore && ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogPilotEarned(pilot, GetLevel(pilot), PilotSource.Upgrade, bindingToken);
    }
}
