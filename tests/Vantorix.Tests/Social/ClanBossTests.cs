namespace Vantorix.Tests;

public class ClanBossTests : IDisposable
{
    readonly TestServer server = new();

    public ClanBossTests() => server.AskClan<ClanBaseResponse>("anna", new CreateClanRequest { clan = new() { name = "Comets" } });

    public void Dispose() => server.Dispose();

    ReadClanBossConfigResponse Read(string player = "anna") => server.AskClan<ReadClanBossConfigResponse>(player, new ReadClanBossConfigRequest());

    JoinClanBossResponse Join(ClanBossEntry entry = ClanBossEntry.Free) => server.AskClan<JoinClanBossResponse>("anna", new JoinClanBossRequest { entry = entry });

    void Report(JoinClanBossResponse fight, long damage) =>
        server.AskClan<ClanBaseResponse>("anna", new DamageClanBossRequest { bossId = fight.boss.bossId, fight = fight.fight, damage = damage });

    [Fact]
    public void What_members_deal_counts_once_and_wears_down_one_boss()
    {
        long whole = Read().boss.currHp;
        Assert.InRange(whole, 1, long.MaxValue);
        JoinClanBossResponse first = Join();
        Assert.True(Read().records.Single().isFighting);
        server.Clock.Move(TimeSpan.FromMinutes(2));
        Report(first, 1000);
        Report(first, 1000);
        Report(new() { boss = first.boss, fight = 7 }, 1000);
        Report(new() { boss = new() { bossId = "another" }, fight = 2 }, 1000);
        server.Restart();
        ReadClanBossConfigResponse now = Read();
        Assert.Equal((whole - 1000, 1000, 2), (now.boss.currHp, now.score, now.remainFree));

        Report(Join(), -5000);
        Report(Join(), long.MaxValue);
        Assert.Equal(whole - 1000, Read().boss.currHp);
        Assert.Equal((int)ClanStt.REACHED_LIMIT, Join().status);
        Assert.Equal(0, Join(ClanBossEntry.Video).status);
        Assert.Equal((int)ClanStt.USER_NOT_JOIN_CLAN, Read("stranger").status);
    }

    /// <summary>The server takes its time for them.</summary>
    [Fact]
    public void No_member_stands_among_the_clans_before_these_are_there()
    {
        TestProfile.Begin(server: server);
        server.JoinClanOf("anna");
        Join();
        Scenes.Load("BossClan");
        TestServer.Run(1);
        ClanBossHome home = GameObject.FindFirst<ClanBossHome>()!;
        ClanRow[] Rows() => [.. home.rows.GetAllInChildren<ClanRow>().Where(static row => row.GameObject.Active)];
        Assert.Single(Rows());
        home.tabs[1].button.Click();
        Assert.Empty(Rows());
        TestServer.RunUntil(() => home.txtNobody.Value != Words.Say("clan_waiting"));
        home.tabs[0].button.Click();
        Assert.Single(Rows());
    }

    /// <summary>Each boss counts the fights anew.</summary>
    [Fact]
    public void A_fight_that_never_was_gives_back_nothing_of_the_next_boss()
    {
        JoinClanBossResponse unflown = Join();
        server.Clock.Move(TimeSpan.FromDays(1));
        JoinClanBossResponse flown = Join();
        server.AskClan<ClanBaseResponse>("anna", new DamageClanBossRequest { bossId = unflown.boss.bossId, fight = unflown.fight, isUnflown = true });
        server.Clock.Move(TimeSpan.FromMinutes(2));
        Report(flown, 1000);
        Assert.Equal((1000, 2), (Read().score, Read().remainFree));
    }

    [Fact]
    public void Who_fought_a_fallen_boss_finds_his_part_in_the_mail_once()
    {
        JoinClanBossResponse fight = Join();
        server.Clock.Move(TimeSpan.FromMinutes(3));
        Report(fight, long.MaxValue);
        Assert.Equal(0, Read().boss.currHp);
        Assert.Equal((int)ClanStt.NOT_IN_BOSS_TIME, Join().status);

        Assert.Equal(1, server.AskClan<CountUnreadInboxResponse>("anna", new CountUnreadInboxRequest()).unreadInbox);
        Inbox letter = Assert.Single(server.AskClan<FetchInboxResponse>("anna", new FetchReceivedInboxRequest()).records);
        int clanGold = letter.itemsAmount[Array.IndexOf(letter.itemsType, InboxItem.CLAN_GOLD)];
        Assert.Equal(letter.itemsType, server.AskClan<ReadInboxResponse>("anna", new ReadInboxRequest { ibId = letter.ibId }).itemsType);
        Assert.Empty(server.AskClan<ReadInboxResponse>("anna", new ReadInboxRequest { ibId = letter.ibId }).itemsType);
        Assert.Equal(clanGold, server.AskClan<ReadClanInfoResponse>("anna", new ReadClanInfoRequest()).member.gold);
    }

    [Fact]
    public void A_boss_that_left_unbeaten_pays_as_well_without_another_look_at_it()
    {
        JoinClanBossResponse fight = Join();
        server.Clock.Move(TimeSpan.FromMinutes(3));
        Report(fight, 1000);
        Assert.Equal(0, server.AskClan<CountUnreadInboxResponse>("anna", new CountUnreadInboxRequest()).unreadInbox);
        server.Clock.Move(TimeSpan.FromDays(3));
        Assert.Equal("mail_boss_lost", Assert.Single(server.AskClan<FetchInboxResponse>("anna", new FetchReceivedInboxRequest()).records).title);
    }

    /// <summary>He came into Anna's clan by her invitation.</summary>
    JoinClanBossResponse LetBertFight()
    {
        server.AskClan<ClanBaseResponse>("anna", new AttendClanRequest());
        server.Ask<GetGiftcodeAwardResponse>("bert", new GetGiftcodeAwardRequest { code = server.Ask<ReadInvitationResponse>("anna", new ReadInvitationRequest { isClan = true }).code });
        JoinClanBossResponse fight = server.AskClan<JoinClanBossResponse>("bert", new JoinClanBossRequest());
        server.Clock.Move(TimeSpan.FromMinutes(3));
        return fight;
    }

    /// <summary>Nobody else looks at the boss any more.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Who_is_in_the_clan_no_more_when_the_boss_is_over_finds_his_part_in_the_mail_as_well(bool isRemoved)
    {
        JoinClanBossResponse fight = LetBertFight();
        Assert.Equal(0, isRemoved ? server.AskClan<ClanBaseResponse>("anna", new KickMemberRequest { kickUserId = "bert" }).status : server.AskClan<ClanBaseResponse>("bert", new LeaveClanRequest()).status);
        // He was in his battle then, and stays in no other clan.
        server.AskClan<ClanBaseResponse>("bert", new DamageClanBossRequest { bossId = fight.boss.bossId, fight = fight.fight, damage = 1000 });
        server.AskClan<ClanBaseResponse>("bert", new CreateClanRequest { clan = new() { name = "Swallows" } });
        server.AskClan<ClanBaseResponse>("bert", new LeaveClanRequest());
        server.Clock.Move(TimeSpan.FromDays(3));
        Assert.Equal(isRemoved ? 2 : 1, server.AskClan<CountUnreadInboxResponse>("bert", new CountUnreadInboxRequest()).unreadInbox);
        Assert.Single(server.AskClan<FetchInboxResponse>("bert", new FetchReceivedInboxRequest()).records, static letter => letter.title == "mail_boss_lost");
    }

    [Fact]
    public void Who_is_the_last_to_leave_his_clan_is_paid_for_its_boss_before_both_are_gone()
    {
        JoinClanBossResponse fight = Join();
        server.Clock.Move(TimeSpan.FromMinutes(3));
        Report(fight, 1000);
        server.AskClan<ClanBaseResponse>("anna", new LeaveClanRequest());
        Assert.Equal("mail_boss_lost", Assert.Single(server.AskClan<FetchInboxResponse>("anna", new FetchReceivedInboxRequest()).records).title);
    }

    [Fact]
    public void Who_has_left_gets_his_part_also_if_the_last_member_deletes_his_account()
    {
        JoinClanBossResponse fight = LetBertFight();
        server.AskClan<ClanBaseResponse>("bert", new DamageClanBossRequest { bossId = fight.boss.bossId, fight = fight.fight, damage = 1000 });
        server.AskClan<ClanBaseResponse>("bert", new LeaveClanRequest());
        server.Ask<DeleteAccountResponse>("anna", new DeleteAccountRequest());
        Assert.Single(server.AskClan<FetchInboxResponse>("bert", new FetchReceivedInboxRequest()).records, static letter => letter.title == "mail_boss_lost");
    }

    [Fact]
    public void The_leader_chooses_the_hour_of_the_next_one_and_days_without_a_look_are_skipped()
    {
        ClanStt Move(int hour) => (ClanStt)server.AskClan<ClanBaseResponse>("anna", new ModifyClanBossRequest { hour = hour }).status;
        // A clan's first one comes when it was founded, at any minute; yet the screen of the next one names hours.
        server.Clock.Move(TimeSpan.FromMinutes(90 - server.Clock.UtcNow.Minute));
        long first = Read().boss.beginTime;
        Assert.Equal(0, DateTime.UnixEpoch.AddMilliseconds(Read().boss.nextTime).Minute);
        Assert.Equal(ClanStt.BOSS_ONGOING, Move(5));
        server.Clock.Move(TimeSpan.FromHours(13));
        Read();
        Assert.Equal(ClanStt.BOSS_TIME_INVALID, Move(24));
        Assert.Equal(ClanStt.OK, Move(5));
        ClanBossInfo waiting = Read().boss;
        Assert.Equal(5, DateTime.UnixEpoch.AddMilliseconds(waiting.nextTime).Hour);
        Assert.InRange(waiting.nextTime - first, 18 * 3_600_000, 48L * 3_600_000);

        server.Clock.Move(TimeSpan.FromDays(9));
        ClanBossInfo later = Read().boss;
        Assert.NotEqual(waiting.bossId, later.bossId);
        Assert.Equal(5, DateTime.UnixEpoch.AddMilliseconds(later.beginTime).Hour);
        Assert.True(DateTime.UnixEpoch.AddMilliseconds(later.nextTime) > server.Clock.UtcNow);
    }

    /// <summary>Whatever is left of him, the next member meets just that, and can bring him down.</summary>
    [Theory]
    [InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(5), InlineData(6), InlineData(7)]
    public void A_worn_boss_comes_with_what_is_left_of_him(int kind)
    {
        MGBossController boss = Meet(kind, left: 3_500);
        Assert.InRange(boss.childModules.Where(static part => !part.isDead).Sum(static part => part.hp), 3_400, 3_600);
        Assert.Contains(boss.childModules, static part => part is { isDead: false, isCovered: false });
        Assert.InRange(boss.Multi_GetDamageTaken().Sum(), 0, 100);
    }

    /// <summary>The Carrion Fleet falls with its core, whatever else is left of it.</summary>
    [Fact]
    public void Nobody_wins_the_last_fight_before_he_has_fired_a_shot()
    {
        MGBossController boss = Meet(5, left: 300);
        TheShip.Body!.SetInvul(30);
        TestShip.Run(2);
        Assert.False(boss.isBossDestroyed);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Only_a_boss_who_still_stands_can_be_fought_again(bool isFallen)
    {
        Meet(1, left: 300);
        if (isFallen)
            GameManager.Instance.ShowWin();
        else
            GameManager.Instance.ShowLose();
        TestShip.Run(3);
        UIGameplay screen = UIGameplay.instance!;
        Assert.Equal(!isFallen, (isFallen ? screen.btnReplayWin : screen.btnReplayLose)!.GameObject.Active);
    }

    /// <summary>In the first moment they fall off him, and nothing drops from them.</summary>
    [Fact]
    public void What_was_taken_along_is_not_lost_with_the_parts_that_others_shot_off()
    {
        MGBossController boss = Meet(1, left: 3_500, isEquipped: true);
        Assert.Contains(boss.childModules, static part => part.isDead);
        Assert.Equal((true, true), (ItemManager.powerUp, ItemManager.superPower));
        TheShip.Controls!.Enabled = false;
        TheShip.Body!.SetInvul(30);
        HashSet<int> fallen = [];
        // They come beside what the boss gives by himself, and do not wait for its turns.
        for (int i = 0; i < 12; i++)
        {
            TestShip.Run(1);
            fallen.UnionWith(GameManager.Instance.droppingBonuses.OfType<BonusController>().Select(static pickup => pickup.type));
        }
        Assert.Contains(BonusController.BULLET_ITEM_INDEX, fallen);
        Assert.Contains(BonusController.SUPER_ITEM_INDEX, fallen);
    }

    /// <summary>They meet one ship, though he has the health for a whole clan.</summary>
    [Fact]
    public void Whoever_helps_him_is_as_tough_as_in_a_fight_against_one_ship()
    {
        MGBossController boss = Meet(1, left: 10_000, whole: 10_000_000);
        TestShip.Run(1);
        Assert.InRange(boss.HelperHealth(0.1f), 20, 500);
    }

    /// <summary>A golden ship is given one now and then. Of all his health it would do the work of a whole clan.</summary>
    [Fact]
    public void A_bomb_does_no_more_to_him_than_to_a_boss_for_one_ship()
    {
        MGBossController boss = Meet(1, left: 10_000_000, whole: 10_000_000);
        TestShip.Run(1);
        boss.TakeDamageByBomb(4);
        Assert.InRange(boss.Multi_GetDamageTaken().Sum(), 1, 1000);
    }

    /// <summary>It takes a share of what it meets, too.</summary>
    [Fact]
    public void Neither_does_the_wave_of_ship_9()
    {
        MGBossController boss = Meet(1, left: 10_000_000, whole: 10_000_000);
        TheShip.Body!.SetInvul(30);
        TheShip.Body.Board(8);
        TestShip.Run(8);
        Assert.InRange(boss.Multi_GetDamageTaken().Sum(), 1, 1400);
    }

    static MGBossController Meet(int kind, long left, bool isEquipped = false, long whole = 10_000) => TestBattle.Begin(scene: "ClanBossPlay", before: () =>
    {
        ClanBossFight.Enter(ClanBossEntry.Free, new() { boss = new() { bossType = kind, startHp = whole, currHp = left } });
        ItemManager.powerUp = ItemManager.superPower = isEquipped;
    }).clanBossController!;

    [Fact]
    public void A_phase_that_ends_by_the_clock_costs_him_nothing()
    {
        MGBossController boss = Meet(7, left: 10_000);
        TheShip.Body!.SetInvul(200);
        TestShip.Run(45);
        Assert.Equal(1, boss.currentPhase);
        Assert.InRange(WithWhatWasShotOff(boss), 9_900, 10_100);
    }

    /// <summary>Its hunters are there for one ship: who has shot them down has not shot off a third of what a whole clan has to.</summary>
    [Fact]
    public void Nor_does_one_that_ends_with_a_saved_convoy()
    {
        MGBossController boss = Meet(5, left: 1_000_000, whole: 1_000_000);
        TheShip.Body!.SetInvul(200);
        TestShip.Run(60);
        Assert.Equal(1, boss.currentPhase);
        MGMinigame_ConvoyDefense.instance!.OnEnemyHit(-1);
        TestShip.Run(1);
        Assert.Equal(2, boss.currentPhase);
        Assert.InRange(WithWhatWasShotOff(boss), 990_000, 1_010_000);
    }

    static float WithWhatWasShotOff(MGBossController boss) => boss.childModules.Where(static part => !part.isDead).Sum(static part => part.hp) + boss.Multi_GetDamageTaken().Sum();
}
