using System.Globalization;
using System.Net;

namespace Vantorix.Server;

/// <summary>
/// Options for running a server. To add one for the command line, add a row to the table <see cref="Options"/>.
/// </summary>
public sealed class ServerOptions
{
    /// <summary>0 selects any free port.</summary>
    public int Port { get; set; } = ServerEndpoints.Port;

    string? folder;

    public string Folder
    {
        get => folder ?? ServerFolder.GetDefaultPath(Port);
        set => folder = value;
    }

    /// <summary>Whether other machines may connect.</summary>
    public bool AllowsRemoteGames { get; set; }

    /// <summary>Whether the server keeps running after the last game has disconnected.</summary>
    public bool KeepsRunning { get; set; }

    /// <summary>How far the server's clock is ahead of real time when the server starts.</summary>
    public TimeSpan ClockOffset { get; set; }

    /// <summary>How many times faster than real time the server's clock runs.</summary>
    public double ClockSpeed { get; set; } = 1;

    /// <summary>
    /// How many times faster matches run. This is independent of the clock, which only affects dates.
    /// </summary>
    public double MatchSpeed { get; set; } = 1;

    /// <summary>
    /// How many times longer matches wait for a slow game. Meant for machines that run many games at once.
    /// </summary>
    public double MatchWaitFactor { get; set; } = 1;

    /// <summary>Whether to print the list of options and exit.</summary>
    public bool ShouldShowHelp { get; set; }

    public Limits Limits { get; init; } = new();

    /// <summary>Random seed from which all simulated players are generated.</summary>
    public int SimulatedPlayerSeed { get; set; } = 1;

    /// <summary>An option of the command line.</summary>
    /// <param name="ValueName">How the list of options shows the value, or null if the option takes none.</param>
    sealed record Option(string Name, string? ValueName, string HelpText, Action<ServerOptions, string> ApplyValue);

    static readonly Option[] Options =
    [
        new(
            "--port",
            "N",
            $"Listen on port N instead of {ServerEndpoints.Port}",
            static (options, value) => options.Port = ParsePort(value)
        ),
        new(
            "--folder",
            "DIR",
            "Use DIR as the data folder",
            static (options, value) => options.Folder = Path.GetFullPath(value)
        ),
        new(
            "--for-others",
            null,
            "Accept connections from other machines, and keep running without players",
            static (options, _) => options.AllowsRemoteGames = options.KeepsRunning = true
        ),
        new(
            "--stays",
            null,
            "Keep running after the last game has disconnected",
            static (options, _) => options.KeepsRunning = true
        ),
        new(
            "--clock",
            "+3d12h",
            "Set the server's clock ahead",
            static (options, value) => options.ClockOffset = ServerClock.ParseSpan(value)
        ),
        new(
            "--hurry",
            "N",
            "Run the server's clock N times as fast",
            static (options, value) => options.ClockSpeed = ParseSpeed(value)
        ),
        new(
            "--match-pace",
            "N",
            "Run matches N times as fast, for games without a window",
            static (options, value) => options.MatchSpeed = ParseSpeed(value)
        ),
        new(
            "--match-patience",
            "N",
            "Wait N times as long for slow games in matches",
            static (options, value) => options.MatchWaitFactor = ParseSpeed(value)
        ),
        new(
            "--seed",
            "N",
            "Use N as the random seed for the simulated players",
            static (options, value) => options.SimulatedPlayerSeed = int.Parse(value, CultureInfo.InvariantCulture)
        ),
        new("--help", null, "Show this list", static (options, _) => options.ShouldShowHelp = true),
    ];

    static int ParsePort(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int port) && port <= IPEndPoint.MaxPort
            ? port
            : throw new FormatException($"\"{text}\" is not a port; use a number from 0 to {IPEndPoint.MaxPort}");

    static double ParseSpeed(string text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out double times)
        && ServerClock.IsValidSpeed(times)
            ? times
            : throw new FormatException($"\"{text}\" is not a speed; use a number above 0, such as 60");

    /// <summary>The list of options, as text for the user.</summary>
    public static string Usage =>
        string.Join('\n', Options.Select(o => $"  {o.Name + " " + o.ValueName, -20} {o.HelpText}"));

    /// <exception cref="FormatException">An option is wrong. The message can be shown to the user.</exception>
    public static ServerOptions Parse(string[] arguments)
    {
        ServerOptions options = new();
        for (int i = 0; i < arguments.Length; i++)
        {
            Option option =
                Array.Find(Options, o => o.Name == arguments[i])
                ?? throw new FormatException($"Unknown option {arguments[i]}. Options:\n{Usage}");
            string value = "";
            if (option.ValueName != null)
            {
                i++;
                if (i >= arguments.Length)
                    throw new FormatException($"{option.Name} needs a value: {option.Name} {option.ValueName}");
                value = arguments[i];
            }
            option.ApplyValue(options, value);
        }
        return options;
    }
}
