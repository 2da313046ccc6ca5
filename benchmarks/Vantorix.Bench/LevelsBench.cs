/*
 * Times World.RunFrame over complete campaign levels, without a window of its own. Run plays each
 * level through Play, which resets the world, loads the scene and collects one time per update,
 * while Steer moves the ship between the timed updates.
 */
using System.Diagnostics;
using Vantorix.Game;

/// <summary>
/// Plays whole levels, from loading to the result, with an invulnerable ship. Prints the longest and the median update
/// of each.
/// </summary>
static class LevelsBench
{
    const int MaxFrames = 600 * 60;

    public static void Run()
    {
        GameStart.RegisterAll();
        // The result is dropped: this first run makes the runtime compile the code and load what
        // it needs, which would otherwise distort the first level measured.
        Play(1);
        foreach (int level in new[] { 3, 30, 60, 100, 140, 177 })
        {
            (double longest, int at, double median) = Play(level);
            BenchReport.Print($"level{level}.longest", longest, "ms");
            BenchReport.Print($"level{level}.median", median, "ms");
            Console.WriteLine($"longest update after {at / 60f:0.0} s");
        }
        World.Reset();
    }

    static (double Longest, int At, double Median) Play(int level)
    {
        World.Reset();
        SaveData.OpenWithoutBoot();
        CurrentBattle.Level = level;
        Scenes.Load("Campaign");
        List<double> times = [];
        do
        {
            long start = Stopwatch.GetTimestamp();
            World.RunFrame();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            Steer();
        } while (times.Count < MaxFrames && BattleManager.State != BattleState.Survived);
        // The place of the longest update must be found before sorting, which destroys the order
        // in time.
        int at = times.IndexOf(times.Max());
        double longest = times[at];
        times.Sort();
        return (longest, at, times[times.Count / 2]);
    }

    static void Steer()
    {
        if (!PlayerController.HasInstance || BattleManager.Instance.FlightPhase != FlightPhase.InPlay)
            return;
        PlayerController ship = PlayerController.Instance;
        PlayerShip.Instance.CanDie = PlayerShip.CanPickUpShips = false;
        ship.Damage.TeamFactor = 20;
        Vector2 at = ship.Transform.Position;
        Enemy? target = Battlefield
            .Enemies.Where(static enemy => enemy.IsInsideScreen)
            .MinBy(enemy => MathF.Abs(enemy.Transform.Position.X - at.X));
        // Moves sideways by at most 0.14 per update towards the enemy nearest in X, so a target
        // 0.5 away takes four updates.
        if (target != null)
            ship.Transform.Position =
                at + new Vector2(Math.Clamp(target.Transform.Position.X - at.X, -0.14f, 0.14f), 0);
    }
}
