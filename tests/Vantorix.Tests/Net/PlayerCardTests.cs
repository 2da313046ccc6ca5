/*
 * Checks the cards and leaderboards by which players see each other's progress. Tests send a card
 * with SetCard or let the game send its own, then ask as some player and compare the answer or the
 * stored card. Values that a game claims about itself are limited or ignored by the server, so
 * many cards here claim too much on purpose. Leaderboards also contain simulated players, so some
 * places are checked as ranges.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>What the server tells other players about somebody's progress, on his card and on leaderboards.</summary>
public sealed class PlayerCardTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>
    /// The id and the world score are false claims that must have no effect. Bert claims the same
    /// score as Anna and still has to rank below her.
    /// </summary>
    void PutOnBoard(string name, int level, int stars) =>
        server.SetCard(
            name,
            new()
            {
                Name = name,
                Id = "somebody-else",
                WorldScore = int.MaxValue,
                CampaignLevel = level,
                Stars = stars,
                CountryCode = "fr",
            }
        );

    [Fact]
    public void Leaderboards_rank_real_players_among_simulated_ones_even_after_a_restart()
    {
        // This card must outlast the restart, while Bert's comes after it. The level is one too
        // high and must be shown as the last one that exists.
        PutOnBoard("anna", level: CampaignLevels.Count + 1, stars: 700);
        server.Restart();
        PutOnBoard("bert", level: 30, stars: 60);

        ReadLeaderboardResponse world = server.Ask<ReadLeaderboardResponse>(
            "bert",
            new ReadLeaderboardRequest { IsForAllCountries = true, RowCount = 100 }
        );
        Assert.Equal("anna", world.Rows[0].Name);
        Assert.Equal(CampaignLevels.Count, world.Rows[0].CampaignLevel);
        Assert.Equal(100, world.Rows.Count);
        Assert.InRange(int.Parse(world.OwnPlace), 2, 301);
        // Looks at rows 0, 33, 66 and 99, whose cards must tell the places 1, 34, 67 and 100. The
        // card is found by the id in the row, so the id claimed in PutOnBoard cannot have been
        // taken over.
        for (int row = 0; row < 100; row += 33)
            Assert.Equal(
                $"{row + 1}",
                server
                    .Ask<ReadPlayerCardResponse>("anna", new ReadPlayerCardRequest { PlayerId = world.Rows[row].Id })
                    .WorldPlace
            );

        ReadEndlessLeaderboardResponse endless = server.Ask<ReadEndlessLeaderboardResponse>(
            "anna",
            new ReadEndlessLeaderboardRequest { Points = int.MaxValue, RowCount = 3 }
        );
        Assert.Equal(("anna", "1", 3), (endless.Rows[0].Name, endless.OwnPlace, endless.Rows.Count));
        // A single point must still give a place, and one that is not beyond the number of
        // players.
        ReadEndlessLeaderboardResponse last = server.Ask<ReadEndlessLeaderboardResponse>(
            "bert",
            new ReadEndlessLeaderboardRequest { Points = 1, RowCount = 1 }
        );
        Assert.InRange(int.Parse(last.OwnPlace), 2, last.PlayerCount);
        // Someone without a card gets no place, whatever his points.
        Assert.Equal(
            "",
            server
                .Ask<ReadEndlessLeaderboardResponse>(
                    "nobody",
                    new ReadEndlessLeaderboardRequest { Points = 500, RowCount = 3 }
                )
                .OwnPlace
        );

        ReadLeaderboardResponse country = server.Ask<ReadLeaderboardResponse>(
            "anna",
            new ReadLeaderboardRequest { CountryCode = "fr", RowCount = 100 }
        );
        // Intersect keeps the order of the first sequence, so this also checks that Anna stands
        // above Bert, whoever is between them.
        Assert.Equal(["anna", "bert"], country.Rows.Select(r => r.Name).Intersect(["anna", "bert"]));
        Assert.All(country.Rows, r => Assert.Equal("fr", r.CountryCode));
    }

    [Fact]
    public void Player_card_is_updated_when_the_player_returns_to_the_home_screen()
    {
        server.Connect();
        // Creates the instance before the home screen is loaded, so that it can react to the
        // loading.
        _ = StartupRequests.Instance;
        // The first round shows that a card is made, the second that it is replaced.
        foreach (int level in new[] { 30, 33 })
        {
            ProtectedData.Set(SaveKeys.CampaignLevel, level);
            Scenes.Load("Home");
            TestServer.RunUntil(() =>
                server.Find<PlayerCard>(CurrentPlayer.PlayerId)?.CampaignLevel == level && HasTold()
            );
        }

        // The player has continued on another device. The older progress on this device must not replace the card.
        server.RunInTurn<Vantorix.Server.Store>(static store =>
        {
            // A higher version from another installation makes the stored save newer than the one
            // that this device knows.
            PlayerSave saved = store.Find<PlayerSave>(CurrentPlayer.PlayerId)!;
            saved.Version = saved.Version + 1;
            saved.InstallationId = "another";
            saved.CampaignLevel = 60;
            store.Put(CurrentPlayer.PlayerId, saved);
            PlayerCard card = store.Find<PlayerCard>(CurrentPlayer.PlayerId)!;
            card.CampaignLevel = 60;
            store.Put(CurrentPlayer.PlayerId, card);
        });
        // Higher than the 33 sent before, but based on an outdated save, so the card has to stay
        // at 60.
        ProtectedData.Set(SaveKeys.CampaignLevel, 34);
        Scenes.Load("Home");
        // The home screen needs a frame to begin its requests. Without it, HasTold could be true
        // before anything was sent.
        World.RunFrame();
        TestServer.RunUntil(HasTold);
        Assert.Equal(60, server.Find<PlayerCard>(CurrentPlayer.PlayerId)!.CampaignLevel);
        static bool HasTold() => !ProgressSync.Instance.IsBusy && !ServerLink.HasPendingResponses;
    }

    /// <summary>The first card has the highest values that are possible in the game.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1_000_000_000)]
    public void Player_card_shows_no_higher_values_than_possible(int excess)
    {
        // Without excess, the values must pass unchanged, which shows that the limits are not too
        // low. With it, each must be cut to the same maximum. The sums of the int values still
        // fit, so nothing overflows before the server sees it.
        server.SetCard(
            "anna",
            new()
            {
                Name = "Anna",
                MatchPoints = 99_999 + excess,
                BestScoreDaysTo2020 = 730 + excess,
                ShipLookDigits = 9_999_999_999 + excess,
                CardLevelDigits = 999_999_999_999 + excess,
                OwnedDroneDigits = 1_111_111_111 + excess,
            }
        );
        PlayerCard card = server.Find<PlayerCard>("anna")!;
        Assert.Equal(
            (99_999, 730, 9_999_999_999, 999_999_999_999, 1_111_111_111),
            (
                card.MatchPoints,
                card.BestScoreDaysTo2020,
                card.ShipLookDigits,
                card.CardLevelDigits,
                card.OwnedDroneDigits
            )
        );
    }

    [Fact]
    public void Percentage_of_beaten_players_grows_with_the_level_but_never_reaches_100()
    {
        // Puts a real player on the last level, the same level that Bert asks about in the third
        // request.
        PutOnBoard("anna", level: CampaignLevels.Count, stars: 700);
        int[] beaten =
        [
            .. new[] { 0, 40, CampaignLevels.Count, int.MaxValue }.Select(level =>
                server
                    .Ask<ReadBeatenPercentResponse>("bert", new ReadBeatenPercentRequest { CampaignLevel = level })
                    .BeatenPercent
            ),
        ];
        // The last level gives 99 and so does an impossible one, since the percentage stops there.
        Assert.Equal((0, 99, 99), (beaten[0], beaten[2], beaten[3]));
        Assert.InRange(beaten[1], 1, 98);
    }

    [Fact]
    public void Percentage_of_beaten_players_grows_with_the_match_points_but_never_reaches_100()
    {
        int[] beaten =
        [
            .. new[] { 20, 500, int.MaxValue }.Select(points =>
                server
                    .Ask<ReadBeatenPercentResponse>("bert", new ReadBeatenPercentRequest { MatchPoints = points })
                    .BeatenPercent
            ),
        ];
        // The upper bound is one below the next result, so the percentage must really grow and not
        // just stay equal.
        Assert.InRange(beaten[0], 1, beaten[1] - 1);
        Assert.InRange(beaten[1], 1, 98);
        Assert.Equal(99, beaten[2]);
    }
}
