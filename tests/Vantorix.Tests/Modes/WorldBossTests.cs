using Vantorix.Server;

namespace Vantorix.Tests;

public class WorldBossTests
{
    [Fact]
    public void The_whole_world_wears_down_one_boss_and_every_fight_counts_once()
    {
        using TestServer server = new();
        ReadWorldBossConfigResponse Read(string player) => server.Ask<ReadWorldBossConfigResponse>(player, new ReadWorldBossConfigRequest());
        JoinWorldBossResponse Join(string player) => server.Ask<JoinWorldBossResponse>(player, new JoinWorldBossRequest { name = player });
        void Report(string player, JoinWorldBossResponse fight, long damage) =>
            server.Ask<BaseResponse>(player, new DamageWorldBossRequest { bossId = fight.boss.id, fight = fight.fight, damage = damage });

        // To the first hours of the next one.
        server.Clock.Move(DateTime.UnixEpoch.AddMilliseconds(Read("anna").boss.nextTime).AddHours(2) - server.Clock.UtcNow);
        WorldBossConfig boss = Read("anna").boss;
        Assert.InRange(boss.currHp, boss.startHp / 2, boss.startHp);
        JoinWorldBossResponse anna = Join("anna"), bert = Join("bert");
        server.Clock.Move(TimeSpan.FromMinutes(5));
        // The best fleet may do that.
        Report("anna", anna, 7_000_000);
        Report("anna", anna, 7_000_000);
        Report("bert", bert, long.MaxValue);
        Assert.Equal((7_000_000, "bert"), (Read("anna").totalDamage, Read("anna").records[0].name));
        Assert.InRange(Read("bert").totalDamage, 7_000_001, boss.startHp / 4);

        server.Clock.Move(TimeSpan.FromDays(3));
        Assert.NotEqual(0, Join("anna").status);
        string lucky = Read("carl").boss.luckyName;
        Assert.Equal((lucky, lucky), (Read("anna").boss.luckyName, Read("bert").boss.luckyId));
        List<Inbox> Letters(string player) => server.AskClan<FetchInboxResponse>(player, new FetchReceivedInboxRequest()).records;
        Assert.Equal([lucky], new[] { "anna", "bert", "carl" }.Where(player => Letters(player).Count == 1));
        server.Clock.Move(TimeSpan.FromDays(1));
        Assert.Equal(0, Read("anna").totalDamage);

        // Nobody looks until the next one is there.
        anna = Join("anna");
        server.Clock.Move(TimeSpan.FromMinutes(5));
        Report("anna", anna, 50_000);
        int before = Letters("anna").Count;
        server.Clock.Move(TimeSpan.FromDays(9));
        Read("anna");
        Read("anna");
        Assert.Equal(before + 1, Letters("anna").Count);
    }

    /// <summary>The boards of countries are called "world" and the country.</summary>
    [Fact]
    public void Nobody_comes_onto_the_board_of_the_boss_by_the_name_of_his_country()
    {
        using TestServer server = new();
        ReadWorldBossConfigResponse Read() => server.Ask<ReadWorldBossConfigResponse>("anna", new ReadWorldBossConfigRequest());
        server.Ask<UpdateLeaderboardResponse>("anna", new UpdateLeaderboardRequest { score = new UserScore { n = "Anna", c = 180, idCountry = $"-boss:{Read().boss.id}" } });
        Assert.Equal(0, Read().rank);
    }

    [Fact]
    public void Turns_come_back_by_the_clock_and_prizes_are_taken_once_a_boss()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        static void GoTo(int hour, int minute) => TrustedTime.Follow(new DateTimeOffset(2026, 5, 1, hour, minute, 0, TimeSpan.Zero).ToUnixTimeMilliseconds(), 1);
        GoTo(8, 0);
        WorldBossPrizes.Meet(7, 0, 0);
        for (int left = 3; left > 0; left--)
        {
            Assert.Equal(left, WorldBossTurns.Count);
            WorldBossTurns.Take();
        }
        Assert.Equal((0, 29_000), (WorldBossTurns.Count, WorldBossTurns.Price));
        // Paid for, and closed while it loads: the next turn is no further away than before.
        Wallet.UpdateGold(29_000, CollectGold.Campaign);
        int purse = Wallet.gold;
        GoTo(8, 10);
        PaidEntry.Note(PaidEntry.WorldBoss, WorldBossTurns.Take());
        Assert.InRange(purse - Wallet.gold, 19_000, 20_000);
        GoTo(8, 15);
        PaidEntry.GiveBack();
        Assert.Equal((purse, 0), (Wallet.gold, WorldBossTurns.Count));
        GoTo(8, 31);
        Assert.Equal(1, WorldBossTurns.Count);
        GoTo(16, 0);
        Assert.Equal(3, WorldBossTurns.Count);
        WorldBossTurns.Take();
        Assert.Equal(2, WorldBossTurns.Count);
        Assert.Null(WorldBossPrizes.Claim(3_999));
        Assert.NotNull(WorldBossPrizes.Claim(4_000));
        Assert.Null(WorldBossPrizes.Claim(4_000));
        WorldBossPrizes.Meet(7, 0, 0);
        Assert.Null(WorldBossPrizes.Claim(4_000));
        int gold = DecodeData.Get(GAMESTATE.GOLD);
        WorldBossPrizes.Meet(8, 7, 25_000);
        Assert.Equal(gold + 5_000, DecodeData.Get(GAMESTATE.GOLD));
        Assert.Equal(3, WorldBossTurns.Count);
        Assert.NotNull(WorldBossPrizes.Claim(4_000));
    }

    /// <summary>Around that moment the game asks again and again.</summary>
    [Fact]
    public void A_late_answer_from_before_the_next_boss_came_pays_nothing_twice()
    {
        using TestServer server = new();
        using Line line = new(server.Address);
        TestProfile.Fresh();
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
        int boss = named[0], gold = DecodeData.Get(GAMESTATE.GOLD);
        server.Store(WhoPlays.Id, new WorldBossFighter { boss = boss, total = 25_000 });
        line.HoldNext();
        Ask();
        TestServer.RunUntil(() => line.IsHolding);
        server.Clock.Move(TimeSpan.FromDays(4));
        Read();
        line.LetGo();
        TestServer.RunUntil(() => named.Count == 3);
        Read();
        Assert.Equal(6_000, DecodeData.Get(GAMESTATE.GOLD) - gold);
    }

    /// <summary>Nor does one that costs, while a turn beside it is free.</summary>
    [Fact]
    public void Another_fight_begins_with_its_loadout_and_the_way_back_does_not()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        using TestServer server = new();
        server.Clock.Move(DateTime.UnixEpoch.AddMilliseconds(server.Ask<ReadWorldBossConfigResponse>("anna", new ReadWorldBossConfigRequest()).boss.nextTime).AddHours(2) - server.Clock.UtcNow);
        server.Connect();
        SyncDataUtil.SetNameUser("Anna");
        List<bool> opened = [];
        foreach (Action way in new[] { BattleMode.WorldBoss.Replay, BattleMode.WorldBoss.Next, AgainWithoutTurns })
        {
            Scenes.Load("Hangar");
            TestShip.Run(0.5f);
            way();
            TestServer.RunUntil(static () => GameObject.FindFirst<GameManagerWorldBoss>() is { body.ActiveSelf: true } && !WaitScene.isLoading);
            TestShip.Run(1);
            opened.Add(UILoadout.hasInstance);
            PopupManager.Instance.HideAllPopup();
            TestShip.Run(1);
        }
        Assert.Equal([true, false, false], opened);

        static void AgainWithoutTurns()
        {
            while (WorldBossTurns.Count > 0)
                WorldBossTurns.Take();
            BattleMode.WorldBoss.Replay();
        }
    }

    /// <summary>It may be somebody else who plays now: home would promise him prizes that he has not earned.</summary>
    [Fact]
    public void A_new_start_knows_nothing_of_the_last_fight()
    {
        WorldBossFight.Enter(new() { boss = new() { id = 7 } });
        GAMESTATE.bossWorldDamage = 50_000;
        World.Reset();
        Assert.Equal((null, 0L), (GAMESTATE.bossWorld, GAMESTATE.bossWorldDamage));
    }
}
