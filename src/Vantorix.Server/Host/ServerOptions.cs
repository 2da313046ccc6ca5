using System.Globalization;
using System.Net;

namespace Vantorix.Server;

/// <summary>Options for running a server. Each command-line option is a row of the table below.</summary>
public sealed class ServerOptions
{
    /// <summary>0 selects any free port.</summary>
    public int Port { get; set; } = Doors.Port;

    string? folder;

    public string Folder
    {
        get => folder ?? ServerFolder.Of(Port);
        set => folder = value;
    }

    /// <summary>Whether other machines may connect.</summary>
    public bool AllowsRemoteGames { get; set; }

    /// <summary>Whether the server keeps running after the last game has disconnected.</summary>
    public bool KeepsRunning { get; set; }

    /// <summary>How far the server's clock runs ahead of real time, and how many times faster.</summary>
    public TimeSpan ClockOffset { get; set; }
    public double Pace { get; set; } = 1;

    /// <summary>How many times faster matches run. This is independent of the clock, which only affects dates.</summary>
    public double MatchPace { get; set; } = 1;

    /// <summary>How many times longer matches wait for a slow game. Meant for machines that run many games at once.</summary>
    public double MatchWaitFactor { get; set; } = 1;

    /// <summary>Whether to print the list of options and exit.</summary>
    public bool Help { get; set; }

    public Limits Limits { get; init; } = new();

    /// <summary>Random seed from which all simulated players are generated.</summary>
    public int Seed { get; set; } = 1;

    sealed record Option(string Name, string? Value, string Does, Action<ServerOptions, string> Take);

    static readonly Option[] Table =
    [
        new("--port", "N", $"listens there instead of {Doors.Port}", static (o, v) => o.Port = ParsePort(v)),
        new("--folder", "DIR", "keeps everything in that folder", static (o, v) => o.Folder = Path.GetFullPath(v)),
        new("--for-others", null, "lets other machines in, and goes on without games", static (o, _) => o.AllowsRemoteGames = o.KeepsRunning = true),
        new("--stays", null, "goes on when the last game has ended", static (o, _) => o.KeepsRunning = true),
        new("--clock", "+3d12h", "sets its clock ahead", static (o, v) => o.ClockOffset = ServerClock.ParseSpan(v)),
        new("--hurry", "N", "makes its clock run N times as fast", static (o, v) => o.Pace = ParsePace(v)),
        new("--match-pace", "N", "runs matches N times as fast, for games without a window", static (o, v) => o.MatchPace = ParsePace(v)),
        new("--match-patience", "N", "waits N times as long for a game that loads or is held up", static (o, v) => o.MatchWaitFactor = ParsePace(v)),
        new("--seed", "N", "makes other rivals up", static (o, v) => o.Seed = int.Parse(v, CultureInfo.InvariantCulture)),
        new("--help", null, "shows this list", static (o, _) => o.Help = true),
    ];

    static int ParsePort(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int port) && port <= IPEndPoint.MaxPort ? port
        : throw new FormatException($"\"{text}\" is no port: those are numbers up to {IPEndPoint.MaxPort}");

    static double ParsePace(string text) => double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out double times) && ServerClock.IsPace(times) ? times
        : throw new FormatException($"\"{text}\" is no pace: that is a number above 0, such as 60");

    public static string Usage => string.Join('\n', Table.Select(o => $"  {o.Name + " " + o.Value,-20} {o.Does}"));

    /// <exception cref="FormatException">An option is wrong. The message can be shown to the user.</exception>
    public static ServerOptions Parse(string[] words)
    {
        ServerOptions options = new();
        for (int i = 0; i < words.Length; i++)
        {
            Option option = Array.Find(Table, o => o.Name == words[i]) ?? throw new FormatException($"unknown option {words[i]}\n{Usage}");
            if (option.Value != null && i + 1 >= words.Length)
                throw new FormatException($"{option.Name} needs {option.Value}");
            option.Take(options, option.Value == null ? "" : words[++i]);
        }
        return options;
    }
}
