namespace Vantorix.Game;

/// <summary>
/// Translates chat messages of simulated players. Such a message is the key of a text, which may be followed by a name
/// or a number.
/// </summary>
static class SimulatedPlayerTexts
{
    const string KeyPrefix = "pilot_says_";

    /// <summary>Returns null for messages of real players, even if they look like a key.</summary>
    public static string? TextOf(ChatReceipt message)
    {
        if (!message.NamesText || !message.t.StartsWith(KeyPrefix, StringComparison.Ordinal))
            return null;
        string[] parts = message.t.Split(' ', 2);
        return LocalizationManager.Instance.GetLocalizedValueWithDefault(parts[0], "") == ""
            ? null
            : Localize(parts[0], Text.Escape(MGProfanityFilter.Parse(parts.ElementAtOrDefault(1) ?? "")));
    }

    /// <summary>Returns what a tap on the message does: it opens the clan that is looking for members.</summary>
    public static Action? ClickActionOf(ChatReceipt message) =>
        TextOf(message) != null && message.t.StartsWith(KeyPrefix + "clan_", StringComparison.Ordinal)
            ? () => UIClanInfo.OpenClanOf(message.fK)
            : null;
}
