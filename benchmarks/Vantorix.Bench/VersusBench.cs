using System.Globalization;
using Vantorix.Game;
using Vantorix.Protocol;
using Vantorix.Server;

/// <summary>
/// Lets bots with human limits fly matches, each on its own, and prints how far they get: ./bench versus [FLIGHTS]
/// [--record] Players who are strong enough to be attacked by opponents are attacked now and then. --record saves the
/// flights, which simulated players replay. Record them again after changes to the battle.
/// ./bench versus survival does the same for races. ./bench versus 12 --rates lets the bots fly again, and prints how
/// often each kind of player wins against the recorded flights, --arena how arena runs end, ./bench versus 16 --attacks
/// what attacks cost them, --bets what bets earn.
/// </summary>
static class VersusBench
{
    const int MaxLoadingFrames = 1200;
    const int Ships = 3;
    const int SecondsUntilFirstAttack = 40;
    const int SecondsBetweenAttacks = 90;

    /// <summary>The seeds of recorded flights are lower, so that no player meets a recording of his own flight.</summary>
    public const int FirstPlayerSeed = 1000;

    const string File = "src/Vantorix.Server/Matches/Flights.txt";

    /// <summary>Campaign levels whose typical players are tested.</summary>
    static readonly int[] PlayerLevels = [12, 40, 100, 150];

    public static void Run(string[] args)
    {
        if (args.Contains("survival"))
        {
            SurvivalBench.Run(args);
            return;
        }
        if (args.Contains("--bets"))
        {
            BetBench.Run();
            return;
        }
        if (args.Contains("--attacks"))
        {
            AttackBench.Run(int.Parse(args[0], CultureInfo.InvariantCulture));
            return;
        }
        int flights = int.Parse(
            args.FirstOrDefault(static word => word[0] != '-') ?? "12",
            CultureInfo.InvariantCulture
        );
        if (args.Contains("--rates"))
        {
            PrintWinRates(flights);
            return;
        }
        if (args.Contains("--arena"))
        {
            ArenaBench.Run(PlayerLevels, flights);
            return;
        }
        List<string> lines = [];
        foreach (int playerLevel in PlayerLevels)
        {
            List<RecordedFlight> flown = FlyMatches(playerLevel, flights, firstSeed: 1);
            string[] ranked =
            [
                .. flown
                    .Select(flight =>
                        flight with
                        {
                            Quality = CalculateRank(flight, flown, Ships),
                            QualityWithOneShip = CalculateRank(flight, flown, 1),
                        }
                    )
                    .OrderBy(static flight => flight.Quality)
                    .Select(static flight => flight.ToString()),
            ];
            lines.AddRange(ranked);
            Console.WriteLine(string.Join('\n', ranked));
        }
        if (args.Contains("--record"))
            System.IO.File.WriteAllLines(
                File,
                [
                    "# Rank with three ships and with one, fleet, bot, and its flight: WAVE@SECOND, *a lost ship, /another ship. Written by ./bench versus --record",
                    .. lines,
                ]
            );
    }

    /// <summary>Lets players who fly like the bots fly matches in the game as it is now.</summary>
    /// <param name="flights">Number of matches for each bot.</param>
    public static List<RecordedFlight> FlyAsPlayers(int playerLevel, int flights) =>
        FlyMatches(playerLevel, flights, FirstPlayerSeed);

    static List<RecordedFlight> FlyMatches(int playerLevel, int flights, int firstSeed)
    {
        TextWriter output = Console.Out;
        SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-versus").FullName;
        SavedValues.IsReadOnly = true;
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        List<RecordedFlight> flown = [];
        foreach (BotSkill skill in BotSkill.All)
        {
            for (int seed = firstSeed; seed < firstSeed + flights; seed++)
            {
                string steps = Fly(playerLevel, skill, seed, PlayMatch);
                flown.Add(RecordedFlight.Parse($"0 0 {playerLevel} {skill.Name} {steps}"));
            }
        }
        Directory.Delete(SavedValues.Folder, recursive: true);
        Console.SetOut(output);
        return flown;
    }

    /// <summary>
    /// Simulates many matches of players who fly like the bots, against opponents matched to their recent results, and
    /// prints how often they win.
    /// </summary>
    static void PrintWinRates(int flights)
    {
        const int Careers = 200;
        const int Matches = 20;
        const int FirstMatches = 3;
        Console.WriteLine("player     fleet  1vs1: first 3 won, later, seconds   1vs3: first 3 won, later, seconds");
        List<double> ordinaryShares = [];
        foreach (int playerLevel in PlayerLevels)
        {
            List<RecordedFlight> flown = FlyAsPlayers(playerLevel, flights);
            foreach (BotSkill skill in BotSkill.All)
            {
                RecordedFlight[] own = [.. flown.Where(flight => flight.Skill == skill.Name)];
                string line = $"{skill.Name, -10} {playerLevel, 4} ";
                foreach ((int ships, int rivals) in ((int, int)[])[(Ships, 1), (1, 3)])
                {
                    int first = 0;
                    int later = 0;
                    double seconds = 0;
                    for (int career = 0; career < Careers; career++)
                    {
                        List<double> ranks = [];
                        for (int match = 0; match < Matches; match++)
                        {
                            RecordedFlight flight = Random.Shared.GetItems(own, 1)[0];
                            double form = MatchResults.GetRecentForm(ranks);
                            (bool isWon, MatchProgress last, double length) = SimulateMatch(
                                [
                                    flight,
                                    .. Enumerable
                                        .Range(0, rivals)
                                        .Select(_ => RecordedFlight.PickByQuality(form, playerLevel, ships)),
                                ],
                                ships
                            );
                            seconds += length;
                            ranks.Insert(0, RecordedFlight.CalculateQuality(last, ships, playerLevel));
                            if (isWon)
                                _ = match < FirstMatches ? first++ : later++;
                        }
                    }
                    if (rivals == 1 && skill.Name is "mediocre" or "greedy")
                        ordinaryShares.Add(first / (double)(Careers * FirstMatches));
                    line +=
                        $"{100 * first / (Careers * FirstMatches), 16} % {100 * later / (Careers * (Matches - FirstMatches)), 4} % {seconds / (Careers * Matches), 8:0}";
                }
                Console.WriteLine(line);
            }
        }
        Console.WriteLine(
            $"Mediocre and greedy players win {100 * ordinaryShares.Average():0} % of their first {FirstMatches} matches against one opponent. It should be 60 to 80 %. If it is not, the recorded flights may be out of date."
        );
    }

    /// <summary>Returns whether the first flight wins, its final state, and the length of the match.</summary>
    public static (bool IsWon, MatchProgress Last, double Seconds) SimulateMatch(RecordedFlight[] flights, int ships)
    {
        MatchProgress begin = new(0, "", 1, 0, 0, ships);
        for (double second = 1; ; second++)
        {
            RankedPlayer[] racers =
            [
                .. flights.Select((flight, i) => new RankedPlayer(i, i, flight.GetProgress(second, ships, begin))),
            ];
            MatchVerdict verdict = MatchRules.Judge(racers, second);
            if (verdict.End != MatchEnd.None || verdict.BeatenPlayers.Contains(0))
                return (verdict.Winners.Contains(0), racers[0].Progress, second);
        }
    }

    /// <summary>Returns the share of the other flights that this one beats.</summary>
    static double CalculateRank(RecordedFlight flight, List<RecordedFlight> all, int ships) =>
        all.Where(other => other != flight).Average(other => SimulateMatch([flight, other], ships).IsWon ? 1 : 0.0);

    /// <param name="play">Plays the match and returns what happened.</param>
    public static T Fly<T>(int playerLevel, BotSkill skill, int seed, Func<T> play)
    {
        string folder = SavedValues.Folder;
        World.Reset();
        SavedValues.Folder = Directory
            .CreateDirectory(Path.Combine(folder, $"{playerLevel}-{skill.Name}-{seed}"))
            .FullName;
        SaveData.OpenWithoutBoot();
        GameStart.RegisterAll();
        TypicalPlayers.SetUpPlayer(playerLevel);
        GameRandom.Seed(seed * 31 + playerLevel);
        int range = new CombatPowerCalculator().GetMatchRange(PlayerSession.CombatPower, null);
        MatchLevelGenerator.Instance.CreateWaves((CombatPowerRange)range, isSurvival: false);
        MatchLevelGenerator.Instance.UseWaves(MatchLevelGenerator.Instance.Waves, (CombatPowerRange)range, range - 1);
        Scenes.Load(MatchMode.GetMode(MatchFormat.ForKind(MatchKind.PvP1vs1)).Scene);
        for (
            int i = 0;
            i < MaxLoadingFrames && !(LevelManager.HasInstance && LevelManager.Instance.AreWavesLoaded);
            i++
        )
            World.RunFrame();
        LevelManager.Instance.StartEndless();
        PlayerBot.SetEnabled(true).Skill = skill;
        T result = play();
        SavedValues.Folder = folder;
        return result;
    }

    static string PlayMatch()
    {
        List<string> steps = [];
        int wave = 1;
        int lives = Ships;
        int ship = PlayerController.Instance.CurrentShip;
        for (int frame = 0; frame < 60 * MatchRules.MaxSeconds && lives > 0; frame++)
        {
            World.RunFrame();
            if (
                PlayerSession.CombatPower >= MatchAttacks.MinTargetCombatPower
                && frame % (60 * SecondsBetweenAttacks) == 60 * SecondsUntilFirstAttack
            )
                TrapManager.Instance!.StartRoutine(
                    GameRandom.Pick(SkinAttack.All).Run(isEvolved: false, isUnprotected: false)
                );
            void RecordChange(string prefix, ref int previous, int current, int value)
            {
                if (current == previous)
                    return;
                previous = current;
                steps.Add(string.Create(CultureInfo.InvariantCulture, $"{prefix}{value}@{frame / 60.0:0.0}"));
            }
            int left = PlayerShip.Instance.IsDead ? 0 : BattleManager.Instance.Lives.Remaining;
            RecordChange("", ref wave, Math.Max(1, LevelManager.Instance.WaveNumber), LevelManager.Instance.WaveNumber);
            RecordChange("*", ref lives, left, left);
            RecordChange("/", ref ship, PlayerController.Instance.CurrentShip, PlayerController.Instance.CurrentShip);
        }
        return string.Join(' ', steps);
    }
}
