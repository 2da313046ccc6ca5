namespace Vantorix.Tests;

public class ClanBossTests : IDisposable
{
    readonly TestServer server = new();

    public ClanBossTests() =>
        server.AskClan<ClanBaseResponse>("anna", new CreateClanRequest { clan = new() { name = "Comets" } });

    public void Dispose() => server.Dispose();

    ReadClanBossConfigResponse Read(string player = "anna") =>
        server.AskClan<ReadClanBossConfigResponse>(player, new ReadClanBossConfigRequest());

    JoinClanBossResponse Join(ClanBossEntry entry = ClanBossEntry.Free) =>
        server.AskClan<JoinClanBossResponse>("anna", new JoinClanBossRequest { entry = entry });

    void Report(JoinClanBossResponse fight, long damage) =>
        server.AskClan<ClanBaseResponse>(
            "anna",
            new DamageClanBossRequest
            {
                bossId = fight.boss.bossId,
                fight = fight.fight,
                damage = damage,
            }
        );

    [Fact]
    public void Damage_of_members_counts_once_and_reduces_the_health_of_the_shared_boss()
    {
        long whole = Read().boss.currHp;
        Assert.InRange(whole, 1, long.MaxValue);
        JoinClanBossResponse first = Join();
        Assert.True(Read().records.Single().isFighting);
        server.Clock.Move(TimeSpan.FromMinutes(2));
        Report(first, 1000);
        Report(first, 1000);
        Report(new() { boss = first.boss, fight = 7 }, 1000);
        Report(
            new()
            {
                boss = new() { bossId = "another" },
                fight = 2,
            },
            1000
        );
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

    /// <summary>The server's response with the clans takes a moment.</summary>
    [Fact]
    public void Clan_ranking_tab_shows_no_members_while_its_clans_are_loading()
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
        TestServer.RunUntil(() => home.txtNobody.Value != Localizer.Localize("clan_waiting"));
        home.tabs[0].button.Click();
        Assert.Single(Rows());
    }

    /// <summary>Fights are numbered separately for each boss.</summary>
    [Fact]
    public void Refund_of_a_fight_that_never_started_does_not_affect_the_next_boss()
    {
        JoinClanBossResponse unflown = Join();
        server.Clock.Move(TimeSpan.FromDays(1));
        JoinClanBossResponse flown = Join();
        server.AskClan<ClanBaseResponse>(
            "anna",
            new DamageClanBossRequest
            {
                bossId = unflown.boss.bossId,
                fight = unflown.fight,
                isUnflown = true,
            }
        );
        server.Clock.Move(TimeSpan.FromMinutes(2));
        Report(flown, 1000);
        Assert.Equal((1000, 2), (Read().score, Read().remainFree));
    }

    [Fact]
    public void Reward_for_a_defeated_clan_boss_arrives_by_mail_once()
    {
        JoinClanBossResponse fight = Join();
        server.Clock.Move(TimeSpan.FromMinutes(3));
        Report(fight, long.MaxValue);
        Assert.Equal(0, Read().boss.currHp);
        Assert.Equal((int)ClanStt.NOT_IN_BOSS_TIME, Join().status);

        Assert.Equal(1, server.AskClan<CountUnreadInboxResponse>("anna", new CountUnreadInboxRequest()).unreadInbox);
        Inbox letter = Assert.Single(
            server.AskClan<FetchInboxResponse>("anna", new FetchReceivedInboxRequest()).records
        );
        int clanGold = letter.itemsAmount[Array.IndexOf(letter.itemsType, InboxItem.CLAN_GOLD)];
        Assert.Equal(
            letter.itemsType,
            server.AskClan<ReadInboxResponse>("anna", new ReadInboxRequest { ibId = letter.ibId }).itemsType
        );
        Assert.Empty(server.AskClan<ReadInboxResponse>("anna", new ReadInboxRequest { ibId = letter.ibId }).itemsType);
        Assert.Equal(clanGold, server.AskClan<ReadClanInfoResponse>("anna", new ReadClanInfoRequest()).member.gold);
    }

    [Fact]
    public void Undefeated_clan_boss_also_pays_its_fighters_even_if_nobody_requests_its_state()
    {
        JoinClanBossResponse fight = Join();
        server.Clock.Move(TimeSpan.FromMinutes(3));
        Report(fight, 1000);
        Assert.Equal(0, server.AskClan<CountUnreadInboxResponse>("anna", new CountUnreadInboxRequest()).unreadInbox);
        server.Clock.Move(TimeSpan.FromDays(3));
        Assert.Equal(
            "mail_boss_lost",
            Assert.Single(server.AskClan<FetchInboxResponse>("anna", new FetchReceivedInboxRequest()).records).title
        );
    }

    /// <summary>Lets Bert join Anna's clan by her invitation, and enter a fight.</summary>
    JoinClanBossResponse LetBertFight()
    {
        server.AskClan<ClanBaseResponse>("anna", new AttendClanRequest());
        server.Ask<GetGiftcodeAwardResponse>(
            "bert",
            new GetGiftcodeAwardRequest
            {
                code = server.Ask<ReadInvitationResponse>("anna", new ReadInvitationRequest { isClan = true }).code,
            }
        );
        JoinClanBossResponse fight = server.AskClan<JoinClanBossResponse>("bert", new JoinClanBossRequest());
        server.Clock.Move(TimeSpan.FromMinutes(3));
        return fight;
    }

    /// <summary>Nobody requests the state of the boss after that.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Former_member_gets_his_boss_reward_by_mail_when_the_boss_has_ended(bool isRemoved)
    {
        JoinClanBossResponse fight = LetBertFight();
        Assert.Equal(
            0,
            isRemoved
                ? server.AskClan<ClanBaseResponse>("anna", new KickMemberRequest { kickUserId = "bert" }).status
                : server.AskClan<ClanBaseResponse>("bert", new LeaveClanRequest()).status
        );
        // Bert left during his fight. He reports its damage afterwards, and has no clan when the boss ends.
        server.AskClan<ClanBaseResponse>(
            "bert",
            new DamageClanBossRequest
            {
                bossId = fight.boss.bossId,
                fight = fight.fight,
                damage = 1000,
            }
        );
        server.AskClan<ClanBaseResponse>("bert", new CreateClanRequest { clan = new() { name = "Swallows" } });
        server.AskClan<ClanBaseResponse>("bert", new LeaveClanRequest());
        server.Clock.Move(TimeSpan.FromDays(3));
        Assert.Equal(
            isRemoved ? 2 : 1,
            server.AskClan<CountUnreadInboxResponse>("bert", new CountUnreadInboxRequest()).unreadInbox
        );
        Assert.Single(
            server.AskClan<FetchInboxResponse>("bert", new FetchReceivedInboxRequest()).records,
            static letter => letter.title == "mail_boss_lost"
        );
    }

    [Fact]
    public void Last_member_who_leaves_a_clan_is_paid_for_its_boss()
    {
        JoinClanBossResponse fight = Join();
        server.Clock.Move(TimeSpan.FromMinutes(3));
        Report(fight, 1000);
        server.AskClan<ClanBaseResponse>("anna", new LeaveClanRequest());
        Assert.Equal(
            "mail_boss_lost",
            Assert.Single(server.AskClan<FetchInboxResponse>("anna", new FetchReceivedInboxRequest()).records).title
        );
    }

    [Fact]
    public void Former_member_gets_his_boss_reward_even_if_the_last_member_deletes_his_account()
    {
        JoinClanBossResponse fight = LetBertFight();
        server.AskClan<ClanBaseResponse>(
            "bert",
            new DamageClanBossRequest
            {
                bossId = fight.boss.bossId,
                fight = fight.fight,
                damage = 1000,
            }
        );
        server.AskClan<ClanBaseResponse>("bert", new LeaveClanRequest());
        server.Ask<DeleteAccountResponse>("anna", new DeleteAccountRequest());
        Assert.Single(
            server.AskClan<FetchInboxResponse>("bert", new FetchReceivedInboxRequest()).records,
            static letter => letter.title == "mail_boss_lost"
        );
    }

    [Fact]
    public void Leader_sets_the_hour_of_the_next_clan_boss_and_days_without_a_request_are_skipped()
    {
        ClanStt Move(int hour) =>
            (ClanStt)server.AskClan<ClanBaseResponse>("anna", new ModifyClanBossRequest { hour = hour }).status;
        // A clan's first boss appears when the clan is created, at any minute. The next ones start on the hour, because
        // the screen only shows hours.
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

    /// <summary>The next member must meet a boss with exactly the remaining health, and be able to defeat it.</summary>
    [Theory]
    [InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(5), InlineData(6), InlineData(7)]
    public void Damaged_clan_boss_starts_with_its_remaining_health(int kind)
    {
        MGBossController boss = StartFight(kind, left: 3_500);
        Assert.InRange(boss.childModules.Where(static part => !part.isDead).Sum(static part => part.hp), 3_400, 3_600);
        Assert.Contains(boss.childModules, static part => part is { isDead: false, isDormant: false });
        Assert.InRange(boss.Multi_GetDamageTaken().Sum(), 0, 100);
    }

    /// <summary>The Carrion Fleet is defeated with its core, whatever other parts are left.</summary>
    [Fact]
    public void Nearly_defeated_boss_does_not_die_before_the_player_has_fired()
    {
        MGBossController boss = StartFight(5, left: 300);
        TheShip.Player!.SetInvul(30);
        TestShip.Run(2);
        Assert.False(boss.isBossDestroyed);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Clan_boss_can_be_fought_again_only_if_it_was_not_defeated(bool isFallen)
    {
        StartFight(1, left: 300);
        if (isFallen)
            GameManager.Instance.ShowWin();
        else
            GameManager.Instance.ShowLose();
        TestShip.Run(3);
        UIGameplay screen = UIGameplay.instance!;
        Assert.Equal(!isFallen, (isFallen ? screen.btnReplayWin : screen.btnReplayLose)!.GameObject.Active);
    }

    /// <summary>Parts that others have destroyed are removed at the start, and drop nothing.</summary>
    [Fact]
    public void Equipped_boosters_are_not_lost_with_the_parts_that_other_players_have_destroyed()
    {
        MGBossController boss = StartFight(1, left: 3_500, isEquipped: true);
        Assert.Contains(boss.childModules, static part => part.isDead);
        Assert.Equal((true, true), (ItemManager.powerUp, ItemManager.superPower));
        TheShip.Controller!.Enabled = false;
        TheShip.Player!.SetInvul(30);
        HashSet<int> fallen = [];
        // The boosters drop in addition to the boss's regular pickups, and do not wait for those.
        for (int i = 0; i < 12; i++)
        {
            TestShip.Run(1);
            fallen.UnionWith(
                GameManager.Instance.droppingBonuses.OfType<BonusController>().Select(static pickup => pickup.type)
            );
        }
        Assert.Contains(BonusController.BULLET_ITEM_INDEX, fallen);
        Assert.Contains(BonusController.SUPER_ITEM_INDEX, fallen);
    }

    /// <summary>Helpers fight a single ship, although the boss has health for a whole clan.</summary>
    [Fact]
    public void Helpers_of_a_clan_boss_are_as_tough_as_in_a_fight_against_one_ship()
    {
        MGBossController boss = StartFight(1, left: 10_000, whole: 10_000_000);
        TestShip.Run(1);
        Assert.InRange(boss.HelperHealth(0.1f), 20, 500);
    }

    /// <summary>
    /// Golden ships get a bomb now and then. A share of the whole health pool would equal the damage of a whole clan.
    /// </summary>
    [Fact]
    public void Bomb_deals_no_more_damage_to_a_clan_boss_than_to_a_boss_for_one_ship()
    {
        MGBossController boss = StartFight(1, left: 10_000_000, whole: 10_000_000);
        TestShip.Run(1);
        boss.TakeDamageByBomb(4);
        Assert.InRange(boss.Multi_GetDamageTaken().Sum(), 1, 1000);
    }

    /// <summary>The wave also deals a share of the target's health.</summary>
    [Fact]
    public void Wave_of_ship_9_deals_no_more_damage_to_a_clan_boss_than_to_a_boss_for_one_ship()
    {
        MGBossController boss = StartFight(1, left: 10_000_000, whole: 10_000_000);
        TheShip.Player!.SetInvul(30);
        TheShip.Player.SwitchShip(ShipIndex.Ship9);
        TestShip.Run(8);
        Assert.InRange(boss.Multi_GetDamageTaken().Sum(), 1, 1400);
    }

    static MGBossController StartFight(int kind, long left, bool isEquipped = false, long whole = 10_000) =>
        TestBattle
            .Begin(
                scene: "ClanBossPlay",
                before: () =>
                {
                    ClanBossFight.OnEntered(
                        ClanBossEntry.Free,
                        new()
                        {
                            boss = new()
                            {
                                bossType = kind,
                                startHp = whole,
                                currHp = left,
                            },
                        }
                    );
                    ItemManager.powerUp = ItemManager.superPower = isEquipped;
                }
            )
            .clanBossController!;

    [Fact]
    public void Clan_boss_loses_no_health_when_a_phase_ends_by_timeout()
    {
        MGBossController boss = StartFight(7, left: 10_000);
        TheShip.Player!.SetInvul(200);
        TestShip.Run(45);
        Assert.Equal(1, boss.currentPhase);
        Assert.InRange(HealthPlusDamage(boss), 9_900, 10_100);
    }

    /// <summary>
    /// The attackers in this phase are made for one ship. Shooting them down must not cost the boss a third of the
    /// health that a whole clan has to remove.
    /// </summary>
    [Fact]
    public void Clan_boss_loses_no_health_when_a_phase_ends_with_a_saved_convoy()
    {
        MGBossController boss = StartFight(5, left: 1_000_000, whole: 1_000_000);
        TheShip.Player!.SetInvul(200);
        TestShip.Run(60);
        Assert.Equal(1, boss.currentPhase);
        MGMinigame_ConvoyDefense.instance!.OnEnemyHit(-1);
        TestShip.Run(1);
        Assert.Equal(2, boss.currentPhase);
        Assert.InRange(HealthPlusDamage(boss), 990_000, 1_010_000);
    }

    static float HealthPlusDamage(MGBossController boss) =>
        boss.childModules.Where(static part => !part.isDead).Sum(static part => part.hp)
        + boss.Multi_GetDamageTaken().Sum();
}
