/*
 * Checks when a PatternGun starts the shots in its list. Counter replaces real shots and writes
 * its name and the time into a shared static list. The constructor fills a gun with the shots a, b
 * and c, a test adjusts it and starts it, and the list is then compared with the wanted rhythm.
 */
namespace Vantorix.Tests;

public class ShotControlTests : GameTest
{
    sealed class Counter : BaseShot
    {
        public static readonly List<string> Fired = [];

        public override void StartPattern() => Fired.Add($"{Name}{Time.Frame / 60f:0.0}");
    }

    readonly PatternGun gun;

    public ShotControlTests()
    {
        // The list is static and would otherwise still hold the entries of the previous test.
        Counter.Fired.Clear();
        gun = new GameObject("Gun").Add<PatternGun>();
        // The gun must wait for StartShooting, so that a test can change it first.
        gun.ShouldStartWhenEnabled = false;
        gun.IsLooping = false;
        foreach ((string name, float delay) in new[] { ("a", 1f), ("b", 0f), ("c", 2f) })
            gun.Shots.Add(
                new ShotEntry
                {
                    Shot = new GameObject(name, parent: gun.Transform).Add<Counter>(),
                    DelayAfterShot = delay,
                }
            );
    }

    /// <summary>
    /// The delay follows its shot: a waits 1 second, b none and c 2, so a new round begins at 3.0.
    /// Both factors multiply the delay, 1 * 3 * 0.5 = 1.5.
    /// </summary>
    public static TheoryData<string, Action<PatternGun>, string> Rhythms =>
        new()
        {
            { "once", _ => { }, "a0.0 b1.0 c1.0" },
            { "for ever", gun => gun.IsLooping = true, "a0.0 b1.0 c1.0 a3.0 b4.0 c4.0" },
            {
                "stretched by the enemy, shortened by its boss",
                gun => (gun.EnemyDelayFactor, gun.BossDelayFactor) = (3, 0.5f),
                "a0.0 b1.5 c1.5"
            },
            { "a missing shot keeps its time", gun => gun.Shots[0].Shot!.GameObject.SetActive(false), "b1.0 c1.0" },
            {
                "a second start while the first one waits",
                gun =>
                {
                    // The test starts the gun again during this wait. One round is wanted, so the
                    // two starts must not add up.
                    gun.FirstShotDelay = 0.5f;
                    gun.StartShooting();
                },
                "a0.5 b1.5 c1.5"
            },
        };

    [Theory]
    [MemberData(nameof(Rhythms))]
    public void Shots_are_fired_with_the_configured_delays(string what, Action<PatternGun> change, string wanted)
    {
        change(gun);
        gun.StartShooting();
        Run(5);
        Assert.True(wanted == string.Join(' ', Counter.Fired), $"{what}: {string.Join(' ', Counter.Fired)}");
    }

    [Fact]
    public void A_list_without_any_delay_never_fires()
    {
        // A single delay of 0, as for b, is allowed. Here no entry has a delay, and the gun must
        // refuse to start.
        gun.Shots.ForEach(static entry => entry.DelayAfterShot = 0);
        gun.StartShooting();
        Assert.Empty(Counter.Fired);
        Assert.False(gun.IsShooting);
    }
}
