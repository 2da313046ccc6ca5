/*
 * Checks what status effects do to enemies: how two of them react, how they deal damage, spread to
 * neighbours, stop guns or slow bullets, and how they end. Most tests take an enemy and its
 * UniverseXTarget from Begin, apply effects to the target and then look at the enemy's health,
 * status and guns. Reactions happen inside ApplyStatusEffect, while damage over time and expiry
 * need frames, which Run and World.RunFrame provide.
 */
using static Vantorix.Game.StatusEffectType;

namespace Vantorix.Tests;

public class StatusEffectTests : GameTest
{
    /// <summary>
    /// Far more than the effects here deal, so that enemies survive and the health they have lost
    /// equals the damage dealt.
    /// </summary>
    const float Health = 100_000;

    /// <summary>
    /// The battlefield is emptied before the enemy is added, because BeginEmpty despawns the
    /// enemies it finds.
    /// </summary>
    static (Enemy Enemy, UniverseXTarget Target) Begin()
    {
        TestRun.BeginEmpty();
        Enemy enemy = TestBattle.AddEnemy(new Vector2(0, 3), Health);
        return (enemy, UniverseXTarget.FindOrAdd(enemy.GameObject)!);
    }

    /// <summary>
    /// Both effects start with damage 40 and 2 seconds. Their reaction deals damage at once, or decides which effects
    /// remain.
    /// </summary>
    [Theory]
    [InlineData(Burn, Freeze, "", 320)]
    [InlineData(Freeze, Burn, "", 320)]
    [InlineData(Burn, Wound, "", 280)]
    [InlineData(Wound, Burn, "", 280)]
    [InlineData(Freeze, Zap, "", 150)]
    [InlineData(Wound, Zap, "Wound", 60)]
    [InlineData(Freeze, Wound, "Freeze", 0)]
    [InlineData(Wound, Freeze, "Freeze", 0)]
    [InlineData(Burn, Wind, "Burn", 0)]
    [InlineData(Wind, Poison, "Poison", 0)]
    [InlineData(Wind, Wound, "Wind,Wound", 0)]
    [InlineData(Freeze, Poison, "Freeze,Poison", 0)]
    [InlineData(Burn, Burn, "Burn", 0)]
    public void Two_status_effects_react_with_each_other(
        StatusEffectType held,
        StatusEffectType arriving,
        string left,
        float damage
    )
    {
        (Enemy enemy, UniverseXTarget target) = Begin();
        target.ApplyStatusEffect(held, 2, 40);
        target.ApplyStatusEffect(arriving, 2, 40);
        // No frame runs between the two effects and these checks, so the damage comes from the
        // reaction alone and not from burning or poison over time.
        Assert.Equal(left, string.Join(",", target.Effects.Select(static effect => effect.Type)));
        Assert.Equal(damage, Health - enemy.Health);
        // The enemy's own state has to follow the list of effects. Burn and Freeze use each other
        // up, so the enemy must not stay frozen; Freeze and Wound leave Freeze, so it must.
        Assert.Equal(
            (target.HasEffect(Freeze), target.HasEffect(Wind)),
            (enemy.Status.IsFrozen, enemy.Guns.IsHeldByWind)
        );
    }

    [Theory]
    [InlineData(Burn, 14 * 10)]
    [InlineData(Poison, 10 * 7)]
    public void Status_effect_deals_damage_four_times_a_second_until_it_ends(StatusEffectType type, float damage)
    {
        (Enemy enemy, UniverseXTarget target) = Begin();
        target.ApplyStatusEffect(type, 2, 40);
        // Longer than both effects last. The empty list shows that the total is final and not a
        // value on the way.
        Run(6);
        Assert.Equal((damage, 0), (Health - enemy.Health, target.Effects.Count));
    }

    /// <summary>Whole waves burn in sync. Faster flashes could trigger seizures in photosensitive players.</summary>
    [Fact]
    public void Burning_enemies_flash_three_times_a_second_at_most()
    {
        (Enemy enemy, UniverseXTarget target) = Begin();
        target.ApplyStatusEffect(Burn, 2, 40);
        int flashes = 0;
        // 120 frames are two seconds, so three flashes a second allow 6. Only a rise in brightness
        // counts as a flash, not its fading, and the lower limit of 1 makes sure that the enemy
        // flashes at all.
        for (int frame = 0; frame < 120; frame++)
        {
            float before = enemy.Look!.Body.Effects.Flash;
            World.RunFrame();
            flashes += enemy.Look.Body.Effects.Flash > before ? 1 : 0;
        }
        Assert.InRange(flashes, 1, 6);
    }

    [Fact]
    public void Poison_reaction_spreads_among_burning_enemies_and_ends()
    {
        (Enemy enemy, UniverseXTarget target) = Begin();
        // They stand 0.2 apart, from x = 0 to 0.8, at the height of the first enemy, so that the
        // reaction can pass from one to the next.
        Enemy[] others =
        [
            .. Enumerable
                .Range(0, 5)
                .Select(static i => Pools.Spawn<Enemy>("Enemies/WaveEnemy", new Vector2(0.2f * i, 3))),
        ];
        foreach (Enemy other in others)
        {
            other.SetFullHealth(Health);
            UniverseXTarget.FindOrAdd(other.GameObject)!.ApplyStatusEffect(Burn, 3, 40);
        }
        target.ApplyStatusEffect(Burn, 3, 40);
        // The whole chain runs within this call, across enemies that are all in each other's
        // reach. The checks below are reached only if it comes to an end.
        target.ApplyStatusEffect(Poison, 3, 40);
        Assert.False(target.HasEffect(Burn));
        Assert.All(others, static other => Assert.False(UniverseXTarget.FindOrAdd(other.GameObject)!.HasEffect(Burn)));
    }

    [Fact]
    public void Lightning_on_a_burning_enemy_spreads_a_weaker_burn_to_nearby_enemies()
    {
        (Enemy enemy, UniverseXTarget target) = Begin();
        // One enemy is 1 unit away, within reach of the spreading burn, and the other 6 units
        // away, beyond it.
        UniverseXTarget[] others =
        [
            .. new[] { 1, 6 }.Select(static away =>
                UniverseXTarget.FindOrAdd(Pools.Spawn("Enemies/WaveEnemy", new Vector2(0, 3 - away)))!
            ),
        ];
        foreach (UniverseXTarget other in others)
            other.GameObject.Get<Enemy>()!.SetFullHealth(Health);
        // The burn's values are noted before the lightning, which removes it from the target. The
        // near enemy must then have a quarter of that damage for the same number of seconds.
        target.ApplyStatusEffect(Burn, 3, 40);
        (float, float) first = (target.Effects[0].Damage, target.Effects[0].Seconds);
        target.ApplyStatusEffect(Zap, 1, 40);
        Assert.Equal([false, true, false], others.Prepend(target).Select(static one => one.HasEffect(Burn)));
        Assert.Equal((first.Item1 / 4, first.Item2), (others[0].Effects[0].Damage, others[0].Effects[0].Seconds));
    }

    /// <summary>
    /// Covers the enemy's own shots, the first of which is due during the effect, and a gun that aims by itself.
    /// </summary>
    [Theory]
    [InlineData(Freeze)]
    [InlineData(Wind)]
    public void Freeze_and_wind_stop_all_guns_of_an_enemy_until_they_end(StatusEffectType type)
    {
        (Enemy enemy, UniverseXTarget target) = Begin();
        (bool Aimed, bool Own) Fired() =>
            (PatternField.Count > 0, GameObject.FindAll<UniverseXEnemyBullet>().Any(bullet => bullet.Shooter == enemy));
        // These settings make the enemy's own first shot due after 1 second, well within the 4
        // seconds of the effect. Without that, silence would prove nothing.
        enemy.Fire.IsShooter = true;
        enemy.Fire.IsRepeated = true;
        enemy.Fire.Interval = 1;
        enemy.Fire.ChancePercent = 100;
        enemy.Fire.StartDelay = 0;
        enemy.Fire.SecondsToFirstShot = 1;
        enemy.Flight!.SniperGun!.StartShooting();
        target.ApplyStatusEffect(type, 4, 40);
        // Bullets that may have been fired before the effect took hold are cleared, so that only
        // later ones count. The first check comes just before the effect ends at 4 seconds, the
        // second about 2.5 seconds after that.
        World.RunFrame();
        PatternField.Clear();
        Run(3.8f);
        Assert.Equal((false, false), Fired());
        Run(2.7f);
        Assert.Equal((true, true), Fired());
    }

    /// <summary>Mini-bosses keep firing when frozen, but their bullets are slower.</summary>
    [Theory]
    [InlineData(Freeze, true)]
    [InlineData(Wind, false)]
    public void Freeze_does_not_stop_a_mini_boss_from_firing_but_wind_does(StatusEffectType type, bool fires)
    {
        TestRun.BeginEmpty();
        Enemy guest = Pools.Spawn("Bosses/MiniTwoGuns", new Vector2(0, 3)).GetInChildren<Enemy>()!;
        guest.SetFullHealth(Health);
        Run(1);
        // The 20 seconds cover the 13 that follow, so the effect cannot run out while the test
        // waits for bullets. Damage 0 leaves the mini-boss's health out of it.
        UniverseXTarget.FindOrAdd(guest.GameObject)!.ApplyStatusEffect(type, 20, 0);
        Run(1);
        PatternField.Clear();
        Run(12);
        Assert.Equal(fires, PatternField.Count > 0);
    }

    /// <summary>
    /// A boss and its parts are frozen separately, and a mini-boss may die frozen and be spawned again.
    /// </summary>
    [Fact]
    public void Bullets_have_their_normal_speed_again_after_the_last_freeze()
    {
        TestRun.BeginEmpty();
        BossController boss = TestBattle.CreateBoss<BossController>(1);
        Run(6);
        Enemy guest = Pools.Spawn<Enemy>("Enemies/Watcher", new Vector2(2, 3));
        guest.SetFullHealth(Health);
        // The guest's shots come first and the boss's after them on every call, so that Zip pairs
        // each shot with its own earlier speed.
        float[] Speeds() => [.. guest.Guns.Shots.Concat(boss.Guns.Shots).Select(static shot => shot.BulletSpeed)];
        float[] before = Speeds();
        // The freezes last 3 seconds and start half a second apart, so all three overlap at the
        // check. Speeds must be halved just once, even though the boss and one of its parts are
        // both frozen.
        foreach (Enemy frozen in new Enemy[] { guest, boss, boss.ChildParts[0] })
        {
            UniverseXTarget.FindOrAdd(frozen.GameObject)!.ApplyStatusEffect(Freeze, 3, 0);
            Run(0.5f);
        }
        Assert.All(Speeds().Zip(before), static speed => Assert.Equal(speed.Second / 2, speed.First, 1e-3f));
        // The guest dies with half of its freeze left, and 4 seconds outlast the other two. The
        // speeds are then compared without tolerance, so that not even a rounding error may
        // remain.
        guest.Kill();
        Run(4);
        Assert.Equal(before, Speeds());
    }

    /// <summary>Otherwise the wave would not end while the enemy is frozen there.</summary>
    [Fact]
    public void Enemy_that_is_shielded_during_its_entry_cannot_be_frozen()
    {
        (Enemy enemy, UniverseXTarget target) = Begin();
        // The shielded case has to come first: a freeze from the other case would last 9 seconds
        // and still be there.
        foreach (bool isShielded in new[] { true, false })
        {
            enemy.Shield.SetEntryShield(isShielded);
            target.ApplyStatusEffect(Freeze, 9, 40);
            Assert.Equal(!isShielded, enemy.Status.IsFrozen);
        }
    }

    [Fact]
    public void Status_effects_do_not_carry_over_when_a_pooled_enemy_is_reused()
    {
        (Enemy enemy, UniverseXTarget target) = Begin();
        target.ApplyStatusEffect(Freeze, 9, 40);
        target.ApplyStatusEffect(Poison, 9, 40);
        enemy.Kill();
        // A tenth of a second is far less than the 9 seconds of the effects, so they can only be
        // gone because the enemy was killed.
        Run(0.1f);
        Assert.Equal((0, false), (target.Effects.Count, enemy.Status.IsFrozen));
    }
}
