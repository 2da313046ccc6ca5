namespace Vantorix.Game;

/// <summary>A text in the player's language, by its key. Every file of the game has these at hand, and the data check knows each key that is asked for.</summary>
public static class Words
{
    /// <summary>A text that waits for values is none to ask for without them: the log says so.</summary>
    public static string Say(string key) => LocalizationManager.Instance.GetLocalizedValue(key, []);

    public static string Say(string key, params object?[] values) => LocalizationManager.Instance.GetLocalizedValue(key, values);

    public static string Say(LocalizationKey key, params object?[] values) => LocalizationManager.Instance.GetLocalizedValue(key.ToString(), values);

    /// <summary>A number as the player's language writes it, "12,500" or "12.500".</summary>
    public static string Number(double value, string format = "N0") => value.ToString(format, LocalizationManager.Instance.Numbers);
}
