namespace Vantorix.Tests;

public sealed class HellTests : IDisposable
{
    public void Dispose() => World.Reset();

    static void Begin(int level)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        Rng.Seed(level);
        TypicalPlayers.Become(HellLevels.StrengthOf(level) + 5);
        MGEncryptedData.SetInt("HellLevel", level - 1);
        new HellBattle(level).Choose();
        Scenes.Load("LevelHell");
        for (int frame = 0; frame < 600 && !(Player.instanceExists && LevelManager.instanceExists); frame++)
            World.Tick();
    }

    [Fact]
    public void A_level_pays_its_stones_once()
    {
        Begin(2);
        int before = ItemManager.GetEvolveStone(2);
        Assert.Equal((200, 600, 600), (HellLevels.Pay(false, 1), HellLevels.Pay(true, 3), HellLevels.Pay(true, 3)));
        Assert.Equal((2, before + 2), (HellLevels.Cleared, ItemManager.GetEvolveStone(2)));
    }

    /// <summary>Whoever flies one level after the other meets other maps each time, and each level ends with its own.</summary>
    [Fact]
    public void Neighbouring_levels_share_no_map()
    {
        string[][][] levels = [.. Enumerable.Range(1, HellLevels.Levels).Select(static level => Enumerable.Range(1, HellMode.Maps).Select(map => HellLevels.WavesOf(level, map)).ToArray())];
        Assert.All(levels.Zip(levels.Skip(1)), static pair => Assert.Empty(pair.First.Intersect(pair.Second)));
        Assert.Equal(levels.Length, levels.Select(static maps => maps[^1]).Distinct().Count());
    }

    /// <summary>Who has a place can't be hit before he is there, and the next wave waits until the group is gone.</summary>
    [Fact]
    public void A_placed_group_comes_by_teleport()
    {
        Begin(1);
        MGBufferLite.Set_CanDie(false);
        LoadWaveHellMode map = new GameObject("Map", active: false).Add<LoadWaveHellMode>();
        GameObject group = Templates.Create("Hell/Turrets", parent: map.Transform, active: false);
        map.listWave.Add(group);
        map.PrepareLoadMap();
        map.GameObject.SetActive(true);
        TestShip.Run(0.5f);
        Enemy first = group.GetInChildren<Enemy>()!;
        Assert.Equal((14f, false), (first.Transform.Position.Y, first.Get<Collider>()!.Enabled));
        TestShip.Run(3);
        Assert.Equal((new Vector2(-2.4f, 3.6f), true), (first.Transform.Position, first.Get<Collider>()!.Enabled));
        group.GetAllInChildren<Enemy>().ForEach(static enemy => enemy.Kill());
        TestShip.Run(1);
        Assert.False(map.IsAlive());
        MGBufferLite.Set_CanDie(true);
    }

    [Fact]
    public void Who_falls_to_a_bomb_on_his_way_leaves_no_warning_behind()
    {
        Begin(1);
        PlacedWave group = Templates.Create("Hell/Turrets").Get<PlacedWave>()!;
        group.Hide();
        group.Begin();
        TestShip.Run(0.2f);
        Assert.True(Pools.Live("Traps/Mark") > 0);
        ItemInGamePlay.Instance.BoomClick(isFree: true);
        TestShip.Run(3);
        Assert.Equal((false, 0), (group.IsAlive(), Pools.Live("Traps/Mark")));
    }

    /// <summary>Nobody is burnt who leaves the line in time.</summary>
    [Fact]
    public void A_wanderer_shows_where_he_will_burn()
    {
        Begin(3);
        WanderingEnemy blazer = Templates.Create("Hell/Blazer", new Vector2(2.8f, 3)).Get<WanderingEnemy>()!;
        (blazer.rateAttack, blazer.Get<Enemy>()!.hp) = (100, 10_000);
        (float warned, float burnt) = (0, 0);
        for (int frame = 0; frame < 900 && burnt < 0.5f; frame++)
        {
            World.Tick();
            warned += blazer.warning!.ActiveSelf ? Time.Delta : 0;
            burnt += blazer.laser!.ActiveSelf ? Time.Delta : 0;
            Assert.False(blazer.laser.ActiveSelf && warned < 0.8f);
        }
        Assert.True(burnt >= 0.5f);
    }

    /// <summary>What freezes all enemies, or lets them hardly move, means them too.</summary>
    [Theory]
    [InlineData("Imp")]
    [InlineData("Hopper")]
    [InlineData("Ghost")]
    public void Ice_holds_a_wanderer_until_it_melts(string name)
    {
        Begin(3);
        Enemy wanderer = Templates.Create("Hell/" + name, new Vector2(0, 3)).Get<Enemy>()!;
        wanderer.SetHp(10_000);
        TestShip.Run(1);
        wanderer.eFly!.BeFrozen(6);
        Vector2 place = wanderer.Transform.Position;
        TestShip.Run(5.9f);
        Assert.Equal((place, true, true), (wanderer.Transform.Position, wanderer.Get<Collider>()!.Enabled, wanderer.frozenObj!.Active));
        TestShip.Run(8);
        Assert.NotEqual(place, wanderer.Transform.Position);
    }

    /// <summary>The circle silences the ship's guns: whoever came before it must be gone by then.</summary>
    [Fact]
    public void A_map_wakes_its_waves_one_after_the_other()
    {
        Begin(4);
        TestShip.Run(6);
        Assert.Equal([true, false, false, false], GameObject.FindFirst<LoadWaveHellMode>()!.listWave.Select(static wave => wave.ActiveSelf));
    }

    /// <summary>Lasers burn without a shot being fired.</summary>
    [Fact]
    public void The_circle_silences_lasers_as_well()
    {
        const int LaserShip = 4;
        Begin(5);
        MGBufferLite.Set_CanDie(false);
        TestShip.Run(3);
        Player.Instance.Board(LaserShip);
        bool Burns()
        {
            TestShip.Run(0.5f);
            return GameObject.FindFirst<ShipBeam>() != null;
        }
        Assert.True(Burns());
        GameObject circle = Templates.Create("Hell/Circle");
        Assert.False(Burns());
        circle.Destroy();
        Assert.True(Burns());
        MGBufferLite.Set_CanDie(true);
    }
}
