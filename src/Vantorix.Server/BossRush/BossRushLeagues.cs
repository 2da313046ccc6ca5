using System.Globalization;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>Leagues of ten: a few real players who joined one after another, and simulated ones to fill up.</summary>
public sealed class BossRushLeagues(Store store, SimulatedPlayers simulatedPlayers, Bans bans)
{
    const int RealPlayersPerGroup = 6;

    /// <summary>Points that the best simulated players reach in a season, by league.</summary>
    static readonly int[] MaxPointsByLeague = [420, 800, 1300, 2100, 3300];

    /// <summary>Counts the real players who have joined a league in a season.</summary>
    [StoredAs("Entrance")]
    sealed class LeagueEntryCount
    {
        [JsonPropertyName("Joined")]
        public int PlayerCount;
    }

    public readonly record struct Row(string Id, BossRushScore Score);

    /// <summary>Assigns the player to a group of the season, without any points.</summary>
    public void AssignGroup(string id, BossRushPlayer player, BossRushSeasonTimes season)
    {
        string key = string.Create(CultureInfo.InvariantCulture, $"{season.Number}/{player.League}");
        LeagueEntryCount entries = store.Get<LeagueEntryCount>(key);
        player.Season = season.Number;
        player.Group = entries.PlayerCount / RealPlayersPerGroup;
        player.Points = 0;
        player.FightsOnLastDay = 0;
        entries.PlayerCount++;
        store.Put(key, entries);
        store.SetScore(BoardNameOf(player), id, 0);
    }

    public void SetPoints(string id, BossRushPlayer player) => store.SetScore(BoardNameOf(player), id, player.Points);

    static string BoardNameOf(BossRushPlayer player) =>
        string.Create(CultureInfo.InvariantCulture, $"rush{player.Season}/{player.League}/{player.Group}");

    /// <summary>
    /// Returns the league table at that time of the season, best first. Players banned from leaderboards are only
    /// visible to themselves.
    /// </summary>
    public List<Row> LeagueTable(string id, BossRushPlayer player, DateTime now)
    {
        string board = BoardNameOf(player);
        HashSet<string> hidden = bans.HiddenFromBoards;
        List<Row> rows =
        [
            .. store
                .Top(board, BossRushRules.PlaceCount)
                .Where(place => place.Id == id || !hidden.Contains(place.Id))
                .Select(place => new Row(
                    place.Id,
                    CreateScore(place.Id, store.Get<BossRushPlayer>(place.Id), player.League, (int)place.Score)
                )),
        ];
        BossRushSeasonTimes season = new(player.Season);
        IEnumerable<SimulatedPlayer> rivals = simulatedPlayers
            .All.OrderBy(rival => rival.StableRandom(board))
            .Take(BossRushRules.PlaceCount - rows.Count);
        rows.AddRange(
            rivals.Select(rival => new Row(
                rival.Id,
                new()
                {
                    PlayerId = rival.Id,
                    Name = rival.Name,
                    CountryCode = rival.Card.CountryCode,
                    Avatar = rival.Card.Avatar,
                    League = player.League,
                    Points = PointsOf(rival, board, player.League, season, now),
                }
            ))
        );
        return [.. rows.OrderByDescending(static row => row.Score.Points)];
    }

    static BossRushScore CreateScore(string id, BossRushPlayer player, int league, int points) =>
        new()
        {
            PlayerId = id,
            Name = player.Name,
            CountryCode = player.Country,
            Avatar = player.Avatar,
            League = league,
            Points = points,
        };

    static int PointsOf(SimulatedPlayer rival, string board, int league, BossRushSeasonTimes season, DateTime now)
    {
        double maxPoints = MaxPointsByLeague[league - 1] * (0.1 + 0.9 * rival.StableRandom(board, 100));
        // PointsAt multiplies by the square of the general skill. Cancel that out, because everybody in a league is
        // good enough for it.
        long maxPointsBeforeSkill = (long)(maxPoints / Math.Pow(rival.Skill, 2));
        return (int)rival.PointsAt(now, season.Begin, season.End, maxPointsBeforeSkill, board);
    }

    public int PlaceOf(string id, BossRushPlayer player, DateTime now) =>
        LeagueTable(id, player, now).FindIndex(row => row.Id == id) + 1;
}
