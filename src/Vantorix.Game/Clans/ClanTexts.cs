using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Texts about clans. The mottos offered by the game and many chat messages are stored as text keys, so that all
/// members read them in their own language.
/// </summary>
static class ClanTexts
{
    const string MottoPrefix = "clan_motto_";

    /// <summary>Text keys of chat messages begin with one of these.</summary>
    static readonly string[] MessagePrefixes = ["clan_greeting_", "clan_says_"];

    /// <summary>Text keys of chat messages about aid begin with one of these.</summary>
    static readonly string[] AidPrefixes = ["clan_says_wish", "clan_says_gift", "clan_says_gave_", "clan_says_rare_"];

    /// <summary>Returns the translated message, or null for anything that a player has typed.</summary>
    public static string? TranslateChatMessage(ChatMessage message) =>
        message.HasTextKey && StartsWithAny(message, MessagePrefixes) ? TranslateKeyWithValues(message.Text) : null;

    static bool StartsWithAny(ChatMessage message, string[] prefixes) =>
        Array.Exists(prefixes, prefix => message.Text.StartsWith(prefix, StringComparison.Ordinal));

    /// <summary>
    /// Translates a message such as "clan_says_hello_1" or "clan_says_gift 3 Anna": a text key, and for some texts also
    /// the number of an aid item and the name of its recipient. Returns null if the message is not valid.
    /// </summary>
    static string? TranslateKeyWithValues(string text)
    {
        string[] parts = text.Split(' ', 3);
        string key = parts[0];
        string translation = LocalizationManager.Instance.GetTextOrDefault(key, "");
        if (translation == "")
            return null;
        if (parts.Length == 1)
            return translation;
        if (!int.TryParse(parts[1], CultureInfo.InvariantCulture, out int itemNumber))
            return null;
        if (ClanAidItem.Find((ClanAidType)itemNumber) is not { } item)
            return null;
        string recipient = ProfanityFilter.Censor(parts.ElementAtOrDefault(2) ?? "");
        return Localize(key, item.Label, Text.Escape(recipient));
    }

    /// <summary>
    /// Returns what a click on a message does. Messages about aid open the page with the requests for aid. Null for all
    /// other messages.
    /// </summary>
    public static Action? FindClickAction(ChatMessage message) =>
        message.HasTextKey && StartsWithAny(message, AidPrefixes) ? ClanScreen.OpenAidPage : null;

    public static string GetMotto(ClanInfo clan) =>
        clan.Description.StartsWith(MottoPrefix, StringComparison.Ordinal)
            ? LocalizationManager.Instance.GetTextOrDefault(clan.Description, clan.Description)
            : clan.Description;

    /// <summary>Returns what the clan requires of new members: a level and a fee in gold.</summary>
    public static string[] GetTerms(ClanInfo clan) =>
        [
            clan.RequiredLevel > 0 ? Localize("clan_need_level", clan.RequiredLevel) : Localize("clan_need_none"),
            clan.JoinFee > 0 ? Localize("clan_fee", FormatNumber(clan.JoinFee)) : Localize("clan_fee_none"),
        ];
}
