namespace Vantorix.Protocol;

public readonly record struct MatchStake(int Amount, StakeCurrency Currency = StakeCurrency.Gold);

/// <summary>Stakes for each kind of match. Only players with the same stake are matched.</summary>
public static class MatchStakes
{
    static readonly MatchStake[] DuelStakes =
    [
        new(1000),
        new(3000),
        new(5000),
        new(1, StakeCurrency.Crystal),
        new(3, StakeCurrency.Crystal),
    ];

    static readonly Dictionary<MatchKind, MatchStake[]> StakesByKind = new()
    {
        [MatchKind.PvP1vs1] = DuelStakes,
        [MatchKind.PvP1vs3] = [new(5000), new(1, StakeCurrency.Crystal)],
        [MatchKind.PvP2vs2] = [new(5000), new(2, StakeCurrency.Crystal)],
        [MatchKind.PvP1vs1Friend] = DuelStakes,
        [MatchKind.PvP1vs1Chat] = [.. DuelStakes, new(10_000)],
        [MatchKind.PvP1vs1Clan] = [new(10_000), new(2, StakeCurrency.Crystal), new(4, StakeCurrency.Crystal)],
        [MatchKind.PvP1vs1ClanTour] = [new(2000)],
    };

    public static IReadOnlyList<MatchStake> GetStakes(MatchKind kind) => StakesByKind.GetValueOrDefault(kind, []);

    /// <summary>
    /// Whether a player may open a room with these terms. Clans gain from every win in their matches, so nobody may
    /// choose his opponent: the server opens clan fights, and tour matches can only be searched for.
    /// </summary>
    public static bool CanOpen(MatchTerms terms, bool isSearch) =>
        IsValid(terms)
        && terms.Kind switch
        {
            MatchKind.PvP1vs1Clan => false,
            MatchKind.PvP1vs1ClanTour => isSearch && terms is { Stake: > 0, RoomCode: "" },
            _ => true,
        };

    /// <summary>Whether the server can referee a match with these terms.</summary>
    public static bool IsValid(MatchTerms terms) =>
        (terms.Stake == 0 || GetStakes(terms.Kind).Contains(new(terms.Stake, terms.Currency)))
        && (terms.ArenaWins == 0 || terms is { Kind: MatchKind.Arena, ArenaWins: > 0 and < ArenaRules.MaxWins });
}
