using Vantorix.Server;

namespace Vantorix.Tests;

public class WorldBossTests
{
    [Fact]
    public void All_players_damage_the_same_world_boss_and_each_fight_counts_only_once()
    {
        using TestServer server = new();
        ReadWorldBossConfigResponse Read(string player) =>
            server.Ask<ReadWorldBossConfigResponse>(player, new ReadWorldBossConfigRequest());
        JoinWorldBossResponse Join(string player) =>
            server.Ask<JoinWorldBossResponse>(player, new JoinWorldBossRequest { name = player });
        void Report(string player, JoinWorldBossResponse fight, long damage) =>
            server.Ask<BaseResponse>(
                player,
                new DamageWorldBossRequest
                {
                    bossId = fight.boss.id,
                    fight = fight.fight,
                    damage = damage,
                }
            );

        // Skip to the first hours of the next boss.
        server.Clock.Move(
            DateTime.UnixEpoch.AddMilliseconds(Read("anna").boss.nextTime).AddHours(2) - server.Clock.UtcNow
        );
        WorldBossConfig boss = Read("anna").boss;
        Assert.InRange(boss.currHp, boss.startHp / 2, boss.startHp);
        JoinWorldBossResponse anna = Join("anna");
        JoinWorldBossResponse bert = Join("bert");
        server.Clock.Move(TimeSpan.FromMinutes(5));
        // The strongest fleets can do this much damage.
        Report("anna", anna, 7_000_000);
        Report("anna", anna, 7_000_000);
        Report("bert", bert, long.MaxValue);
        Assert.Equal((7_000_000, "bert"), (Read("anna").totalDamage, Read("anna").records[0].name));
        Assert.InRange(Read("bert").totalDamage, 7_000_001, boss.startHp / 4);

        server.Clock.Move(TimeSpan.FromDays(3));
        Assert.NotEqual(0, Join("anna").status);
        string lucky = Read("carl").boss.luckyName;
        Assert.Equal((lucky, lucky), (Read("anna").boss.luckyName, Read("bert").boss.luckyId));
        List<Inbox> Letters(string player) =>
            server.AskClan<FetchInboxResponse>(player, new FetchReceivedInboxRequest()).records;
        Assert.Equal([lucky], new[] { "anna", "bert", "carl" }.Where(player => Letters(player).Count == 1));
        server.Clock.Move(TimeSpan.FromDays(1));
        Assert.Equal(0, Read("anna").totalDamage);

        // Nobody sends a request until the next boss has appeared.
        anna = Join("anna");
        server.Clock.Move(TimeSpan.FromMinutes(5));
        Report("anna", anna, 50_000);
        int before = Letters("anna").Count;
        server.Clock.Move(TimeSpan.FromDays(9));
        Read("anna");
        Read("anna");
        Assert.Equal(before + 1, Letters("anna").Count);
    }

    /// <summary>
    /// The key of a country's leaderboard is "world" followed by the country, so this one would be the boss's.
    /// </summary>
    [Fact]
    public void Forged_country_does_not_put_a_player_on_the_leaderboard_of_the_world_boss()
    {
        using TestServer server = new();
        ReadWorldBossConfigResponse Read() =>
            server.Ask<ReadWorldBossConfigResponse>("anna", new ReadWorldBossConfigRequest());
        server.Ask<UpdateLeaderboardResponse>(
            "anna",
            new UpdateLeaderboardRequest
            {
                score = new UserScore
                {
                    n = "Anna",
                    c = 180,
                    idCountry = $"-boss:{Read().boss.id}",
                },
            }
        );
        Assert.Equal(0, Read().rank);
    }

    [Fact]
    public void Attempts_come_back_over_time_and_each_prize_is_paid_once_per_boss()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        static void GoTo(int hour, int minute) =>
            TrustedTime.Follow(
                new DateTimeOffset(2026, 5, 1, hour, minute, 0, TimeSpan.Zero).ToUnixTimeMilliseconds(),
                1
            );
        GoTo(8, 0);
        WorldBossPrizes.StartBoss(7, 0, 0);
        for (int left = 3; left > 0; left--)
        {
            Assert.Equal(left, WorldBossTurns.Count);
            WorldBossTurns.UseTurn();
        }
        Assert.Equal((0, 29_000), (WorldBossTurns.Count, WorldBossTurns.Price));
        // The attempt was paid for, but the game was closed while the battle loaded. The next free one must be as close
        // as before.
        Wallet.UpdateGold(29_000, CollectGold.Campaign);
        int purse = Wallet.gold;
        GoTo(8, 10);
        PaidEntry.AddPayment(PaidEntry.WorldBoss, WorldBossTurns.UseTurn()!.Value);
        Assert.InRange(purse - Wallet.gold, 19_000, 20_000);
        GoTo(8, 15);
        PaidEntry.Refund();
        Assert.Equal((purse, 0), (Wallet.gold, WorldBossTurns.Count));
        GoTo(8, 31);
        Assert.Equal(1, WorldBossTurns.Count);
        GoTo(16, 0);
        Assert.Equal(3, WorldBossTurns.Count);
        WorldBossTurns.UseTurn();
        Assert.Equal(2, WorldBossTurns.Count);
        Assert.Null(WorldBossPrizes.Claim(3_999));
        Assert.NotNull(WorldBossPrizes.Claim(4_000));
        Assert.Null(WorldBossPrizes.Claim(4_000));
        WorldBossPrizes.StartBoss(7, 0, 0);
        Assert.Null(WorldBossPrizes.Claim(4_000));
        int gold = DecodeData.Get(SaveKeys.GOLD);
        WorldBossPrizes.StartBoss(8, 7, 25_000);
        Assert.Equal(gold + 5_000, DecodeData.Get(SaveKeys.GOLD));
        Assert.Equal(3, WorldBossTurns.Count);
        Assert.NotNull(WorldBossPrizes.Claim(4_000));
    }

    /// <summary>When a new boss is due, the game sends one request after another.</summary>
    [Fact]
    public void Late_response_about_the_previous_boss_does_not_pay_its_prizes_again()
    {
        using TestServer server = new();
        using NetworkProxy line = new(server.Address);
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        ServerLink.Open(line.Address);
        List<int> named = [];
        void Ask() => WorldBossFight.Read(answer => named.Add(answer?.boss.id ?? 0));
        void Read()
        {
            int known = named.Count;
            Ask();
            TestServer.RunUntil(() => named.Count > known);
        }

        Read();
        int boss = named[0];
        int gold = DecodeData.Get(SaveKeys.GOLD);
        server.Store(CurrentPlayer.Id, new WorldBossFighter { boss = boss, total = 25_000 });
        line.HoldNext();
        Ask();
        TestServer.RunUntil(() => line.IsHolding);
        server.Clock.Move(TimeSpan.FromDays(4));
        Read();
        line.ReleaseResponse();
        TestServer.RunUntil(() => named.Count == 3);
        Read();
        Assert.Equal(6_000, DecodeData.Get(SaveKeys.GOLD) - gold);
    }

    /// <summary>
    /// If the next fight costs gold, the loadout stays closed as well, because it would cover the offer of a free
    /// attempt.
    /// </summary>
    [Fact]
    public void Replay_opens_the_loadout_of_the_world_boss_only_while_attempts_are_left()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        using TestServer server = new();
        server.Clock.Move(
            DateTime
                .UnixEpoch.AddMilliseconds(
                    server.Ask<ReadWorldBossConfigResponse>("anna", new ReadWorldBossConfigRequest()).boss.nextTime
                )
                .AddHours(2) - server.Clock.UtcNow
        );
        server.Connect();
        SyncDataUtil.SetNameUser("Anna");
        List<bool> opened = [];
        foreach (Action way in new[] { BattleMode.WorldBoss.Replay, BattleMode.WorldBoss.Next, AgainWithoutTurns })
        {
            Scenes.Load("Hangar");
            TestShip.Run(0.5f);
            way();
            TestServer.RunUntil(static () =>
                GameObject.FindFirst<GameManagerWorldBoss>() is { body.ActiveSelf: true } && !WaitScene.isLoading
            );
            TestShip.Run(1);
            opened.Add(UILoadout.hasInstance);
            PopupManager.Instance.HideAllPopup();
            TestShip.Run(1);
        }
        Assert.Equal([true, false, false], opened);

        static void AgainWithoutTurns()
        {
            while (WorldBossTurns.Count > 0)
                WorldBossTurns.UseTurn();
            BattleMode.WorldBoss.Replay();
        }
    }

    /// <summary>Another player may be logged in, to whom the home screen would promise unearned prizes.</summary>
    [Fact]
    public void State_of_the_last_world_boss_fight_is_cleared_when_the_game_restarts()
    {
        WorldBossFight.Enter(new() { boss = new() { id = 7 } });
        GAMESTATE.bossWorldDamage = 50_000;
        World.Reset();
        Assert.Equal((null, 0L), (GAMESTATE.bossWorld, GAMESTATE.bossWorldDamage));
    }
}
