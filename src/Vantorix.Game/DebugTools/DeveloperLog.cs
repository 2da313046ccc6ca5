using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// A developer who works on a part of the game. Each can hide the lines of the others in the log. The settings file
/// contains the names.
/// </summary>
public enum Developer
{
    /// <summary>For lines that are meant for everybody.</summary>
    None = 0,
    Carvik = 1,
    Fendrel = 2,
    Quessel = 3,
    Irvath = 4,
    Tavrin = 5,
    Ulmar = 6,
}

/// <summary>
/// Log lines for developers. They are only written if logging is switched on and the developers' panel exists. Errors
/// are always written.
/// </summary>
public static class DeveloperLog
{
    const int ClientVersion = 202309150;
    const string DefaultHexColor = "CCCCCC";

    // The longest line, and how much of it the tags for its colour need.
    const int MaxLineLength = 1024;
    const int ColorTagLength = 24;

    /// <summary>
    /// Whose lines are logged, and in which colour. A file in the profile folder can override this; entries missing
    /// there keep these values.
    /// </summary>
    public sealed class DeveloperLogSettings
    {
        [JsonPropertyName("logEnabledDevs")]
        public Dictionary<Developer, bool> IsShown { get; set; } =
            Enum.GetValues<Developer>().ToDictionary(developer => developer, _ => true);

        [JsonPropertyName("logHexColors")]
        public Dictionary<Developer, string> HexColors { get; set; } =
            new()
            {
                [Developer.None] = DefaultHexColor,
                [Developer.Carvik] = DefaultHexColor,
                [Developer.Fendrel] = "FFAE00",
                [Developer.Quessel] = DefaultHexColor,
                [Developer.Irvath] = "00ABFF",
                [Developer.Tavrin] = "25CC4A",
                [Developer.Ulmar] = "E03C7A",
            };
    }

    /// <summary>Null until the first line is logged.</summary>
    static DeveloperLogSettings? settings;

    static DeveloperLog() =>
        World.OnReset(static () =>
        {
            IsLogging = false;
            ShouldSplitLongLines = false;
            settings = null;
        });

    public static bool IsLogging;

    /// <summary>Whether long messages are split into several lines.</summary>
    public static bool ShouldSplitLongLines;

    static string SettingsPath => Path.Combine(SavedValues.Folder, "MGDebug.json");

    public static void Log(Developer developer, string message)
    {
        if (!IsLogging)
            return;
        settings ??= ReadSettings();
        if (!DevPanel.Instance.Exists() || !settings.IsShown.GetValueOrDefault(developer, true))
            return;
        string color = settings.HexColors.GetValueOrDefault(developer, DefaultHexColor);
        LogInParts($"[{developer}] {message}", isError: false, color);
    }

    public static void LogError(string message) =>
        LogInParts(
            $"Version {AppVersion.Text}, client {ClientVersion}: {message}\n\n{Environment.StackTrace}",
            isError: true,
            colorHex: null
        );

    /// <summary>
    /// Writes a message. If it is long and <see cref="ShouldSplitLongLines"/> is set, it becomes several lines, of
    /// which only the first has the colour.
    /// </summary>
    internal static void LogInParts(string message, bool isError, string? colorHex)
    {
        const int MaxPartLength = MaxLineLength - ColorTagLength;
        while (ShouldSplitLongLines && message.Length > MaxPartLength)
        {
            WriteLine(message[..MaxPartLength], isError, colorHex);
            message = " " + message[MaxPartLength..];
            colorHex = null;
        }
        WriteLine(message, isError, colorHex);
    }

    static void WriteLine(string line, bool isError, string? colorHex)
    {
        if (isError)
            Engine.Log.Error(line);
        else
            Engine.Log.Info(colorHex == null ? line : $"<color=#{colorHex}>{line}</color>");
    }

    /// <summary>Returns the settings in the file, or the default ones if it is missing or unreadable.</summary>
    static DeveloperLogSettings ReadSettings()
    {
        Engine.Log.Info("Reading the log settings: " + SettingsPath);
        DeveloperLogSettings result = new();
        if (!File.Exists(SettingsPath) || File.ReadAllText(SettingsPath) is not { Length: > 0 } text)
            return result;
        try
        {
            DeveloperLogSettings? stored = JsonSerializer.Deserialize<DeveloperLogSettings>(text);
            CopyInto(stored?.IsShown, result.IsShown);
            CopyInto(stored?.HexColors, result.HexColors);
        }
        catch (JsonException error)
        {
            Engine.Log.Warning($"{SettingsPath}: {error.Message}");
        }
        return result;
    }

    /// <summary>Writes the present settings to the file, for developers who want to edit them.</summary>
    public static void WriteSettings()
    {
        settings ??= ReadSettings();
        Engine.Log.Info("Writing the log settings: " + SettingsPath);
        File.WriteAllText(SettingsPath, JsonSerializer.Serialize(settings));
    }

    static void CopyInto<T>(Dictionary<Developer, T>? from, Dictionary<Developer, T> to)
    {
        foreach ((Developer developer, T value) in from ?? [])
            to[developer] = value;
    }
}
