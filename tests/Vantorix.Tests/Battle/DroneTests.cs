using System.Numerics;

namespace Vantorix.Tests;

public class DroneTests
{
    const float Full = 1_000_000;

    /// <summary>Starts a test battle with enemies that never die and a ship that does not fire.</summary>
    static Player Begin()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        Rng.Seed(5);
        Array.Clear(ItemManager.indexSkinDrone);
        ItemManager.isSpecialDrone = ItemManager.isPvpFullSkill = false;
        GameManager.levelScene = 1;
        Scenes.Load("ShipTest");
        TestShip.Run(1.5f);
        PlayerController.Instance.Enabled = false;
        return Player.Instance;
    }

    static MiniShipController SpawnDrone(Player ship, int drone, int power = 0, int evolve = 0)
    {
        DecodeData.Set(SaveKeys.POWER_MINI_SHIP + drone, power);
        DecodeData.Set(SaveKeys.DRONE_UNLOCK_EVOLVE + drone, evolve);
        BonusMiniController.ShowDrone(drone - 1);
        return ship.miniShip[drone - 1].Get<MiniShipController>()!;
    }

    static bool Wait(float seconds, Func<bool> until)
    {
        for (int i = 0; i < seconds * 60; i++)
        {
            if (until())
                return true;
            World.Tick();
        }
        return until();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(10)]
    public void Every_drone_damages_enemies_and_leaves_no_objects_behind(int power)
    {
        Player ship = Begin();
        for (int kind = 1; kind <= GameNumbers.MAX_DRONE; kind++)
        {
            foreach (Enemy enemy in GameManager.aliveEnemies)
                enemy.health = Full;
            MiniShipController drone = SpawnDrone(ship, kind, power, evolve: 3);
            Assert.True(
                Wait(25, () => GameManager.aliveEnemies.Exists(static e => e.health < Full)),
                $"drone {kind} did not damage any enemy"
            );
            ship.isDead = true;
            Assert.True(Wait(2, () => !drone.GameObject.Active), $"drone {kind} did not leave with its ship");
            TestShip.Run(3);
            ship.isDead = false;
            Assert.Equal((0, 0), (GameManager.Instance.miniLeft, GameManager.Instance.miniRight));
            Assert.Equal(
                0,
                Pools.LiveCount("BulletDrone10") + Pools.LiveCount("BombDrone9") + Pools.LiveCount("RocketMiniShip")
            );
        }
    }

    /// <summary>The results of world boss and clan boss fights depend on the counted damage.</summary>
    [Fact]
    public void Drone_damage_to_a_shared_boss_is_counted_completely()
    {
        for (int kind = 1; kind <= GameNumbers.MAX_DRONE; kind++)
        {
            MGBossController boss = TestBattle.Begin(1, "BossWorldPlay").clanBossController!;
            TestShip.Run(6);
            PlayerController.Instance.Enabled = false;
            ItemManager.isInvi = true;
            float health = boss.hp;
            long counted = boss.Multi_GetDamageTaken().Sum();
            MiniShipController drone = SpawnDrone(Player.Instance, kind, power: 10);
            Assert.True(Wait(13, () => health - boss.hp > 20), $"drone {kind} did hardly any damage to the boss");
            drone.GameObject.SetActive(false);
            Assert.Equal(health - boss.hp, boss.Multi_GetDamageTaken().Sum() - counted, 5f);
        }
        ItemManager.isInvi = false;
    }

    /// <summary>
    /// A gift in a survival race or a tap in a trial flight may evolve the ship when its first gunships are already
    /// out.
    /// </summary>
    [Theory]
    [InlineData(3, 1, 2)]
    [InlineData(11, 2, 3)]
    public void Ship_that_evolves_further_during_a_battle_launches_a_second_gunship(int kind, int before, int after)
    {
        Player ship = Begin();
        ship.ChangePlayer(kind - 1);
        int Sent(int level)
        {
            ItemManager.evolveLevel[kind - 1] = level;
            ship.ActivateEvolve(true);
            return GameObject.FindAll<EvolveDrone>().Count();
        }
        Assert.Equal((1, 2), (Sent(before), Sent(after)));
        Array.Clear(ItemManager.evolveLevel);
    }

    [Fact]
    public void Lightning_of_drone_5_stays_visible_even_if_its_target_dies_at_once()
    {
        Player ship = Begin();
        foreach (Enemy enemy in GameManager.aliveEnemies)
        {
            enemy.canDie = true;
            enemy.health = 1;
        }
        int before = GameManager.aliveEnemies.Count;
        MiniShipController drone = SpawnDrone(ship, 5);
        Assert.True(Wait(3, () => GameManager.aliveEnemies.Count < before));
        TestShip.Run(0.2f);
        Assert.Contains(drone.thunders, static thunder => thunder.GameObject.Active);
        TestShip.Run(0.2f);
        Assert.DoesNotContain(drone.thunders, static thunder => thunder.GameObject.Active);
    }

    [Fact]
    public void Drone_damage_talent_also_applies_to_the_beam_of_drone_8()
    {
        Player ship = Begin();
        float plain = SpawnDrone(ship, 8).laserFire!.damage;
        ship.miniShip[7].SetActive(false);
        GameManager.Instance.talentDroneDamageValue = 20;
        Assert.Equal(1.2f * plain, SpawnDrone(ship, 8).laserFire!.damage, 3);
    }

    [Fact]
    public void Ship_has_room_for_two_drones_and_a_third_one_replaces_the_weaker()
    {
        Player ship = Begin();
        (int, int) places() => (GameManager.Instance.miniLeft, GameManager.Instance.miniRight);
        MiniShipController first = SpawnDrone(ship, 2);
        SpawnDrone(ship, 1);
        Assert.Equal((2, 1), places());
        SpawnDrone(ship, 3);
        Assert.Equal((3, 1), places());
        SpawnDrone(ship, 2);
        Assert.Equal((3, 2), places());
        TestShip.Run(10);
        Assert.True(first.timeLife < 5);
        SpawnDrone(ship, 2);
        Assert.Equal(14, first.timeLife);
        TestShip.Run(5);
        Assert.Equal((0, 2), places());
    }

    /// <summary>Survival races grant drones with either skin, even ones that are already out.</summary>
    [Fact]
    public void Drone_called_during_its_final_attack_or_with_another_skin_is_restarted()
    {
        Player ship = Begin();
        MiniShipController breaker = SpawnDrone(ship, 8);
        breaker.timeLife = 0;
        TestShip.Run(0.5f);
        SpawnDrone(ship, 8);
        TestShip.Run(2);
        Assert.Equal((true, 12), (breaker.GameObject.Active, MathF.Round(breaker.timeLife)));

        float plain = SpawnDrone(ship, 2).damage;
        ItemManager.indexSkinDrone[1] = 1;
        Assert.Equal(1.3f * plain, SpawnDrone(ship, 2).damage, 0.01f);
    }

    [Theory]
    [InlineData(1, 0, 0, 0, 0, 0.8f, 3.8f, 1)]
    [InlineData(1, 10, 2, 0, 0, 0.3267f, 1.8f, 5)]
    [InlineData(1, 3, 0, 2, 10, 0.7f, 4.05f, 2)]
    [InlineData(7, 8, 0, 1, 0, 1.2f, 9.559f, 4)]
    public void Drone_attack_depends_on_power_and_skin_and_evolve_level(
        int kind,
        int power,
        int evolve,
        int skin,
        int skinPower,
        float delay,
        float damage,
        int state
    )
    {
        Player ship = Begin();
        ItemManager.indexSkinDrone[kind - 1] = skin;
        DecodeData.Set($"{SaveKeys.SKIN_DRONE_POWER}{kind}{skin}", skinPower);
        MiniShipController drone = SpawnDrone(ship, kind, power, evolve);
        Assert.Equal(delay, drone.shootDelay, 0.001f);
        Assert.Equal(damage, drone.damage, 0.001f);
        Assert.Equal(state, drone.stateMini);
    }

    /// <summary>Once the battle is decided, the drone leaves without doing damage.</summary>
    [Theory]
    [InlineData(false, 150)]
    [InlineData(true, 0)]
    public void Final_attack_of_drone_8_damages_all_enemies_unless_the_battle_is_decided(bool isDecided, float loss)
    {
        Player ship = Begin();
        MiniShipController drone = SpawnDrone(ship, 8, power: 10);
        float[] before = [.. GameManager.aliveEnemies.Select(static e => e.health)];
        drone.timeLife = 0;
        TestShip.Run(0.2f);
        if (isDecided)
            GameManager.Instance.OnFieldCleared();
        // The last kill is shown in slow motion, so this may take longer.
        Assert.True(Wait(5, () => !drone.GameObject.Active));
        Assert.All(
            GameManager.aliveEnemies.Select((e, i) => before[i] - e.health),
            lost => Assert.Equal(loss, lost, 1f)
        );
    }

    [Fact]
    public void Drone_wings_block_enemy_bullets()
    {
        Player ship = Begin();
        MiniShipController drone = SpawnDrone(ship, 7);
        TestShip.Run(2.6f);
        DroneWings wings = UIGameplay.instance!.droneWings;
        Assert.True(wings.GameObject.Active);
        EBull bullet = Pools.Spawn<EBull>("BullEnemy", wings.Transform.Position);
        TestShip.Run(0.1f);
        Assert.False(bullet.GameObject.Active);
        drone.GameObject.SetActive(false);
        Assert.True(Wait(9, () => !wings.GameObject.Active));
    }

    /// <summary>Also if they replace wings that are still open.</summary>
    [Fact]
    public void Drone_wings_are_closed_in_the_first_frame_of_each_activation()
    {
        Begin();
        DroneWings wings = UIGameplay.instance!.droneWings;
        for (int time = 0; time < 2; time++)
        {
            wings.SetInfo(5);
            Assert.Equal((0, 0), (wings.sprLeft.Transform.LocalScale.X, wings.light.Transform.LocalScale.X));
            TestShip.Run(0.5f);
            Assert.Equal(1, wings.sprRight.Transform.LocalScale.X);
        }
    }

    [Fact]
    public void Support_gun_is_activated_by_two_seconds_of_contact_and_fires_for_thirty()
    {
        Player ship = Begin();
        SupportGunController gun = Templates.Create("SupportGun", ship.Transform.Position).Get<SupportGunController>()!;
        TestShip.Run(1.8f);
        Assert.InRange(gun.timeActive, 0.1f, 0.3f);
        Vector2 post = ship.Transform.Position;
        ship.Transform.Position = new Vector2(3, 0);
        TestShip.Run(0.2f);
        Assert.Equal(2, gun.timeActive);
        ship.Transform.Position = gun.Transform.Position;
        Assert.True(Wait(4, () => gun.isActive));
        ship.Transform.Position = post;
        Assert.True(Wait(8, static () => GameManager.aliveEnemies.Exists(static e => e.health < Full)));
        Assert.True(Wait(32, () => !gun.isActive));
        Assert.True(Wait(6, () => !gun.IsAlive()));
    }
}
