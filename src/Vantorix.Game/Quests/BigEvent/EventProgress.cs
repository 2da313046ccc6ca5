namespace Vantorix.Game;

/// <summary>
/// The player's progress in the current event. Its name is part of every key, so each event starts at level 1.
/// </summary>
public static class EventProgress
{
    public const int LevelCount = 20;

    /// <summary>Coins for the first win of each level.</summary>
    public static readonly int[] BaseFirstWinCoins =
    [
        100,
        150,
        200,
        250,
        300,
        400,
        500,
        600,
        750,
        900,
        1050,
        1200,
        1400,
        1600,
        1800,
        2000,
        2250,
        2500,
        2750,
        3000,
    ];

    /// <summary>After winning all levels, the player repeats those from this one on.</summary>
    const int FirstRepeatLevel = 11;

    /// <summary>By how many levels the player then advances with each win.</summary>
    const int RepeatStep = 3;

    public static bool HasWonAllLevels
    {
        get => SaveData.GetBool("PassAll" + EventRuns.BigEventName);
        private set => SaveData.SetBool("PassAll" + EventRuns.BigEventName, value);
    }

    internal static string LevelKey => "Level" + EventRuns.BigEventName;

    public static int NextLevel => Math.Clamp(ProtectedData.Get(LevelKey, 1), 1, LevelCount);

    public static int CompletedLevels => HasWonAllLevels ? LevelCount : NextLevel - 1;

    public static void CompleteLevel(int level)
    {
        if (level >= LevelCount)
            HasWonAllLevels = true;
        int next = HasWonAllLevels ? GetNextRepeatLevel(level) : Math.Max(level + 1, NextLevel);
        ProtectedData.Set(LevelKey, next);
    }

    /// <summary>
    /// Returns the level that follows once all levels were won. After the last one, the first repeated one follows
    /// again: 11, 14, 17, 20, 13, 16 and so on.
    /// </summary>
    static int GetNextRepeatLevel(int lastLevel)
    {
        const int RepeatedLevels = LevelCount - FirstRepeatLevel + 1;
        int lastIndex = Math.Max(lastLevel, FirstRepeatLevel) - FirstRepeatLevel;
        return FirstRepeatLevel + (lastIndex + RepeatStep) % RepeatedLevels;
    }

    /// <summary>Returns the coins for the first win of a level. The subscription adds half as many again.</summary>
    public static int GetFirstWinCoins(int level)
    {
        int coins = BaseFirstWinCoins[level - 1];
        bool hasSubscription = OfferCounters.HasEventSubscription();
        return hasSubscription ? coins * 3 / 2 : coins;
    }
}
