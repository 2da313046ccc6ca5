using System.Numerics;

namespace Vantorix.Tests;

public class PatternBulletTests
{
    readonly SkarvelSpiralShot gun;

    public PatternBulletTests()
    {
        World.Reset();
        gun = new GameObject("Gun").Add<SkarvelSpiralShot>();
        (gun._BulletTemplate, gun._BulletNum) = ("orb", 1);
    }

    static void Wait(float seconds)
    {
        for (int i = 0; i < MathF.Round(seconds * 60); i++)
            World.Tick();
    }

    PatternBullet Fire(float speed, float angle, BulletSteering steering = default)
    {
        PatternBullet bullet = gun.GetBullet(gun.Transform.Position)!.Value;
        gun.ShotBullet(bullet, speed, angle, steering);
        gun.AutoReleaseBullet(bullet);
        return bullet;
    }

    static void Near(Vector2 wanted, Vector2 found) => Assert.True(Vector2.Distance(wanted, found) < 0.1f, $"{found} instead of {wanted}");

    /// <summary>Whoever cannot tell their colours knows them there by nothing else: the player's fire is white and bright.</summary>
    [Fact]
    public void Enemy_shots_end_in_a_dark_edge()
    {
        foreach ((string name, Dictionary<string, string> colors) in Palettes.Read(Assets.Text("Palettes")!).Where(static palette => palette.Key.StartsWith("shot-")))
        {
            Color edge = Color.Hex(colors.GetValueOrDefault("edge", colors["dark"]));
            Assert.True(MathF.Max(edge.R, MathF.Max(edge.G, edge.B)) < 0.5f, name);
        }
    }

    [Fact]
    public void Speed_grows_to_its_limit_and_a_pause_holds_the_bullet()
    {
        (gun._AccelerationSpeed, gun._MaximumSpeed) = (1, 4);
        PatternBullet fast = Fire(2, 180);
        (gun._AccelerationSpeed, gun._MaximumSpeed) = (0, 0);
        (gun._UsePauseAndResume, gun._PauseTime, gun._ResumeTime) = (true, 1, 2);
        PatternBullet paused = Fire(2, 90);
        Wait(1.5f);
        Near(new Vector2(-2, 0), paused.Position);
        Wait(1.5f);
        Near(new Vector2(-4, 0), paused.Position);
        Near(new Vector2(0, -(6 + 4)), fast.Position);
        Assert.Equal(4, fast.Speed);
    }

    [Fact]
    public void Homing_turns_the_shorter_way_and_without_a_target_flies_on()
    {
        GameObject target = new("Target") { Transform = { Position = new Vector2(-0.01f, -50) } };
        PatternBullet bullet = Fire(0.01f, 0, BulletSteering.Homing(target.Transform, 90));
        Wait(1);
        Assert.InRange(bullet.Heading, 88, 92);
        target.SetActive(false);
        Wait(1);
        Assert.InRange(bullet.Heading, 88, 92);
    }

    [Fact]
    public void A_wave_swings_by_half_its_range()
    {
        PatternBullet bullet = Fire(0.1f, 180, BulletSteering.Wave(10, 40));
        float least = 360, most = 0;
        for (int i = 0; i < 120; i++)
        {
            World.Tick();
            (least, most) = (Math.Min(least, bullet.Heading), Math.Max(most, bullet.Heading));
        }
        Assert.InRange(least, 160, 160.2f);
        Assert.InRange(most, 199.8f, 200);
    }

    [Fact]
    public void The_pattern_clock_stops_bullets_alone_and_nothing_jumps_afterwards()
    {
        PatternBullet bullet = Fire(1, 180);
        SkarvelTimer.Pause();
        Wait(2);
        SkarvelTimer.Resume();
        Wait(1);
        Near(new Vector2(0, -1), bullet.Position);
    }

    [Fact]
    public void A_new_bullet_outlives_the_time_and_the_handle_of_the_old_one()
    {
        gun._AutoReleaseTime = 1;
        PatternBullet old = Fire(0.1f, 180);
        Wait(0.5f);
        old.End();
        PatternBullet next = Fire(0.1f, 180);
        Assert.Equal(old.Id, next.Id);
        old.End();
        Wait(0.7f);
        Assert.True(next.IsAlive);
        Assert.False(old.IsAlive);
        Wait(0.4f);
        Assert.False(next.IsAlive);
        Assert.Equal(0, PatternField.Count);
    }

    [Theory]
    [InlineData(180, -14, 14)]
    [InlineData(0, 16, 16)]
    [InlineData(90, -8, 8)]
    public void Bullets_end_outside_the_field(float angle, float edge, float seconds)
    {
        gun._AutoReleaseTime = 100;
        PatternBullet bullet = Fire(1, angle);
        Wait(seconds - 0.1f);
        Assert.True(bullet.IsAlive, $"ended before {edge}");
        Wait(0.2f);
        Assert.False(bullet.IsAlive);
    }

    [Theory]
    [InlineData(25, 25)]
    [InlineData(0, 10)]
    public void Ground_that_burns_below_a_bullet_takes_on_the_damage_of_a_gun_that_has_one(float damage, float burns)
    {
        Templates.Register("Ember", static thing => new GameObject("Ground", parent: thing.Transform).Add<MGBurningZone>());
        (gun._BulletTemplate, gun.damage, gun.bulletProcessor) = ("Ember", damage, gun.GameObject.Add<MGBurningZoneProcessor>());
        Assert.Equal(burns, Fire(1, 180).Object!.GetInChildren<MGBurningZone>()!.dmgPerSec);
    }

    sealed class Ear : Component
    {
        public List<string> Heard = [];
        public bool Resists;

        protected override void OnContactBegin(Contact contact)
        {
            EBull bullet = contact.Object.GetInChildren<EBull>(inactive: true)!;
            Heard.Add($"{Name} {contact.Tag}");
            if (!Resists)
                bullet.HitFloor();
        }
    }

    Ear Stand(string name, string tag, int layer, Vector2 at)
    {
        GameObject thing = new(name) { Tag = tag, Layer = layer, Transform = { Position = at } };
        thing.Add<CircleCollider>().Radius = 0.3f;
        return thing.Add<Ear>();
    }

    [Fact]
    public void A_touch_is_told_once_and_what_it_ended_touches_nothing_more()
    {
        Physics.SetPair(Layers.Ally, Layers.Ally, false);
        Ear ship = Stand("ship", "Player", Layers.Player, new Vector2(0, -1));
        ship.Resists = true;
        Ear ally = Stand("ally", "Untagged", Layers.Ally, new Vector2(0, -2));
        Ear behind = Stand("behind", "Untagged", Layers.Ally, new Vector2(0, -2));
        PatternBullet bullet = Fire(1, 180);
        Wait(3);
        Assert.Equal(["ship Ebull"], ship.Heard);
        Assert.Equal(1, ally.Heard.Count + behind.Heard.Count);
        Assert.False(bullet.IsAlive);
    }
}
