using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>Log channels of the developers, each with its own colour.</summary>
public enum LogChannel
{
    NONE = 0,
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

    /// <summary>
    /// Which channels are logged, and in which colour. A file in the profile folder can override this; entries missing
    /// there keep these values.
    /// </summary>
    public sealed class DeveloperLogSettings
    {
        [JsonPropertyName("logEnabledDevs")]
        public Dictionary<LogChannel, bool> IsChannelEnabled { get; set; } =
            Enum.GetValues<LogChannel>().ToDictionary(dev => dev, _ => true);

        [JsonPropertyName("logHexColors")]
        public Dictionary<LogChannel, string> ChannelHexColors { get; set; } =
            new()
            {
                [LogChannel.NONE] = "CCCCCC",
                [LogChannel.Carvik] = "CCCCCC",
                [LogChannel.Fendrel] = "FFAE00",
                [LogChannel.Quessel] = "CCCCCC",
                [LogChannel.Irvath] = "00ABFF",
                [LogChannel.Tavrin] = "25CC4A",
                [LogChannel.Ulmar] = "E03C7A",
            };
    }

    const int MaxLineLength = 1024;
    const int ColorTagLength = 24;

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
    public static bool IsTestingShipUi => isShipUiTestScene ??= Scenes.Active == "TestUIShip";

    public static void Log(LogChannel dev, string str, bool stackTrace = false)
    {
        if (!IsLogging)
            return;
        LoadSettings();
        if (settings!.IsChannelEnabled.GetValueOrDefault(dev, true))
            Log(settings.ChannelHexColors.GetValueOrDefault(dev, "CCCCCC"), $"[{dev}] {str}", stackTrace);
    }

    public static void Log(Color color, string str, bool stackTrace = false)
    {
        if (!IsLogging)
            return;
        LoadSettings();
        if (!hexByColor.TryGetValue(color, out string? hex))
            hexByColor[color] = hex = color.ToHex();
        Log(hex, str, stackTrace);
    }

    public static void Log(string colorHex, string str, bool stackTrace = false)
    {
        if (IsLogging && DevPanel.Instance.IsAlive())
            LogInParts(stackTrace ? $"{str}\n\n{Environment.StackTrace}" : str, false, colorHex);
    }

    public static void LogError(string str, string? colorHex = null)
    {
        LoadSettings();
        LogInParts($"av{AppVersion.Text} uv{ClientVersion} {str}\n\n{Environment.StackTrace}", true);
    }

    /// <summary>
    /// Splits long messages if <see cref="ShouldSplitLongLines"/> is set. Only the first part keeps its colour.
    /// </summary>
    public static void LogInParts(string str, bool isError = false, string? colorHex = null)
    {
        const int MaxPartLength = MaxLineLength - ColorTagLength;
        while (ShouldSplitLongLines && str.Length > MaxPartLength)
        {
            Write(str[..MaxPartLength], isError, colorHex);
            str = " " + str[MaxPartLength..];
            colorHex = null;
        }
        Write(str, isError, colorHex);
    }

    static void Write(string str, bool isError, string? colorHex)
    {
        if (isError)
            Engine.Log.Error(str);
        else
            LogColored(colorHex, str);
    }

    public static void LogColored(string? colorHex, string str) =>
        Engine.Log.Info(colorHex == null ? str : $"<color=#{colorHex}>{str}</color>");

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
        Engine.Log.Info("Reading debug config file: " + SettingsPath);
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
        foreach ((LogChannel dev, T value) in from ?? [])
            to[dev] = value;
    }

    public static void WriteSettings()
    {
        LoadSettings();
        Engine.Log.Info("Writing debug config file: " + SettingsPath);
        File.WriteAllText(SettingsPath, JsonSerializer.Serialize(settings));
    }
}
