/*
 * Compares strategies of choosing cards by the damage and time that each wave costs. Print calls
 * Fly once per strategy, which repeats FlyOnce with the seeds 1 to RUNS and averages the sums.
 * FlyOnce adds to the two arrays it is given, indexed by wave number, while event handlers record
 * and heal each loss of health.
 */
using System.Globalization;
using Vantorix.Game;

/// <summary>
/// Measures how hard each wave is: ./bench roguelite RUNS CHAPTER BOT hits [Wise]
/// Every hit is healed at once, so that all runs reach the end. Prints the hit points lost and the seconds spent in
/// each wave, for each strategy of choosing cards.
/// </summary>
static class WaveHits
{
    /// <summary>
    /// One more than the number of waves, so that wave numbers starting at 1 can be used as
    /// indexes. Anything recorded at index 0 gets no row, but is part of the sum.
    /// </summary>
    const int Waves = UniverseXWaves.WaveCount + 1;
    const int MaxFrames = 60 * 60 * 60;

    public static void Print(
        TextWriter output,
        int runs,
        int chapter,
        BotSkill bot,
        BotCardPicker.Strategy[] strategies
    )
    {
        (double[] Hits, double[] Seconds)[] all = [.. strategies.Select(strategy => Fly(runs, chapter, bot, strategy))];
        // The width of 16 matches the cells below: 8 for hits, a space, 5 for seconds, and " s".
        output.WriteLine("wave" + string.Concat(strategies.Select(static strategy => $"{strategy, 16}")));
        for (int wave = 1; wave < Waves; wave++)
            output.WriteLine(
                $"{wave, 4}"
                    + string.Concat(
                        all.Select(one =>
                            string.Create(
                                CultureInfo.InvariantCulture,
                                $"{one.Hits[wave], 8:0.00} {one.Seconds[wave], 5:0} s"
                            )
                        )
                    )
            );
        output.WriteLine(
            "sum "
                + string.Concat(
                    all.Select(one =>
                        string.Create(
                            CultureInfo.InvariantCulture,
                            $"{one.Hits.Sum(), 8:0.0} {one.Seconds.Sum(), 5:0} s"
                        )
                    )
                )
        );
    }

    static (double[] Hits, double[] Seconds) Fly(int runs, int chapter, BotSkill bot, BotCardPicker.Strategy strategy)
    {
        double[] hits = new double[Waves];
        double[] seconds = new double[Waves];
        RogueliteBench.RunQuietly(
            Console.Out,
            () =>
            {
                // Each strategy gets the same seeds, so that differences between columns owe less
                // to chance.
                for (int seed = 1; seed <= runs; seed++)
                    FlyOnce(chapter, bot, seed, strategy, hits, seconds);
            }
        );
        return ([.. hits.Select(sum => sum / runs)], [.. seconds.Select(sum => sum / runs)]);
    }

    static void FlyOnce(
        int chapter,
        BotSkill bot,
        int seed,
        BotCardPicker.Strategy strategy,
        double[] hits,
        double[] seconds
    )
    {
        // The strategy is static state, so it is set before the run begins and can choose cards.
        BotCardPicker.ActiveStrategy = strategy;
        RogueliteBench.Begin(chapter, bot, seed);
        UniverseXShipStats ship = UniverseXShipStats.Instance;
        UniverseXManager mode = UniverseXManager.Instance;
        bool isOver = false;
        mode.Run.OnEnded += _ => isOver = true;
        // With a maximum of 100, a drop to 70 adds 30 and heals 30. If healing raises this event
        // again, the health is back at the maximum and the handler returns, so nothing counts
        // twice and the calls end.
        ship.OnHealthChange += hp =>
        {
            if (hp >= ship.MaxHealth)
                return;
            hits[mode.Run.CurrentWave] += ship.MaxHealth - hp;
            ship.ChangeHealth(ship.MaxHealth - ship.CurrentHealth);
        };
        for (int frame = 0; frame < MaxFrames && !isOver; frame++)
        {
            World.RunFrame();
            // Each frame stands for a sixtieth of a second, and goes to the wave that is current
            // after it.
            seconds[mode.Run.CurrentWave] += 1 / 60.0;
        }
    }
}
