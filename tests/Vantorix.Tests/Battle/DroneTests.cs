/*
 * Checks the drones that accompany the ship, along with evolve gunships and the support gun. Begin
 * loads a test scene with a ship that holds its fire, so lost enemy health can be put down to
 * whatever the test has sent out. SpawnDrone saves the levels of a drone, calls it and returns its
 * controller. Wait then runs frames until an expected effect appears. Tests that need a decided
 * battle or a real boss go through BattleManager or TestBattle instead.
 */
using System.Numerics;

namespace Vantorix.Tests;

public class DroneTests : GameTest
{
    /// <summary>
    /// Health that is given to enemies before a measurement. Anything below it counts as damage.
    /// </summary>
    const float Full = 1_000_000;

    /// <summary>Starts a test battle with enemies that never die and a ship that does not fire.</summary>
    static PlayerShip Begin()
    {
        GameRandom.Seed(5);
        Scenes.Load("ShipTest");
        Run(1.5f);
        PlayerController.Instance.Enabled = false;
        return PlayerShip.Instance;
    }

    /// <summary>
    /// The levels are saved before the call, because the drone takes its strength from the save
    /// when it is called. Omitted levels are written as 0 and so replace those of an earlier call.
    /// Calling a drone that is already out returns the same controller.
    /// </summary>
    static DroneController SpawnDrone(PlayerShip ship, int drone, int power = 0, int evolve = 0)
    {
        ProtectedData.Set(SaveKeys.DroneLevel + drone, power);
        ProtectedData.Set(SaveKeys.DroneEvolveStage + drone, evolve);
        DronePickup.AddDroneBesideShip(drone);
        return ship.FindDrone(drone)!.Get<DroneController>()!;
    }

    /// <summary>
    /// Checks the condition before each frame and once more after the last, so Wait(2, ...) runs at
    /// most 120 frames. It returns false when the time is up, which leaves the message to the
    /// caller.
    /// </summary>
    static bool Wait(float seconds, Func<bool> until)
    {
        for (int i = 0; i < seconds * 60; i++)
        {
            if (until())
                return true;
            World.RunFrame();
        }
        return until();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(10)]
    public void Every_drone_damages_enemies_and_leaves_no_objects_behind(int power)
    {
        PlayerShip ship = Begin();
        IEnumerable<int> kinds = Enumerable.Range(1, GameNumbers.DroneCount);
        // In its second flight, a drone fights as well as in the first.
        foreach (int kind in kinds.Concat(kinds))
        {
            // The previous drone has left its marks, so health is restored before the next one is
            // judged.
            foreach (Enemy enemy in Battlefield.Enemies)
                enemy.SetHealth(Full);
            DroneController drone = SpawnDrone(ship, kind, power, evolve: 3);
            Assert.True(
                Wait(25, () => Battlefield.Enemies.Exists(static e => e.Health < Full)),
                $"drone {kind} did not damage any enemy"
            );
            // A drone leaves when its ship is dead. The ship is revived after its projectiles have
            // had three seconds to disappear.
            ship.IsDead = true;
            Assert.True(Wait(2, () => !drone.GameObject.IsActive), $"drone {kind} did not leave with its ship");
            Run(3);
            ship.IsDead = false;
            // A 0 means that the place beside the ship is free again.
            Assert.Equal((0, 0), (BattleManager.Instance.Drones.Left, BattleManager.Instance.Drones.Right));
            Assert.Equal(
                0,
                Pools.CountInUse("DivingDrone") + Pools.CountInUse("DroneBomb") + Pools.CountInUse("DroneRocket")
            );
        }
    }

    /// <summary>The results of world boss and clan boss fights depend on the counted damage.</summary>
    [Fact]
    public void Drone_damage_to_a_shared_boss_is_counted_completely()
    {
        // Drone 10 attacks every few seconds. It sometimes does something else instead, or misses the boss.
        const float MaxSeconds = 120;
        for (int kind = 1; kind <= GameNumbers.DroneCount; kind++)
        {
            // Each drone gets a new player and a new boss, so neither damage nor levels carry
            // over.
            TestProfile.CreatePlayer();
            BossController boss = TestBattle.Begin(1, "WorldBossBattle").Boss.SharedBoss!;
            Run(6);
            PlayerController.Instance.Enabled = false;
            CurrentBattle.IsShieldOrBombActive = true;
            // Damage is measured in two ways: by the health of the boss and by the counter of its
            // parts. Only the growth since this moment is compared, so earlier hits do not matter.
            float health = boss.Health;
            long counted = boss.GetDamageTakenByParts();
            DroneController drone = SpawnDrone(PlayerShip.Instance, kind, power: 10);
            drone.SecondsLeft = MaxSeconds;
            // The minimum of 20 gives the comparison a meaning. With a tolerance of 5, a counter
            // that had missed everything would still be noticed.
            Assert.True(
                Wait(MaxSeconds, () => health - boss.Health > 20),
                $"drone {kind} did hardly any damage to the boss"
            );
            // Switches the drone off before the two values are compared.
            drone.GameObject.SetActive(false);
            Assert.Equal(health - boss.Health, boss.GetDamageTakenByParts() - counted, 5f);
        }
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
        PlayerShip ship = Begin();
        ship.ChangeShip(kind);
        // Counts all gunships that exist after the evolution, including those of the earlier call.
        // The tuple below is evaluated from left to right, so the expected counts are 1 and then
        // 2.
        int Sent(int level)
        {
            BattleEquipment.EvolveStages[kind] = level;
            ship.Evolution.Start(true);
            return GameObject.FindAll<EvolveDrone>().Count();
        }
        Assert.Equal((1, 2), (Sent(before), Sent(after)));
    }

    [Fact]
    public void Lightning_of_drone_5_stays_visible_even_if_its_target_dies_at_once()
    {
        PlayerShip ship = Begin();
        foreach (Enemy enemy in Battlefield.Enemies)
        {
            // Begin provides enemies that never die. Here the first strike has to kill.
            enemy.CanDie = true;
            enemy.SetHealth(1);
        }
        int before = Battlefield.Enemies.Count;
        ThunderEffect[] lightning = ((ThunderDroneWeapon)SpawnDrone(ship, 5).Weapon).Lightning;
        Assert.True(Wait(3, () => Battlefield.Enemies.Count < before));
        // A bolt has to be visible 0.2 seconds after the kill and gone after 0.4.
        Run(0.2f);
        Assert.Contains(lightning, static bolt => bolt.GameObject.IsActive);
        Run(0.2f);
        Assert.DoesNotContain(lightning, static bolt => bolt.GameObject.IsActive);
    }

    [Fact]
    public void Drone_damage_talent_also_applies_to_the_beam_of_drone_8()
    {
        PlayerShip ship = Begin();
        float beamDamage() => ((SelfDestructorDroneWeapon)SpawnDrone(ship, 8).Weapon).Beam!.Damage;
        float plain = beamDamage();
        // The drone is put away so that the next call sends it out anew and takes the talent into
        // account.
        ship.FindDrone(8)!.SetActive(false);
        TalentLevels.Set(TalentId.DroneDamage, 12, TalentSource.None, null);
        // Level 12 of the talent adds 20 percent. The last argument is a number of decimal places
        // here, not a tolerance.
        Assert.Equal(1.2f * plain, beamDamage(), 3);
    }

    [Fact]
    public void Ship_has_room_for_two_drones_and_a_third_one_replaces_the_weaker()
    {
        PlayerShip ship = Begin();
        (int, int) places() => (BattleManager.Instance.Drones.Left, BattleManager.Instance.Drones.Right);
        DroneController first = SpawnDrone(ship, 2);
        SpawnDrone(ship, 1);
        Assert.Equal((2, 1), places());
        // Drone 3 takes the left place from drone 2. When drone 2 is called again, it takes the
        // right place from drone 1.
        SpawnDrone(ship, 3);
        Assert.Equal((3, 1), places());
        SpawnDrone(ship, 2);
        Assert.Equal((3, 2), places());
        Run(10);
        // Calling a drone that is still out sets its time back to the full 14 seconds instead of
        // adding to the rest.
        Assert.True(first.SecondsLeft < 5);
        SpawnDrone(ship, 2);
        Assert.Equal(14, first.SecondsLeft);
        Run(5);
        // Drone 3 was called 15 seconds ago and has left, while drone 2 has used only 5 of its
        // renewed 14 seconds.
        Assert.Equal((0, 2), places());
    }

    /// <summary>Survival races grant drones with either skin, even ones that are already out.</summary>
    [Fact]
    public void Drone_called_during_its_final_attack_or_with_another_skin_is_restarted()
    {
        PlayerShip ship = Begin();
        DroneController breaker = SpawnDrone(ship, 8);
        // Running out of time starts the final attack. The second call comes half a second into
        // it.
        breaker.SecondsLeft = 0;
        Run(0.5f);
        SpawnDrone(ship, 8);
        Run(2);
        // Two of 14 seconds have passed since the second call, so the drone has started a full
        // flight again.
        Assert.Equal((true, 12), (breaker.GameObject.IsActive, MathF.Round(breaker.SecondsLeft)));

        float plain = SpawnDrone(ship, 2).Weapon.Damage;
        DroneController.SetSkin(2, 1);
        // Drone 2 is still out when it is called with the new skin, and its damage must
        // nevertheless rise by 30 percent.
        Assert.Equal(1.3f * plain, SpawnDrone(ship, 2).Weapon.Damage, 0.01f);
    }

    [Fact]
    public void Everything_that_players_buy_for_a_drone_makes_its_attack_stronger()
    {
        PlayerShip ship = Begin();
        Assert.All(
            Enumerable.Range(1, GameNumbers.DroneCount),
            drone =>
            {
                float plain = Measure();
                Assert.True(Measure(power: 1) > plain);
                Assert.True(Measure(power: 10) > Measure(power: 9));
                // An evolved drone fires more often, except for the one with a beam.
                Assert.True(Measure(evolve: 1) > plain || drone == 8);
                float withSkin = Measure(skin: 1);
                Assert.True(withSkin > plain);
                Assert.True(Measure(skin: 1, skinLevel: 1) > withSkin);

                // Rates an attack by its damage over time: volley level 2, damage 10 and a delay
                // of 0.5 give 40. Delays below 0.1 count as 0.1, which also avoids a division by
                // zero. Omitted arguments reset skin and levels, so no measurement inherits the
                // upgrades of the one before.
                float Measure(int power = 0, int evolve = 0, int skin = 0, int skinLevel = 0)
                {
                    DroneController.SetSkin(drone, skin);
                    ProtectedData.Set($"{SaveKeys.DroneSkinLevel}{drone}{skin}", skinLevel);
                    DroneController sent = SpawnDrone(ship, drone, power, evolve);
                    // The drone is put away at once, so the next measurement sends it out afresh.
                    // Its weapon can still be read.
                    sent.GameObject.SetActive(false);
                    return sent.Weapon.VolleyLevel * sent.Weapon.Damage / Math.Max(0.1f, sent.Weapon.VolleyDelay);
                }
            }
        );
    }

    /// <summary>Once the battle is decided, the drone leaves without doing damage.</summary>
    [Theory]
    [InlineData(false, 150)]
    [InlineData(true, 0)]
    public void Final_attack_of_drone_8_damages_all_enemies_unless_the_battle_is_decided(bool isDecided, float loss)
    {
        PlayerShip ship = Begin();
        DroneController drone = SpawnDrone(ship, 8, power: 10);
        // Enemies are matched by position below. That works because those of the test scene never
        // die and so keep their places in the list.
        float[] before = [.. Battlefield.Enemies.Select(static e => e.Health)];
        drone.SecondsLeft = 0;
        Run(0.2f);
        // The battle is decided only after the final attack has begun, and even then the attack
        // must do no damage.
        if (isDecided)
            BattleManager.Instance.OnFieldCleared();
        // The last kill is shown in slow motion, so this may take longer.
        Assert.True(Wait(5, () => !drone.GameObject.IsActive));
        Assert.All(Battlefield.Enemies.Select((e, i) => before[i] - e.Health), lost => Assert.Equal(loss, lost, 1f));
    }

    [Fact]
    public void Drone_wings_block_enemy_bullets()
    {
        PlayerShip ship = Begin();
        DroneController drone = SpawnDrone(ship, 7);
        Run(2.6f);
        DroneWings wings = ((WingedDroneWeapon)drone.Weapon).Wings;
        Assert.True(wings.GameObject.IsActive);
        // The bullet appears right on the open wings, so it does not have to fly there and can
        // only vanish by being blocked.
        EnemyBullet bullet = Pools.Spawn<EnemyBullet>("EnemyBullet", wings.Transform.Position);
        Run(0.1f);
        Assert.False(bullet.GameObject.IsActive);
        drone.GameObject.SetActive(false);
        // Wings that are already open must also close when their drone is gone.
        Assert.True(Wait(9, () => !wings.GameObject.IsActive));
    }

    /// <summary>Also if they replace wings that are still open.</summary>
    [Fact]
    public void Drone_wings_are_closed_in_the_first_frame_of_each_activation()
    {
        DroneController drone = Begin().FindDrone(DroneKind.Winged)!.Get<DroneController>()!;
        DroneWings wings = ((WingedDroneWeapon)drone.Weapon).Wings;
        for (int time = 0; time < 2; time++)
        {
            wings.OpenFor(5);
            // Read before any frame has run, so wings left at full size would be caught. In the
            // second round they are still open from the first, which lasts five seconds but is
            // interrupted after half a second.
            Assert.Equal((0, 0), (wings.LeftWing.Transform.LocalScale.X, wings.Light.Transform.LocalScale.X));
            Run(0.5f);
            Assert.Equal(1, wings.RightWing.Transform.LocalScale.X);
        }
    }

    [Fact]
    public void Support_gun_is_activated_by_two_seconds_of_contact_and_fires_for_thirty()
    {
        PlayerShip ship = Begin();
        SupportGunship gun = Templates.Create("SupportGun", ship.Transform.Position).Get<SupportGunship>()!;
        Run(1.8f);
        // The ship is in contact from the start, so about 0.2 of the two seconds are left.
        Assert.InRange(gun.ContactSecondsLeft, 0.1f, 0.3f);
        Vector2 post = ship.Transform.Position;
        ship.Transform.Position = new Vector2(3, 0);
        Run(0.2f);
        // Leaving the gun early discards the progress: the full two seconds are needed again.
        Assert.Equal(2, gun.ContactSecondsLeft);
        ship.Transform.Position = gun.Transform.Position;
        Assert.True(Wait(4, () => gun.IsFiring));
        ship.Transform.Position = post;
        Assert.True(Wait(8, static () => Battlefield.Enemies.Exists(static e => e.Health < Full)));
        // The limit is slightly longer than the thirty seconds of fire. Afterwards the gun has to
        // remove itself from the scene.
        Assert.True(Wait(32, () => !gun.IsFiring));
        Assert.True(Wait(6, () => !gun.Exists()));
    }
}
