using System.Text.Json;

namespace Vantorix.Game;

/// <summary>Log channels of the developers, each with its own colour.</summary>
public enum DevId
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
public static partial class MGDebug
{
    const int ClientVersion = 202309150;

    /// <summary>
    /// Which channels are logged, and in which colour. A file in the profile folder can override this; entries missing
    /// there keep these values.
    /// </summary>
    public sealed class MGDebugConfig
    {
        public Dictionary<DevId, bool> logEnabledDevs { get; set; } =
            Enum.GetValues<DevId>().ToDictionary(dev => dev, _ => true);

        public Dictionary<DevId, string> logHexColors { get; set; } =
            new()
            {
                [DevId.NONE] = "CCCCCC",
                [DevId.Carvik] = "CCCCCC",
                [DevId.Fendrel] = "FFAE00",
                [DevId.Quessel] = "CCCCCC",
                [DevId.Irvath] = "00ABFF",
                [DevId.Tavrin] = "25CC4A",
                [DevId.Ulmar] = "E03C7A",
            };
    }

    const int LOG_SPLIT_LENGTH = 1024;
    const int LOG_COLOR_LENGTH = 24;

    static readonly Dictionary<Color, string> hexColors = [];
    static MGDebugConfig? debugConfig;
    static bool settingsLoaded;
    static bool? testingShipUI;

    static MGDebug() =>
        World.OnReset(static () =>
        {
            logging = false;
            useLogSplit = false;
            settingsLoaded = false;
            debugConfig = null;
            testingShipUI = null;
        });

    public static bool logging;

    /// <summary>Whether long messages are split into several lines.</summary>
    public static bool useLogSplit;

    static string configPath => Path.Combine(Prefs.Folder, "MGDebug.json");

    /// <summary>
    /// Whether the scene for testing a ship's interface is running, in which localised texts stay unchanged. Determined
    /// only once per run.
    /// </summary>
    public static bool isTestingShipUI => testingShipUI ??= Scenes.Active == "TestUIShip";

    public static void Log(DevId dev, string str, bool stackTrace = false)
    {
        if (!logging)
            return;
        LoadSettings();
        if (debugConfig!.logEnabledDevs.GetValueOrDefault(dev, true))
            Log(debugConfig.logHexColors.GetValueOrDefault(dev, "CCCCCC"), $"[{dev}] {str}", stackTrace);
    }

    public static void Log(Color color, string str, bool stackTrace = false)
    {
        if (!logging)
            return;
        LoadSettings();
        if (!hexColors.TryGetValue(color, out string? hex))
            hexColors[color] = hex = color.ToHex();
        Log(hex, str, stackTrace);
    }

    public static void Log(string colorHex, string str, bool stackTrace = false)
    {
        if (logging && MGDebugHotkey.instance.IsAlive())
            LogSplit(stackTrace ? $"{str}\n\n{Environment.StackTrace}" : str, false, colorHex);
    }

    public static void LogError(string str, string? colorHex = null)
    {
        LoadSettings();
        LogSplit($"av{AppVersion.Text} uv{ClientVersion} {str}\n\n{Environment.StackTrace}", true);
    }

    /// <summary>
    /// Splits long messages if <see cref="useLogSplit"/> is set. Only the first part keeps its colour.
    /// </summary>
    public static void LogSplit(string str, bool isError = false, string? colorHex = null)
    {
        const int MaxPartLength = LOG_SPLIT_LENGTH - LOG_COLOR_LENGTH;
        while (useLogSplit && str.Length > MaxPartLength)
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
            LogColor(colorHex, str);
    }

    public static void LogColor(string? colorHex, string str) =>
        Engine.Log.Info(colorHex == null ? str : $"<color=#{colorHex}>{str}</color>");

    public static void LoadSettings(bool useDefault = false)
    {
        if (settingsLoaded && !useDefault)
            return;
        if (debugConfig == null && !useDefault)
            ReadConfig();
        debugConfig ??= new MGDebugConfig();
        hexColors.Clear();
        settingsLoaded = true;
    }

    public static void ReadConfig()
    {
        Engine.Log.Info("Reading debug config file: " + configPath);
        debugConfig = new MGDebugConfig();
        if (!File.Exists(configPath) || File.ReadAllText(configPath) is not { Length: > 0 } text)
            return;
        try
        {
            MGDebugConfig? stored = JsonSerializer.Deserialize<MGDebugConfig>(text);
            CopyInto(stored?.logEnabledDevs, debugConfig.logEnabledDevs);
            CopyInto(stored?.logHexColors, debugConfig.logHexColors);
        }
        catch (JsonException error)
        {
            Engine.Log.Warning($"{configPath}: {error.Message}");
        }
    }

    static void CopyInto<T>(Dictionary<DevId, T>? from, Dictionary<DevId, T> to)
    {
        foreach ((DevId dev, T value) in from ?? [])
            to[dev] = value;
    }

    public static void WriteConfig()
    {
        LoadSettings();
        Engine.Log.Info("Writing debug config file: " + configPath);
        File.WriteAllText(configPath, JsonSerializer.Serialize(debugConfig));
    }
}
