using System.Globalization;

namespace Vantorix.Game;

/// <summary>Clans speak in every player's language: what their members are made to say names a text of the game.</summary>
static class ClanWords
{
    const string Mottos = "clan_motto_";

    static readonly string[] Lines = ["clan_greeting_", "clan_says_"], AboutHelp = ["clan_says_wish", "clan_says_gift", "clan_says_gave_", "clan_says_rare_"];

    /// <summary>None for what a player has typed, whatever it is.</summary>
    public static string? Of(ChatReceipt message) => message.NamesText && BeginsWith(message, Lines) ? Known(message.t) : null;

    static bool BeginsWith(ChatReceipt message, string[] beginnings) => Array.Exists(beginnings, beginning => message.t.StartsWith(beginning, StringComparison.Ordinal));

    /// <summary>Behind a wish stands what is wished for, and behind a gift for whom it is, too.</summary>
    static string? Known(string text)
    {
        string[] parts = text.Split(' ', 3);
        string words = LocalizationManager.Instance.GetLocalizedValueWithDefault(parts[0], "");
        if (words == "")
            return null;
        return parts.Length == 1 ? words
            : int.TryParse(parts[1], CultureInfo.InvariantCulture, out int number) && ClanAidGood.Of((ClanAidType)number) is { } good
                ? Say(parts[0], good.Words, Text.Escape(MGProfanityFilter.Parse(parts.ElementAtOrDefault(2) ?? ""))) : null;
    }

    /// <summary>Where a press on the line leads: to what members wish for and have got.</summary>
    public static Action? WayFrom(ChatReceipt message) => message.NamesText && BeginsWith(message, AboutHelp) ? ClanHomeManager.ShowHelp : null;

    public static string Motto(ClanInfo clan) =>
        clan.description.StartsWith(Mottos, StringComparison.Ordinal) ? LocalizationManager.Instance.GetLocalizedValueWithDefault(clan.description, clan.description) : clan.description;

    /// <summary>What the clan asks of newcomers: a level, and gold.</summary>
    public static string[] TermsOf(ClanInfo clan) =>
        [clan.reqLevel > 0 ? Say("clan_need_level", clan.reqLevel) : Say("clan_need_none"), clan.joinFee > 0 ? Say("clan_fee", Number(clan.joinFee)) : Say("clan_fee_none")];

    public static string Of(Prize prize) => $"{ItemInfo.Of(prize.Id).Name} {Rewards.AmountText(prize.Id, prize.Amount, "")}";
}
