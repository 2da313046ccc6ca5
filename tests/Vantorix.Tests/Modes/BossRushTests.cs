/*
 * Tests boss rush seasons against a TestServer whose clock the tests move. Some tests speak to the
 * server directly through Join and Fight under player names of their own; others call Connect and
 * go through the game's client code, whose results land in ServerAnnouncements.BossRushSeason.
 * Client requests answer through callbacks, so the helpers run the game until the answer is there.
 * A typical path is to join, report a fight, move the clock by seven days and join again to see
 * the new season and the award.
 */
namespace Vantorix.Tests;

public class BossRushTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public BossRushTests() => SessionRunner.EnsureInstance();

    public void Dispose() => server.Dispose();

    JoinBossRushResponse Join(string player) =>
        server.Ask<JoinBossRushResponse>(
            player,
            new JoinBossRushRequest
            {
                Name = player,
                CountryCode = "de",
                SuggestedLevel = 1,
            }
        );

    static void RunJoin() => Assert.True(TryJoin());

    /// <summary>
    /// The nullable result tells a join that has not been answered yet from one that failed, so the
    /// wait ends on either outcome.
    /// </summary>
    static bool TryJoin()
    {
        bool? hasJoined = null;
        BossRushRequests.Join(joined => hasJoined = joined);
        TestServer.RunUntil(() => hasJoined != null);
        return hasJoined!.Value;
    }

    /// <summary>
    /// Returns the status of the response, where 0 means that the fight was accepted. The fight
    /// number identifies the fight for its player, so a new fight needs a number not used before.
    /// </summary>
    int Fight(string player, int season, int level, int percent, int fight) =>
        server
            .Ask<ReportBossRushFightResponse>(
                player,
                new ReportBossRushFightRequest
                {
                    Season = season,
                    Level = level,
                    DamagePercent = percent,
                    FightNumber = fight,
                }
            )
            .Status;

    [Fact]
    public void End_of_a_season_promotes_the_best_players_and_pays_the_award_once()
    {
        int season = Join("anna").Season;
        // Level n is fought as fight n, and each win unlocks the next level, so 30 wins end at
        // level 31 while the league stays 1 until the season is over.
        for (int level = 1; level <= 30; level++)
            Assert.Equal(0, Fight("anna", season, level, 100, level));
        Assert.Equal((31, 1), (Join("anna").HighestLevel, Join("anna").League));

        server.Clock.Move(TimeSpan.FromDays(7));
        JoinBossRushResponse next = Join("anna");
        // Promotion leads from league 1 to 2, the points restart at 0, and the highest level falls
        // from 31 to 26.
        Assert.Equal(
            (season + 1, 2, 26, 0, true),
            (next.Season, next.League, next.HighestLevel, next.Points, next.HasUnclaimedAward)
        );
        Assert.Equal(
            (season, 1, 1),
            (next.UnclaimedAward!.Season, next.UnclaimedAward.League, next.UnclaimedAward.Place)
        );

        bool Claim(int season) =>
            server.Ask<ClaimBossRushAwardResponse>("anna", new ClaimBossRushAwardRequest { Season = season }).IsClaimed;
        Assert.Equal((true, false), (Claim(season), Claim(season)));
        Assert.False(Join("anna").HasUnclaimedAward);

        // The awards of the next two seasons wait together.
        for (int later = season + 1; later <= season + 2; later++)
        {
            // One fight in each season earns it an award. Adding the season to 30 gives the two
            // fights different numbers.
            Assert.Equal((later, 0), (Join("anna").Season, Fight("anna", later, 1, 100, 30 + later)));
            server.Clock.Move(TimeSpan.FromDays(7));
        }
        // The server hands out one unclaimed award at a time, the oldest first, so claiming it
        // makes the next one visible.
        Assert.Equal(season + 1, Join("anna").UnclaimedAward!.Season);
        Assert.True(Claim(season + 1));
        Assert.Equal(season + 2, Join("anna").UnclaimedAward!.Season);
    }

    /// <summary>The turn for it is already used up, and the last fight may decide the place.</summary>
    [Fact]
    public void Fight_that_ends_shortly_after_a_season_still_counts_for_it()
    {
        JoinBossRushResponse last = Join("anna");
        // The clock stands three minutes past the end, yet the report still names the old season.
        // The points must therefore appear in the award for that season.
        server.SkipTo(DateTime.UnixEpoch.AddMilliseconds(last.SeasonEnd).AddMinutes(3));
        Assert.Equal(0, Fight("anna", last.Season, 1, 100, 1));
        JoinBossRushResponse next = Join("anna");
        Assert.Equal(
            (last.Season + 1, true, last.Season, BossRushRules.GetFightPoints(1)),
            (next.Season, next.HasUnclaimedAward, next.UnclaimedAward!.Season, next.UnclaimedAward.Points)
        );
    }

    /// <summary>
    /// Otherwise, strong players would spend weeks on fights that end at once, in a league of beginners.
    /// </summary>
    [Fact]
    public void Campaign_progress_determines_the_first_level_and_league_of_a_new_player()
    {
        // Only anna has a card on the server, so bert shows the defaults of level 1 and league 1.
        server.SetCard("anna", new() { Name = "anna", CampaignLevel = 100 });
        JoinBossRushResponse anna = Join("anna");
        JoinBossRushResponse bert = Join("bert");
        Assert.Equal((1, 1), (bert.HighestLevel, bert.League));
        Assert.True(anna is { HighestLevel: > 1, League: > 1 });
        Assert.Equal(0, Fight("anna", anna.Season, anna.HighestLevel, 100, 1));
        Assert.Equal(anna.HighestLevel + 1, Join("anna").HighestLevel);
    }

    [Fact]
    public void Campaign_progress_counts_even_without_an_entry_on_a_leaderboard()
    {
        server.Connect();
        // The progress exists only in the local save here, as the test sets no card on the server.
        ProtectedData.Set(SaveKeys.CampaignLevel, 100);
        RunJoin();
        Assert.True(ServerAnnouncements.BossRushSeason is { UnlockedLevel: > 1, League: > 1 });
    }

    [Fact]
    public void Award_is_still_paid_if_the_response_to_the_claim_was_lost()
    {
        server.Connect();
        RunJoin();
        int season = ServerAnnouncements.BossRushSeason.Number;
        BossRushReports.Add(season, level: 1, damagePercent: 100);
        RunJoin();
        server.Skip(TimeSpan.FromDays(7));
        RunJoin();
        BossRushAward award = ServerAnnouncements.BossRushSeason.Award!;
        Assert.Equal((true, season), (ServerAnnouncements.BossRushSeason.HasAwardToClaim, award.Season));

        BossRushAwardClaim.StoreRequest(award);
        // Keeps the claim as it was stored before the server answered. Writing it back after the
        // successful claim puts the client into the state it would have if the answer had been
        // lost.
        string storedClaim = SaveData.GetString("BRCLAIM");
        Assert.True(Claim(award));
        SaveData.SetString("BRCLAIM", storedClaim);
        // The join must offer the same award again although the server has already accepted a
        // claim for it.
        RunJoin();
        Assert.Equal(
            (true, award.Place),
            (ServerAnnouncements.BossRushSeason.HasAwardToClaim, ServerAnnouncements.BossRushSeason.Award!.Place)
        );
        Assert.True(Claim(award));
        Assert.False(Claim(award));
        RunJoin();
        Assert.False(ServerAnnouncements.BossRushSeason.HasAwardToClaim);

        static bool Claim(BossRushAward award)
        {
            ClaimBossRushAwardResponse? reply = null;
            BossRushRequests.ClaimAward(award, answer => reply = answer);
            TestServer.RunUntil(() => reply != null);
            return reply!.IsClaimed;
        }
    }

    /// <summary>A match with a friend may start before the server has answered.</summary>
    [Fact]
    public void Award_is_granted_even_if_something_has_closed_its_popup_before_the_server_answered()
    {
        server.Connect();
        RunJoin();
        BossRushReports.Add(ServerAnnouncements.BossRushSeason.Number, level: 1, damagePercent: 100);
        RunJoin();
        Assert.Equal(0, HomeEntries.BossRush.NewsCount());
        server.Skip(TimeSpan.FromDays(7));
        // The home screen has a red dot for it even before the server is asked.
        Assert.Equal(1, HomeEntries.BossRush.NewsCount());
        RunJoin();
        // Changes the place only in the client's copy, so that the prize to compare with is the
        // first one for place 1.
        ServerAnnouncements.BossRushSeason.Award!.Place = 1;
        Prize prize = BossRushCatalog.GetAward(ServerAnnouncements.BossRushSeason.Award.League, 1)[0];
        int before = Rewards.GetOwnedAmount(prize.Id);
        BossRushAwardsPopup.Instance.ShowLastSeason();
        BossRushAwardsPopup.Instance.ClaimButton.Clicked.Raise();
        // Removes the waiting popup while the claim is still open; the grant must not depend on
        // it. Pending becomes null once the claim is finished.
        WaitingPopup.Instance.GameObject.DestroyNow();
        TestServer.RunUntil(static () => BossRushAwardClaim.Pending == null);
        Assert.Equal((before + prize.Amount, 0), (Rewards.GetOwnedAmount(prize.Id), HomeEntries.BossRush.NewsCount()));
    }

    [Fact]
    public void Replay_opens_the_boss_that_was_fought_and_Next_opens_the_latest_unlocked_one()
    {
        const int Fought = 3;
        server.Connect();
        ProgressStore.SetPlayerName("Anna");
        // The high campaign level makes the server unlock more than level 3, so the two buttons
        // lead to different titles. The last assertion guards this.
        ProtectedData.Set(SaveKeys.CampaignLevel, 100);
        BossRushState.Level = Fought;
        Assert.Equal(Localizer.Localize("title_level_with_value", Fought), LevelAfter(new BossRushMode().Replay));
        // This expected title is built before ContinueAfterWin runs, so it uses the season known
        // after the replay step.
        Assert.Equal(
            Localizer.Localize("title_level_with_value", ServerAnnouncements.BossRushSeason.UnlockedLevel),
            LevelAfter(new BossRushMode().ContinueAfterWin)
        );
        Assert.NotEqual(Fought, ServerAnnouncements.BossRushSeason.UnlockedLevel);

        static string LevelAfter(Action press)
        {
            press();
            TestServer.RunUntil(static () => BossRushLobbyPopup.HasInstance && BossRushLobbyPopup.Instance.IsShown);
            string level = BossRushLobbyPopup.Instance.LevelText.Value;
            // Without hiding it and waiting, the next call would find the lobby still shown and
            // read the old level.
            BossRushLobbyPopup.Instance.Hide();
            TestServer.RunUntil(static () => !BossRushLobbyPopup.Instance.IsShown);
            return level;
        }
    }

    [Fact]
    public void Fourteen_fights_a_day_are_all_accepted_every_week_and_every_day()
    {
        int fight = 1;
        // Three weekly steps are followed by six daily ones, which gives 9 rounds of 14 fights.
        // The fight number runs on from 1 to 126 and does not restart with a season.
        foreach (int daysUntilNext in (int[])[7, 7, 7, 1, 1, 1, 1, 1, 1])
        {
            int season = Join("monday").Season;
            for (int turn = 0; turn < 14; turn++)
                Assert.Equal(0, Fight("monday", season, 1, 10, fight++));
            server.Clock.Move(TimeSpan.FromDays(daysUntilNext));
        }
    }

    [Fact]
    public void Fight_counts_only_once_and_only_for_unlocked_levels_of_the_running_season()
    {
        int season = Join("bernard").Season;
        Assert.Equal(0, Fight("bernard", season, 1, 50, 1));
        int points = Join("bernard").Points;
        Assert.Equal(BossRushRules.GetFightPoints(1, 50), points);
        // Repeats fight 1 without looking at the status; what counts is that the points below are
        // unchanged.
        Fight("bernard", season, 1, 50, 1);
        Assert.NotEqual(0, Fight("bernard", season, 9, 100, 2));
        Assert.NotEqual(0, Fight("bernard", season - 1, 1, 100, 3));
        Assert.Equal((points, 1), (Join("bernard").Points, Join("bernard").HighestLevel));
        // Bernard is the only player who joined in this test, yet his league lists a full group.
        Assert.Equal(
            BossRushRules.GroupSize,
            server
                .Ask<ReadBossRushLeagueResponse>("bernard", new ReadBossRushLeagueRequest { Season = season })
                .LeaguePlayers!.Count
        );
    }

    [Fact]
    public void Seventh_player_of_a_league_competes_in_another_group_than_the_first_six()
    {
        string[] players = [.. Enumerable.Range(1, 7).Select(static number => $"player{number}")];
        // Max runs through the lazy query, so this line also makes the seven players join in
        // order.
        int season = players.Select(player => Join(player).Season).Max();
        // The league can also list rows that belong to none of the seven; Intersect drops them,
        // and Order makes the comparison independent of the ranking.
        string[] GetRealOpponents(string player) =>
            [
                .. server
                    .Ask<ReadBossRushLeagueResponse>(player, new ReadBossRushLeagueRequest { Season = season })
                    .LeaguePlayers!.Select(static row => row.PlayerId)
                    .Intersect(players)
                    .Order(),
            ];
        Assert.Equal(players[..6], GetRealOpponents("player1"));
        Assert.Equal(["player7"], GetRealOpponents("player7"));
    }

    [Fact]
    public void Results_that_did_not_reach_the_server_are_sent_when_it_is_available_again()
    {
        server.Connect();
        RunJoin();
        int season = ServerAnnouncements.BossRushSeason.Number;
        server.Stop();
        // Both results are made while the server is down. Level 2 is locked until the first one
        // counts, so they must take effect in this order.
        BossRushReports.Add(season, level: 1, damagePercent: 100);
        BossRushReports.Add(season, level: 2, damagePercent: 40);
        Assert.False(TryJoin());
        server.Resume();
        server.Connect();
        RunJoin();
        Assert.Equal(
            (BossRushRules.GetFightPoints(1) + BossRushRules.GetFightPoints(2, 40), 2, ""),
            (
                ServerAnnouncements.BossRushSeason.Points,
                ServerAnnouncements.BossRushSeason.UnlockedLevel,
                SaveData.GetString("BRWAIT")
            )
        );
    }
}
