namespace Vantorix.Tests;

public class ClanBossTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public ClanBossTests() => server.CreateClan("anna");

    public void Dispose() => server.Dispose();

    ReadClanBossResponse Read(string player = "anna") => server.AskClan(player, new ReadClanBossRequest());

    StartClanBossFightResponse Join(ClanBossEntry entry = ClanBossEntry.Free) =>
        server.AskClan("anna", new StartClanBossFightRequest { Entry = entry });

    void Report(StartClanBossFightResponse fight, long damage) =>
        server.AskClan(
            "anna",
            new ReportClanBossDamageRequest
            {
                BossId = fight.Boss.BossId,
                FightNumber = fight.FightNumber,
                Damage = damage,
            }
        );

    [Fact]
    public void Damage_of_members_counts_once_and_reduces_the_health_of_the_shared_boss()
    {
        long whole = Read().Boss.CurrentHealth;
        Assert.InRange(whole, 1, long.MaxValue);
        StartClanBossFightResponse first = Join();
        Assert.True(Read().MemberScores.Single().IsFighting);
        server.Clock.Move(TimeSpan.FromMinutes(2));
        Report(first, 1000);
        Report(first, 1000);
        Report(new() { Boss = first.Boss, FightNumber = 7 }, 1000);
        Report(
            new()
            {
                Boss = new() { BossId = "another" },
                FightNumber = 2,
            },
            1000
        );
        server.Restart();
        ReadClanBossResponse now = Read();
        Assert.Equal((whole - 1000, 1000, 2), (now.Boss.CurrentHealth, now.OwnDamage, now.FreeFightsLeft));

        Report(Join(), -5000);
        Report(Join(), long.MaxValue);
        Assert.Equal(whole - 1000, Read().Boss.CurrentHealth);
        Assert.Equal((int)ClanStatusCode.ReachedLimit, Join().Status);
        StartClanBossFightResponse last = Join(ClanBossEntry.FreeReward);
        server.Clock.Move(TimeSpan.FromMinutes(2));
        Report(last, 500);
        Assert.Equal((whole - 1500, 1500), (Read().Boss.CurrentHealth, Read().OwnDamage));
        Assert.Equal((int)ClanStatusCode.NotInClan, Read("stranger").Status);
    }

    /// <summary>The server's response with the clans takes a moment.</summary>
    [Fact]
    public void Clan_ranking_tab_shows_no_members_while_its_clans_are_loading()
    {
        TestProfile.Begin(server: server);
        server.JoinClan("anna");
        Join();
        Scenes.Load("ClanBoss");
        TestServer.Run(1);
        ClanBossScreen home = GameObject.FindFirst<ClanBossScreen>()!;
        ListRow[] Rows() =>
            [.. home.PlayerList.GetAllInChildren<ListRow>().Where(static row => row.GameObject.IsActive)];
        Assert.Single(Rows());
        home.Tabs[1].Button.Click();
        Assert.Empty(Rows());
        TestServer.RunUntil(() => home.EmptyRankingText.Value != Localizer.Localize("loading_one_moment"));
        home.Tabs[0].Button.Click();
        Assert.Single(Rows());
    }

    /// <summary>Fights are numbered separately for each boss.</summary>
    [Fact]
    public void Refund_of_a_fight_that_never_started_does_not_affect_the_next_boss()
    {
        void Refund(StartClanBossFightResponse fight) =>
            server.AskClan(
                "anna",
                new ReportClanBossDamageRequest
                {
                    BossId = fight.Boss.BossId,
                    FightNumber = fight.FightNumber,
                    HasNotStarted = true,
                }
            );
        StartClanBossFightResponse unflown = Join();
        server.Clock.Move(TimeSpan.FromDays(1));
        StartClanBossFightResponse flown = Join();
        Refund(unflown);
        server.Clock.Move(TimeSpan.FromMinutes(2));
        Report(flown, 1000);
        Assert.Equal((1000, 2), (Read().OwnDamage, Read().FreeFightsLeft));

        // The game repeats the request until it is answered.
        unflown = Join();
        Refund(unflown);
        Refund(unflown);
        Assert.Equal(2, Read().FreeFightsLeft);
    }

    [Fact]
    public void Reward_for_a_defeated_clan_boss_arrives_by_mail_once_and_the_next_boss_is_stronger()
    {
        StartClanBossFightResponse fight = Join();
        server.Clock.Move(TimeSpan.FromMinutes(3));
        Report(fight, long.MaxValue);
        Assert.Equal(0, Read().Boss.CurrentHealth);
        Assert.Equal((int)ClanStatusCode.BossNotOpen, Join().Status);

        Assert.Equal(1, server.AskClan("anna", new CountUnreadMailRequest()).UnreadReceivedCount);
        MailMessage letter = Assert.Single(server.ReadMail("anna"));
        int clanGold = letter.ItemAmounts[Array.IndexOf(letter.Items, MailItem.ClanGold)];
        Assert.Equal(letter.Items, server.AskClan("anna", new OpenMailRequest { MailId = letter.Id }).Items);
        Assert.Empty(server.AskClan("anna", new OpenMailRequest { MailId = letter.Id }).Items);
        Assert.Equal(clanGold, server.AskClan("anna", new ReadClanInfoRequest()).Member.ClanGold);

        server.Clock.Move(TimeSpan.FromDays(1));
        Assert.InRange(Read().Boss.StartHealth, fight.Boss.StartHealth + 1, 3 * fight.Boss.StartHealth);
        Assert.Equal(Read().Boss.StartHealth, Read().Boss.CurrentHealth);
    }

    [Fact]
    public void Undefeated_clan_boss_also_pays_its_fighters_even_if_nobody_requests_its_state()
    {
        StartClanBossFightResponse fight = Join();
        server.Clock.Move(TimeSpan.FromMinutes(3));
        Report(fight, 1000);
        Assert.Equal(0, server.AskClan("anna", new CountUnreadMailRequest()).UnreadReceivedCount);
        server.Clock.Move(TimeSpan.FromDays(3));
        Assert.Equal("mail_boss_lost", Assert.Single(server.ReadMail("anna")).Title);
        Assert.InRange(Read().Boss.StartHealth, 1, fight.Boss.StartHealth - 1);
    }

    /// <summary>Lets Bert join Anna's clan by her invitation, and enter a fight.</summary>
    StartClanBossFightResponse LetBertFight()
    {
        server.AskClan("anna", new ClanCheckInRequest());
        server.Ask<RedeemGiftCodeResponse>(
            "bert",
            new RedeemGiftCodeRequest
            {
                Code = server.Ask<ReadInvitationResponse>("anna", new ReadInvitationRequest { IsForClan = true }).Code,
            }
        );
        StartClanBossFightResponse fight = server.AskClan("bert", new StartClanBossFightRequest());
        server.Clock.Move(TimeSpan.FromMinutes(3));
        return fight;
    }

    /// <summary>Nobody requests the state of the boss after that.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Former_member_gets_his_boss_reward_by_mail_when_the_boss_has_ended(bool isRemoved)
    {
        StartClanBossFightResponse fight = LetBertFight();
        Assert.Equal(
            0,
            isRemoved
                ? server.AskClan("anna", new KickMemberRequest { PlayerId = "bert" }).Status
                : server.AskClan("bert", new LeaveClanRequest()).Status
        );
        // Bert left during his fight. He reports its damage afterwards, and has no clan when the boss ends.
        server.AskClan(
            "bert",
            new ReportClanBossDamageRequest
            {
                BossId = fight.Boss.BossId,
                FightNumber = fight.FightNumber,
                Damage = 1000,
            }
        );
        server.CreateClan("bert", "Swallows");
        server.AskClan("bert", new LeaveClanRequest());
        server.Clock.Move(TimeSpan.FromDays(3));
        Assert.Equal(isRemoved ? 2 : 1, server.AskClan("bert", new CountUnreadMailRequest()).UnreadReceivedCount);
        Assert.Single(server.ReadMail("bert"), static letter => letter.Title == "mail_boss_lost");
    }

    [Fact]
    public void Last_member_who_leaves_a_clan_is_paid_for_its_boss()
    {
        StartClanBossFightResponse fight = Join();
        server.Clock.Move(TimeSpan.FromMinutes(3));
        Report(fight, 1000);
        server.AskClan("anna", new LeaveClanRequest());
        Assert.Equal("mail_boss_lost", Assert.Single(server.ReadMail("anna")).Title);
    }

    [Fact]
    public void Former_member_gets_his_boss_reward_even_if_the_last_member_deletes_his_account()
    {
        StartClanBossFightResponse fight = LetBertFight();
        server.AskClan(
            "bert",
            new ReportClanBossDamageRequest
            {
                BossId = fight.Boss.BossId,
                FightNumber = fight.FightNumber,
                Damage = 1000,
            }
        );
        server.AskClan("bert", new LeaveClanRequest());
        server.Ask<DeleteAccountResponse>("anna", new DeleteAccountRequest());
        Assert.Single(server.ReadMail("bert"), static letter => letter.Title == "mail_boss_lost");
    }

    [Fact]
    public void Leader_sets_the_hour_of_the_next_clan_boss_and_days_without_a_request_are_skipped()
    {
        ClanStatusCode Move(int hour) =>
            (ClanStatusCode)server.AskClan("anna", new SetClanBossHourRequest { UtcHour = hour }).Status;
        // A clan's first boss appears when the clan is created, at any minute. The next ones start on the hour, because
        // the screen only shows hours.
        server.Clock.Move(TimeSpan.FromMinutes(90 - server.Clock.UtcNow.Minute));
        long first = Read().Boss.StartTime;
        Assert.Equal(0, DateTime.UnixEpoch.AddMilliseconds(Read().Boss.NextBossTime).Minute);
        Assert.Equal(ClanStatusCode.BossOngoing, Move(5));
        server.Clock.Move(TimeSpan.FromHours(13));
        Read();
        Assert.Equal(ClanStatusCode.InvalidBossTime, Move(24));
        Assert.Equal(ClanStatusCode.Ok, Move(5));
        ClanBossInfo waiting = Read().Boss;
        Assert.Equal(5, DateTime.UnixEpoch.AddMilliseconds(waiting.NextBossTime).Hour);
        Assert.InRange(waiting.NextBossTime - first, 18 * 3_600_000, 48L * 3_600_000);

        server.Clock.Move(TimeSpan.FromDays(9));
        ClanBossInfo later = Read().Boss;
        Assert.NotEqual(waiting.BossId, later.BossId);
        Assert.Equal(5, DateTime.UnixEpoch.AddMilliseconds(later.StartTime).Hour);
        Assert.True(DateTime.UnixEpoch.AddMilliseconds(later.NextBossTime) > server.Clock.UtcNow);
    }

    /// <summary>The next member must meet a boss with exactly the remaining health, and be able to defeat it.</summary>
    [Theory]
    [InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(5), InlineData(6), InlineData(7)]
    public void Damaged_clan_boss_starts_with_its_remaining_health(int kind)
    {
        BossController boss = StartFight(kind, left: 3_500);
        Assert.InRange(
            boss.ChildParts.Where(static part => !part.IsDead).Sum(static part => part.Health),
            3_400,
            3_600
        );
        Assert.Contains(boss.ChildParts, static part => part is { IsDead: false, IsDormant: false });
        Assert.InRange(boss.GetDamageTakenByParts(), 0, 100);
    }

    /// <summary>The Carrion Fleet is defeated with its core, whatever other parts are left.</summary>
    [Fact]
    public void Nearly_defeated_boss_does_not_die_before_the_player_has_fired()
    {
        BossController boss = StartFight(5, left: 300);
        TheShip.Player!.Protection.ExtendInvulnerability(30);
        Run(2);
        Assert.False(boss.IsDying);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Clan_boss_can_be_fought_again_only_if_it_was_not_defeated(bool isFallen)
    {
        StartFight(1, left: 300);
        if (isFallen)
            BattleManager.Instance.RecordWinAndShowResult();
        else
            BattleManager.Instance.RecordLossAndShowResult();
        Run(3);
        BattleScreen screen = BattleScreen.Instance!;
        Assert.Equal(
            !isFallen,
            (isFallen ? screen.ResultButtons.VictoryReplay : screen.ResultButtons.DefeatReplay)!.GameObject.IsActive
        );
    }

    /// <summary>Parts that others have destroyed are removed at the start, and drop nothing.</summary>
    [Fact]
    public void Equipped_boosters_are_not_lost_with_the_parts_that_other_players_have_destroyed()
    {
        BossController boss = StartFight(1, left: 3_500, isEquipped: true);
        Assert.Contains(boss.ChildParts, static part => part.IsDead);
        Assert.Equal((true, true), (ActiveBoosters.HasPowerBooster, ActiveBoosters.HasSuperBooster));
        TheShip.Controller!.Enabled = false;
        TheShip.Player!.Protection.ExtendInvulnerability(30);
        HashSet<int> fallen = [];
        // The boosters drop in addition to the boss's regular pickups, and do not wait for those.
        for (int i = 0; i < 12; i++)
        {
            Run(1);
            fallen.UnionWith(Battlefield.Pickups.OfType<Pickup>().Select(static pickup => pickup.Type));
        }
        Assert.Contains(Pickup.PowerUp, fallen);
        Assert.Contains(Pickup.SuperMode, fallen);
    }

    /// <summary>Helpers fight a single ship, although the boss has health for a whole clan.</summary>
    [Fact]
    public void Helpers_of_a_clan_boss_are_as_tough_as_in_a_fight_against_one_ship()
    {
        BossController boss = StartFight(1, left: 10_000, whole: 10_000_000);
        Run(1);
        Assert.InRange(boss.CalculateHelperHealth(0.1f), 20, 500);
    }

    /// <summary>
    /// Golden ships get a bomb now and then. A share of the whole health pool would equal the damage of a whole clan.
    /// </summary>
    [Fact]
    public void Bomb_deals_no_more_damage_to_a_clan_boss_than_to_a_boss_for_one_ship()
    {
        BossController boss = StartFight(1, left: 10_000_000, whole: 10_000_000);
        Run(1);
        boss.TakePercentDamage(4);
        Assert.InRange(boss.GetDamageTakenByParts(), 1, 1000);
    }

    /// <summary>The wave also deals a share of the target's health.</summary>
    [Fact]
    public void Wave_of_ship_9_deals_no_more_damage_to_a_clan_boss_than_to_a_boss_for_one_ship()
    {
        BossController boss = StartFight(1, left: 10_000_000, whole: 10_000_000);
        TheShip.Player!.Protection.ExtendInvulnerability(30);
        TheShip.Player.ChangeShipAndLimitPower(9);
        Run(8);
        Assert.InRange(boss.GetDamageTakenByParts(), 1, 1400);
    }

    static BossController StartFight(int kind, long left, bool isEquipped = false, long whole = 10_000)
    {
        ClanBossFight.PayAndStoreFight(
            ClanBossEntry.Free,
            new()
            {
                Boss = new()
                {
                    BossNumber = kind,
                    StartHealth = whole,
                    CurrentHealth = left,
                },
            }
        );
        ActiveBoosters.HasPowerBooster = ActiveBoosters.HasSuperBooster = isEquipped;
        return TestBattle.Begin(scene: "ClanBossBattle").Boss.SharedBoss!;
    }

    [Fact]
    public void Clan_boss_loses_no_health_when_a_phase_ends_by_timeout()
    {
        BossController boss = StartFight(7, left: 10_000);
        TheShip.Player!.Protection.ExtendInvulnerability(200);
        Run(45);
        Assert.Equal(1, boss.PhaseIndex);
        Assert.InRange(HealthPlusDamage(boss), 9_900, 10_100);
    }

    /// <summary>
    /// The attackers in this phase are made for one ship. Shooting them down must not cost the boss a third of the
    /// health that a whole clan has to remove.
    /// </summary>
    [Fact]
    public void Clan_boss_loses_no_health_when_a_phase_ends_with_a_saved_convoy()
    {
        BossController boss = StartFight(5, left: 1_000_000, whole: 1_000_000);
        TheShip.Player!.Protection.ExtendInvulnerability(200);
        Run(60);
        Assert.Equal(1, boss.PhaseIndex);
        ConvoyDefenseGame.Instance!.ChangeEnemyStrength(-1);
        Run(1);
        Assert.Equal(2, boss.PhaseIndex);
        Assert.InRange(HealthPlusDamage(boss), 990_000, 1_010_000);
    }

    static float HealthPlusDamage(BossController boss) =>
        boss.ChildParts.Where(static part => !part.IsDead).Sum(static part => part.Health)
        + boss.GetDamageTakenByParts();
}
