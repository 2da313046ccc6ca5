namespace Vantorix.Game;

/// <summary>
/// Points to win or lose in a match, fixed at its start. They are stored with the stake, so that a late result counts
/// the same.
/// </summary>
/// <param name="Bonus">Part of the win that comes from combat power and win streak.</param>
/// <param name="Rivals">User ids of all opponents.</param>
/// <param name="Best">Part of the win that comes from having been the best player.</param>
public sealed record MatchWorth(
    PVPType Kind,
    bool IsByCode,
    int Win,
    int Bonus,
    int Lose,
    string[] Rivals,
    int Best = 0
)
{
    /// <summary>
    /// Whether the match changes the player's own points. Matches among friends and for the clan do not, but a win in
    /// the clan tour still brings gold, quest progress and clan points.
    /// </summary>
    public bool MovesPoints => !IsByCode && Kind != PVPType.PVP1vs1ClanTour;

    public static readonly MatchWorth Nothing = new(0, true, 0, 0, 0, []);

    /// <summary>
    /// Returns a copy with up to 30 % more for the win if the player was the best of four and the team mate came third
    /// or last.
    /// </summary>
    public MatchWorth WithCarryBonus(int ownWaves, int mateWaves, IEnumerable<int> allWaves)
    {
        int[] waves = [.. allWaves.OrderDescending()];
        int percent = 0;
        if (ownWaves >= waves[0])
        {
            percent = Array.IndexOf(waves, mateWaves) switch
            {
                2 => Math.Min(waves[1] - waves[2] + 5, 15),
                3 => Math.Min(waves[2] - waves[3] + 15, 30),
                _ => 0,
            };
        }
        int bonus = Win * percent / 100;
        return this with { Win = Win + bonus, Best = bonus };
    }

    /// <summary>Returns what the match is worth for the player. Matches with a room code are worth no points.</summary>
    public static MatchWorth Of(
        MatchTerms terms,
        MatchSeat me,
        IReadOnlyList<MatchSeat> mates,
        IReadOnlyList<MatchSeat> rivals
    )
    {
        string[] ids = [.. rivals.Select(static seat => seat.Id)];
        if (terms.code != "" || rivals.Count == 0)
            return new(terms.kind, terms.code != "", 0, 0, 0, ids);
        PVPPointCalculator points = new(terms.kind);
        int ownPoints = me.Card.points;
        int[] theirPoints = [.. rivals.Select(static seat => seat.Card.points)];
        int[] teamPoints = [ownPoints, .. mates.Select(static seat => seat.Card.points)];
        int bonus;
        (int win, int lose) = terms.Form switch
        {
            { Team: > 1 } => (
                points.GetPVP2Vs2WinPoint(teamPoints, ids, theirPoints, out bonus),
                points.GetPVP2Vs2LosePoint(teamPoints, ids, theirPoints)
            ),
            { Seats: > 2 } => (
                points.GetPVP4WinPoint(ownPoints, theirPoints, ids, out bonus),
                points.GetPVP4LosePoint(ownPoints, theirPoints, ids)
            ),
            _ => (
                points.GetPVP2WinPoint(ownPoints, ids[0], theirPoints[0], out bonus),
                points.GetPVP2LosePoint(ownPoints, ids[0], theirPoints[0])
            ),
        };
        return new(terms.kind, false, Math.Max(0, win), bonus, lose, ids);
    }
}
