namespace Vantorix.Game;

/// <summary>
/// Translates chat messages of simulated players. Such a message is the key of a text, which may be followed by a name
/// or a number.
/// </summary>
static class SimulatedPlayerTexts
{
    const string KeyPrefix = "pilot_says_";

    /// <summary>Returns null for messages of real players, even if they look like a key.</summary>
    public static string? FindText(ChatMessage message)
    {
        if (!message.HasTextKey || !message.Text.StartsWith(KeyPrefix, StringComparison.Ordinal))
            return null;
        string[] parts = message.Text.Split(' ', 2);
        string key = parts[0];
        string nameOrNumber = parts.Length > 1 ? parts[1] : "";
        if (LocalizationManager.Instance.GetTextOrDefault(key, "") == "")
            return null;
        return Localize(key, Text.Escape(ProfanityFilter.Censor(nameOrNumber)));
    }

    /// <summary>Returns what a tap on the message does: it opens the clan that is looking for members.</summary>
    public static Action? FindClickAction(ChatMessage message) =>
        FindText(message) != null && message.Text.StartsWith(KeyPrefix + "clan_", StringComparison.Ordinal)
            ? () => ClanInfoPopup.OpenClanOf(message.SenderId)
            : null;
}
