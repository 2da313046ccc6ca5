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
        SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-attacks").FullName;
        SavedValues.IsReadOnly = true;
        using AllocationSampler allocations = new();
        BotSkill careful = BotSkill.FindByName("careful");
        FlightResult[] calm = [];
        foreach (int every in (int[])[0, 70, 35])
        {
            Console.SetOut(TextWriter.Null);
            Console.SetError(TextWriter.Null);
            FlightResult[] flown =
            [
                .. Enumerable
                    .Range(1, flights)
                    .Select(seed => VersusBench.Fly(PlayerLevel, careful, seed, () => Watch(every, allocations))),
            ];
            Console.SetOut(output);
            if (every == 0)
                calm = flown;
            double won =
                10
                * flown.Average(one =>
                    calm.Average(other =>
                        (one.Wave, -one.Second).CompareTo((other.Wave, -other.Second)) switch
                        {
                            > 0 => 1,
                            0 => 0.5,
                            _ => 0,
                        }
                    )
                );
            string struck = string.Join(
                ", ",
                flown
                    .SelectMany(static one => one.Struck)
                    .GroupBy(static hit => hit.Key)
                    .OrderByDescending(static hits => hits.Sum(static hit => hit.Value))
                    .Select(static hits => $"{hits.Key} {hits.Sum(static hit => hit.Value)}")
            );
            output.WriteLine(
                $"{(every == 0 ? "no attacks" : $"an attack every {every} s")}: reaches wave {flown.Average(static one => one.Wave):0.0}, loses {flown.Average(static one => one.Lost):0.0} ships, wins {won:0.0} of 10 matches; ships lost to: {struck}"
            );
            double[] updates = [.. flown.SelectMany(static one => one.Updates).Order()];
            output.WriteLine(
                $"    update: median {updates[updates.Length / 2]:0.00} ms, 99 % below {updates[updates.Length * 99 / 100]:0.00} ms, {flown.Sum(static one => one.Bytes) / updates.Length} bytes allocated"
            );
        }
        foreach (string line in allocations.Lines.Take(MaxTypes))
            output.WriteLine(line);
        Directory.Delete(SavedValues.Folder, recursive: true);
    }

    static FlightResult Watch(int every, AllocationSampler allocations)
    {
        int lives = Ships;
        int wave = 1;
        double second = 0;
        string running = "";
        Dictionary<string, int> struck = [];
        List<double> updates = [];
        long allocated = 0;
        IEnumerator Send(SkinAttack attack)
        {
            running = attack.Name;
            yield return attack.Run(GameRandom.Chance(50), isUnrestricted: false);
            running = "";
        }
        for (int frame = 1; frame < 60 * MatchRules.MaxSeconds && lives > 0; frame++)
        {
            long begun = Stopwatch.GetTimestamp();
            long bytes = GC.GetAllocatedBytesForCurrentThread();
            allocations.IsOn = true;
            World.RunFrame();
            allocations.IsOn = false;
            if (every == 0 || running != "")
            {
                updates.Add(Stopwatch.GetElapsedTime(begun).TotalMilliseconds);
                allocated += GC.GetAllocatedBytesForCurrentThread() - bytes;
            }
            if (every > 0 && frame % (60 * every) == 60 * every / 2)
                TrapManager.Instance!.StartRoutine(Send(GameRandom.Pick(SkinAttack.All)));
            if (LevelManager.Instance.WaveNumber > wave)
            {
                wave = LevelManager.Instance.WaveNumber;
                second = frame / 60.0;
            }
            int left = PlayerShip.Instance.IsDead ? 0 : MatchBattleManager.OwnState.Lives;
            if (left < lives)
                struck[running == "" ? "others" : running] =
                    struck.GetValueOrDefault(running == "" ? "others" : running) + lives - left;
            lives = left;
        }
        return new(wave, second, Ships - lives, struck, updates, allocated);
    }
}
