namespace Vantorix.Game;

/// <summary>What a match is about, agreed when all are there. It stands in the ledger, so a result that comes late counts the same.</summary>
/// <param name="Bonus">How much of the win is owed to power and streak.</param>
/// <param name="Rivals">Everybody on the other sides.</param>
/// <param name="Best">How much of the win is owed to having been the best.</param>
public sealed record MatchWorth(PVPType Kind, bool IsByCode, int Win, int Bonus, int Lose, string[] Rivals, int Best = 0)
{
    /// <summary>The player's own points are at stake. Among friends and for his clan they are not, though a win of the tour brings all else that it is worth.</summary>
    public bool MovesPoints => !IsByCode && Kind != PVPType.PVP1vs1ClanTour;

    public static readonly MatchWorth Nothing = new(0, true, 0, 0, 0, []);

    /// <summary>Who was the best of four and had to carry his mate gets up to 30 % more for the win.</summary>
    public MatchWorth Carried(int own, int mate, IEnumerable<int> all)
    {
        int[] waves = [.. all.OrderDescending()];
        int percent = own < waves[0] ? 0 : Array.IndexOf(waves, mate) switch
        {
            2 => Math.Min(waves[1] - waves[2] + 5, 15),
            3 => Math.Min(waves[2] - waves[3] + 15, 30),
            _ => 0,
        };
        return this with { Win = Win + Win * percent / 100, Best = Win * percent / 100 };
    }

    /// <summary>For the player himself. Friends who meet by a code fly for nothing but the joy of it.</summary>
    /// <param name="mates">Who flies beside him.</param>
    public static MatchWorth Of(MatchTerms terms, MatchSeat me, IReadOnlyList<MatchSeat> mates, IReadOnlyList<MatchSeat> rivals)
    {
        string[] ids = [.. rivals.Select(static seat => seat.Id)];
        if (terms.code != "" || rivals.Count == 0)
            return new(terms.kind, terms.code != "", 0, 0, 0, ids);
        PVPPointCalculator points = new(terms.kind);
        int own = me.Card.points;
        int[] others = [.. rivals.Select(static seat => seat.Card.points)], ours = [own, .. mates.Select(static seat => seat.Card.points)];
        int bonus;
        (int win, int lose) = terms.Form switch
        {
            { Team: > 1 } => (points.GetPVP2Vs2WinPoint(ours, ids, others, out bonus), points.GetPVP2Vs2LosePoint(ours, ids, others)),
            { Seats: > 2 } => (points.GetPVP4WinPoint(own, others, ids, out bonus), points.GetPVP4LosePoint(own, others, ids)),
            _ => (points.GetPVP2WinPoint(own, ids[0], others[0], out bonus), points.GetPVP2LosePoint(own, ids[0], others[0])),
        };
        return new(terms.kind, false, Math.Max(0, win), bonus, lose, ids);
    }
}
