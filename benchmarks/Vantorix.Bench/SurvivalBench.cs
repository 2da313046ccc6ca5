/*
 * Simulates solo survival flights by bots and prints how long they last, how fast waves pass and
 * which gifts they take. Run calls Fly once per bot and seed, collects the FlightResult values and
 * hands them to the printing methods. After that the modes part: wishes stop there, rates go to
 * PrintPlaces, and otherwise the flights are ranked and, on request, written to the file. Fly
 * works on global game state and on SavedValues.Folder, so flights must run one after the other.
 */
using System.Globalization;
using Vantorix.Game;
using Vantorix.Server;

/// <summary>
/// Lets bots with human limits fly survival races, each on its own, with gifts chosen at random: ./bench versus
/// survival [FLIGHTS] [--record]
/// --record saves the flights, which simulated racers replay. With --rates, the bots fly other races, and it prints where
/// each kind of player finishes among thirty recorded flights.
/// --wishes lets careful bots always prefer the same gifts.
/// </summary>
static class SurvivalBench
{
    const int MaxLoadingFrames = 1200;
    /// <summary>
    /// A flight still going after 720 seconds ends there, and that time counts as its fall.
    /// </summary>
    const int MaxSeconds = 720;
    const int SimulatedRaces = 400;
    /// <summary>
    /// Relative path, so recording has to be started from the directory that contains src.
    /// </summary>
    const string File = "src/Vantorix.Server/Survival/RaceFlights.txt";

    /// <summary>The same bot with different preferences, to see whether one of them beats all others.</summary>
    static readonly (string Name, BotSkill Skill, SurvivalGiftType[] Wishes)[] Wishes =
    [
        ("anything", BotSkill.Careful, []),
        ("firepower", BotSkill.Careful, [SurvivalGiftType.Power, SurvivalGiftType.Card]),
        ("ships", BotSkill.Careful, [SurvivalGiftType.Ship, SurvivalGiftType.ShipWithoutSkin, SurvivalGiftType.Skin]),
        ("drones", BotSkill.Careful, [SurvivalGiftType.Drone, SurvivalGiftType.DroneWithSkin]),
        ("traps", BotSkill.Careful, [SurvivalGiftType.Trap]),
        (
            "wealth",
            BotSkill.Careful,
            [SurvivalGiftType.LittleGold, SurvivalGiftType.Gold, SurvivalGiftType.Crystal, SurvivalGiftType.EvolveStone]
        ),
    ];

    /// <summary>
    /// Falls is the second at which the flight ended. Waves[0] is the second at which wave 2 began,
    /// Waves[1] that of wave 3, so wave n begins at Waves[n - 2] and wave 1 at 0.
    /// </summary>
    sealed record FlightResult(string Skill, double Falls, double[] Waves, SurvivalGift[] Gifts);

    public static void Run(string[] args)
    {
        bool isWishes = args.Contains("--wishes");
        bool isRates = args.Contains("--rates");
        // Rates start from another seed, because the flights are then compared with recorded ones,
        // which start at seed 1.
        int firstSeed = isRates ? VersusBench.FirstPlayerSeed : 1;
        // The first argument that begins with a digit is the number of flights, wherever it
        // stands; without one it is 20 per row of bots.
        int flights = int.Parse(
            args.FirstOrDefault(static word => char.IsDigit(word[0])) ?? "20",
            CultureInfo.InvariantCulture
        );
        TextWriter output = Console.Out;
        SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-survival").FullName;
        SavedValues.IsReadOnly = true;
        List<FlightResult> all = [];
        // Both sources are brought to the same shape. Without wishes each skill flies once per
        // seed under its own name and with no preferred gifts.
        foreach (
            (string name, BotSkill skill, SurvivalGiftType[] wishes) in isWishes
                ? Wishes
                : [.. BotSkill.All.Select(static skill => (skill.Name, skill, Array.Empty<SurvivalGiftType>()))]
        )
        {
            // Each row repeats the same seeds, so in the wishes mode the rows differ in their
            // preferences and not in the seed.
            for (int seed = firstSeed; seed < firstSeed + flights; seed++)
            {
                Console.SetOut(TextWriter.Null);
                Console.SetError(TextWriter.Null);
                // Fly names the result after the skill, which is the same for all wishes.
                // Replacing it with the row's name lets the filter below tell them apart.
                all.Add(Fly(skill, seed, wishes) with { Skill = name });
                Console.SetOut(output);
            }
            PrintSummary(name, [.. all.Where(flown => flown.Skill == name)]);
        }
        // Fly restores the folder on return, so this is the parent that holds the folders of all
        // flights.
        Directory.Delete(SavedValues.Folder, recursive: true);
        PrintWaveTimes(all);
        PrintGiftCounts(all);
        if (isWishes)
            return;
        // Quality is 0 for now, because the share of humans outlived can be known only once all
        // flights are done.
        RecordedRaceFlight[] flown =
        [
            .. all.Select(static flown => new RecordedRaceFlight(0, flown.Skill, flown.Falls, flown.Waves)),
        ];
        if (isRates)
        {
            PrintPlaces(flown);
            return;
        }
        // Only flights marked as human form the yardstick, but every flight is ranked against
        // them, including those that are not.
        RecordedRaceFlight[] humans = [.. flown.Where(static flight => flight.IsHuman)];
        RecordedRaceFlight[] ranked =
        [
            .. flown
                .Select(flight =>
                    flight with
                    {
                        Quality = RecordedRaceFlight.CalculateBeatenShare(humans, flight.DefeatSecond),
                    }
                )
                .OrderBy(static flight => flight.DefeatSecond),
        ];
        // Reached only without wishes and rates, so those modes cannot overwrite the recorded
        // flights. The full name System.IO.File is needed because the constant File hides the
        // class here.
        if (args.Contains("--record"))
            System.IO.File.WriteAllLines(
                File,
                [
                    "# The share of humans outlived, bot, second of the fall, and the seconds at which waves 2, 3, … began. Written by ./bench versus survival --record",
                    .. ranked.Select(static flight => flight.ToString()),
                ]
            );
    }

    /// <summary>
    /// With an even count it takes the upper of the two middle values, so 1, 2, 3, 4 gives 3. An
    /// empty sequence gives 0.
    /// </summary>
    static double CalculateMedian(IEnumerable<double> values) =>
        values.Order().ToArray() is { Length: > 0 } sorted ? sorted[sorted.Length / 2] : 0;

    static void PrintSummary(string name, FlightResult[] flown)
    {
        // Range of seconds at which the wave began, with the number of flights that got there in
        // brackets. Wave 6 is read from Waves[4], so a flight needs at least five entries.
        string FormatWave(int number) =>
            flown
                .Where(flight => flight.Waves.Length >= number - 1)
                .Select(flight => flight.Waves[number - 2])
                .ToArray()
                is { Length: > 0 } seconds
                ? $"{seconds.Min():0}-{seconds.Max():0} s ({seconds.Length})"
                : "nobody";
        Console.WriteLine(
            $"{name, -9} survives {flown.Min(static f => f.Falls):0} to {flown.Max(static f => f.Falls):0} s, median {CalculateMedian(flown.Select(static f => f.Falls)):0} s; time to reach wave 6: {FormatWave(6)}, 12: {FormatWave(12)}, 18: {FormatWave(18)}"
        );
    }

    /// <summary>Prints the median duration of each wave. Every sixth wave is a boss.</summary>
    static void PrintWaveTimes(List<FlightResult> all) =>
        Console.WriteLine(
            "median length of each wave: "
                + string.Join(
                    ", ",
                    Enumerable
                        .Range(1, 18)
                        .Select(wave =>
                            (
                                wave,
                                Seconds: all.Where(flown => flown.Waves.Length >= wave)
                                    .Select(flown => flown.Waves[wave - 1] - (wave > 1 ? flown.Waves[wave - 2] : 0))
                                    .ToArray()
                            )
                        )
                        .Where(static wave => wave.Seconds.Length > 2)
                        .Select(static wave => $"{wave.wave}: {CalculateMedian(wave.Seconds):0} s")
                )
        );

    /// <summary>Prints how often each gift is taken, by all players and by the best quarter of them.</summary>
    static void PrintGiftCounts(List<FlightResult> all)
    {
        // Of 80 sorted flights, the one at index 60 sets the limit, so the last 20 are the best
        // quarter. Others that lasted exactly as long are included.
        const double Best = 0.75;
        double good = all.Select(static flown => flown.Falls).Order().ElementAt((int)(Best * all.Count));
        FlightResult[] winners = [.. all.Where(flown => flown.Falls >= good)];
        Console.WriteLine("Players who took a gift at least once\ngift              all  best quarter");
        foreach (
            SurvivalGiftType kind in Enum.GetValues<SurvivalGiftType>()
                .Where(kind => all.Exists(flown => flown.Gifts.Any(gift => gift.Type == kind)))
        )
        {
            // Counts flights, not gifts: taking the same gift three times in one flight still
            // counts once.
            static double CalculateShare(IEnumerable<FlightResult> flights, SurvivalGiftType kind) =>
                100 * flights.Average(flown => flown.Gifts.Any(gift => gift.Type == kind) ? 1.0 : 0);
            Console.WriteLine($"{kind, -16} {CalculateShare(all, kind), 3:0} % {CalculateShare(winners, kind), 3:0} %");
        }
    }

    /// <summary>
    /// Prints where each kind of player finishes among thirty, once opponents are matched to the player's recent
    /// results.
    /// </summary>
    /// <param name="flights">Those of the players. Their opponents replay the recorded ones.</param>
    static void PrintPlaces(RecordedRaceFlight[] flights)
    {
        foreach (string name in BotSkill.All.Select(static skill => skill.Name))
        {
            // Must not be empty, as each race below draws one of these flights. Drawing with
            // repetition lets a few flights stand for 400 races.
            RecordedRaceFlight[] own = [.. flights.Where(flight => flight.Skill == name)];
            // Quality of the player's past races with the newest first, empty for a new player.
            List<double> ranks = [];
            List<double> places = [];
            List<double> lengths = [];
            for (int race = 0; race < SimulatedRaces; race++)
            {
                // Random.Shared has no fixed seed, so the places differ a little from one run to
                // the next.
                RecordedRaceFlight flight = Random.Shared.GetItems(own, 1)[0];
                // Taken before this race is added to ranks, so opponents are matched to earlier
                // results only.
                double form = MatchResults.GetRecentForm(ranks);
                double[] falls =
                [
                    flight.DefeatSecond,
                    .. Enumerable.Range(0, 29).Select(_ => RecordedRaceFlight.PickForOpponent(form).DefeatSecond),
                ];
                // One more than the number of racers who lasted longer, so equal times share the
                // better place.
                places.Add(1 + falls.Count(second => second > flight.DefeatSecond));
                // A race is over when one racer is left. Of 30 sorted falls, index 28 is the
                // second longest, which is when that happens.
                lengths.Add(falls.Order().ElementAt(28));
                // Inserted at the front to keep the newest result first; it affects the choice of
                // opponents from the next race on.
                ranks.Insert(0, RecordedRaceFlight.CalculateQuality(flight.DefeatSecond));
            }
            Console.WriteLine(
                $"{name, -9} place {places.Average():0.0} on average, median {CalculateMedian(places):0}, wins {100.0 * places.Count(static place => place == 1) / SimulatedRaces:0} % of races; they last {lengths.Min():0} to {lengths.Max():0} s, median {CalculateMedian(lengths):0} s"
            );
        }
        // Measures whether the recorded flights still match the bots: new human flights of the
        // same strength should outlive about half of them.
        double outlived = flights
            .Where(static flight => flight.IsHuman)
            .Average(static flight => RecordedRaceFlight.CalculateQuality(flight.DefeatSecond));
        Console.WriteLine(
            $"The bots outlive {100 * outlived:0} % of the recorded flights. If that is far from 50 %, record them again."
        );
    }

    static FlightResult Fly(BotSkill skill, int seed, SurvivalGiftType[] wishes)
    {
        // Kept so that it can be put back at the end; otherwise the next flight's folder would be
        // nested inside this one's.
        string folder = SavedValues.Folder;
        World.Reset();
        SavedValues.Folder = Directory.CreateDirectory(Path.Combine(folder, $"{skill.Name}-{seed}")).FullName;
        SaveData.OpenWithoutBoot();
        GameStart.RegisterAll();
        TypicalPlayers.SetUpPlayer(40);
        // Seed 1 and a name of seven letters give 44. The same skill and seed thus start from the
        // same random state in each run.
        GameRandom.Seed(seed * 37 + skill.Name.Length);
        MatchLevelGenerator.Instance.CreateSurvivalWaves();
        // The waves have to be generated and handed over before the scene is loaded, and endless
        // mode starts only once the level manager reports them loaded.
        MatchLevelGenerator.Instance.UseWaves(MatchLevelGenerator.Instance.Waves, null, 0);
        Scenes.Load("Survival");
        for (
            int i = 0;
            i < MaxLoadingFrames && !(LevelManager.HasInstance && LevelManager.Instance.AreWavesLoaded);
            i++
        )
            World.RunFrame();
        LevelManager.Instance.StartEndless();
        PlayerBot bot = PlayerBot.SetEnabled(true);
        bot.Skill = skill;
        bot.PreferredGifts = wishes;
        List<double> waves = [];
        int frame = 0;
        int round = 1;
        // Counts simulated frames at 60 per second, not real time, so the speed of the machine
        // does not change the result.
        for (; frame < 60 * MaxSeconds && !PlayerShip.Instance.IsDead; frame++)
        {
            World.RunFrame();
            // Ends the flight when a round's time is up and its wave has not been reached. The
            // round advances only when its time has come, because the second operand is not
            // evaluated before, so each target is checked once.
            if (
                frame / 60.0 >= Race.GetRoundTarget(round).Second
                && LevelManager.Instance.WaveNumber < Race.GetRoundTarget(round++).Wave
            )
                break;
            // In wave 1 nothing is added. If the number jumps by several waves in one frame, each
            // gets the same second, so that the indexes still match the wave numbers.
            while (LevelManager.Instance.WaveNumber > waves.Count + 1)
                waves.Add(frame / 60.0);
        }
        SavedValues.Folder = folder;
        // The lists are copied into arrays, so the result does not depend on the game state that
        // the next flight resets.
        return new(skill.Name, frame / 60.0, [.. waves], [.. SurvivalGifts.Current!.TakenGifts]);
    }
}
