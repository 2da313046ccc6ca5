namespace Vantorix.Game;

/// <summary>
/// Saved numbers about matches: what the player has won, and which rewards have been claimed. This file has those of
/// all time and of the season. The numbers of today and those of the match event have files of their own.
/// </summary>
/// <remarks>
/// Some numbers are stored plainly and others protected (see <see cref="PlayerValues"/>). This must not change, because
/// existing saves could not be read any more.
/// </remarks>
public static partial class MatchRecords
{
    /// <summary>League levels without a title. Each level above them has one.</summary>
    const int LevelsBelowTitles = 9;

    const string PlayedKey = "PvP1Played";

    /// <summary>Whether the player has completed at least one match against an opponent.</summary>
    public static bool HasPlayed => SaveData.GetInt(PlayedKey) == 1;

    public static void MarkPlayed() => SaveData.SetInt(PlayedKey, 1);

    static string GetMatchCountKey(bool isWon) => isWon ? "WinMulti" : "LoseMulti";

    /// <summary>Returns the number of matches won or lost.</summary>
    public static int GetMatchCount(bool isWon) => PlayerValues.GetPlain(GetMatchCountKey(isWon));

    /// <summary>Counts the match in the total, in the record of its format, and in the season's record.</summary>
    public static void CountMatch(MatchFormat format, bool isWon)
    {
        bool isTeamMatch = format.PlayerCount == 4 && format.PlayersPerTeam > 1;
        string formatSuffix = isTeamMatch ? "4t" : $"{format.PlayerCount}";
        string totalKey = GetMatchCountKey(isWon);
        SaveData.AddInt(totalKey, 1);
        SaveData.AddInt(totalKey + formatSuffix, 1);
        SetSeasonMatches(GetSeasonMatches() + 1);
        if (isWon)
            SetSeasonWins(GetSeasonWins() + 1);
    }

    public static int GetSeasonMatches() => PlayerValues.GetProtected(SaveKeys.SeasonMatches);

    public static void SetSeasonMatches(int value) => PlayerValues.SetProtected(SaveKeys.SeasonMatches, value);

    public static int GetSeasonWins() => PlayerValues.GetProtected(SaveKeys.SeasonWins);

    public static void SetSeasonWins(int value) => PlayerValues.SetProtected(SaveKeys.SeasonWins, value);

    public static int GetSeasonWinPercent() => GetSeasonMatches() == 0 ? 0 : GetSeasonWins() * 100 / GetSeasonMatches();

    public static bool IsSeasonRewardClaimed(int level) =>
        PlayerValues.GetProtected(SaveKeys.PvpSeasonRewardClaimed + level) == 1;

    public static void SetSeasonRewardClaimed(int level, bool value) =>
        PlayerValues.SetProtected(SaveKeys.PvpSeasonRewardClaimed + level, value ? 1 : 0);

    /// <summary>Returns the number of the season in which the player last took part.</summary>
    public static int GetJoinedSeason() => PlayerValues.GetProtected(SaveKeys.JoinedPvpSeason);

    public static void SetJoinedSeason(int value) => PlayerValues.SetProtected(SaveKeys.JoinedPvpSeason, value);

    /// <param name="index">0 for the last season, 1 for the one before.</param>
    public static int GetPastSeasonPoints(int index) => PlayerValues.GetProtected(SaveKeys.PastSeasonPoints + index);

    public static void SetPastSeasonPoints(int index, int value) =>
        PlayerValues.SetProtected(SaveKeys.PastSeasonPoints + index, value);

    /// <summary>Returns the title reached last season, from 0 to 6.</summary>
    public static int GetLastSeasonTitle()
    {
        int points = GetPastSeasonPoints(0);
        int level =
            GetJoinedSeason() < 2 ? MatchPointCalculator.GetOldLevel(points) : MatchPointCalculator.GetLevel(points);
        return Math.Max(0, level - LevelsBelowTitles);
    }
}
