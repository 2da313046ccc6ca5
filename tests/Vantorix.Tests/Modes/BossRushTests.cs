using Vantorix.Server;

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

    static void RunJoin()
    {
        bool? isIn = null;
        BossRushRequests.Join(joined => isIn = joined);
        TestServer.RunUntil(() => isIn != null);
        Assert.True(isIn);
    }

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
        for (int level = 1; level <= 30; level++)
            Assert.Equal(0, Fight("anna", season, level, 100, level));
        Assert.Equal((31, 1), (Join("anna").HighestLevel, Join("anna").League));

        server.Clock.Move(TimeSpan.FromDays(7));
        JoinBossRushResponse next = Join("anna");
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
            Assert.Equal((later, 0), (Join("anna").Season, Fight("anna", later, 1, 100, 30 + later)));
            server.Clock.Move(TimeSpan.FromDays(7));
        }
        Assert.Equal(season + 1, Join("anna").UnclaimedAward!.Season);
        Assert.True(Claim(season + 1));
        Assert.Equal(season + 2, Join("anna").UnclaimedAward!.Season);
    }

    /// <summary>The turn for it is already used up, and the last fight may decide the place.</summary>
    [Fact]
    public void Fight_that_ends_shortly_after_a_season_still_counts_for_it()
    {
        JoinBossRushResponse last = Join("anna");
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
        server.SetCard("anna", new() { Name = "anna", CampaignLevel = 100 });
        JoinBossRushResponse anna = Join("anna");
        JoinBossRushResponse bert = Join("bert");
        Assert.Equal(((46, 3), (1, 1)), ((anna.HighestLevel, anna.League), (bert.HighestLevel, bert.League)));
        Assert.Equal(0, Fight("anna", anna.Season, 46, 100, 1));
        Assert.Equal(47, Join("anna").HighestLevel);
    }

    [Fact]
    public void Campaign_progress_counts_even_without_an_entry_on_a_leaderboard()
    {
        server.Connect();
        ProtectedData.Set(SaveKeys.CampaignLevel, 100);
        RunJoin();
        Assert.Equal(
            (46, 3),
            (ServerAnnouncements.BossRushSeason.UnlockedLevel, ServerAnnouncements.BossRushSeason.League)
        );
    }

    [Fact]
    public void Award_is_still_paid_if_the_response_to_the_claim_was_lost()
    {
        server.Connect();
        RunJoin();
        int season = ServerAnnouncements.BossRushSeason.Number;
        SaveData.SetString("BRWAIT", $"{season} 1 100 1");
        RunJoin();
        server.Skip(TimeSpan.FromDays(7));
        RunJoin();
        BossRushAward award = ServerAnnouncements.BossRushSeason.Award!;
        Assert.Equal((true, season), (ServerAnnouncements.BossRushSeason.HasAwardToClaim, award.Season));

        BossRushAwardClaim.StoreRequest(award);
        string asked = SaveData.GetString("BRCLAIM");
        Assert.True(Claim(award));
        SaveData.SetString("BRCLAIM", asked);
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
        SaveData.SetString("BRWAIT", $"{ServerAnnouncements.BossRushSeason.Number} 1 100 1");
        RunJoin();
        Assert.Equal(0, HomeEntries.BossRush.NewsCount());
        server.Skip(TimeSpan.FromDays(7));
        // The home screen has a red dot for it even before the server is asked.
        Assert.Equal(1, HomeEntries.BossRush.NewsCount());
        RunJoin();
        ServerAnnouncements.BossRushSeason.Award!.Place = 1;
        Prize prize = BossRushCatalog.GetAward(ServerAnnouncements.BossRushSeason.Award.League, 1)[0];
        int before = Rewards.GetOwnedAmount(prize.Id);
        BossRushAwardsPopup.Instance.ShowLastSeason();
        BossRushAwardsPopup.Instance.ClaimButton.Clicked.Raise();
        WaitingPopup.Instance.GameObject.DestroyNow();
        TestServer.RunUntil(static () => BossRushAwardClaim.Pending == null);
        Assert.Equal((before + prize.Amount, 0), (Rewards.GetOwnedAmount(prize.Id), HomeEntries.BossRush.NewsCount()));
    }

    /// <summary>
    /// Winners see their own award, all others the awards of the league that they are in from now on.
    /// </summary>
    [Theory, InlineData(2, 3), InlineData(7, 2)]
    public void Award_popup_shows_the_old_league_to_winners_and_the_new_one_to_others(int place, int league)
    {
        ServerAnnouncements.BossRushSeason = new()
        {
            Number = 2,
            League = 2,
            UnlockedLevel = 20,
            HasAwardToClaim = true,
            Award = new()
            {
                Season = 1,
                League = 3,
                Place = place,
            },
        };
        BossRushAwardsPopup.Instance.ShowLastSeason();
        Assert.Equal(
            BossRushCatalog.GetAward(league, 2).Select(static prize => prize.AmountText),
            BossRushAwardsPopup.Instance.Prizes[2..4].Select(static shown => shown.AmountText.Value)
        );
    }

    [Fact]
    public void Start_buttons_are_grey_while_a_locked_boss_is_shown()
    {
        ServerAnnouncements.BossRushSeason = new()
        {
            League = 1,
            UnlockedLevel = 1,
            EndMilliseconds = DateTimeOffset.UtcNow.AddDays(1).ToUnixTimeMilliseconds(),
        };
        BossRushLobbyPopup lobby = BossRushLobbyPopup.Instance;
        lobby.Show();
        Assert.Equal((false, false), Greys());
        lobby.NextLevelButton.Click();
        Assert.Equal((true, true), Greys());
        lobby.PreviousLevelButton.Click();
        Assert.Equal((false, false), Greys());

        (bool, bool) Greys() => (IsGrey(lobby.PlayButton), IsGrey(lobby.FreeRewardButton));
        static bool IsGrey(Button button) => button.GameObject.Get<Image>()!.Effects.Grey > 0;
    }

    [Fact]
    public void Replay_opens_the_boss_that_was_fought_and_Next_opens_the_latest_unlocked_one()
    {
        const int Fought = 3;
        server.Connect();
        ProgressStore.SetPlayerName("Anna");
        ProtectedData.Set(SaveKeys.CampaignLevel, 100);
        BossRushState.Level = Fought;
        Assert.Equal(Localizer.Localize("title_level_with_value", Fought), LevelAfter(new BossRushMode().Replay));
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
            BossRushLobbyPopup.Instance.Hide();
            TestServer.RunUntil(static () => !BossRushLobbyPopup.Instance.IsShown);
            return level;
        }
    }

    [Fact]
    public void Fourteen_fights_a_day_are_all_accepted_every_week_and_every_day()
    {
        int fight = 1;
        foreach (int daysUntilNext in (int[])[7, 7, 7, 1, 1, 1, 1, 1, 1])
        {
            int season = Join("monday").Season;
            for (int turn = 0; turn < 14; turn++)
                Assert.Equal(0, Fight("monday", season, 1, 10, fight++));
            server.Clock.Move(TimeSpan.FromDays(daysUntilNext));
        }
    }

    /// <summary>A win pays for one of the small offers in the shop, not for all of them.</summary>
    [Fact]
    public void Every_fight_pays_a_few_coins_in_proportion_to_the_damage()
    {
        _ = new TestShip();
        ServerAnnouncements.BossRushSeason = new() { League = 2, UnlockedLevel = 40 };
        BossRushState.Level = 40;
        int[] paid = [.. new[] { 100, 100, 50, 0 }.Select(BossRushFight.GrantAndReportResult)];
        Assert.Equal([35, 35, 17, 0], paid);
        Assert.Equal(paid.Sum(), BossRushState.GetCoins());
    }

    [Fact]
    public void Fight_counts_only_once_and_only_for_unlocked_levels_of_the_running_season()
    {
        int season = Join("bernard").Season;
        Assert.Equal(0, Fight("bernard", season, 1, 50, 1));
        int points = Join("bernard").Points;
        Assert.Equal(11, points);
        Fight("bernard", season, 1, 50, 1);
        Assert.NotEqual(0, Fight("bernard", season, 9, 100, 2));
        Assert.NotEqual(0, Fight("bernard", season - 1, 1, 100, 3));
        Assert.Equal((points, 1), (Join("bernard").Points, Join("bernard").HighestLevel));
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
        int season = players.Select(player => Join(player).Season).Max();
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
        BossRushReports.Add(season, level: 1, damagePercent: 100);
        BossRushReports.Add(season, level: 2, damagePercent: 40);
        bool? isIn = null;
        BossRushRequests.Join(joined => isIn = joined);
        TestServer.RunUntil(() => isIn != null);
        Assert.False(isIn);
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

    [Fact]
    public void Every_boss_of_the_boss_rush_gives_medals_for_the_boss_event() =>
        Assert.All(
            Enumerable.Range(1, BossRushCatalog.Bosses.Count),
            static boss =>
                Assert.All(
                    new[] { Difficulties.Normal, Difficulties.Hard, Difficulties.Crazy },
                    difficulty => Assert.True(BossMedals.Roll(boss, difficulty) > 0)
                )
        );

    [Fact]
    public void Every_offer_of_the_boss_rush_shop_can_be_bought_once_and_grants_something()
    {
        BossRushState.AddCoins(100_000);
        for (int draw = 0; draw < 60; draw++)
        {
            BossRushShop.PickOffers();
            for (int place = 0; place < BossRushShop.OfferCount; place++)
            {
                int coins = BossRushState.GetCoins();
                int cost = BossRushShop.GetOffer(place).Cost;
                Assert.NotEmpty(BossRushShop.Buy(place)!.Ids);
                Assert.Null(BossRushShop.Buy(place));
                Assert.Equal(coins - cost, BossRushState.GetCoins());
            }
        }
    }

    [Theory]
    [InlineData(8, 2, false)]
    [InlineData(7, 0, true)]
    public void Buying_evolve_stones_for_a_ship_that_is_not_owned_asks_for_confirmation(
        int ships,
        int bought,
        bool asks
    )
    {
        for (int ship = 1; ship <= ships; ship++)
            Ships.Unlock(ship);
        BossRushState.AddCoins(100);
        BossRushShop.PickOffers();
        ProtectedData.Set(SaveKeys.BossRushShopItem + 1, 7);
        BossRushShopPopup.Instance.Show();
        BossRushShopPopup.Instance.Offers.GameObject.GetAllInChildren<OfferCard>().ElementAt(1).Button.Clicked.Raise();
        Assert.Equal((bought, asks), (StoneStock.GetCount(8), ConfirmPopup.HasInstance));
        if (asks)
        {
            Run(0.5f);
            ConfirmPopup.Instance.ClickYes();
        }
        Run(1);
        Assert.Equal(2, StoneStock.GetCount(8));
    }

    /// <summary>Players who collect the parts of a golden ship see whether this one belongs to it.</summary>
    [Fact]
    public void Offer_of_a_golden_part_shows_its_ship_and_part_number()
    {
        OfferCard card = Templates.Create("UI/OfferCard").Get<OfferCard>()!;
        card.Show(new OfferEntry(new Prize(RewardType.GoldenShip2Part3, 1), [], static () => { }));
        Assert.Equal(
            (true, Rewards.FindIcon(RewardType.GoldenShip2), "III"),
            (card.PartShipImage.GameObject.IsActive, card.PartShipImage.Sprite, card.PrizeTag.AmountText.Value)
        );
        card.Show(new OfferEntry(new Prize(RewardType.ShipPiece, 1), [], static () => { }));
        Assert.Equal((false, "x1"), (card.PartShipImage.GameObject.IsActive, card.PrizeTag.AmountText.Value));
    }
}
