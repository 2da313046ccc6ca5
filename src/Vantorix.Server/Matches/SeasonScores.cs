using System.Globalization;

namespace Vantorix.Server;

/// <summary>
/// Match points of all players, and their leaderboards: for the season, for each league, and for the day.
/// </summary>
public sealed class SeasonScores(ServerClock clock, Store store, SimulatedPlayers simulatedPlayers)
{
    /// <summary>Limit for the match points of a season, far above the highest match level.</summary>
    public const int MaxPoints = 99_999;

    const int MaxPointsPerDay = 5_000;

    /// <summary>After this number of days, the leaderboard of a day is deleted.</summary>
    const int DaysKept = 3;

    /// <summary>
    /// Brings the points of simulated players up to date, because whoever needs the season may compare points. Returns
    /// the current season.
    /// </summary>
    public MatchSeason UpdateAndGetSeason()
    {
        UpdateSimulatedPoints();
        return MatchSeason.At(clock.UtcNow);
    }

    /// <summary>Brings the match points on the cards of simulated players up to date.</summary>
    public void UpdateSimulatedPoints() =>
        simulatedPlayers.UpdateSeasonPoints(MatchSeason.At(clock.UtcNow), clock.UtcNow);

    /// <summary>
    /// Returns the name of the season's leaderboard, overall or for one league. Boards begin empty each season, so
    /// players who do not return disappear.
    /// </summary>
    public string GetBoardName(MatchLeague league = MatchLeague.None) =>
        string.Create(CultureInfo.InvariantCulture, $"matches{UpdateAndGetSeason().Number}/{league}");

    /// <summary>Days are numbered from the year 1 on, as in the requests of games.</summary>
    int Today => (int)(clock.UtcNow.Date.Ticks / TimeSpan.TicksPerDay);

    /// <summary>
    /// Limits the day that a game names to those that can be today somewhere. Players live in different time zones, so
    /// they may be one day ahead of the server or behind it.
    /// </summary>
    int ClampDay(int day) => Math.Clamp(day, Today - 1, Today + 1);

    static string CreateDayBoardName(int day) => string.Create(CultureInfo.InvariantCulture, $"matchday{day}");

    /// <summary>Returns the name of the leaderboard for a player's own day.</summary>
    public string GetDayBoardName(int day) => CreateDayBoardName(ClampDay(day));

    /// <summary>Returns the points of a simulated player on that leaderboard.</summary>
    public long GetSimulatedDayPoints(SimulatedPlayer simulated, int day)
    {
        DateTime start = new(ClampDay(day) * TimeSpan.TicksPerDay, DateTimeKind.Utc);
        return simulated.GetDayPoints(clock.UtcNow, start);
    }

    /// <summary>
    /// A player who comes from another server can bring no more points than this: as many as the best simulated player
    /// has here.
    /// </summary>
    public int MaxNewcomerPoints
    {
        get
        {
            UpdateSimulatedPoints();
            return simulatedPlayers.All.Max(static simulated => simulated.Card.MatchPoints);
        }
    }

    /// <summary>Returns a player's points for the current season, or null if he has none stored at all.</summary>
    public MatchPlayer? Find(string id)
    {
        MatchPlayer? player = store.Find<MatchPlayer>(id);
        player?.MoveToSeason(UpdateAndGetSeason());
        return player;
    }

    public MatchPlayer Get(string id) => Find(id) ?? new() { SeasonNumber = UpdateAndGetSeason().Number };

    /// <summary>
    /// Sets a player's points, and moves him on the leaderboards. The caller has to store <paramref name="player"/>.
    /// </summary>
    public void SetPoints(string id, MatchPlayer player, int points)
    {
        store.RemoveScore(GetBoardName(player.Score.League), id);
        if (points != player.Score.Points)
            player.HasPlayed = true;
        player.Score.Points = Math.Clamp(points, 0, MaxPoints);
        player.Score.League = MatchPointLevels.GetLeague(player.Score.Points);
        store.SetScore(GetBoardName(), id, player.Score.Points);
        store.SetScore(GetBoardName(player.Score.League), id, player.Score.Points);
    }

    /// <summary>The same for the points of his day. Also deletes the leaderboards of earlier days.</summary>
    public void SetDayPoints(string id, MatchPlayer player, int day, int points)
    {
        player.Score.PointsToday = Math.Clamp(points, 0, MaxPointsPerDay);
        // The names are compared as texts. This works because the numbers of all days until the year 2738 have six
        // digits.
        store.ClearBoards(CreateDayBoardName(0), CreateDayBoardName(Today - DaysKept + 1));
        if (player.Score.PointsToday > 0)
            store.SetScore(GetDayBoardName(day), id, player.Score.PointsToday);
        else
            store.RemoveScore(GetDayBoardName(day), id);
    }
}
