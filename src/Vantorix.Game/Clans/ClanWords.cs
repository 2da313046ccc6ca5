using System.Globalization;

namespace Vantorix.Game;

/// <summary>Made-up members and clans speak in every player's language: what they say names a text of the game.</summary>
static class ClanWords
{
    static readonly string[] Beginnings = ["clan_greeting_", "clan_says_", "clan_motto_"];

    const string Wish = "clan_says_wish ";

    /// <summary>None for what a player has typed. The server puts only a wish into his mouth.</summary>
    public static string? Of(ChatReceipt message) =>
        message.fK.StartsWith(SocialDoor.MadeUp, StringComparison.Ordinal) || message.t.StartsWith(Wish, StringComparison.Ordinal) ? Known(message.t) : null;

    /// <summary>Behind a wish stands what is wished for.</summary>
    static string? Known(string text)
    {
        if (!Array.Exists(Beginnings, beginning => text.StartsWith(beginning, StringComparison.Ordinal)))
            return null;
        string[] parts = text.Split(' ');
        string words = LocalizationManager.Instance.GetLocalizedValueWithDefault(parts[0], "");
        if (words == "")
            return null;
        return parts.Length == 1 ? words
            : int.TryParse(parts[1], CultureInfo.InvariantCulture, out int number) && ClanAidGood.Of((ClanAidType)number) is { } good ? Say(parts[0], good.Words) : null;
    }

    public static string Motto(ClanInfo clan) => Known(clan.description) ?? clan.description;

    public static string Of(Prize prize) => $"{ItemInfo.Of(prize.Id).Name} {Rewards.AmountText(prize.Id, prize.Amount, "")}";
}
