using System.Globalization;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// Divides the players of a league into groups of ten, who compete with each other. Real players fill the groups in the
/// order in which they join. Simulated ones take the remaining places.
/// </summary>
public sealed class BossRushLeagues(Store store, SimulatedPlayers simulatedPlayers, Bans bans)
{
    const int RealPlayersPerGroup = 6;

    /// <summary>Points that the best simulated players reach in a season, lowest league first.</summary>
    static readonly int[] MaxPointsByLeague = [420, 800, 1300, 2100, 3300];

    /// <summary>Counts the real players who have joined a league in a season.</summary>
    [StoredAs("Entrance")]
    sealed class LeagueEntryCount
    {
        [JsonPropertyName("Joined")]
        public int PlayerCount;
    }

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
        store.SetScore(GetBoardName(player), id, 0);
    }

    public void SetPoints(string id, BossRushPlayer player) => store.SetScore(GetBoardName(player), id, player.Points);

    /// <summary>Each group has a leaderboard of its own in the store.</summary>
    static string GetBoardName(BossRushPlayer player) =>
        string.Create(CultureInfo.InvariantCulture, $"rush{player.Season}/{player.League}/{player.Group}");

    /// <summary>
    /// Returns the table of the player's group at that time of the season, best first. Players banned from leaderboards
    /// are only visible to themselves.
    /// </summary>
    public List<BossRushScore> GetLeagueTable(string id, BossRushPlayer player, DateTime now)
    {
        string board = GetBoardName(player);
        HashSet<string> hiddenIds = bans.HiddenFromBoards;
        List<BossRushScore> scores =
        [
            .. store
                .GetTopPlaces(board, BossRushRules.GroupSize)
                .Where(place => place.Id == id || !hiddenIds.Contains(place.Id))
                .Select(place => CreateScore(place, player.League)),
        ];
        BossRushSeasonTimes season = new(player.Season);
        IEnumerable<SimulatedPlayer> rivals = simulatedPlayers
            .All.OrderBy(simulated => simulated.GetStableRandom(board))
            .Take(BossRushRules.GroupSize - scores.Count);
        scores.AddRange(rivals.Select(simulated => CreateSimulatedScore(simulated, board, player.League, season, now)));
        return [.. scores.OrderByDescending(static score => score.Points)];
    }

    BossRushScore CreateScore(Place place, int league)
    {
        BossRushPlayer player = store.Get<BossRushPlayer>(place.Id);
        return new()
        {
            PlayerId = place.Id,
            Name = player.Name,
            CountryCode = player.CountryCode,
            Avatar = player.Avatar,
            League = league,
            Points = (int)place.Score,
        };
    }

    /// <summary>
    /// Everybody in a league is good enough for it, so the skill of a simulated player does not matter.
    /// </summary>
    static BossRushScore CreateSimulatedScore(
        SimulatedPlayer simulated,
        string board,
        int league,
        BossRushSeasonTimes season,
        DateTime now
    )
    {
        // Gives another number than those that CalculatePoints uses.
        const int MaxPointsTurn = 100;
        // Each of them can reach between a tenth of the league's maximum and all of it.
        double shareOfMaximum = 0.1 + 0.9 * simulated.GetStableRandom(board, MaxPointsTurn);
        double maxPoints = MaxPointsByLeague[league - 1] * shareOfMaximum;
        return new()
        {
            PlayerId = simulated.Id,
            Name = simulated.Name,
            CountryCode = simulated.Card.CountryCode,
            Avatar = simulated.Card.Avatar,
            League = league,
            Points = (int)simulated.CalculatePointsAmongEquals(now, season.Start, season.End, maxPoints, board),
        };
    }

    /// <summary>Returns the player's place in his group at that time, from 1.</summary>
    public int GetPlace(string id, BossRushPlayer player, DateTime now) =>
        GetLeagueTable(id, player, now).FindIndex(score => score.PlayerId == id) + 1;
}
