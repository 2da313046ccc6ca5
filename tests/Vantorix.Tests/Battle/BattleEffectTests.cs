/*
 * Checks the visual effects of a battle one by one, on small objects built by hand instead of a
 * whole battle. A test sets the fields of a component, enables or triggers it, advances the world
 * with Run or RunFrame, and compares positions, sizes, colours or particle counts. Several objects
 * are created inactive and activated only after their fields are set, so that the effect starts
 * with its final settings. Effects that are reused are run twice, because leftovers of the first
 * run show only in the second.
 */
namespace Vantorix.Tests;

public class BattleEffectTests : GameTest
{
    /// <summary>
    /// The fixed seed repeats the same random choices in each run of a test, so a failure can be
    /// reproduced.
    /// </summary>
    public BattleEffectTests() => GameRandom.Seed(5);

    [Fact]
    public void Background_traffic_uses_every_path_once_before_repeating_any()
    {
        GameObject thing = new("Traffic", active: false);
        RandomFlyBy traffic = thing.Add<RandomFlyBy>();
        traffic.Movement = new GameObject("Ship", parent: thing.Transform).Add<PositionTween>();
        traffic.Routes =
        [
            .. Enumerable
                .Range(1, 3)
                .Select(static i => new FlyByRoute { From = new Vector2(i, 0), To = new Vector2(i, 9) }),
        ];
        traffic.FirstFlightDelay = 0;
        traffic.FlightInterval = 1;
        traffic.FlightSeconds = 0.5f;
        thing.SetActive(true);
        // Readings start half a second in and are one FlightInterval apart. Six readings therefore
        // meet six successive flights, well away from the moments when the route changes.
        Run(0.5f);
        List<float> flown = [];
        for (int i = 0; i < 6; i++)
        {
            flown.Add(traffic.Movement.To.X);
            Run(1);
        }
        // The order within a round is random, so it is sorted away. A round of 2, 3, 1 passes,
        // while 2, 3, 2 becomes 2, 2, 3 and fails.
        Assert.Equal([1, 2, 3], flown.Take(3).Order());
        Assert.Equal([1, 2, 3], flown.Skip(3).Order());
    }

    /// <summary>
    /// A bright image that jumps about ten times a second can trigger seizures in photosensitive players.
    /// </summary>
    [Fact]
    public void Camera_shake_stays_within_a_small_distance_however_strong_it_is()
    {
        GameObject thing = new("Camera", active: false);
        thing.Add<Camera>();
        BattleCamera rig = thing.Add<BattleCamera>();
        thing.SetActive(true);
        // Both requests are for 0.5, more than twice the upper bound below, so they pass only if
        // the distance is limited. The lower bound of 0.1 makes sure that there still is a shake.
        rig.ShakeCamera(distance: 0.5f);
        rig.ShakeContainer(seconds: 1, distance: 0.5f);
        float camera = 0;
        float container = 0;
        for (int frame = 0; frame < 60; frame++)
        {
            World.RunFrame();
            (camera, container) = (
                MathF.Max(camera, rig.Transform.LocalPosition.Length()),
                MathF.Max(container, rig.Container.Position.Length())
            );
        }
        // In some directions, the distance is rounded up slightly.
        Assert.InRange(camera, 0.1f, 0.2001f);
        Assert.InRange(container, 0.1f, 0.2001f);
    }

    [Fact]
    public void Objects_are_enabled_one_after_another_while_others_are_disabled_after_their_own_delay()
    {
        GameObject thing = new("Lamps");
        GameObject[] lamps = [.. Enumerable.Range(0, 3).Select(i => new GameObject("Lamp", parent: thing.Transform))];
        DelayedActivation row = thing.Add<DelayedActivation>();
        row.ActivationSequence = [new() { Target = lamps[0], Delay = 0.5f }, new() { Target = lamps[1], Delay = 0.5f }];
        row.DeactivatedObjects = [lamps[2]];
        row.Delay = 0.7f;
        // Delays in the sequence add up, while Delay counts from the activation: the first lamp
        // goes on at 0.5, the third goes off at 0.7 and the second goes on at 1.0 seconds. The
        // checks at 0, 0.6 and 1.1 seconds lie between these moments.
        row.Activate();
        Assert.Equal([false, false, true], lamps.Select(static lamp => lamp.IsActive));
        Run(0.6f);
        Assert.Equal([true, false, true], lamps.Select(static lamp => lamp.IsActive));
        Run(0.5f);
        Assert.Equal([true, true, false], lamps.Select(static lamp => lamp.IsActive));
    }

    [Fact]
    public void Ghost_effect_starts_from_the_beginning_each_time_it_is_enabled()
    {
        SpriteRenderer picture = new GameObject("Ghost").Add<SpriteRenderer>();
        PulsingSprites ghost = picture.GameObject.Add<PulsingSprites>();
        ghost.Sprites = [picture];
        for (int time = 0; time < 2; time++)
        {
            // The object is already active in the first round, so it must be disabled before
            // enabling it has any effect. In the second round, half a second of the effect has to
            // be undone.
            picture.GameObject.SetActive(false);
            picture.GameObject.SetActive(true);
            Assert.Equal((1, ghost.StartAlpha), (picture.Transform.LocalScale.X, picture.Color.A));
            Run(0.5f);
        }
    }

    /// <summary>The splinters appear a moment later.</summary>
    [Fact]
    public void Explosion_is_complete_even_if_the_next_one_follows_immediately()
    {
        GameObject thing = new("Blast", active: false);
        ReusedExplosion blast = thing.Add<ReusedExplosion>();
        blast.Particles = thing.Add<ParticleSystem>();
        blast.Particles.PlayedEffect = ParticleEffect.Load("Explosion");
        blast.Particles.PlayOnEnable = false;
        thing.SetActive(true);
        Run(0.1f);
        // Requests the given number of explosions 0.03 seconds apart and counts the particles
        // shortly after the last one. The sum covers all particle systems in the world, so it does
        // not matter which object emits the particles.
        int Burst(int times)
        {
            for (int i = 0; i < times; i++)
            {
                Run(0.03f);
                blast.RequestExplosion(default);
            }
            Run(0.1f);
            return GameObject.FindAll<ParticleSystem>().Sum(static effect => effect.ParticleCount);
        }
        int one = Burst(1);
        // Particles of the first burst must be gone before the next count, or they would be added
        // to it.
        Run(2);
        Assert.Equal(2 * one, Burst(2));
    }

    [Fact]
    public void Unfolding_beam_is_thin_in_its_first_frame_each_time_it_is_enabled()
    {
        SpriteRenderer beam = new GameObject("Beam", active: false).Add<SpriteRenderer>();
        SpriteSizeTween unfolding = beam.GameObject.Add<SpriteSizeTween>();
        unfolding.From = new(20, 0.1f);
        unfolding.To = new(20, 1);
        unfolding.Duration = 0.2f;
        for (int time = 0; time < 2; time++)
        {
            beam.GameObject.SetActive(true);
            // No frame has run since the beam was enabled, so enabling alone must set the size.
            // The wait that follows is twice the duration, which leaves the beam at its full size
            // for the next round to reset.
            Assert.Equal(unfolding.From, beam.Size);
            Run(0.4f);
            Assert.Equal(unfolding.To, beam.Size);
            beam.GameObject.SetActive(false);
        }
    }

    [Fact]
    public void Pulsing_object_does_not_change_size_abruptly_when_it_is_enabled_again()
    {
        Pulsing ring = new GameObject("Ring").Add<Pulsing>();
        ring.MaxScale = 0.25f;
        ring.SecondsPerPulse = 2;
        // A quarter of the two-second pulse passes, so the ring is disabled in the middle of a
        // pulse.
        Run(0.5f);
        ring.GameObject.SetActive(false);
        Run(1);
        ring.GameObject.SetActive(true);
        float first = ring.Transform.LocalScale.X;
        Run(1 / 60f);
        // Compares the size right after enabling with the size one frame later. A pulse that only
        // takes effect in the next frame would show up as a jump of more than 0.02.
        Assert.Equal(ring.Transform.LocalScale.X, first, 0.02f);
    }

    [Fact]
    public void Object_that_does_not_pulse_has_its_normal_size()
    {
        // Moves the clock away from zero, where a pulse could have its normal size by chance.
        Run(0.3f);
        Pulsing mark = new GameObject("Mark").Add<Pulsing>();
        mark.Enabled = false;
        Assert.Equal(1, mark.Transform.LocalScale.X);
        mark.Enabled = true;
        Run(0.2f);
        Assert.NotEqual(1, mark.Transform.LocalScale.X);
        mark.Enabled = false;
        Assert.Equal(1, mark.Transform.LocalScale.X);
    }

    [Fact]
    public void Particle_effect_thins_out_at_a_low_frame_rate_and_recovers_afterwards()
    {
        ParticleSystem fire = new GameObject("Fire").Add<ParticleSystem>();
        ParticleThinner care = fire.GameObject.Add<ParticleThinner>();
        // The factor changes over repeated calls, and 20 of them are enough to reach the limit.
        // The exact comparisons also show that it stops there: at the lower end of RateRange
        // first, and at 1 after the recovery.
        for (int i = 0; i < 20; i++)
            care.AdjustRate(20);
        Assert.Equal(care.RateRange[0], fire.EmissionFactor);
        for (int i = 0; i < 20; i++)
            care.AdjustRate(60);
        Assert.Equal(1, fire.EmissionFactor);
    }

    [Fact]
    public void Pieces_still_fly_from_where_an_object_exploded_after_it_was_restored_and_moved()
    {
        _ = new TestShip();
        GameObject hull = new("Hull");
        GameObject load = new("Load", parent: hull.Transform);
        GradualDestruction end = hull.Add<GradualDestruction>();
        end.Waves = [new() { Pieces = [load], PieceDelayRange = [0.2f, 0.2f] }];
        bool isOver = false;
        end.Finished.Add(() => isOver = true);
        hull.Transform.Position = new Vector2(1, 2);
        end.StartExploding();
        // The hull is hidden and moved to the origin while the explosion is still under way, as if
        // it were already being used again.
        hull.SetActive(false);
        hull.Transform.Position = default;
        Run(0.1f);
        // The flying piece is a body of its own whose name starts with that of the load. Single
        // also fails if there are two of them.
        Transform piece = GameObject
            .FindAll<PhysicsBody>()
            .Single(static body => body.Name.StartsWith("Load", StringComparison.Ordinal))
            .Transform;
        // The origin is about 2.24 away from (1, 2), so a piece that followed the hull would be
        // outside the range. The lower bound shows that the piece has moved.
        Assert.InRange(Vector2.Distance(piece.Position, new Vector2(1, 2)), 0.1f, 2);
        Assert.Equal((hull.Transform, false), (load.Transform.Parent, isOver));
        Run(4.5f);
        Assert.True(isOver && !piece.Exists());
    }
}
