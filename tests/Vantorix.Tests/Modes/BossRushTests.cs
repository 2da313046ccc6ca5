using Vantorix.Server;

namespace Vantorix.Tests;

public class BossRushTests : IDisposable
{
    readonly TestServer server = new();

    public BossRushTests()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.InitInstance();
    }

    public void Dispose() => server.Dispose();

    JoinBossRushResponse Join(string player) => server.Ask<JoinBossRushResponse>(player, new JoinBossRushRequest { n = player, cc = "de", lv = 1 });

    static void RunJoin()
    {
        bool? isIn = null;
        GameRequests.JoinBossRushBehaviour.JoinBossRush(joined => isIn = joined);
        TestServer.RunUntil(() => isIn != null);
        Assert.True(isIn);
    }

    int Fight(string player, int season, int level, int percent, int fight) =>
        server.Ask<DamageBossRushResponse>(player, new DamageBossRushRequest { ss = season, lv = level, pc = percent, fight = fight }).status;

    [Fact]
    public void A_season_ranks_promotes_and_pays_its_award_once()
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

    /// <summary>Its turn is spent, and just the last one may decide about a place.</summary>
    [Fact]
    public void A_fight_across_the_end_of_a_season_counts_for_that()
    {
        JoinBossRushResponse last = Join("anna");
        server.Clock.Move(DateTime.UnixEpoch.AddMilliseconds(last.tE).AddMinutes(3) - server.Clock.UtcNow);
        Assert.Equal(0, Fight("anna", last.ss, 1, 100, 1));
        JoinBossRushResponse next = Join("anna");
        Assert.Equal((last.ss + 1, true, last.ss, RushLadder.PointsOf(1)), (next.ss, next.cl, next.aw!.ss, next.aw.p));
    }

    /// <summary>Weeks of fights that end at once would be no climb, nor would a league of beginners.</summary>
    [Fact]
    public void Who_is_strong_enters_where_a_fight_is_one()
    {
        server.Ask<UpdateLeaderboardResponse>("anna", new UpdateLeaderboardRequest { score = new UserScore { n = "anna", c = 100 } });
        JoinBossRushResponse anna = Join("anna"), bert = Join("bert");
        Assert.Equal(((46, 3), (1, 1)), ((anna.lv, anna.lg), (bert.lv, bert.lg)));
        Assert.Equal(0, Fight("anna", anna.ss, 46, 100, 1));
        Assert.Equal(47, Join("anna").lv);
    }

    [Fact]
    public void Who_is_strong_need_not_have_been_on_a_board_before()
    {
        server.Connect();
        DecodeData.Set(GAMESTATE.LEVEL, 100);
        RunJoin();
        Assert.Equal((46, 3), (GAMESTATE.raidLeague.lvBoss, GAMESTATE.raidLeague.league));
    }

    [Fact]
    public void An_award_whose_answer_was_lost_is_still_paid()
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

    /// <summary>A friend's match may begin while the answer is on its way.</summary>
    [Fact]
    public void An_award_is_paid_whatever_has_closed_its_screen_meanwhile()
    {
        server.Connect();
        RunJoin();
        MGEncryptedData.SetString("BRWAIT", $"{GAMESTATE.raidLeague.season} 1 100 1");
        RunJoin();
        Assert.Equal(0, HomeWays.BossRush.News());
        server.Clock.Move(TimeSpan.FromDays(7));
        server.Connect();
        // Home calls for it before anybody has asked the server.
        Assert.Equal(1, HomeWays.BossRush.News());
        RunJoin();
        GAMESTATE.raidLeague.seasonReward!.r = 1;
        Prize prize = RushBook.AwardOf(GAMESTATE.raidLeague.seasonReward.lg, 1)[0];
        int before = Rewards.Owned(prize.Id);
        UIBossRushLeagueInfo.Instance.Show(isClaim: true);
        UIBossRushLeagueInfo.Instance.btnClaim.OnClick.Raise();
        UIWaiting.Instance.GameObject.DestroyNow();
        TestServer.RunUntil(static () => RushClaim.Pending == null);
        Assert.Equal((before + prize.Amount, 0), (Rewards.Owned(prize.Id), HomeWays.BossRush.News()));
    }

    /// <summary>Who has won sees his award, all others what the league pays that they are in from now on.</summary>
    [Theory, InlineData(2, 3), InlineData(7, 2)]
    public void The_awards_at_a_seasons_end_are_those_that_the_words_beside_them_mean(int place, int league)
    {
        GAMESTATE.raidLeague = new() { season = 2, league = 2, lvBoss = 20, claimable = true, seasonReward = new() { ss = 1, lg = 3, r = place } };
        UIBossRushLeagueInfo.Instance.Show(isClaim: true);
        Assert.Equal(RushBook.AwardOf(league, 2).Select(static prize => prize.AmountText), UIBossRushLeagueInfo.Instance.prizes[2..4].Select(static shown => shown.amount.Value));
    }

    [Fact]
    public void Who_looks_ahead_at_the_next_boss_sees_by_the_buttons_that_he_waits()
    {
        GAMESTATE.raidLeague = new() { league = 1, lvBoss = 1, timeEnd = DateTimeOffset.UtcNow.AddDays(1).ToUnixTimeMilliseconds() };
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
    public void Again_leads_to_the_boss_that_was_fought_and_Next_to_the_one_that_comes()
    {
        const int Fought = 3;
        server.Connect();
        SyncDataUtil.SetNameUser("Anna");
        DecodeData.Set(GAMESTATE.LEVEL, 100);
        RushState.bossRushLevel = Fought;
        Assert.Equal(Words.Say("title_level_with_value", Fought), LevelAfter(new BossRushMode().Replay));
        Assert.Equal(Words.Say("title_level_with_value", GAMESTATE.raidLeague.lvBoss), LevelAfter(new BossRushMode().Next));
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
    public void Who_fights_on_one_day_of_each_week_is_not_shut_out()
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
    public void A_fight_counts_once_and_only_for_open_levels_of_the_running_season()
    {
        int season = Join("bernard").ss;
        Assert.Equal(0, Fight("bernard", season, 1, 50, 1));
        int points = Join("bernard").p;
        Assert.Equal(RushLadder.PointsOf(1, 50), points);
        Fight("bernard", season, 1, 50, 1);
        Assert.NotEqual(0, Fight("bernard", season, 9, 100, 2));
        Assert.NotEqual(0, Fight("bernard", season - 1, 1, 100, 3));
        Assert.Equal((points, 1), (Join("bernard").p, Join("bernard").lv));
        Assert.Equal(RushLadder.Places, server.Ask<ReadTopBossRushResponse>("bernard", new ReadTopBossRushRequest { ss = season }).arr!.Count);
    }

    [Fact]
    public void A_fight_that_the_server_did_not_hear_of_is_told_when_it_is_back()
    {
        server.Connect();
        RunJoin();
        int season = GAMESTATE.raidLeague.season;
        MGEncryptedData.SetString("BRWAIT", $"{season} 1 100 1;{season} 2 40 2");
        RunJoin();
        Assert.Equal((RushLadder.PointsOf(1) + RushLadder.PointsOf(2, 40), 2, ""), (GAMESTATE.raidLeague.point, GAMESTATE.raidLeague.lvBoss, MGEncryptedData.GetString("BRWAIT")));
    }

    [Fact]
    public void Hunters_of_bosses_find_medals_on_every_boss_of_the_ladder() =>
        Assert.All(Enumerable.Range(1, RushBook.Bosses.Count), static boss => Assert.All(new[] { 0, 1, 2 }, difficulty => Assert.True(ItemManager.GetMedalByBoss(boss, difficulty) > 0)));

    [Fact]
    public void Every_offer_of_the_shop_can_be_bought_once_and_pays()
    {
        RushState.AddBossRushCoin(100_000, null, TransactionSource.BossRush);
        for (int draw = 0; draw < 60; draw++)
        {
            RushShop.Renew();
            for (int place = 0; place < RushShop.Offers; place++)
            {
                int coins = RushState.GetBossRushCoin(), cost = RushShop.On(place).Cost;
                Assert.NotEmpty(RushShop.Buy(place)!.Ids);
                Assert.Null(RushShop.Buy(place));
                Assert.Equal(coins - cost, RushState.GetBossRushCoin());
            }
        }
    }

    [Theory]
    [InlineData(8, 2, false)]
    [InlineData(7, 0, true)]
    public void Coins_for_stones_of_a_ship_to_come_are_taken_after_a_question_alone(int ships, int bought, bool asks)
    {
        GameStart.Register();
        for (int ship = 1; ship <= ships; ship++)
            Ships.Own(ship);
        RushState.AddBossRushCoin(100, null, TransactionSource.BossRush);
        RushShop.Renew();
        DecodeData.Set(GAMESTATE.BOSS_RAID_ITEM_SHOP + 1, 7);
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

    /// <summary>Whoever gathers a golden ship sees whether the part that is on sale is one of its.</summary>
    [Fact]
    public void A_golden_part_on_sale_shows_its_ship_and_its_number()
    {
        OfferCard card = Templates.Create("UI/OfferCard").Get<OfferCard>()!;
        card.Show(new OfferEntry(new Prize(TypeRewardAll.HEXTECH_PARTGOLDEN23, 1), [], static () => { }));
        Assert.Equal((true, Rewards.Icon(TypeRewardAll.GOLDEN_SHIP2), "III"), (card.partOf.GameObject.Active, card.partOf.Sprite, card.prize.amount.Value));
        card.Show(new OfferEntry(new Prize(TypeRewardAll.PIECE, 1), [], static () => { }));
        Assert.Equal((false, "x1"), (card.partOf.GameObject.Active, card.prize.amount.Value));
    }
}
