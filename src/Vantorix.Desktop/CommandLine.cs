using System.Globalization;
using Vantorix.Game;
using Vantorix.Protocol;

namespace Vantorix.Desktop;

/// <summary>
/// What the player has asked for on the command line. All options are in one table, which also makes the help.
/// </summary>
public sealed class CommandLine
{
    const string SceneOption = "--scene";

    public string? ScriptFile { get; private set; }
    public string? Scene { get; private set; }
    public string? Profile { get; private set; }
    public int? Seed { get; private set; }

    /// <summary>Address of the server: another machine, or a port of this one. "none" plays offline.</summary>
    public string? Server { get; private set; }

    /// <summary>Whether this game never starts the server on this machine itself, even when it is down.</summary>
    public bool ShouldNeverStartServer { get; private set; }

    /// <summary>How far the clock of the server on this machine is set ahead, such as "+3d12h", or null.</summary>
    public string? ServerClockAhead { get; private set; }

    /// <summary>How many times as fast as normal that clock runs, or null.</summary>
    public string? ServerClockSpeed { get; private set; }

    public bool IsHeadless { get; private set; }

    /// <summary>Whether a headless game runs at the speed of a windowed one instead of as fast as possible.</summary>
    public bool ShouldRunAtNormalSpeed { get; private set; }
    public bool ShouldCheckData { get; private set; }
    public bool ShouldPrepareFastStart { get; private set; }
    public bool IsMuted { get; private set; }
    public bool ShouldPrintFrameTimes { get; private set; }
    public bool ShouldShowHelp { get; private set; }

    /// <summary>Options that the game itself reads, such as --level or --bot.</summary>
    public Dictionary<string, string> GameOptions { get; } = [];

    /// <param name="ValueName">
    /// What the help calls the value. It is null if there is none, and in brackets if it may be left out.
    /// </param>
    /// <param name="Apply">Stores the value. If none is given, the value is an empty text.</param>
    sealed record Option(string Name, string? ValueName, string Description, Action<CommandLine, string> Apply);

    static readonly Option[] Options =
    [
        new("--drive", "FILE", "Run the script FILE, which plays the game", (c, v) => c.ScriptFile = v),
        new(SceneOption, "NAME", "Start in the scene NAME", (c, v) => c.Scene = v),
        new("--level", "N", "Start in the battle of level N", (c, v) => c.GameOptions["level"] = v),
        new("--ship", "N", "Fly ship N in --level", (c, v) => c.GameOptions["ship"] = v),
        new("--power", "N", "Set the ship's firepower for --level", (c, v) => c.GameOptions["power"] = v),
        new(
            "--difficulty",
            "N",
            "Set the difficulty of --level: 1 is normal, 2 hard, 3 crazy",
            (c, v) => c.GameOptions["difficulty"] = v
        ),
        new("--wave", "N", "Start --level at wave N; the last wave is the boss", (c, v) => c.GameOptions["wave"] = v),
        new(
            "--bot",
            "[SKILL]",
            "Let a bot fly all battles: perfect (default), careful, mediocre or greedy",
            (c, v) => c.GameOptions["bot"] = v
        ),
        new("--drone", "N", "Fly with drone N in --level", (c, v) => c.GameOptions["drone"] = v),
        new("--immortal", null, "Make the ship immortal in all battles", (c, _) => c.GameOptions["immortal"] = "1"),
        new(
            "--expert",
            "NAMES",
            "Equip expert items for --level, such as DeathRay,Deflector",
            (c, v) => c.GameOptions["expert"] = v
        ),
        new("--gift", "LINK", "Redeem a gift link or a gift code", (c, v) => c.GameOptions["gift"] = v),
        new("--dev", null, "Open the developers' panel", (c, _) => c.GameOptions["dev"] = "1"),
        new(
            "--profile",
            "DIR",
            "Use DIR as the profile folder, which holds the player's data",
            (c, v) => c.Profile = v
        ),
        new(
            "--seed",
            "N",
            "Set the random seed, so that runs can be repeated",
            (c, v) => c.Seed = int.Parse(v, CultureInfo.InvariantCulture)
        ),
        new(
            "--server",
            "ADDRESS",
            "Connect to the server at ADDRESS, such as 192.168.1.7; \"none\" plays offline",
            (c, v) => c.Server = CheckAddress(v)
        ),
        new(
            "--guest",
            null,
            "Never start a server on this machine; only connect to a running one",
            (c, _) => c.ShouldNeverStartServer = true
        ),
        new("--clock", "+3d12h", "Set the clock of the server on this machine ahead", (c, v) => c.ServerClockAhead = v),
        new("--hurry", "N", "Run that clock N times as fast", (c, v) => c.ServerClockSpeed = CheckSpeed(v)),
        new("--headless", null, "Run without window and sound, as fast as possible", (c, _) => c.IsHeadless = true),
        new(
            "--steady",
            null,
            "Run --headless at normal speed, to play with others",
            (c, _) => c.ShouldRunAtNormalSpeed = true
        ),
        new("--mute", null, "Run without sound", (c, _) => c.IsMuted = true),
        new(
            "--check-data",
            null,
            "Check all data files, print the errors and exit",
            (c, _) => c.ShouldCheckData = true
        ),
        new(
            "--rehearse",
            null,
            "Prepare images and code for faster starts; ./play uses it",
            (c, _) => c.ShouldPrepareFastStart = true
        ),
        new(
            "--frames",
            null,
            "Print the frame times of each scene, and every slow frame",
            (c, _) => c.ShouldPrintFrameTimes = true
        ),
        new("--help", null, "Show this list", (c, _) => c.ShouldShowHelp = true),
    ];

    public static string Usage =>
        string.Join('\n', Options.Select(o => $"  {o.Name + " " + o.ValueName, -18} {o.Description}"));

    public static CommandLine Parse(string[] args)
    {
        CommandLine line = new();
        Queue<string> remaining = new(args);
        while (remaining.TryDequeue(out string? name))
        {
            Option option =
                Array.Find(Options, o => o.Name == name)
                ?? throw new ArgumentException($"Unknown option {name}. --help lists all options.");
            string value = TakeValue(option, remaining);
            try
            {
                option.Apply(line, value);
            }
            catch (Exception error) when (error is FormatException or OverflowException)
            {
                throw new ArgumentException($"{option.Name} needs a number, not \"{value}\"");
            }
        }
        return line;
    }

    /// <summary>
    /// Returns the arguments without the scene to start in. Many test scenes change the player's progress, which must
    /// not happen to the progress that the game restarts for.
    /// </summary>
    public static string[] GetRestartOptions(string[] args) =>
        [.. args.Where((arg, i) => arg != SceneOption && args.ElementAtOrDefault(i - 1) != SceneOption)];

    /// <summary>Takes the option's value from the remaining arguments. Returns "" if it has none.</summary>
    static string TakeValue(Option option, Queue<string> remaining)
    {
        if (option.ValueName == null)
            return "";
        string? next = remaining.Count > 0 ? remaining.Peek() : null;
        bool isOptional = option.ValueName.StartsWith('[');
        if (isOptional && (next == null || next.StartsWith('-')))
            return "";
        if (next == null)
            throw new ArgumentException($"{option.Name} needs a value: {option.Name} {option.ValueName}");
        return remaining.Dequeue();
    }

    /// <summary>Returns the text unchanged if it is an address.</summary>
    static string CheckAddress(string text) =>
        Uri.TryCreate(ServerLink.GetAddress(text), UriKind.Absolute, out _)
            ? text
            : throw new ArgumentException(
                $"--server needs an address such as 192.168.1.7 or 192.168.1.7:{ServerEndpoints.Port}, not \"{text}\""
            );

    /// <summary>Returns the text unchanged if it is a sensible factor.</summary>
    static string CheckSpeed(string text) =>
        double.Parse(text, CultureInfo.InvariantCulture) is > 0 and <= 100_000
            ? text
            : throw new ArgumentException($"--hurry needs a number above 0, such as 60, not \"{text}\"");
}
