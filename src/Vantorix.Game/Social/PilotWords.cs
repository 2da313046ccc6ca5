namespace Vantorix.Game;

/// <summary>Made-up pilots speak in every player's language: what they say names a text of the game, and behind it may stand a name or a number.</summary>
static class PilotWords
{
    const string Beginning = "pilot_says_";

    /// <summary>None for what a player has written, whatever it is.</summary>
    public static string? Of(ChatReceipt message)
    {
        if (!message.NamesText || !message.t.StartsWith(Beginning, StringComparison.Ordinal))
            return null;
        string[] parts = message.t.Split(' ', 2);
        return LocalizationManager.Instance.GetLocalizedValueWithDefault(parts[0], "") == "" ? null : Say(parts[0], Text.Escape(MGProfanityFilter.Parse(parts.ElementAtOrDefault(1) ?? "")));
    }

    /// <summary>Where a press on the line leads: to the clan that seeks members.</summary>
    public static Action? WayFrom(ChatReceipt message) =>
        Of(message) != null && message.t.StartsWith(Beginning + "clan_", StringComparison.Ordinal) ? () => UIClanInfo.VisitOf(message.fK) : null;
}
