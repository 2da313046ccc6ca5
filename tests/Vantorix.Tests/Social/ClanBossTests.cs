/*
 * Checks how the server keeps a clan's shared boss: its health, the entries and damage of each
 * member, the rewards and the change to the next boss. A test joins a fight, moves the clock,
 * reports damage with the boss id and fight number from the join response, and then reads the
 * state again. The clock has to move between joining and reporting, because a report sent at once
 * counts for nothing. Moving it by days ends the boss, and rewards then arrive by mail.
 */
namespace Vantorix.Tests;

/// <summary>What the server knows about the boss that the members of a clan fight together.</summary>
public sealed class ClanBossTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    /// <summary>
    /// Runs before each test case, so Anna always starts as the only member of a new clan, which
    /// has its first boss from the beginning.
    /// </summary>
    public ClanBossTests() => server.CreateClan("anna");

    public void Dispose() => server.Dispose();

    ReadClanBossResponse Read(string player = "anna") => server.AskClan(player, new ReadClanBossRequest());

    /// <summary>
    /// Each successful call uses up an entry, even if no damage is ever reported. Keep the
    /// response, since it identifies the fight for the report.
    /// </summary>
    StartClanBossFightResponse Join(string player = "anna", ClanBossEntry entry = ClanBossEntry.Free) =>
        server.AskClan(player, new StartClanBossFightRequest { Entry = entry });

    /// <summary>
    /// The status of the reply is ignored, so a refused report does not fail here. Tests see the
    /// effect by reading the boss afterwards.
    /// </summary>
    void Report(StartClanBossFightResponse fight, long damage, string player = "anna") =>
        server.AskClan(
            player,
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
        // Only the first of these four reports may count. The second repeats it, the third names a
        // fight that was never joined, and the fourth names an unknown boss.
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
        // One of three free fights is used, so two are left. Reading after the restart shows that
        // health, damage and entries were stored.
        Assert.Equal((whole - 1000, 1000, 2), (now.Boss.CurrentHealth, now.OwnDamage, now.FreeFightsLeft));

        // Negative damage must not heal the boss. The huge value in the next report is worth
        // nothing because no time has passed since joining; after three minutes, the same value
        // defeats a boss in another test.
        Report(Join(), -5000);
        Report(Join(), long.MaxValue);
        Assert.Equal(whole - 1000, Read().Boss.CurrentHealth);
        // The three free fights are used up now, whether or not their damage counted. Only the
        // other kind of entry still works, and its 500 points bring the total to 1500.
        Assert.Equal((int)ClanStatusCode.ReachedLimit, Join().Status);
        StartClanBossFightResponse last = Join(entry: ClanBossEntry.FreeReward);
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
        // Checked directly after the click, before the game runs on and can handle the server's
        // response. Rows left over from the members' tab would be found here.
        Assert.Empty(Rows());
        // Waits until the clans have arrived, so that going back to the first tab is also tested
        // with a loaded ranking.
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
        // Both fights are the first ones against their boss, so they can have the same number. The
        // refund must find its fight by the boss id too.
        StartClanBossFightResponse unflown = Join();
        server.Clock.Move(TimeSpan.FromDays(1));
        StartClanBossFightResponse flown = Join();
        Refund(unflown);
        server.Clock.Move(TimeSpan.FromMinutes(2));
        Report(flown, 1000);
        // If the refund had hit the new fight, three free fights would be left instead of two.
        Assert.Equal((1000, 2), (Read().OwnDamage, Read().FreeFightsLeft));

        // The game repeats the request until it is answered.
        unflown = Join();
        Refund(unflown);
        Refund(unflown);
        // Joining leaves one free fight and the first refund makes it two again. The repeated
        // refund must not make it three.
        Assert.Equal(2, Read().FreeFightsLeft);
    }

    [Fact]
    public void Reward_for_a_defeated_clan_boss_arrives_by_mail_once_and_the_next_boss_is_stronger()
    {
        StartClanBossFightResponse fight = Join();
        server.Clock.Move(TimeSpan.FromMinutes(3));
        // Three minutes have passed, so the report is accepted. Damage beyond the remaining health
        // brings it to exactly 0, not below.
        Report(fight, long.MaxValue);
        Assert.Equal(0, Read().Boss.CurrentHealth);
        Assert.Equal((int)ClanStatusCode.BossNotOpen, Join().Status);

        Assert.Equal(1, server.AskClan("anna", new CountUnreadMailRequest()).UnreadReceivedCount);
        MailMessage letter = Assert.Single(server.ReadMail("anna"));
        // Items and ItemAmounts belong together by index. If the mail held no clan gold, IndexOf
        // would return -1 and the access would throw.
        int clanGold = letter.ItemAmounts[Array.IndexOf(letter.Items, MailItem.ClanGold)];
        Assert.Equal(letter.Items, server.AskClan("anna", new OpenMailRequest { MailId = letter.Id }).Items);
        // Opening the mail again gives nothing, and the member's clan gold below equals a single
        // payment.
        Assert.Empty(server.AskClan("anna", new OpenMailRequest { MailId = letter.Id }).Items);
        Assert.Equal(clanGold, server.AskClan("anna", new ReadClanInfoRequest()).Member.ClanGold);

        server.Clock.Move(TimeSpan.FromDays(1));
        // The next boss must be stronger than the defeated one, but with at most three times its
        // health, and it starts undamaged.
        Assert.InRange(Read().Boss.StartHealth, fight.Boss.StartHealth + 1, 3 * fight.Boss.StartHealth);
        Assert.Equal(Read().Boss.StartHealth, Read().Boss.CurrentHealth);
    }

    [Fact]
    public void Undefeated_clan_boss_also_pays_its_fighters_even_if_nobody_requests_its_state()
    {
        StartClanBossFightResponse fight = Join();
        server.Clock.Move(TimeSpan.FromMinutes(3));
        Report(fight, 1000);
        // Damage alone pays nothing. The mail is only due when the boss has ended.
        Assert.Equal(0, server.AskClan("anna", new CountUnreadMailRequest()).UnreadReceivedCount);
        server.Clock.Move(TimeSpan.FromDays(3));
        Assert.Equal("mail_boss_lost", Assert.Single(server.ReadMail("anna")).Title);
        // A boss that was not defeated is followed by a weaker one, which must still have some
        // health.
        Assert.InRange(Read().Boss.StartHealth, 1, fight.Boss.StartHealth - 1);
    }

    /// <summary>Lets Bert join Anna's clan, and enter a fight.</summary>
    StartClanBossFightResponse LetBertFight()
    {
        // The clock is moved here so that the caller can report damage right away. The returned
        // fight stays usable after Bert has left the clan.
        server.JoinClan("anna", "bert");
        StartClanBossFightResponse fight = Join("bert");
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
        Report(fight, 1000, "bert");
        // Belonging to another clan in the meantime must not cost Bert the reward from the first
        // one.
        server.CreateClan("bert", "Swallows");
        server.AskClan("bert", new LeaveClanRequest());
        server.Clock.Move(TimeSpan.FromDays(3));
        Assert.Single(server.ReadMail("bert"), static letter => letter.Title == "mail_boss_lost");
    }

    [Fact]
    public void Last_member_who_leaves_a_clan_is_paid_for_its_boss()
    {
        StartClanBossFightResponse fight = Join();
        server.Clock.Move(TimeSpan.FromMinutes(3));
        Report(fight, 1000);
        server.AskClan("anna", new LeaveClanRequest());
        // The clock is not moved after she leaves, so the reward must be paid when the clan is
        // dissolved and not at the boss's regular end.
        Assert.Equal("mail_boss_lost", Assert.Single(server.ReadMail("anna")).Title);
    }

    [Fact]
    public void Former_member_gets_his_boss_reward_even_if_the_last_member_deletes_his_account()
    {
        StartClanBossFightResponse fight = LetBertFight();
        Report(fight, 1000, "bert");
        server.AskClan("bert", new LeaveClanRequest());
        // Anna is the last member, so deleting her account ends the clan and its boss. Bert must
        // be paid then, although he left earlier.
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
        // The hour can only be changed between two bosses, so the clock first has to pass the end
        // of this one.
        server.Clock.Move(TimeSpan.FromHours(13));
        Read();
        // Hours run from 0 to 23, so 24 is the first invalid one.
        Assert.Equal(ClanStatusCode.InvalidBossTime, Move(24));
        Assert.Equal(ClanStatusCode.Ok, Move(5));
        ClanBossInfo waiting = Read().Boss;
        Assert.Equal(5, DateTime.UnixEpoch.AddMilliseconds(waiting.NextBossTime).Hour);
        // The new hour may fall on the same day or a later one, so the distance between the two
        // starts is only checked as a range of 18 to 48 hours.
        Assert.InRange(waiting.NextBossTime - first, 18 * 3_600_000, 48L * 3_600_000);

        server.Clock.Move(TimeSpan.FromDays(9));
        ClanBossInfo later = Read().Boss;
        Assert.NotEqual(waiting.BossId, later.BossId);
        Assert.Equal(5, DateTime.UnixEpoch.AddMilliseconds(later.StartTime).Hour);
        // After nine days without a request, the current boss must be one whose successor is still
        // to come, not one from the skipped days.
        Assert.True(DateTime.UnixEpoch.AddMilliseconds(later.NextBossTime) > server.Clock.UtcNow);
    }
}
