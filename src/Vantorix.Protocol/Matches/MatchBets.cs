namespace Vantorix.Protocol;

public readonly record struct MatchBet(int Amount, BetType Currency = BetType.Gold);

/// <summary>Stakes for each kind of match. Only players with the same stake are matched.</summary>
public static class MatchBets
{
    static readonly MatchBet[] Duel =
    [
        new(1000),
        new(3000),
        new(5000),
        new(1, BetType.Crystal),
        new(3, BetType.Crystal),
    ];

    static readonly Dictionary<PVPType, MatchBet[]> All = new()
    {
        [PVPType.PvP1vs1] = Duel,
        [PVPType.PvP1vs3] = [new(5000), new(1, BetType.Crystal)],
        [PVPType.PvP2vs2] = [new(5000), new(2, BetType.Crystal)],
        [PVPType.PvPSocketInvite] = Duel,
        [PVPType.PvP1vs1Chat] = [.. Duel, new(10_000)],
        [PVPType.PvP1vs1Clan] = [new(10_000), new(2, BetType.Crystal), new(4, BetType.Crystal)],
        [PVPType.PVP1vs1ClanTour] = [new(2000)],
    };

    public static IReadOnlyList<MatchBet> Of(PVPType kind) => All.GetValueOrDefault(kind, []);

    /// <summary>
    /// Whether a player may open a room with these terms. Clans gain from every win in their matches, so nobody may
    /// choose his opponent: the server opens clan fights, and tour matches can only be searched for.
    /// </summary>
    public static bool MayOpen(MatchTerms terms, bool isSearch) =>
        IsSound(terms)
        && terms.kind switch
        {
            PVPType.PvP1vs1Clan => false,
            PVPType.PVP1vs1ClanTour => isSearch && terms is { bet: > 0, code: "" },
            _ => true,
        };

    /// <summary>Whether the server can referee a match with these terms.</summary>
    public static bool IsSound(MatchTerms terms) =>
        (terms.bet == 0 || Of(terms.kind).Contains(new(terms.bet, terms.currency)))
        && (terms.wins == 0 || terms is { kind: PVPType.PVPArena, wins: > 0 and < ArenaRules.MostWins });
}
