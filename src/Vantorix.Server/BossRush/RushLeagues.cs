using System.Globalization;

namespace Vantorix.Server;

/// <summary>Leagues of ten: a few real players who joined one after another, and simulated ones to fill up.</summary>
public sealed class RushLeagues(Store store, SimulatedPlayers simulatedPlayers, Bans bans)
{
    const int RealPlayersPerGroup = 6;

    /// <summary>Points that the best simulated players reach in a season, by league.</summary>
    static readonly int[] MaxPointsByLeague = [420, 800, 1300, 2100, 3300];

    /// <summary>Counts the real players who have joined a league in a season.</summary>
    sealed class Entrance
    {
        public int Joined;
    }

    public readonly record struct Row(string Id, BossRushScore Score);

    /// <summary>Assigns the player to a group of the season, without any points.</summary>
    public void Enter(string id, RushPlayer player, RushSeason season)
    {
        string key = string.Create(CultureInfo.InvariantCulture, $"{season.Number}/{player.League}");
        Entrance entrance = store.Get<Entrance>(key);
        player.Season = season.Number;
        player.Group = entrance.Joined / RealPlayersPerGroup;
        player.Points = 0;
        player.Fights = 0;
        entrance.Joined++;
        store.Put(key, entrance);
        store.SetScore(BoardOf(player), id, 0);
    }

    public void SetPoints(string id, RushPlayer player) => store.SetScore(BoardOf(player), id, player.Points);

    static string BoardOf(RushPlayer player) =>
        string.Create(CultureInfo.InvariantCulture, $"rush{player.Season}/{player.League}/{player.Group}");

    /// <summary>
    /// Returns the league table at that time of the season, best first. Players banned from leaderboards are only
    /// visible to themselves.
    /// </summary>
    public List<Row> Rows(string id, RushPlayer player, DateTime now)
    {
        string board = BoardOf(player);
        HashSet<string> hidden = bans.HiddenFromBoards;
        List<Row> rows =
        [
            .. store
                .Top(board, RushLadder.Places)
                .Where(place => place.Id == id || !hidden.Contains(place.Id))
                .Select(place => new Row(
                    place.Id,
                    CreateScore(place.Id, store.Get<RushPlayer>(place.Id), player.League, (int)place.Score)
                )),
        ];
        RushSeason season = new(player.Season);
        IEnumerable<SimulatedPlayer> rivals = simulatedPlayers
            .All.OrderBy(rival => rival.Chance(board))
            .Take(RushLadder.Places - rows.Count);
        rows.AddRange(
            rivals.Select(rival => new Row(
                rival.Id,
                new()
                {
                    id = rival.Id,
                    n = rival.Name,
                    cc = rival.Card.idCountry,
                    ava = rival.Card.offlineAvatar,
                    lg = player.League,
                    p = PointsOf(rival, board, player.League, season, now),
                }
            ))
        );
        return [.. rows.OrderByDescending(static row => row.Score.p)];
    }

    static BossRushScore CreateScore(string id, RushPlayer player, int league, int points) =>
        new()
        {
            id = id,
            n = player.Name,
            cc = player.Country,
            ava = player.Avatar,
            lg = league,
            p = points,
        };

    /// <summary>
    /// Cancels out the simulated player's general skill, because everybody in a league is good enough for it.
    /// </summary>
    static int PointsOf(SimulatedPlayer rival, string board, int league, RushSeason season, DateTime now)
    {
        double maxPoints = MaxPointsByLeague[league - 1] * (0.1 + 0.9 * rival.Chance(board, 100));
        long maxPointsBeforeSkill = (long)(maxPoints / Math.Pow(rival.Skill, 2));
        return (int)rival.PointsAt(now, season.Begin, season.End, maxPointsBeforeSkill, board);
    }

    public int PlaceOf(string id, RushPlayer player, DateTime now) =>
        Rows(id, player, now).FindIndex(row => row.Id == id) + 1;
}
