// Chooses a benchmark by the first command-line argument and runs it. Each name maps to an action;
// benches with options receive the remaining arguments through a lambda, so args[1..] is evaluated
// only when that bench is started and at least one argument exists.
Dictionary<string, Action> benches = new()
{
    ["life"] = () => LifeBench.Run(args[1..]),
    ["battle"] = BattleBench.Run,
    ["bosses"] = () => BossesBench.Run(args[1..]),
    ["career"] = () => CareerBench.Run(args[1..]),
    ["draw"] = DrawBench.Run,
    ["ends"] = () => EndsBench.Run(args[1..]),
    ["film"] = () => FilmBench.Run(args[1..]),
    ["flashes"] = () => FlashesBench.Run(args[1..]),
    ["hour"] = () => HourBench.Run(args[1..]),
    ["levels"] = LevelsBench.Run,
    ["modes"] = () => ModesBench.Run(args[1..]),
    ["month"] = () => MonthBench.Run(args[1..]),
    ["patterns"] = PatternsBench.Run,
    ["roguelite"] = () => RogueliteBench.Run(args[1..]),
    ["rooms"] = () => RoomsBench.Run(args[1..]),
    ["races"] = () => RacesBench.Run(args[1..]),
    ["rush"] = () => RushBench.Run(args[1..]),
    ["screens"] = ScreenBench.Run,
    ["season"] = () => SeasonBench.Run(args[1..]),
    ["server"] = ServerBench.Run,
    ["sound"] = () => SoundBench.Run(args[1..]),
    ["start"] = StartBench.Run,
    ["updates"] = () => UpdatesBench.Run(args[1..]),
    ["variety"] = () => VarietyBench.Run(args[1..]),
    ["match"] = MatchBench.Run,
    ["versus"] = () => VersusBench.Run(args[1..]),
    ["week"] = () => WeekBench.Run(args[1..]),
    ["wins"] = () => WinsBench.Run(args[1..]),
};

// Without arguments the name is empty, which matches no key and leads to the usage text.
string name = args.Length > 0 ? args[0] : "";
if (!benches.TryGetValue(name, out Action? run))
{
    Console.Error.WriteLine($"Usage: ./bench NAME [OPTIONS]. NAME is one of: {string.Join(", ", benches.Keys)}");
    // Exit code 2 lets a calling script tell a wrong name from a finished bench, which returns 0.
    return 2;
}
run();
return 0;
