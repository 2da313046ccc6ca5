using Vantorix.Server;

namespace Vantorix.Tests;

public class BossRushTests : IDisposable
{
    readonly TestServer server = new();

    public BossRushTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.InitInstance();
    }

    public void Dispose() => server.Dispose();

    JoinBossRushResponse Join(string player) =>
        server.Ask<JoinBossRushResponse>(
            player,
            new JoinBossRushRequest
            {
                n = player,
                cc = "de",
                lv = 1,
            }
        );

    static void RunJoin()
    {
        bool? isIn = null;
        GameRequests.JoinBossRushBehaviour.JoinBossRush(joined => isIn = joined);
        TestServer.RunUntil(() => isIn != null);
        Assert.True(isIn);
    }

    int Fight(string player, int season, int level, int percent, int fight) =>
        server
            .Ask<DamageBossRushResponse>(
                player,
                new DamageBossRushRequest
                {
                    ss = season,
                    lv = level,
                    pc = percent,
                    fight = fight,
                }
            )
            .status;

    [Fact]
    public void End_of_a_season_promotes_the_best_players_and_pays_the_award_once()
    {
        int season = Join("anna").ss;
        for (int level = 1; level <= 30; level++)
            Assert.Equal(0, Fight("anna", season, level, 100, level));
        Assert.Equal((31, 1), (Join("anna").lv, Join("anna").lg));

        server.Clock.Move(TimeSpan.FromDays(7));
        JoinBossRushResponse next = Join("anna");
        Assert.Equal((season + 1, 2, 26, 0, true), (next.ss, next.lg, next.lv, next.p, next.cl));
        Assert.Equal((season, 1, 1), (next.aw!.ss, next.aw.lg, next.aw.r));

        Assert.True(server.Ask<ClaimBossRushResponse>("anna", new ClaimBossRushRequest { ss = season }).ok);
        Assert.False(server.Ask<ClaimBossRushResponse>("anna", new ClaimBossRushRequest { ss = season }).ok);
        Assert.False(Join("anna").cl);
    }

    /// <summary>The turn for it is already used up, and the last fight may decide the place.</summary>
    [Fact]
    public void Fight_that_ends_shortly_after_a_season_still_counts_for_it()
    {
        JoinBossRushResponse last = Join("anna");
        server.Clock.Move(DateTime.UnixEpoch.AddMilliseconds(last.tE).AddMinutes(3) - server.Clock.UtcNow);
        Assert.Equal(0, Fight("anna", last.ss, 1, 100, 1));
        JoinBossRushResponse next = Join("anna");
        Assert.Equal((last.ss + 1, true, last.ss, RushLadder.PointsOf(1)), (next.ss, next.cl, next.aw!.ss, next.aw.p));
    }

    /// <summary>
    /// Otherwise, strong players would spend weeks on fights that end at once, in a league of beginners.
    /// </summary>
    [Fact]
    public void Campaign_progress_determines_the_first_level_and_league_of_a_new_player()
    {
        server.Ask<UpdateLeaderboardResponse>(
            "anna",
            new UpdateLeaderboardRequest
            {
                score = new UserScore { n = "anna", c = 100 },
            }
        );
        JoinBossRushResponse anna = Join("anna");
        JoinBossRushResponse bert = Join("bert");
        Assert.Equal(((46, 3), (1, 1)), ((anna.lv, anna.lg), (bert.lv, bert.lg)));
        Assert.Equal(0, Fight("anna", anna.ss, 46, 100, 1));
        Assert.Equal(47, Join("anna").lv);
    }

    [Fact]
    public void Campaign_progress_counts_even_without_an_entry_on_a_leaderboard()
    {
        server.Connect();
        DecodeData.Set(SaveKeys.LEVEL, 100);
        RunJoin();
        Assert.Equal((46, 3), (GAMESTATE.raidLeague.lvBoss, GAMESTATE.raidLeague.league));
    }

    [Fact]
    public void Award_is_still_paid_if_the_response_to_the_claim_was_lost()
    {
        server.Connect();
        RunJoin();
        int season = GAMESTATE.raidLeague.season;
        MGEncryptedData.SetString("BRWAIT", $"{season} 1 100 1");
        RunJoin();
        server.Clock.Move(TimeSpan.FromDays(7));
        server.Connect();
        RunJoin();
        BossRushAward award = GAMESTATE.raidLeague.seasonReward!;
        Assert.Equal((true, season), (GAMESTATE.raidLeague.claimable, award.ss));

        RushClaim.Begin(award);
        string asked = MGEncryptedData.GetString("BRCLAIM");
        Assert.True(Claim(award));
        MGEncryptedData.SetString("BRCLAIM", asked);
        RunJoin();
        Assert.Equal((true, award.r), (GAMESTATE.raidLeague.claimable, GAMESTATE.raidLeague.seasonReward!.r));
        Assert.True(Claim(award));
        Assert.False(Claim(award));
        RunJoin();
        Assert.False(GAMESTATE.raidLeague.claimable);

        static bool Claim(BossRushAward award)
        {
            ClaimBossRushResponse? reply = null;
            GameRequests.ClaimBossRushBehaviour.ClaimBossRush(award, answer => reply = answer);
            TestServer.RunUntil(() => reply != null);
            return reply!.ok;
        }
    }

    /// <summary>A match with a friend may start before the server has answered.</summary>
    [Fact]
    public void Award_is_granted_even_if_something_has_closed_its_popup_before_the_server_answered()
    {
        server.Connect();
        RunJoin();
        MGEncryptedData.SetString("BRWAIT", $"{GAMESTATE.raidLeague.season} 1 100 1");
        RunJoin();
        Assert.Equal(0, HomeEntries.BossRush.NewsCount());
        server.Clock.Move(TimeSpan.FromDays(7));
        server.Connect();
        // The home screen has a red dot for it even before the server is asked.
        Assert.Equal(1, HomeEntries.BossRush.NewsCount());
        RunJoin();
        GAMESTATE.raidLeague.seasonReward!.r = 1;
        Prize prize = RushBook.AwardOf(GAMESTATE.raidLeague.seasonReward.lg, 1)[0];
        int before = Rewards.Owned(prize.Id);
        UIBossRushLeagueInfo.Instance.Show(isClaim: true);
        UIBossRushLeagueInfo.Instance.btnClaim.OnClick.Raise();
        UIWaiting.Instance.GameObject.DestroyNow();
        TestServer.RunUntil(static () => RushClaim.Pending == null);
        Assert.Equal((before + prize.Amount, 0), (Rewards.Owned(prize.Id), HomeEntries.BossRush.NewsCount()));
    }

    /// <summary>
    /// Winners see their own award, all others the awards of the league that they are in from now on.
    /// </summary>
    [Theory, InlineData(2, 3), InlineData(7, 2)]
    public void Award_popup_shows_the_old_league_to_winners_and_the_new_one_to_others(int place, int league)
    {
        GAMESTATE.raidLeague = new()
        {
            season = 2,
            league = 2,
            lvBoss = 20,
            claimable = true,
            seasonReward = new()
            {
                ss = 1,
                lg = 3,
                r = place,
            },
        };
        UIBossRushLeagueInfo.Instance.Show(isClaim: true);
        Assert.Equal(
            RushBook.AwardOf(league, 2).Select(static prize => prize.AmountText),
            UIBossRushLeagueInfo.Instance.prizes[2..4].Select(static shown => shown.amount.Value)
        );
    }

    [Fact]
    public void Start_buttons_are_grey_while_a_locked_boss_is_shown()
    {
        GAMESTATE.raidLeague = new()
        {
            league = 1,
            lvBoss = 1,
            timeEnd = DateTimeOffset.UtcNow.AddDays(1).ToUnixTimeMilliseconds(),
        };
        UIBossRush lobby = UIBossRush.Instance;
        lobby.Show();
        Assert.Equal((false, false), Greys());
        lobby.btnNext.Click();
        Assert.Equal((true, true), Greys());
        lobby.btnBack.Click();
        Assert.Equal((false, false), Greys());

        (bool, bool) Greys() => (IsGrey(lobby.btnPlay), IsGrey(lobby.btnVideo));
        static bool IsGrey(Button button) => button.GameObject.Get<Image>()!.Effects.Grey > 0;
    }

    [Fact]
    public void Replay_opens_the_boss_that_was_fought_and_Next_opens_the_latest_unlocked_one()
    {
        const int Fought = 3;
        server.Connect();
        SyncDataUtil.SetNameUser("Anna");
        DecodeData.Set(SaveKeys.LEVEL, 100);
        RushState.bossRushLevel = Fought;
        Assert.Equal(Localizer.Localize("title_level_with_value", Fought), LevelAfter(new BossRushMode().Replay));
        Assert.Equal(
            Localizer.Localize("title_level_with_value", GAMESTATE.raidLeague.lvBoss),
            LevelAfter(new BossRushMode().Next)
        );
        Assert.NotEqual(Fought, GAMESTATE.raidLeague.lvBoss);

        static string LevelAfter(Action press)
        {
            press();
            TestServer.RunUntil(static () => UIBossRush.hasInstance && UIBossRush.Instance.IsShowed);
            string level = UIBossRush.Instance.txtLevel.Value;
            UIBossRush.Instance.Hide();
            TestServer.RunUntil(static () => !UIBossRush.Instance.IsShowed);
            return level;
        }
    }

    [Fact]
    public void Fourteen_fights_on_a_single_day_of_every_week_are_all_accepted()
    {
        for (int week = 0, fight = 1; week < 4; week++)
        {
            int season = Join("monday").ss;
            for (int turn = 0; turn < 14; turn++)
                Assert.Equal(0, Fight("monday", season, 1, 10, fight++));
            server.Clock.Move(TimeSpan.FromDays(7));
        }
    }

    [Fact]
    public void Fight_counts_only_once_and_only_for_unlocked_levels_of_the_running_season()
    {
        int season = Join("bernard").ss;
        Assert.Equal(0, Fight("bernard", season, 1, 50, 1));
        int points = Join("bernard").p;
        Assert.Equal(RushLadder.PointsOf(1, 50), points);
        Fight("bernard", season, 1, 50, 1);
        Assert.NotEqual(0, Fight("bernard", season, 9, 100, 2));
        Assert.NotEqual(0, Fight("bernard", season - 1, 1, 100, 3));
        Assert.Equal((points, 1), (Join("bernard").p, Join("bernard").lv));
        Assert.Equal(
            RushLadder.Places,
            server.Ask<ReadTopBossRushResponse>("bernard", new ReadTopBossRushRequest { ss = season }).arr!.Count
        );
    }

    [Fact]
    public void Results_that_did_not_reach_the_server_are_sent_when_it_is_available_again()
    {
        server.Connect();
        RunJoin();
        int season = GAMESTATE.raidLeague.season;
        MGEncryptedData.SetString("BRWAIT", $"{season} 1 100 1;{season} 2 40 2");
        RunJoin();
        Assert.Equal(
            (RushLadder.PointsOf(1) + RushLadder.PointsOf(2, 40), 2, ""),
            (GAMESTATE.raidLeague.point, GAMESTATE.raidLeague.lvBoss, MGEncryptedData.GetString("BRWAIT"))
        );
    }

    [Fact]
    public void Every_boss_of_the_boss_rush_gives_medals_for_the_boss_event() =>
        Assert.All(
            Enumerable.Range(1, RushBook.Bosses.Count),
            static boss =>
                Assert.All(
                    new[] { 0, 1, 2 },
                    difficulty => Assert.True(ItemManager.GetMedalByBoss(boss, difficulty) > 0)
                )
        );

    [Fact]
    public void Every_offer_of_the_boss_rush_shop_can_be_bought_once_and_grants_something()
    {
        RushState.AddBossRushCoin(100_000, null, TransactionSource.BossRush);
        for (int draw = 0; draw < 60; draw++)
        {
            RushShop.Renew();
            for (int place = 0; place < RushShop.OfferCount; place++)
            {
                int coins = RushState.GetBossRushCoin();
                int cost = RushShop.On(place).Cost;
                Assert.NotEmpty(RushShop.Buy(place)!.Ids);
                Assert.Null(RushShop.Buy(place));
                Assert.Equal(coins - cost, RushState.GetBossRushCoin());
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
        GameStart.Register();
        for (int ship = 1; ship <= ships; ship++)
            Ships.Own(ship);
        RushState.AddBossRushCoin(100, null, TransactionSource.BossRush);
        RushShop.Renew();
        DecodeData.Set(SaveKeys.BOSS_RAID_ITEM_SHOP + 1, 7);
        UIBossRushShop.Instance.Show();
        UIBossRushShop.Instance.offers.GameObject.GetAllInChildren<OfferCard>().ElementAt(1).button.OnClick.Raise();
        Assert.Equal((bought, asks), (ItemManager.GetEvolveStone(8), DialogConfirm.hasInstance));
        if (asks)
        {
            TestShip.Run(0.5f);
            DialogConfirm.Instance.OnClickYes();
        }
        TestShip.Run(1);
        Assert.Equal(2, ItemManager.GetEvolveStone(8));
    }

    /// <summary>Players who collect the parts of a golden ship see whether this one belongs to it.</summary>
    [Fact]
    public void Offer_of_a_golden_part_shows_its_ship_and_part_number()
    {
        OfferCard card = Templates.Create("UI/OfferCard").Get<OfferCard>()!;
        card.Show(new OfferEntry(new Prize(TypeRewardAll.HEXTECH_PARTGOLDEN23, 1), [], static () => { }));
        Assert.Equal(
            (true, Rewards.Icon(TypeRewardAll.GOLDEN_SHIP2), "III"),
            (card.partOf.GameObject.Active, card.partOf.Sprite, card.prize.amount.Value)
        );
        card.Show(new OfferEntry(new Prize(TypeRewardAll.PIECE, 1), [], static () => { }));
        Assert.Equal((false, "x1"), (card.partOf.GameObject.Active, card.prize.amount.Value));
    }
}
