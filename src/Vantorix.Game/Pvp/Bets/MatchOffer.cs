namespace Vantorix.Game;

/// <summary>A choice for a match: a league or a bet.</summary>
/// <param name="Text">Key of the name. Bets show their amount instead.</param>
/// <param name="Figure">Returns the value that is inserted into the texts.</param>
/// <param name="IsOfWeek">Whether the server's schedule decides if the offer is open.</param>
public sealed record MatchOffer(
    string Icon,
    string Text,
    MatchTerms Terms,
    int Power = 0,
    Func<bool>? IsOpen = null,
    Func<string>? Figure = null,
    bool IsOfWeek = false
)
{
    public string Name => Terms.bet > 0 ? Number(Terms.bet) : Localize(Text);

    /// <summary>A description of the offer, or the reason why it is closed.</summary>
    public string About =>
        Missing is { Length: > 0 } missing ? missing
        : Terms.bet > 0 ? PrizeText(Terms)
        : Terms is { code: PlaceholderCode, IsSuper: false } ? Localize("bet_fun")
        : TextWith("_about");

    string TextWith(string ending) => Localize(Text + ending, Figure?.Invoke() ?? "");

    public static string PrizeText(MatchTerms terms) =>
        Localize(
            terms.currency == BetType.Gold ? "bet_prize_gold" : "bet_prize_crystals",
            Number(BetWinnings.PrizeOf(terms))
        );

    public string Missing =>
        IsOfWeek && !SpecialMatches.IsKnown ? Localize("txt_cant_connect_host")
        : ItemManager.combatPower < Power ? Localize("match_needs_power", Number(Power))
        : IsOpen?.Invoke() == false ? TextWith("_closed")
        : "";

    /// <summary>
    /// Returns why a match on these terms is not possible at the moment. Empty if it is possible, or if the terms are
    /// not on any list.
    /// </summary>
    public static string MissingFor(MatchTerms terms)
    {
        bool isFriend = terms.code != "";
        MatchOffer? offer = Array.Find(
            [.. Forms.SelectMany(form => Of(form, isFriend))],
            offer => offer.Terms == terms with { code = offer.Terms.code }
        );
        // A friend who has been admitted once may play again, whatever their combat power is.
        if (isFriend && offer != null)
            offer = offer with { Power = 0 };
        return offer?.Missing ?? "";
    }

    /// <summary>One against one, four players each on their own, and two against two.</summary>
    public static readonly PVPType[] Forms = [PVPType.PvP1vs1, PVPType.PvP1vs3, PVPType.PvP2vs2];

    /// <summary>
    /// Stands for the code of a room that is not open yet, because matches with a code have a different fee.
    /// </summary>
    const string PlaceholderCode = "?";

    /// <summary>Returns the offers for one of the three match forms.</summary>
    /// <param name="isFriend">
    /// Whether the opponent is a friend. This excludes the leagues in which strangers are matched.
    /// </param>
    public static MatchOffer[] Of(PVPType kind, bool isFriend)
    {
        MatchOffer ordinary = new("icons/versus", "bet_none", new(kind));
        return isFriend
            ? WithCode([ordinary, Super(kind), .. Stakes(kind)])
            : [ordinary, Super(kind), .. LeaguesOfWeek(kind), .. Stakes(kind)];
    }

    /// <summary>Returns the leagues that are open only at certain times of the week.</summary>
    static MatchOffer[] LeaguesOfWeek(PVPType kind) =>
        kind switch
        {
            PVPType.PvP1vs1 =>
            [
                new(
                    "icons/trophy",
                    "bet_champion",
                    new(PVPType.PvP1vs1Champion),
                    GAMESTATE.championRoomSetting.cp,
                    static () => GAMESTATE.canEnterChampionRoom,
                    static () => Number(GAMESTATE.championRoomSetting.pvpP),
                    IsOfWeek: true
                ),
                RandomShip(PVPType.PVP1vs1Random),
            ],
            PVPType.PvP1vs3 => [RandomShip(PVPType.PVP1vs3Random)],
            _ => [],
        };

    /// <summary>Each form has its own super league, with a daily limit of matches.</summary>
    static MatchOffer Super(PVPType kind) =>
        new(
            "icons/league-diamond",
            "bet_super",
            new(kind + 1),
            MatchLeague.SuperPower,
            () => MatchLeague.HasSuperLeft(kind + 1),
            () => MatchLeague.SuperToday(kind + 1)
        );

    static MatchOffer RandomShip(PVPType kind) =>
        new(
            "icons/random-ship",
            "bet_drawn",
            new(kind),
            IsOpen: static () => SpecialMatches.AreRandomShipsOpen,
            Figure: static () => EventTime.Text(SpecialMatches.Left),
            IsOfWeek: true
        );

    /// <summary>Returns the offers for an invitation.</summary>
    public static MatchOffer[] ForInvited(PVPType kind) =>
        WithCode([new("icons/versus", "bet_none", new(kind)), .. Stakes(kind)]);

    static MatchOffer[] WithCode(IEnumerable<MatchOffer> offers) =>
        [.. offers.Select(static offer => offer with { Terms = offer.Terms with { code = PlaceholderCode } })];

    static IEnumerable<MatchOffer> Stakes(PVPType kind) =>
        MatchBets
            .Of(kind)
            .Select(bet => new MatchOffer(
                bet.Currency == BetType.Gold ? "icons/gold" : "icons/crystal",
                "",
                new(kind, bet.Amount, bet.Currency)
            ));
}
