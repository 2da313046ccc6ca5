using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>Log channels, one for each developer. Each has its own colour.</summary>
public enum LogChannel
{
    None = 0,
    Carvik = 1,
    Fendrel = 2,
    Quessel = 3,
    Irvath = 4,
    Tavrin = 5,
    Ulmar = 6,
}

/// <summary>
/// Log lines for developers: silent unless logging is switched on, the developer panel exists and the channel is
/// enabled. Errors are always written.
/// </summary>
public static partial class DeveloperLog
{
    const int ClientVersion = 202309150;

    // The longest line, and how much of it the tags for its colour need.
    const int MaxLineLength = 1024;
    const int ColorTagLength = 24;

    /// <summary>
    /// Which channels are logged, and in which colour. A file in the profile folder can override this; entries missing
    /// there keep these values.
    /// </summary>
    public sealed class DeveloperLogSettings
    {
        [JsonPropertyName("logEnabledDevs")]
        public Dictionary<LogChannel, bool> IsChannelEnabled { get; set; } =
            Enum.GetValues<LogChannel>().ToDictionary(channel => channel, _ => true);

        [JsonPropertyName("logHexColors")]
        public Dictionary<LogChannel, string> ChannelHexColors { get; set; } =
            new()
            {
                [LogChannel.None] = "CCCCCC",
                [LogChannel.Carvik] = "CCCCCC",
                [LogChannel.Fendrel] = "FFAE00",
                [LogChannel.Quessel] = "CCCCCC",
                [LogChannel.Irvath] = "00ABFF",
                [LogChannel.Tavrin] = "25CC4A",
                [LogChannel.Ulmar] = "E03C7A",
            };
    }

    static readonly Dictionary<Color, string> hexByColor = [];
    static DeveloperLogSettings? settings;
    static bool areSettingsLoaded;
    static bool? isShipUiTestScene;

    static DeveloperLog() =>
        World.OnReset(static () =>
        {
            IsLogging = false;
            ShouldSplitLongLines = false;
            areSettingsLoaded = false;
            settings = null;
            isShipUiTestScene = null;
        });

    public static bool IsLogging;

    /// <summary>Whether long messages are split into several lines.</summary>
    public static bool ShouldSplitLongLines;

    static string SettingsPath => Path.Combine(SavedValues.Folder, "MGDebug.json");

    /// <summary>
    /// Whether the scene for testing a ship's interface is running, in which localised texts stay unchanged. Determined
    /// only once per run.
    /// </summary>
    public static bool IsTestingShipUi => isShipUiTestScene ??= Scenes.ActiveName == "TestUIShip";

    public static void Log(LogChannel channel, string message, bool stackTrace = false)
    {
        if (!IsLogging)
            return;
        LoadSettings();
        if (settings!.IsChannelEnabled.GetValueOrDefault(channel, true))
            Log(settings.ChannelHexColors.GetValueOrDefault(channel, "CCCCCC"), $"[{channel}] {message}", stackTrace);
    }

    public static void Log(Color color, string message, bool stackTrace = false)
    {
        if (!IsLogging)
            return;
        LoadSettings();
        if (!hexByColor.TryGetValue(color, out string? hex))
            hexByColor[color] = hex = color.ToHex();
        Log(hex, message, stackTrace);
    }

    public static void Log(string colorHex, string message, bool stackTrace = false)
    {
        if (IsLogging && DevPanel.Instance.Exists())
            LogInParts(stackTrace ? $"{message}\n\n{Environment.StackTrace}" : message, false, colorHex);
    }

    public static void LogError(string message, string? colorHex = null)
    {
        LoadSettings();
        LogInParts($"Version {AppVersion.Text}, client {ClientVersion}: {message}\n\n{Environment.StackTrace}", true);
    }

    /// <summary>
    /// Splits long messages if <see cref="ShouldSplitLongLines"/> is set. Only the first part keeps its colour.
    /// </summary>
    public static void LogInParts(string message, bool isError = false, string? colorHex = null)
    {
        const int MaxPartLength = MaxLineLength - ColorTagLength;
        while (ShouldSplitLongLines && message.Length > MaxPartLength)
        {
            Write(message[..MaxPartLength], isError, colorHex);
            message = " " + message[MaxPartLength..];
            colorHex = null;
        }
        Write(message, isError, colorHex);
    }

    static void Write(string message, bool isError, string? colorHex)
    {
        if (isError)
            Engine.Log.Error(message);
        else
            LogColored(colorHex, message);
    }

    /// <summary>Writes a line, even if the logging for developers is off.</summary>
    public static void LogColored(string? colorHex, string message) =>
        Engine.Log.Info(colorHex == null ? message : $"<color=#{colorHex}>{message}</color>");

    /// <summary>Reads the settings once.</summary>
    /// <param name="useDefault">Whether to do without the file if the settings have not been read yet.</param>
    public static void LoadSettings(bool useDefault = false)
    {
        if (areSettingsLoaded && !useDefault)
            return;
        if (settings == null && !useDefault)
            ReadSettings();
        settings ??= new DeveloperLogSettings();
        hexByColor.Clear();
        areSettingsLoaded = true;
    }

    public static void ReadSettings()
    {
        Engine.Log.Info("Reading the log settings: " + SettingsPath);
        settings = new DeveloperLogSettings();
        if (!File.Exists(SettingsPath) || File.ReadAllText(SettingsPath) is not { Length: > 0 } text)
            return;
        try
        {
            DeveloperLogSettings? stored = JsonSerializer.Deserialize<DeveloperLogSettings>(text);
            CopyInto(stored?.IsChannelEnabled, settings.IsChannelEnabled);
            CopyInto(stored?.ChannelHexColors, settings.ChannelHexColors);
        }
        catch (JsonException error)
        {
            Engine.Log.Warning($"{SettingsPath}: {error.Message}");
        }
    }

    static void CopyInto<T>(Dictionary<LogChannel, T>? from, Dictionary<LogChannel, T> to)
    {
        foreach ((LogChannel channel, T value) in from ?? [])
            to[channel] = value;
    }

    public static void WriteSettings()
    {
        LoadSettings();
        Engine.Log.Info("Writing the log settings: " + SettingsPath);
        File.WriteAllText(SettingsPath, JsonSerializer.Serialize(settings));
    }
}
