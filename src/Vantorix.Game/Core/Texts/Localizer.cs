namespace Vantorix.Game;

/// <summary>
/// Shortcuts for localised texts, imported into every file of the game. The data check verifies each key that is passed
/// to them.
/// </summary>
public static class Localizer
{
    /// <summary>For texts without placeholders. Any other text is logged as an error.</summary>
    public static string Localize(string key) => LocalizationManager.Instance.GetText(key, []);

    public static string Localize(string key, params object?[] values) =>
        LocalizationManager.Instance.GetText(key, values);

    public static string Localize(LocalizationKey key, params object?[] values) =>
        LocalizationManager.Instance.GetText(key.ToString(), values);

    /// <summary>Formats a number in the player's language, such as "12,500" or "12.500".</summary>
    public static string FormatNumber(double value, string format = "N0") =>
        value.ToString(format, LocalizationManager.Instance.NumberFormat);
}
