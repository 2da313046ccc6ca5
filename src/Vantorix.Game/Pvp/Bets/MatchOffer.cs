namespace Vantorix.Game;

/// <summary>A choice for a match, as the player sees it: a league or a stake.</summary>
/// <param name="NameKey">
/// Key of the name. The keys of the description and of the reason for being closed begin with it. Stakes have no key
/// and show their amount instead.
/// </param>
/// <param name="IsOpen">Null if the offer is always open.</param>
/// <param name="TextValue">Returns the value that is inserted into the texts.</param>
/// <param name="IsScheduled">Whether the server's schedule decides if the offer is open.</param>
public sealed record MatchOffer(
    string Icon,
    string NameKey,
    MatchTerms Terms,
    int MinCombatPower = 0,
    Func<bool>? IsOpen = null,
    Func<string>? TextValue = null,
    bool IsScheduled = false
)
{
    /// <summary>
    /// The ordinary kind of match for each format: one against one, four players each on their own, and two against
    /// two.
    /// </summary>
    public static readonly MatchKind[] KindsByFormat = [MatchKind.PvP1vs1, MatchKind.PvP1vs3, MatchKind.PvP2vs2];

    /// <summary>
    /// The room code of all offers for matches among friends, which is replaced when the room opens. Without a code,
    /// they would show the fee and the texts for matches against strangers.
    /// </summary>
    const string PlaceholderCode = "?";

    bool IsAmongFriends => Terms.RoomCode == PlaceholderCode;

    public string Name => Terms.Stake > 0 ? FormatNumber(Terms.Stake) : Localize(NameKey);

    /// <summary>A description of the offer, or the reason why it is closed.</summary>
    public string Description
    {
        get
        {
            if (ClosedReason is { Length: > 0 } reason)
                return reason;
            if (Terms.Stake > 0)
                return GetPrizeText(Terms);
            bool isForFun = IsAmongFriends && !Terms.IsSuperLeague;
            return isForFun ? Localize("match_bet_fun") : GetText("_about");
        }
    }

    /// <summary>Returns one of the texts whose keys begin with <see cref="NameKey"/>.</summary>
    string GetText(string suffix) => Localize(NameKey + suffix, TextValue?.Invoke() ?? "");

    public static string GetPrizeText(MatchTerms terms) =>
        Localize(
            terms.Currency == StakeCurrency.Gold ? "match_bet_prize_gold" : "match_bet_prize_crystals",
            FormatNumber(StakeWinnings.CalculatePrize(terms))
        );

    /// <summary>Empty if the offer is open.</summary>
    public string ClosedReason
    {
        get
        {
            if (IsScheduled && !SpecialMatchSchedule.HasServerAnswered)
                return Localize("server_unreachable");
            if (PlayerSession.CombatPower < MinCombatPower)
                return Localize("match_needs_power", FormatNumber(MinCombatPower));
            return IsOpen?.Invoke() == false ? GetText("_closed") : "";
        }
    }

    /// <summary>
    /// Returns why a match on these terms is not possible at the moment. Empty if it is possible, or if the terms are
    /// not on any list.
    /// </summary>
    public static string GetClosedReason(MatchTerms terms)
    {
        bool isFriend = terms.RoomCode != "";
        MatchOffer? offer = KindsByFormat
            .SelectMany(kind => CreateOffers(kind, isFriend))
            .FirstOrDefault(offer => HasSameTerms(offer.Terms, terms));
        // A friend who has been admitted once may play again, even with too little combat power.
        if (isFriend && offer != null)
            offer = offer with { MinCombatPower = 0 };
        return offer?.ClosedReason ?? "";
    }

    /// <summary>Compares everything but the code, because an offer has only the placeholder.</summary>
    static bool HasSameTerms(MatchTerms a, MatchTerms b) => a with { RoomCode = "" } == b with { RoomCode = "" };

    /// <summary>Returns the offers for one of the three formats.</summary>
    /// <param name="isFriend">
    /// Whether the opponent is a friend. This excludes the leagues in which strangers are matched.
    /// </param>
    public static MatchOffer[] CreateOffers(MatchKind kind, bool isFriend)
    {
        MatchOffer ordinary = new("icons/versus", "match_bet_none", new(kind));
        if (isFriend)
            return WithCode([ordinary, CreateSuperLeague(kind), .. CreateStakeOffers(kind)]);
        return [ordinary, CreateSuperLeague(kind), .. CreateScheduledLeagues(kind), .. CreateStakeOffers(kind)];
    }

    /// <summary>Returns the leagues that are open only at certain times of the week.</summary>
    static MatchOffer[] CreateScheduledLeagues(MatchKind kind) =>
        kind switch
        {
            MatchKind.PvP1vs1 =>
            [
                new(
                    "icons/trophy",
                    "match_bet_champion",
                    new(MatchKind.PvP1vs1Champion),
                    MinCombatPower: ServerAnnouncements.ChampionRoomSettings.RequiredCombatPower,
                    IsOpen: static () => ServerAnnouncements.CanEnterChampionRoom,
                    TextValue: static () => FormatNumber(ServerAnnouncements.ChampionRoomSettings.RequiredMatchPoints),
                    IsScheduled: true
                ),
                CreateRandomShipLeague(MatchKind.PvP1vs1Random),
            ],
            MatchKind.PvP1vs3 => [CreateRandomShipLeague(MatchKind.PvP1vs3Random)],
            _ => [],
        };

    /// <summary>Each format has its own super league, with a daily limit of matches.</summary>
    static MatchOffer CreateSuperLeague(MatchKind kind)
    {
        MatchKind league = kind switch
        {
            MatchKind.PvP1vs3 => MatchKind.PvP1vs3Super,
            MatchKind.PvP2vs2 => MatchKind.PvP2vs2Super,
            _ => MatchKind.PvP1vs1Super,
        };
        return new(
            "icons/league-diamond",
            "match_bet_super",
            new(league),
            MinCombatPower: SpecialMatchRules.MinPowerForSuperLeague,
            IsOpen: () => SpecialMatchRules.HasSuperLeagueMatchesLeft(league),
            TextValue: () => SpecialMatchRules.GetSuperLeagueMatchesTodayText(league)
        );
    }

    /// <summary>Returns the league in which each player flies a random ship, drawn before the match.</summary>
    static MatchOffer CreateRandomShipLeague(MatchKind kind) =>
        new(
            "icons/random-ship",
            "match_bet_drawn",
            new(kind),
            IsOpen: static () => SpecialMatchSchedule.AreRandomShipsOpen,
            TextValue: static () => EventTime.FormatTimeLeft(SpecialMatchSchedule.TimeToRandomShipChange),
            IsScheduled: true
        );

    /// <summary>Returns the offers for inviting a single friend: an ordinary match or one with a stake.</summary>
    public static MatchOffer[] CreateInvitationOffers(MatchKind kind) =>
        WithCode([new("icons/versus", "match_bet_none", new(kind)), .. CreateStakeOffers(kind)]);

    /// <summary>Turns the offers into those for a room that players enter with a code.</summary>
    static MatchOffer[] WithCode(IEnumerable<MatchOffer> offers) =>
        [.. offers.Select(static offer => offer with { Terms = offer.Terms with { RoomCode = PlaceholderCode } })];

    static IEnumerable<MatchOffer> CreateStakeOffers(MatchKind kind) =>
        MatchStakes
            .GetStakes(kind)
            .Select(stake => new MatchOffer(
                stake.Currency == StakeCurrency.Gold ? "icons/gold" : "icons/crystal",
                NameKey: "",
                new(kind, stake.Amount, stake.Currency)
            ));
}
