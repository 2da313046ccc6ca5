using System.Text.Json;

namespace Vantorix.Game;

/// <summary>The developers' channels. Each has its colour in the log.</summary>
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
/// Log lines for developers: silent unless logging is switched on, the developer panel exists and the channel is enabled.
/// Errors are always written.
/// </summary>
public static partial class MGDebug
{
    const int ClientVersion = 202309150;

    /// <summary>Which channels write, and in which colour. A file in the profile folder can change it; what it leaves out stays as here.</summary>
    public sealed class MGDebugConfig
    {
        public Dictionary<DevId, bool> logEnabledDevs { get; set; } = Enum.GetValues<DevId>().ToDictionary(dev => dev, _ => true);

        public Dictionary<DevId, string> logHexColors { get; set; } = new()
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

    static MGDebugConfig? debugConfig;
    static bool? testingShipUI;

    static MGDebug() => World.OnReset(static () => (logging, debugConfig, testingShipUI) = (false, null, null));

    public static bool logging;

    static string ConfigPath => Path.Combine(Prefs.Folder, "MGDebug.json");

    /// <summary>The scene in which a ship's interface is tried out: texts and start-up leave it alone. The first answer holds for the run.</summary>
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
        if (logging)
            Log(color.Packed.ToString("X8")[2..], str, stackTrace);
    }

    public static void Log(string colorHex, string str, bool stackTrace = false)
    {
        if (logging && MGDebugHotkey.instance.IsAlive())
            LogColor(colorHex, stackTrace ? $"{str}\n\n{Environment.StackTrace}" : str);
    }

    public static void LogColor(string? colorHex, string str) =>
        Engine.Log.Info(colorHex == null ? str : $"<color=#{colorHex}>{str}</color>");

    public static void LogError(string str, string? colorHex = null) =>
        Engine.Log.Error($"av{AppVersion.Text} uv{ClientVersion} {str}\n\n{Environment.StackTrace}");

    public static void LoadSettings(bool useDefault = false)
    {
        if (useDefault)
            debugConfig = new MGDebugConfig();
        else if (debugConfig == null)
            ReadConfig();
    }

    public static void ReadConfig()
    {
        debugConfig = new MGDebugConfig();
        if (!File.Exists(ConfigPath))
            return;
        try
        {
            MGDebugConfig? written = JsonSerializer.Deserialize<MGDebugConfig>(File.ReadAllText(ConfigPath));
            Take(written?.logEnabledDevs, debugConfig.logEnabledDevs);
            Take(written?.logHexColors, debugConfig.logHexColors);
        }
        catch (JsonException error)
        {
            Engine.Log.Warning($"{ConfigPath}: {error.Message}");
        }
    }

    static void Take<T>(Dictionary<DevId, T>? from, Dictionary<DevId, T> into)
    {
        foreach ((DevId dev, T value) in from ?? [])
            into[dev] = value;
    }

    public static void WriteConfig()
    {
        LoadSettings();
        File.WriteAllText(ConfigPath, JsonSerializer.Serialize(debugConfig));
    }
}
