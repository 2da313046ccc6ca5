/*
 * Flies the same seeded matches at three attack rates and compares the results. Run goes through
 * the rates, and VersusBench.Fly calls PlayMatch for each seed. PlayMatch steps the world frame by
 * frame, starts attacks on schedule and returns progress, losses and costs. The flights without
 * attacks come first, because they are the baseline for the win rate of all three rates. World,
 * console and saved values are global state, so the flights run one after another.
 */
using System.Collections;
using System.Diagnostics;
using Vantorix.Game;
using Vantorix.Protocol;

/// <summary>
/// Measures the effect of opponents' attacks. A careful bot flies matches without attacks, with one every 70 seconds (a
/// single opponent), and with one every 35 seconds (three opponents).
/// Prints the wave reached, the ships lost, how many of ten matches it would win against itself without attacks, which
/// attacks hit, the time per update during an attack, and the types that allocate most.
/// </summary>
static class AttackBench
{
    const int Ships = 3;
    const int PlayerLevel = 100;
    const int MaxTypes = 8;

    sealed record FlightResult(
        int Wave,
        double Second,
        int Lost,
        Dictionary<string, int> Struck,
        List<double> Updates,
        long Bytes
    );

    public static void Run(int flights)
    {
        TextWriter output = Console.Out;
        // Keeps the flights away from the real saved values. The folder is deleted at the end.
        SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-attacks").FullName;
        SavedValues.IsReadOnly = true;
        using AllocationSampler allocations = new();
        BotSkill careful = BotSkill.FindByName("careful");
        FlightResult[] calmFlights = [];
        // Zero has to stay first: it fills calmFlights, which the win rate below averages over.
        foreach (int attackInterval in (int[])[0, 70, 35])
        {
            // Silences what the game prints during the flights. The report goes through the writer
            // kept in output.
            Console.SetOut(TextWriter.Null);
            Console.SetError(TextWriter.Null);
            // The seeds are 1 to flights at every rate, so differences come from the attacks
            // rather than from other seeds.
            FlightResult[] results =
            [
                .. Enumerable
                    .Range(1, flights)
                    .Select(seed =>
                        VersusBench.Fly(PlayerLevel, careful, seed, () => PlayMatch(attackInterval, allocations))
                    ),
            ];
            Console.SetOut(output);
            if (attackInterval == 0)
                calmFlights = results;
            // Pairs each flight with each calm one. The higher wave wins, then the earlier
            // arrival, hence the negated second: wave 8 at 90 s beats wave 8 at 100 s, as -90 >
            // -100. A tie counts half, so the calm flights score exactly 5 against themselves.
            double wins =
                10
                * results.Average(one =>
                    calmFlights.Average(other =>
                        (one.Wave, -one.Second).CompareTo((other.Wave, -other.Second)) switch
                        {
                            > 0 => 1,
                            0 => 0.5,
                            _ => 0,
                        }
                    )
                );
            // Adds up the losses of all flights by attack name, deadliest first.
            string losses = string.Join(
                ", ",
                results
                    .SelectMany(static one => one.Struck)
                    .GroupBy(static hit => hit.Key)
                    .OrderByDescending(static hits => hits.Sum(static hit => hit.Value))
                    .Select(static hits => $"{hits.Key} {hits.Sum(static hit => hit.Value)}")
            );
            output.WriteLine(
                $"{(attackInterval == 0 ? "no attacks" : $"an attack every {attackInterval} s")}: reaches wave {results.Average(static one => one.Wave):0.0}, loses {results.Average(static one => one.Lost):0.0} ships, wins {wins:0.0} of 10 matches; ships lost to: {losses}"
            );
            // Sorted, so that an index is a percentile: of 1,000 updates, entry 500 is the median
            // and entry 990 the 99 % mark.
            double[] updates = [.. results.SelectMany(static one => one.Updates).Order()];
            output.WriteLine(
                $"    update: median {updates[updates.Length / 2]:0.00} ms, 99 % below {updates[updates.Length * 99 / 100]:0.00} ms, {results.Sum(static one => one.Bytes) / updates.Length} bytes allocated"
            );
        }
        // These samples cover the frames of all three rates together.
        foreach (string line in allocations.Lines.Take(MaxTypes))
            output.WriteLine(line);
        Directory.Delete(SavedValues.Folder, recursive: true);
    }

    static FlightResult PlayMatch(int attackInterval, AllocationSampler allocations)
    {
        int lives = Ships;
        int wave = 1;
        double second = 0;
        // Name of the attack in progress, or empty. Send sets it, and the frame loop reads it to
        // assign times and losses.
        string runningAttack = "";
        Dictionary<string, int> lossesByAttack = [];
        List<double> updates = [];
        long allocated = 0;
        // Runs as a routine: the name is set before the attack is yielded and cleared when the
        // routine resumes after it.
        IEnumerator Send(SkinAttack attack)
        {
            runningAttack = attack.Name;
            yield return attack.Run(GameRandom.RollChance(50), isUnprotected: false);
            runningAttack = "";
        }
        // Counts 60 frames to a second, and ends at the time limit or with the last ship.
        for (int frame = 1; frame < 60 * MatchRules.MaxSeconds && lives > 0; frame++)
        {
            long start = Stopwatch.GetTimestamp();
            long bytes = GC.GetAllocatedBytesForCurrentThread();
            allocations.IsOn = true;
            World.RunFrame();
            allocations.IsOn = false;
            // With attacks on, frames between them are left out, as they would dilute the cost of
            // an attack.
            if (attackInterval == 0 || runningAttack != "")
            {
                updates.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                allocated += GC.GetAllocatedBytesForCurrentThread() - bytes;
            }
            // Starts half an interval in, then repeats. At 70 s that is frame 2,100 (35 s), then
            // frame 6,300 (105 s).
            if (attackInterval > 0 && frame % (60 * attackInterval) == 60 * attackInterval / 2)
                TrapManager.Instance!.StartRoutine(Send(GameRandom.Pick(SkinAttack.All)));
            // Keeps the time at which the highest wave was reached, which breaks ties in Run.
            if (LevelManager.Instance.WaveNumber > wave)
            {
                wave = LevelManager.Instance.WaveNumber;
                second = frame / 60.0;
            }
            // A dead ship counts as no lives left, whatever the counter says, and so ends the
            // loop.
            int livesLeft = PlayerShip.Instance.IsDead ? 0 : BattleManager.Instance.Lives.Remaining;
            // Adds the difference rather than one, since death can take several remaining lives at
            // once. Losses outside an attack go to "others".
            if (livesLeft < lives)
                lossesByAttack[runningAttack == "" ? "others" : runningAttack] =
                    lossesByAttack.GetValueOrDefault(runningAttack == "" ? "others" : runningAttack)
                    + lives
                    - livesLeft;
            lives = livesLeft;
        }
        return new(wave, second, Ships - lives, lossesByAttack, updates, allocated);
    }
}
