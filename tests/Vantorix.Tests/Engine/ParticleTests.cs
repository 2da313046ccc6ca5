/*
 * Plays particle effects written as short texts and counts the living particles frame by frame.
 * The tests cover timing, pauses, restarts from another component's OnEnable, and emission by
 * distance.
 */
namespace Vantorix.Tests;

public class ParticleTests : GameTest
{
    /// <summary>
    /// The first emitter shows 5 particles until 0.2 seconds. The second waits until 0.3 and shows
    /// 3 until about 0.4, so the count drops to zero in between.
    /// </summary>
    const string Puff = "once 0.5\nemitter\nburst 5\nlife 0.2\nemitter\nburst 3\ndelay 0.3\nlife 0.1";

    static ParticleSystem Effect(string text)
    {
        ParticleSystem effect = new GameObject("effect").Add<ParticleSystem>();
        effect.PlayedEffect = ParticleEffect.Read(text, "test");
        return effect;
    }

    [Fact]
    public void Effect_emits_its_bursts_on_time_and_ends()
    {
        ParticleSystem effect = Effect(Puff);
        List<int> alive = [];
        for (int i = 0; i < 40; i++)
        {
            World.RunFrame();
            alive.Add(effect.ParticleCount);
        }
        // Folds runs of equal counts into one entry, so 5, 5, 0, 0, 3, 0 becomes 5, 0, 3, 0 and
        // the exact frame of a change does not matter.
        Assert.Equal(
            [5, 0, 3, 0],
            alive.Aggregate(
                new List<int>(),
                static (list, n) => list is [.., var last] && last == n ? list : [.. list, n]
            )
        );
        Assert.False(effect.IsEmittingOrVisible);
    }

    [Fact]
    public void Effect_stands_still_during_a_pause_and_starts_empty_when_reactivated()
    {
        ParticleSystem effect = Effect(Puff);
        RunFrames(1);
        GameSpeed.Request("test", 0);
        RunFrames(60);
        Assert.Equal(5, effect.ParticleCount);
        effect.GameObject.SetActive(false);
        // Without automatic play, anything still visible after reactivation would be left over
        // from before.
        effect.PlayOnEnable = false;
        effect.GameObject.SetActive(true);
        Assert.False(effect.IsEmittingOrVisible);
    }

    sealed class Starter : Component
    {
        /// <summary>
        /// The effect may not count as active yet at this moment, so the search has to include
        /// inactive objects.
        /// </summary>
        protected override void OnEnable() => GetInChildren<ParticleSystem>(inactive: true)!.Play();
    }

    /// <summary>Explosions and fires are started like this each time they come out of the pool.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Component_can_start_an_effect_that_is_being_enabled_together_with_it(bool isBelow)
    {
        GameObject owner = new("thing", active: false);
        owner.Add<Starter>();
        ParticleSystem effect = (
            isBelow ? new GameObject("effect", parent: owner.Transform) : owner
        ).Add<ParticleSystem>();
        effect.PlayedEffect = ParticleEffect.Read(Puff, "test");
        effect.PlayOnEnable = false;
        // The second round shows that a restart works after an earlier use.
        for (int life = 0; life < 2; life++)
        {
            owner.SetActive(true);
            RunFrames(1);
            Assert.Equal(5, effect.ParticleCount);
            owner.SetActive(false);
            RunFrames(1);
        }
    }

    /// <summary>
    /// Ten units at 10 particles each give about 100. With 80 frames a step is worth 1.25
    /// particles, so the fraction must be carried over: dropping it would leave only 80.
    /// </summary>
    [Theory]
    [InlineData(20)]
    [InlineData(80)]
    public void Particles_emitted_per_unit_depend_on_the_distance_and_not_on_the_time(int frames)
    {
        const int Distance = 10;
        ParticleSystem effect = Effect("loop 1\nemitter\nper-unit 10\nlife 9\nspeed 0");
        for (int i = 0; i < frames; i++)
        {
            effect.Transform.Position += new Vector2((float)Distance / frames, 0);
            World.RunFrame();
        }
        Assert.InRange(effect.ParticleCount, 93, 101);
    }
}
