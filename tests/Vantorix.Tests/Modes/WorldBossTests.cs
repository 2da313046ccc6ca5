/*
 * Checks the boss that all players fight together, first on the server alone and then with the
 * game connected to it. Several server tests begin with WaitForNextBoss, which puts the clock two
 * hours into a new boss, and then use Fight to join and report damage. From there the clock
 * decides the stage: after three days fights are refused, and after four the next boss is there.
 * The later tests look at what the game does with the replies: paying prizes, showing them and
 * opening the loadout.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

public class WorldBossTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    ReadWorldBossResponse Read(string player) => server.Ask<ReadWorldBossResponse>(player, new ReadWorldBossRequest());

    StartWorldBossFightResponse Join(string player) =>
        server.Ask<StartWorldBossFightResponse>(player, new StartWorldBossFightRequest { Name = player });

    /// <summary>Lets somebody fight for five minutes.</summary>
    /// <param name="reports">How often the game sends the result.</param>
    void Fight(string player, long damage, int reports = 1)
    {
        StartWorldBossFightResponse fight = Join(player);
        server.Clock.Move(TimeSpan.FromMinutes(5));
        // Each repeated report carries the same fight number, by which the server can tell it from
        // a new fight.
        for (int report = 0; report < reports; report++)
            server.Ask<BaseResponse>(
                player,
                new ReportWorldBossDamageRequest
                {
                    BossId = fight.Boss.Id,
                    FightNumber = fight.FightNumber,
                    Damage = damage,
                }
            );
    }

    /// <summary>Skips to the first hours of the next boss.</summary>
    void WaitForNextBoss() =>
        server.SkipTo(DateTime.UnixEpoch.AddMilliseconds(Read("anna").Boss.NextBossTime).AddHours(2));

    [Fact]
    public void All_players_damage_the_same_world_boss_and_each_fight_counts_only_once()
    {
        // The strongest fleets can do this much damage.
        const int Most = 6_000_000;
        WaitForNextBoss();
        long before = Read("carl").Boss.CurrentHealth;
        Fight("anna", Most, reports: 2);
        Fight("anna", 1_000_000);
        Fight("bert", Most);
        // Anna's first fight was reported twice but counts once: 6,000,000 plus 1,000,000 from her
        // second fight.
        Assert.Equal((Most + 1_000_000, Most), (Read("anna").OwnDamage, Read("bert").OwnDamage));
        Assert.True(before - Read("carl").Boss.CurrentHealth >= 2 * Most + 1_000_000);
        server.Clock.Move(TimeSpan.FromDays(4));
        Assert.Equal(0, Read("anna").OwnDamage);
    }

    [Fact]
    public void World_boss_survives_an_impossible_result()
    {
        WaitForNextBoss();
        Fight("mallory", long.MaxValue);
        // The damage is cut down and not refused: it counts for something, but for no more than a
        // quarter of the boss's health.
        Assert.InRange(Read("mallory").OwnDamage, 1, Read("mallory").Boss.StartHealth / 4);
    }

    [Fact]
    public void One_player_of_each_world_boss_is_lucky_and_gets_a_mail_when_the_fights_are_over()
    {
        string[] players = ["anna", "bert"];
        WaitForNextBoss();
        foreach (string player in players)
            Fight(player, 1_000_000);
        server.Clock.Move(TimeSpan.FromDays(3));
        Assert.NotEqual(0, Join("anna").Status);
        string lucky = Read("carl").Boss.LuckyPlayerName;
        // The name can be compared with the id because Join sends the player's id as the name.
        Assert.Equal(lucky, Read("bert").Boss.LuckyPlayerId);
        Assert.Equal([lucky], players.Where(player => server.ReadMail(player).Count == 1));
    }

    [Fact]
    public void Lucky_player_gets_the_mail_even_if_nobody_looks_at_the_boss_until_the_next_one_is_there()
    {
        WaitForNextBoss();
        Fight("anna", 50_000);
        server.Clock.Move(TimeSpan.FromDays(9));
        // The first read comes long after the fights have ended. The second must not send the mail
        // again.
        Read("anna");
        Read("anna");
        Assert.Single(server.ReadMail("anna"));
    }

    /// <summary>
    /// The key of a country's leaderboard is "world" followed by the country, so this one would be the boss's.
    /// </summary>
    [Fact]
    public void Forged_country_does_not_put_a_player_on_the_leaderboard_of_the_world_boss()
    {
        // For a boss with the id 7 the country would be "-boss:7", and "world" in front of it
        // makes "world-boss:7". Place 0 means that the player is not on that leaderboard.
        server.SetCard(
            "anna",
            new()
            {
                Name = "Anna",
                CampaignLevel = 180,
                CountryCode = $"-boss:{Read("anna").Boss.Id}",
            }
        );
        Assert.Equal(0, Read("anna").OwnPlace);
    }

    /// <summary>When a new boss is due, the game sends one request after another.</summary>
    [Fact]
    public void Late_response_about_the_previous_boss_does_not_pay_its_prizes_again()
    {
        using NetworkProxy line = new(server.Address);
        ServerLink.Open(line.Address);
        List<int> named = [];
        void Ask() => WorldBossConnection.RequestState(answer => named.Add(answer?.Boss.Id ?? 0));
        void ReadState()
        {
            // Counts answers instead of comparing ids, because two answers in a row can name the
            // same boss.
            int known = named.Count;
            Ask();
            TestServer.RunUntil(() => named.Count > known);
        }

        ReadState();
        int boss = named[0];
        int gold = ProtectedData.Get(SaveKeys.Gold);
        server.Store(CurrentPlayer.PlayerId, new WorldBossFighter { BossNumber = boss, TotalDamage = 25_000 });
        line.HoldNext();
        // Not ReadState, which would wait for the answer that the proxy is holding back.
        Ask();
        TestServer.RunUntil(() => line.IsHolding);
        server.Clock.Move(TimeSpan.FromDays(4));
        ReadState();
        line.ReleaseResponse();
        // The three answers are the first one, the one about the new boss and the late one about
        // the old boss.
        TestServer.RunUntil(() => named.Count == 3);
        // If the late answer had taken the game back to the old boss, this one would look like
        // another change and pay the 6,000 gold twice.
        ReadState();
        Assert.Equal(6_000, ProtectedData.Get(SaveKeys.Gold) - gold);
    }

    /// <summary>The game learns about the new boss a moment after it has shown the daily gift.</summary>
    [Fact]
    public void Home_screen_shows_the_unclaimed_prizes_of_the_last_boss_as_soon_as_they_are_paid()
    {
        TypicalPlayers.SetUpPlayer(40);
        int lastBoss = Read("anna").Boss.Id - 1;
        // Makes the game know the previous boss, so that the current one counts as new and the
        // stored damage earns a prize.
        WorldBossPrizes.BeginBossIfNew(lastBoss, 0, 0);
        server.Store(CurrentPlayer.PlayerId, new WorldBossFighter { BossNumber = lastBoss, TotalDamage = 25_000 });
        server.Connect();
        Scenes.Load("Home");
        TestServer.RunUntil(static () => HomeScreen.Instance.IsDailyGiftHandled);
        // Makes sure of the order: the daily gift has been handled, but the state of the boss has
        // not arrived yet.
        Assert.Null(WorldBossStatus.Boss);
        ScreenVisitor.CloseRewards(Run);
        TestServer.RunUntil(static () =>
            RewardPopup.Instance is { IsOpen: true } rewards
            && rewards.HeaderLineText.Value == Localizer.Localize("reward_earned_before")
        );
    }

    /// <summary>
    /// If the next fight costs gold, the loadout stays closed as well, because it would cover the offer of a free
    /// attempt.
    /// </summary>
    [Fact]
    public void Replay_opens_the_loadout_of_the_world_boss_only_while_attempts_are_left()
    {
        WaitForNextBoss();
        server.Connect();
        ProgressStore.SetPlayerName("Anna");
        List<bool> opened = [];
        foreach (
            Action way in new[]
            {
                BattleMode.WorldBoss.Replay,
                BattleMode.WorldBoss.ContinueAfterWin,
                AgainWithoutTurns,
            }
        )
        {
            Scenes.Load("Hangar");
            Run(0.5f);
            way();
            TestServer.RunUntil(static () =>
                GameObject.FindFirst<WorldBossScreen>() is { BossPanel.IsActiveSelf: true }
                && !LoadingOverlay.IsLoadingScene
            );
            // Leaves time for the loadout to open, since its absence is a valid result as well.
            Run(1);
            opened.Add(LoadoutPopup.HasInstance);
            // A loadout left open here would be counted for the next way too.
            PopupManager.Instance.HideAllPopups();
            Run(1);
        }
        Assert.Equal([true, false, false], opened);

        static void AgainWithoutTurns()
        {
            // Stops at 0 turns, before a call would have to buy one. This way comes last because
            // it leaves no attempts for the others.
            while (WorldBossTurns.Count > 0)
                WorldBossTurns.UseOrBuyTurn();
            BattleMode.WorldBoss.Replay();
        }
    }
}
