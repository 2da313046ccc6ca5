/*
 * Reads and writes the day's numbers as protected values in PlayerValues and keeps nothing in
 * memory. Flags are stored as 1 or 0, and only 1 counts as set. No method here looks at the date,
 * so the caller has to reset each number when a day starts. The win streak and its reward step are
 * separate numbers, and changing one leaves the other as it is.
 */
namespace Vantorix.Game;

// The numbers of today: the first match, points, the win streak and matches in the super league. They are reset at the
// start of a day.
public static partial class MatchRecords
{
    const int MaxWinStreak = 9;
    /// <summary>
    /// Steps count from 0, so 8 is the ninth and last one.
    /// </summary>
    const int LastWinStreakRewardStep = 8;

    public static bool HasPlayedFirstMatchToday() => PlayerValues.GetProtected(SaveKeys.FirstMatchTodayPlayed) == 1;

    public static void SetHasPlayedFirstMatchToday(bool value) =>
        PlayerValues.SetProtected(SaveKeys.FirstMatchTodayPlayed, value ? 1 : 0);

    public static bool IsFirstMatchRewardClaimed() => PlayerValues.GetProtected(SaveKeys.FirstMatchRewardClaimed) == 1;

    public static void SetFirstMatchRewardClaimed(bool value) =>
        PlayerValues.SetProtected(SaveKeys.FirstMatchRewardClaimed, value ? 1 : 0);

    public static bool IsDailyRewardClaimed(int step) =>
        PlayerValues.GetProtected(SaveKeys.TodaysPvpRewardClaimed + step) == 1;

    public static void SetDailyRewardClaimed(int step, bool value) =>
        PlayerValues.SetProtected(SaveKeys.TodaysPvpRewardClaimed + step, value ? 1 : 0);

    public static int GetPointsToday() => PlayerValues.GetProtected(SaveKeys.PvpPointsToday);

    /// <summary>
    /// The value may be negative, but the total stops at 0: with 5 points, adding -8 stores 0, so
    /// later points are not used up by a debt.
    /// </summary>
    public static void AddPointsToday(int value) =>
        PlayerValues.SetProtected(SaveKeys.PvpPointsToday, Math.Max(0, GetPointsToday().AddSaturated(value)));

    public static void ResetPointsToday() => PlayerValues.SetProtected(SaveKeys.PvpPointsToday, 0);

    public static int GetWinStreak() => PlayerValues.GetProtected(SaveKeys.PvpWinStreak);

    /// <summary>
    /// A streak of 8 becomes 9, and a further win leaves it at 9.
    /// </summary>
    public static void ExtendWinStreak() =>
        PlayerValues.SetProtected(SaveKeys.PvpWinStreak, Math.Min(MaxWinStreak, GetWinStreak().AddSaturated(1)));

    public static void ResetWinStreak() => PlayerValues.SetProtected(SaveKeys.PvpWinStreak, 0);

    /// <summary>
    /// Only stores the flag. The step moves on through a call of its own,
    /// AdvanceWinStreakRewardStep.
    /// </summary>
    public static void SetWinStreakRewardClaimed(int step, bool value) =>
        PlayerValues.SetProtected(SaveKeys.PvpWinStreakRewardClaimed + step, value ? 1 : 0);

    /// <summary>Returns the index of the next reward for the streak.</summary>
    public static int GetWinStreakRewardStep() => PlayerValues.GetProtected(SaveKeys.PvpWinStreakStage);

    /// <summary>
    /// Stays at 8 once it is reached, so the step alone does not tell whether the last reward has
    /// been claimed.
    /// </summary>
    public static void AdvanceWinStreakRewardStep() =>
        PlayerValues.SetProtected(
            SaveKeys.PvpWinStreakStage,
            Math.Min(LastWinStreakRewardStep, GetWinStreakRewardStep().AddSaturated(1))
        );

    public static void ResetWinStreakRewardStep() => PlayerValues.SetProtected(SaveKeys.PvpWinStreakStage, 0);

    /// <param name="counter">There is one counter for each format.</param>
    public static int GetSuperLeagueMatchesToday(int counter) =>
        PlayerValues.GetProtected(SaveKeys.SuperLeagueMatchesToday + counter);

    public static void CountSuperLeagueMatch(int counter) =>
        PlayerValues.SetProtected(
            SaveKeys.SuperLeagueMatchesToday + counter,
            GetSuperLeagueMatchesToday(counter).AddSaturated(1)
        );

    /// <summary>
    /// Resets a single counter, so it has to be called once for each format.
    /// </summary>
    public static void ResetSuperLeagueMatchesToday(int counter) =>
        PlayerValues.SetProtected(SaveKeys.SuperLeagueMatchesToday + counter, 0);
}
