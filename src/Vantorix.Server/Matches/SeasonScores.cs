using System.Globalization;

namespace Vantorix.Server;

/// <summary>
/// Match points of all players, and their leaderboards: for the season, for each badge, and for the day.
/// </summary>
public sealed class SeasonScores(ServerClock clock, Store store, SimulatedPlayers simulatedPlayers)
{
    const int MaxPoints = 99_999;
    const int MaxPointsPerDay = 5_000;
    const int DaysKept = 3;

    public MatchSeason Season
    {
        get
        {
            UpdateSimulatedPoints();
            return MatchSeason.At(clock.UtcNow);
        }
    }

    void UpdateSimulatedPoints() => simulatedPlayers.UpdateSeasonPoints(MatchSeason.At(clock.UtcNow), clock.UtcNow);

    /// <summary>
    /// Returns the name of the season's leaderboard, overall or for one badge. Boards begin empty each season, so
    /// players who do not return disappear.
    /// </summary>
    public string BoardNameOf(MatchBadge badge = MatchBadge.None) =>
        string.Create(CultureInfo.InvariantCulture, $"matches{Season.Number}/{badge}");

    int Today => (int)(clock.UtcNow.Date.Ticks / TimeSpan.TicksPerDay);

    static string BoardNameOf(int day) => string.Create(CultureInfo.InvariantCulture, $"matchday{day}");

    /// <summary>Accepts a date one day off, because players live in different time zones.</summary>
    public string PlausibleDayBoardName(int day) => BoardNameOf(Math.Clamp(day, Today - 1, Today + 1));

    public long SimulatedDayPoints(SimulatedPlayer rival, int day)
    {
        DateTime begin = new(Math.Clamp(day, Today - 1, Today + 1) * TimeSpan.TicksPerDay, DateTimeKind.Utc);
        return rival.DayPointsAt(clock.UtcNow, begin);
    }

    /// <summary>
    /// Most points that are accepted from a player who comes from another server: as many as the best simulated player
    /// has here.
    /// </summary>
    public int MaxNewcomerPoints
    {
        get
        {
            UpdateSimulatedPoints();
            return simulatedPlayers.All.Max(static rival => rival.Card.MatchPoints);
        }
    }

    public MatchPlayer? Find(string id)
    {
        MatchPlayer? player = store.Find<MatchPlayer>(id);
        player?.MoveToSeason(Season);
        return player;
    }

    public MatchPlayer Get(string id) => Find(id) ?? new() { Season = Season.Number };

    public void SetPoints(string id, MatchPlayer player, int points)
    {
        store.RemoveScore(BoardNameOf(player.Score.Badge), id);
        if (points != player.Score.Points)
            player.HasPlayed = true;
        player.Score.Points = Math.Clamp(points, 0, MaxPoints);
        player.Score.Badge = MatchPointLevels.BadgeOf(player.Score.Points);
        store.SetScore(BoardNameOf(), id, player.Score.Points);
        store.SetScore(BoardNameOf(player.Score.Badge), id, player.Score.Points);
    }

    public void SetDayPoints(string id, MatchPlayer player, int day, int points)
    {
        player.Score.PointsToday = Math.Clamp(points, 0, MaxPointsPerDay);
        store.ClearBoard(BoardNameOf(Today - DaysKept));
        if (player.Score.PointsToday > 0)
            store.SetScore(PlausibleDayBoardName(day), id, player.Score.PointsToday);
        else
            store.RemoveScore(PlausibleDayBoardName(day), id);
    }
}
