/*
 * Measures the top speed of the same movement twice, once with factor 1 and once with SlowFactor,
 * and compares the two. AssertStaysSlow does the comparison and gets a function that sets up a
 * wave or a boss, slows it, starts the move and passes the transforms to MeasureTopSpeed. The
 * slowing comes before the move is triggered, so it has to carry over into moves that begin later.
 */
namespace Vantorix.Tests;

/// <summary>Enemies and bosses stay slow in all their moves, not only in the one during which they were slowed.</summary>
public class SlowedMoveTests : GameTest
{
    const float SlowFactor = 0.2f;

    /// <summary>More than the factor, because some moves go further than others.</summary>
    const float MaxSpeedRatio = 0.4f;

    [Theory]
    [InlineData("move=swap")]
    [InlineData("move=round")]
    [InlineData("move=squid")]
    [InlineData("move=hunt")]
    [InlineData("move=endless")]
    [InlineData("move=tour")]
    [InlineData("move=ring")]
    [InlineData("move=mirror")]
    [InlineData("dive=100")]
    public void Slowed_enemies_stay_slow_in_all_moves_of_their_wave(string option) =>
        AssertStaysSlow(factor => MeasureWave(option, factor, static _ => { }));

    [Theory]
    [InlineData(0)]
    [InlineData(100)]
    public void Slowed_enemies_stay_slow_when_they_dive_out_of_their_formation(float aimedPercent) =>
        AssertStaysSlow(factor =>
            MeasureWave(
                "",
                factor,
                attacks =>
                {
                    // Plans a certain dive and starts it at once, so that the test does not depend
                    // on when the formation would attack.
                    attacks.Plan(new AttackChances(Dive: 100, AimedDive: aimedPercent));
                    attacks.TryStart();
                }
            )
        );

    static float MeasureWave(string option, float factor, Action<FormationAttacks> prepare)
    {
        // Both measurements need the same random choices, otherwise their speeds could not be
        // compared.
        GameRandom.Seed(1);
        List<EnemyFlight> wave = TestWave.Send("line5 " + option);
        foreach (Enemy enemy in wave.Select(static flight => flight.Enemy))
        {
            enemy.Status.ApplySlow(100, factor);
            prepare(enemy.FormationAttacks!);
        }
        return MeasureTopSpeed([.. wave.Select(static enemy => enemy.Transform)], 20);
    }

    /// <param name="measure">Returns the highest speed of something that is slowed by a factor.</param>
    static void AssertStaysSlow(Func<float, float> measure)
    {
        float normal = measure(1);
        float slowed = measure(SlowFactor);
        // The first condition rejects a move that hardly happened, for which a low speed would
        // mean nothing. If the normal speed is 5, the slowed one must stay below 2, where the
        // exact factor would give 1.
        Assert.True(normal > 1 && slowed < normal * MaxSpeedRatio, $"{normal} {slowed}");
    }

    /// <summary>
    /// The actions run after the boss has been slowed. "waypoints" needs none, because the boss
    /// follows its waypoints by itself.
    /// </summary>
    static readonly Dictionary<string, Action<JumpingBossMove>> BossMoves = new()
    {
        ["waypoints"] = static _ => { },
        ["jump"] = static boss => boss.StopAndJump(),
        ["chase"] = static boss => boss.Chase.Start(),
        ["return"] = static boss => boss.ReturnToStart(),
    };

    public static TheoryData<string> BossMoveNames => [.. BossMoves.Keys];

    [Theory]
    [MemberData(nameof(BossMoveNames))]
    public void Slowed_boss_stays_slow_in_all_its_moves(string name)
    {
        AssertStaysSlow(Measure);

        float Measure(float factor)
        {
            TestShip ship = new();
            ship.Controller.Enabled = false;
            // The boss is created inactive, so that its start point and waypoints are set before
            // it is first activated.
            JumpingBossMove boss = new GameObject("Boss", active: false).Add<JumpingBossMove>();
            boss.StartPoint = CreatePoint(0);
            boss.Waypoints = [CreatePoint(-3), CreatePoint(3)];
            boss.HasStartMove = false;
            boss.Chase.Speed = 3;
            boss.GameObject.SetActive(true);
            // Gives the boss a second at normal speed before it is slowed and the move begins.
            Run(1);
            boss.SetStatusSpeedFactor(factor);
            BossMoves[name](boss);
            return MeasureTopSpeed([boss.Transform], 15);
        }

        static Transform CreatePoint(float x) =>
            new GameObject("Point") { Transform = { Position = new Vector2(x, 3) } }.Transform;
    }

    /// <summary>Returns the highest speed of any of the objects within some seconds, in units per second.</summary>
    static float MeasureTopSpeed(Transform[] objects, float seconds)
    {
        // An enemy that leaves the field at one side is put back at another.
        const float MaxStep = 1;
        // Longer steps are left out as jumps. One unit per frame would be 60 units per second, far
        // beyond a real movement here.
        float longestStep = 0;
        for (float time = 0; time < seconds; time += Time.FrameSeconds)
        {
            // Vector2 is a value type, so this array keeps the old positions while the frame moves
            // the objects.
            Vector2[] before = [.. objects.Select(static moved => moved.Position)];
            World.RunFrame();
            foreach (
                float step in objects.Zip(before, static (moved, start) => Vector2.Distance(moved.Position, start))
            )
            {
                if (step < MaxStep)
                    longestStep = Math.Max(longestStep, step);
            }
        }
        // Turns the longest step of one frame into a speed: 0.05 units in 1/60 second are 3 units
        // per second.
        return longestStep / Time.FrameSeconds;
    }
}
