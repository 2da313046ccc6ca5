/*
 * Checks the server's rankings by computing the same order in two ways and comparing the results.
 * Each test starts its own TestServer and works inside RunInTurn, where it fills the store and
 * then queries it. Real players come from the store, while simulated ones are mixed in by the
 * ranking code.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

public class StandingsTests
{
    /// <summary>Many players have the same score, some have reached it later, and some are hidden.</summary>
    [Fact]
    public void Place_of_each_player_agrees_with_the_leaderboard()
    {
        const string Board = "test";
        string[] hiddenPlayers = ["player3", "player11", "player12"];
        using TestServer server = new();
        foreach (string player in hiddenPlayers)
            server.Ask<ReadInvitationResponse>(player, new ReadInvitationRequest());
        server.RunInTurn<Standings>(standings =>
        {
            Store store = server.Get<Store>();
            // Since 7 and 30 share no factor, i * 7 % 30 visits all 30 names twice. player7 gets
            // score 2 at i = 1 and score 4 at i = 31.
            for (int i = 0; i < 60; i++)
                store.SetScore(Board, $"player{i * 7 % 30}", 1 + i % 4);
            foreach (string player in hiddenPlayers)
                server.Get<Bans>().SetBan(player, ClosableFeatures.leaderboard, server.Clock.UtcNow.AddDays(1));
            SimulatedPlayers simulated = server.Get<SimulatedPlayers>();
            // Gives 0 to 5, so simulated players can tie with the real scores of 1 to 4.
            static long GetScore(SimulatedPlayer player) => player.Name.Length % 6;
            IReadOnlyList<Place> places = standings.GetTopPlaces(Board, 1000, GetScore);
            // 30 real players minus the 3 hidden ones.
            Assert.Equal(27, places.Count(place => simulated.Find(place.Id) == null));
            Assert.Equal(
                Enumerable.Range(1, places.Count),
                places.Select(place =>
                    simulated.Find(place.Id) is { } player
                        ? standings.GetSimulatedPlace(Board, player, GetScore)
                        : standings.GetPlace(Board, place.Id, GetScore)
                )
            );
        });
    }

    [Fact]
    public void Boss_rush_group_sorts_real_and_simulated_players_by_points()
    {
        using TestServer server = new();
        server.RunInTurn<Store>(store =>
        {
            BossRushLeagues leagues = new(store, server.Get<SimulatedPlayers>(), server.Get<Bans>());
            BossRushSeasonTimes season = new(40);
            BossRushPlayer player = new() { League = 1 };
            // 90 must come last: the shared player object then still holds the points of player90,
            // for whom the table is requested.
            foreach (int points in new[] { 150, 0, 90 })
            {
                leagues.AssignGroup($"player{points}", player, season);
                player.Points = points;
                leagues.SetPoints($"player{points}", player);
            }
            List<BossRushScore> table = leagues.GetLeagueTable("player90", player, season.End);
            Assert.Equal(table.OrderByDescending(static score => score.Points), table);
            // GetPlace counts from 1, the table from 0.
            Assert.Equal(
                (BossRushRules.GroupSize, 90),
                (table.Count, table[leagues.GetPlace("player90", player, season.End) - 1].Points)
            );
        });
    }
}
