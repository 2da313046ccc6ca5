using Vantorix.Server;

namespace Vantorix.Tests;

public class WorldBossTests : GameTest
{
    [Fact]
    public void All_players_damage_the_same_world_boss_and_each_fight_counts_only_once()
    {
        using TestServer server = new();
        ReadWorldBossResponse Read(string player) =>
            server.Ask<ReadWorldBossResponse>(player, new ReadWorldBossRequest());
        StartWorldBossFightResponse Join(string player) =>
            server.Ask<StartWorldBossFightResponse>(player, new StartWorldBossFightRequest { Name = player });
        void Report(string player, StartWorldBossFightResponse fight, long damage) =>
            server.Ask<BaseResponse>(
                player,
                new ReportWorldBossDamageRequest
                {
                    BossId = fight.Boss.Id,
                    FightNumber = fight.FightNumber,
                    Damage = damage,
                }
            );

        // Skip to the first hours of the next boss.
        server.SkipTo(DateTime.UnixEpoch.AddMilliseconds(Read("anna").Boss.NextBossTime).AddHours(2));
        WorldBoss boss = Read("anna").Boss;
        Assert.InRange(boss.CurrentHealth, boss.StartHealth / 2, boss.StartHealth);
        StartWorldBossFightResponse anna = Join("anna");
        StartWorldBossFightResponse bert = Join("bert");
        server.Clock.Move(TimeSpan.FromMinutes(5));
        // The strongest fleets can do this much damage.
        Report("anna", anna, 6_000_000);
        Report("anna", anna, 6_000_000);
        anna = Join("anna");
        server.Clock.Move(TimeSpan.FromMinutes(5));
        Report("anna", anna, 1_000_000);
        Report("bert", bert, long.MaxValue);
        Assert.Equal((7_000_000, "bert"), (Read("anna").OwnDamage, Read("anna").TopScores[0].Name));
        Assert.InRange(Read("bert").OwnDamage, 7_000_001, boss.StartHealth / 4);

        server.Clock.Move(TimeSpan.FromDays(3));
        Assert.NotEqual(0, Join("anna").Status);
        string lucky = Read("carl").Boss.LuckyPlayerName;
        Assert.Equal((lucky, lucky), (Read("anna").Boss.LuckyPlayerName, Read("bert").Boss.LuckyPlayerId));
        Assert.Equal([lucky], new[] { "anna", "bert", "carl" }.Where(player => server.ReadMail(player).Count == 1));
        server.Clock.Move(TimeSpan.FromDays(1));
        Assert.Equal(0, Read("anna").OwnDamage);

        // Nobody sends a request until the next boss has appeared.
        anna = Join("anna");
        server.Clock.Move(TimeSpan.FromMinutes(5));
        Report("anna", anna, 50_000);
        int before = server.ReadMail("anna").Count;
        server.Clock.Move(TimeSpan.FromDays(9));
        Read("anna");
        Read("anna");
        Assert.Equal(before + 1, server.ReadMail("anna").Count);
    }

    /// <summary>
    /// The key of a country's leaderboard is "world" followed by the country, so this one would be the boss's.
    /// </summary>
    [Fact]
    public void Forged_country_does_not_put_a_player_on_the_leaderboard_of_the_world_boss()
    {
        using TestServer server = new();
        ReadWorldBossResponse Read() => server.Ask<ReadWorldBossResponse>("anna", new ReadWorldBossRequest());
        server.SetCard(
            "anna",
            new()
            {
                Name = "Anna",
                CampaignLevel = 180,
                CountryCode = $"-boss:{Read().Boss.Id}",
            }
        );
        Assert.Equal(0, Read().OwnPlace);
    }

    [Fact]
    public void Attempts_come_back_over_time_and_each_prize_is_paid_once_per_boss()
    {
        static void GoTo(int hour, int minute) =>
            TrustedTime.FollowServerClock(
                new DateTimeOffset(2026, 5, 1, hour, minute, 0, TimeSpan.Zero).ToUnixTimeMilliseconds(),
                1
            );
        GoTo(8, 0);
        WorldBossPrizes.BeginBossIfNew(7, 0, 0);
        for (int left = 3; left > 0; left--)
        {
            Assert.Equal(left, WorldBossTurns.Count);
            WorldBossTurns.UseOrBuyTurn();
        }
        Assert.Equal((0, 29_000), (WorldBossTurns.Count, WorldBossTurns.PriceWithoutTurn));
        // The attempt was paid for, but the game was closed while the battle loaded. The next free one must be as close
        // as before.
        Wallet.EarnGold(29_000, GoldSource.Campaign);
        int purse = Wallet.Gold;
        GoTo(8, 10);
        PaidEntry.AddPayment(PaidEntry.WorldBoss, WorldBossTurns.UseOrBuyTurn()!.Value);
        Assert.InRange(purse - Wallet.Gold, 19_000, 20_000);
        GoTo(8, 15);
        PaidEntry.Refund();
        Assert.Equal((purse, 0), (Wallet.Gold, WorldBossTurns.Count));
        GoTo(8, 31);
        Assert.Equal(1, WorldBossTurns.Count);
        GoTo(16, 0);
        Assert.Equal(3, WorldBossTurns.Count);
        WorldBossTurns.UseOrBuyTurn();
        Assert.Equal(2, WorldBossTurns.Count);
        Assert.Null(WorldBossPrizes.Claim(3_999));
        Assert.NotNull(WorldBossPrizes.Claim(4_000));
        Assert.Null(WorldBossPrizes.Claim(4_000));
        WorldBossPrizes.BeginBossIfNew(7, 0, 0);
        Assert.Null(WorldBossPrizes.Claim(4_000));
        int gold = ProtectedData.Get(SaveKeys.Gold);
        WorldBossPrizes.BeginBossIfNew(8, 7, 25_000);
        Assert.Equal(gold + 5_000, ProtectedData.Get(SaveKeys.Gold));
        Assert.Equal(3, WorldBossTurns.Count);
        Assert.NotNull(WorldBossPrizes.Claim(4_000));
    }

    /// <summary>When a new boss is due, the game sends one request after another.</summary>
    [Fact]
    public void Late_response_about_the_previous_boss_does_not_pay_its_prizes_again()
    {
        using TestServer server = new();
        using NetworkProxy line = new(server.Address);
        ServerLink.Open(line.Address);
        List<int> named = [];
        void Ask() => WorldBossConnection.RequestState(answer => named.Add(answer?.Boss.Id ?? 0));
        void Read()
        {
            int known = named.Count;
            Ask();
            TestServer.RunUntil(() => named.Count > known);
        }

        Read();
        int boss = named[0];
        int gold = ProtectedData.Get(SaveKeys.Gold);
        server.Store(CurrentPlayer.Id, new WorldBossFighter { BossNumber = boss, TotalDamage = 25_000 });
        line.HoldNext();
        Ask();
        TestServer.RunUntil(() => line.IsHolding);
        server.Clock.Move(TimeSpan.FromDays(4));
        Read();
        line.ReleaseResponse();
        TestServer.RunUntil(() => named.Count == 3);
        Read();
        Assert.Equal(6_000, ProtectedData.Get(SaveKeys.Gold) - gold);
    }

    /// <summary>
    /// If the next fight costs gold, the loadout stays closed as well, because it would cover the offer of a free
    /// attempt.
    /// </summary>
    [Fact]
    public void Replay_opens_the_loadout_of_the_world_boss_only_while_attempts_are_left()
    {
        using TestServer server = new();
        server.SkipTo(
            DateTime
                .UnixEpoch.AddMilliseconds(
                    server.Ask<ReadWorldBossResponse>("anna", new ReadWorldBossRequest()).Boss.NextBossTime
                )
                .AddHours(2)
        );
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
            Run(1);
            opened.Add(LoadoutPopup.HasInstance);
            PopupManager.Instance.HideAllPopups();
            Run(1);
        }
        Assert.Equal([true, false, false], opened);

        static void AgainWithoutTurns()
        {
            while (WorldBossTurns.Count > 0)
                WorldBossTurns.UseOrBuyTurn();
            BattleMode.WorldBoss.Replay();
        }
    }
}
