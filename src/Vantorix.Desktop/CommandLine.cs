using System.Globalization;
using Vantorix.Game;
using Vantorix.Protocol;

namespace Vantorix.Desktop;

/// <summary>The parsed command line. Each option is a row of the table below.</summary>
public sealed class CommandLine
{
    public string? ScriptFile { get; private set; }
    public string? Scene { get; private set; }
    public string? Profile { get; private set; }
    public int? Seed { get; private set; }

    /// <summary>Address of the server: another machine, or a port of this one. "none" plays offline.</summary>
    public string? Server { get; private set; }

    /// <summary>Whether this game never starts the server on this machine itself, even when it is down.</summary>
    public bool IsGuest { get; private set; }

    /// <summary>Options to pass on to the server on this machine.</summary>
    public List<string> ServerOptions { get; } = [];

    public bool Headless { get; private set; }

    /// <summary>Whether a headless game runs at the speed of a windowed one instead of as fast as possible.</summary>
    public bool Steady { get; private set; }
    public bool CheckData { get; private set; }
    public bool Rehearse { get; private set; }
    public bool Mute { get; private set; }
    public bool Frames { get; private set; }
    public bool Help { get; private set; }

    /// <summary>Options that the game itself reads, such as --level or --bot.</summary>
    public Dictionary<string, string> Game { get; } = [];

    sealed record Option(string Name, string? Value, string Does, Action<CommandLine, string> Take);

    static readonly Option[] Options =
    [
        new("--drive", "FILE", "plays the commands of a file", (c, v) => c.ScriptFile = v),
        new("--scene", "NAME", "starts in that scene", (c, v) => c.Scene = v),
        new("--level", "N", "starts in the battle of that level", (c, v) => c.Game["level"] = v),
        new("--ship", "N", "the ship for --level", (c, v) => c.Game["ship"] = v),
        new("--power", "N", "its power level", (c, v) => c.Game["power"] = v),
        new("--difficulty", "N", "the difficulty for --level", (c, v) => c.Game["difficulty"] = v),
        new("--wave", "N", "the wave for --level; the last one is the boss's", (c, v) => c.Game["wave"] = v),
        new("--bot", "[SKILL]", "lets the bot fly all battles: perfect, careful, mediocre or greedy", (c, v) => c.Game["bot"] = v),
        new("--drone", "N", "keeps that drone beside the ship in --level", (c, v) => c.Game["drone"] = v),
        new("--immortal", null, "gives all battles a ship that cannot die", (c, _) => c.Game["immortal"] = "1"),
        new("--expert", "NAMES", "gives --level expert items: DeathRay,Deflector", (c, v) => c.Game["expert"] = v),
        new("--gift", "LINK", "takes the gift of a link, or of its code", (c, v) => c.Game["gift"] = v),
        new("--dev", null, "opens the developers' panel", (c, _) => c.Game["dev"] = "1"),
        new("--profile", "DIR", "keeps the player's data in that folder", (c, v) => c.Profile = v),
        new("--seed", "N", "makes chance repeat itself", (c, v) => c.Seed = int.Parse(v, CultureInfo.InvariantCulture)),
        new("--server", "ADDRESS", "joins the server there, such as 192.168.1.7; \"none\" plays without", (c, v) => c.Server = ParseAddress(v)),
        new("--guest", null, "leaves it to others to start the server on this machine", (c, _) => c.IsGuest = true),
        new("--clock", "+3d12h", "sets the clock of the server that it starts ahead", (c, v) => c.ServerOptions.AddRange(["--clock", v])),
        new("--hurry", "N", "makes that clock run N times as fast", (c, v) => c.ServerOptions.AddRange(["--hurry", ParsePace(v)])),
        new("--headless", null, "runs without window and sound, as fast as it goes", (c, _) => c.Headless = true),
        new("--steady", null, "makes --headless no faster than a window, for who plays with others", (c, _) => c.Steady = true),
        new("--mute", null, "runs without sound", (c, _) => c.Mute = true),
        new("--check-data", null, "loads all data and reports what is wrong", (c, _) => c.CheckData = true),
        new("--rehearse", null, "prepares pictures and code for quick starts, for ./play", (c, _) => c.Rehearse = true),
        new("--frames", null, "tells how long each scene's frames lasted, and which were felt", (c, _) => c.Frames = true),
        new("--help", null, "shows this list", (c, _) => c.Help = true),
    ];

    static string ParseAddress(string text) => Uri.TryCreate(ServerLink.AddressOf(text), UriKind.Absolute, out _) ? text
        : throw new ArgumentException($"--server needs an address such as 192.168.1.7 or 192.168.1.7:{Doors.Port}, not \"{text}\"");

    static string ParsePace(string text) => double.Parse(text, CultureInfo.InvariantCulture) is > 0 and <= 100_000 ? text
        : throw new ArgumentException($"--hurry needs a number above 0, such as 60, not \"{text}\"");

    public static CommandLine Parse(string[] words)
    {
        CommandLine line = new();
        for (int i = 0; i < words.Length; i++)
        {
            Option option = Array.Find(Options, o => o.Name == words[i]) ?? throw new ArgumentException($"unknown option {words[i]} (see --help)");
            bool isOptional = option.Value?[0] == '[', hasValue = option.Value != null && i + 1 < words.Length && !(isOptional && words[i + 1].StartsWith('-'));
            if (option.Value != null && !hasValue && !isOptional)
                throw new ArgumentException($"{option.Name} needs {option.Value}");
            try
            {
                option.Take(line, hasValue ? words[++i] : "");
            }
            catch (Exception error) when (error is FormatException or OverflowException)
            {
                throw new ArgumentException($"{option.Name} needs a number, not \"{words[i]}\"");
            }
        }
        return line;
    }

    public static string Usage => string.Join('\n', Options.Select(o => $"  {o.Name + " " + o.Value,-18} {o.Does}"));
}
