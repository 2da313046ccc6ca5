namespace Vantorix.Game;

/// <summary>One of the things that a match can be about: a league, or a stake.</summary>
/// <param name="Text">The key of its name; stakes show their amount.</param>
/// <param name="Figure">What its texts tell beside their words.</param>
/// <param name="IsOfWeek">The server's week says whether it is open.</param>
public sealed record MatchOffer(string Icon, string Text, MatchTerms Terms, int Power = 0, Func<bool>? IsOpen = null, Func<string>? Figure = null, bool IsOfWeek = false)
{
    public string Name => Terms.bet > 0 ? Number(Terms.bet) : Say(Text);

    /// <summary>What it is about, or why it is closed.</summary>
    public string About => Missing is { Length: > 0 } missing ? missing
        : Terms.bet > 0 ? PrizeText(Terms)
        : Terms is { code: SomeCode, IsSuper: false } ? Say("bet_fun") : Tell("_about");

    string Tell(string ending) => Say(Text + ending, Figure?.Invoke() ?? "");

    public static string PrizeText(MatchTerms terms) => Say(terms.currency == BetType.Gold ? "bet_prize_gold" : "bet_prize_crystals", Number(MatchPurse.PrizeOf(terms)));

    public string Missing => IsOfWeek && !SpecialMatches.IsKnown ? Say("txt_cant_connect_host")
        : ItemManager.combatPower < Power ? Say("match_needs_power", Number(Power))
        : IsOpen?.Invoke() == false ? Tell("_closed")
        : "";

    /// <summary>Why a match on these terms cannot be flown now; empty if it can, or if nobody chooses them from a list.</summary>
    public static string MissingFor(MatchTerms terms)
    {
        bool isFriend = terms.code != "";
        MatchOffer? offer = Array.Find([.. Forms.SelectMany(form => Of(form, isFriend))], offer => offer.Terms == terms with { code = offer.Terms.code });
        // Whom a friend has let in may fly with him again, however weak he is.
        return (isFriend && offer != null ? offer with { Power = 0 } : offer)?.Missing ?? "";
    }

    /// <summary>For two, each for himself, and in teams.</summary>
    public static readonly PVPType[] Forms = [PVPType.PvP1vs1, PVPType.PvP1vs3, PVPType.PvP2vs2];

    /// <summary>A room has a code of its own once it is opened; until then this stands for it, for friends pay another fee.</summary>
    const string SomeCode = "?";

    /// <summary>For two, for four, or for two against two.</summary>
    /// <param name="isFriend">Who wants a certain opponent cannot have those who wait in a league.</param>
    public static MatchOffer[] Of(PVPType kind, bool isFriend) => isFriend ? WithCode(
        [new("icons/versus", "bet_none", new(kind)), Super(kind), .. Stakes(kind)]) :
    [
        new("icons/versus", "bet_none", new(kind)),
        Super(kind),
        .. kind == PVPType.PvP1vs1 ? [new("icons/trophy", "bet_champion", new(PVPType.PvP1vs1Champion), GAMESTATE.championRoomSetting.cp, static () => GAMESTATE.canEnterChampionRoom, static () => Number(GAMESTATE.championRoomSetting.pvpP), IsOfWeek: true), Drawn(PVPType.PVP1vs1Random)]
            : kind == PVPType.PvP1vs3 ? [Drawn(PVPType.PVP1vs3Random)] : (MatchOffer[])[],
        .. Stakes(kind),
    ];

    /// <summary>Each form has its own super league, and so many matches of it a day.</summary>
    static MatchOffer Super(PVPType kind) => new("icons/league-diamond", "bet_super", new(kind + 1), MatchLeague.SuperPower, () => MatchLeague.HasSuperLeft(kind + 1), () => MatchLeague.SuperToday(kind + 1));

    static MatchOffer Drawn(PVPType kind) => new("icons/random-ship", "bet_drawn", new(kind), IsOpen: static () => SpecialMatches.AreShipsDrawn, Figure: static () => EventTime.Text(SpecialMatches.Left), IsOfWeek: true);

    /// <summary>For somebody who is asked.</summary>
    public static MatchOffer[] ForInvited(PVPType kind) => WithCode([new("icons/versus", "bet_none", new(kind)), .. Stakes(kind)]);

    static MatchOffer[] WithCode(IEnumerable<MatchOffer> offers) => [.. offers.Select(static offer => offer with { Terms = offer.Terms with { code = SomeCode } })];

    static IEnumerable<MatchOffer> Stakes(PVPType kind) =>
        MatchBets.Of(kind).Select(bet => new MatchOffer(bet.Currency == BetType.Gold ? "icons/gold" : "icons/crystal", "", new(kind, bet.Amount, bet.Currency)));
}
