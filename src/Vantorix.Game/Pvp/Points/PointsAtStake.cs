using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// Points to win or lose in a match, fixed at its start. They are stored with the stake, so that a late result counts
/// the same. For example, a win may bring 25 points, of which 5 are a bonus for combat power.
/// </summary>
/// <param name="PointsForWin">All points for a win. The bonuses are already included.</param>
/// <param name="IncludedWinBonus">The part of them that comes from combat power and win streak.</param>
/// <param name="OpponentIds">User ids of all opponents.</param>
/// <param name="IncludedBestPlayerBonus">The part of them that comes from having been the best player.</param>
public sealed record PointsAtStake(
    MatchKind Kind,
    [property: JsonPropertyName("IsByCode")] bool HasRoomCode,
    [property: JsonPropertyName("Win")] int PointsForWin,
    [property: JsonPropertyName("Bonus")] int IncludedWinBonus,
    [property: JsonPropertyName("Lose")] int PointsForDefeat,
    [property: JsonPropertyName("Rivals")] string[] OpponentIds,
    [property: JsonPropertyName("Best")] int IncludedBestPlayerBonus = 0
)
{
    /// <summary>
    /// Whether the match changes the player's own points. Matches among friends and for the clan do not, but a win in
    /// the clan tour still brings gold, quest progress and clan points.
    /// </summary>
    /// <remarks>It is also written to the save, but never read from there.</remarks>
    [JsonPropertyName("MovesPoints")]
    public bool ChangesPoints => !HasRoomCode && Kind != MatchKind.PvP1vs1ClanTour;

    public static readonly PointsAtStake Nothing = new(
        default,
        HasRoomCode: true,
        PointsForWin: 0,
        IncludedWinBonus: 0,
        PointsForDefeat: 0,
        OpponentIds: []
    );

    /// <summary>
    /// Returns a copy with more points for a player who has won in spite of a weak teammate: up to 30 % more if the
    /// player was the best of four, and the teammate came third or last.
    /// </summary>
    /// <param name="ownWaves">Waves that the player reached.</param>
    public PointsAtStake WithWeakTeammateBonus(int ownWaves, int teammateWaves, IEnumerable<int> allWaves)
    {
        int bonus = PointsForWin * GetWeakTeammatePercent(ownWaves, teammateWaves, allWaves) / 100;
        return this with { PointsForWin = PointsForWin + bonus, IncludedBestPlayerBonus = bonus };
    }

    static int GetWeakTeammatePercent(int ownWaves, int teammateWaves, IEnumerable<int> allWaves)
    {
        int[] bestFirst = [.. allWaves.OrderDescending()];
        if (ownWaves < bestFirst[0])
            return 0;
        // The further the teammate was behind the next player, the higher the bonus.
        return Array.IndexOf(bestFirst, teammateWaves) switch
        {
            2 => Math.Min(5 + bestFirst[1] - bestFirst[2], 15),
            3 => Math.Min(15 + bestFirst[2] - bestFirst[3], 30),
            _ => 0,
        };
    }

    /// <summary>Calculates the points from those of all players. Matches with a room code bring none.</summary>
    public static PointsAtStake Calculate(
        MatchTerms terms,
        MatchSeat me,
        IReadOnlyList<MatchSeat> teammates,
        IReadOnlyList<MatchSeat> opponents
    )
    {
        string[] opponentIds = [.. opponents.Select(static seat => seat.Id)];
        bool isByCode = terms.RoomCode != "";
        if (isByCode || opponents.Count == 0)
            return new(terms.Kind, isByCode, PointsForWin: 0, IncludedWinBonus: 0, PointsForDefeat: 0, opponentIds);
        // The screens show whether a boost has changed the points, even if it ends during the match.
        MatchBoosts.HasDoubleWinPoints = MatchBoosts.AreWinsDoubled;
        MatchBoosts.HasLossProtection = MatchBoosts.AreDefeatsFree;
        MatchPointCalculator calculator = new(terms.Kind);
        int ownPoints = me.Card.MatchPoints;
        int win;
        int defeat;
        int bonus;
        if (terms.Format.PlayersPerTeam > 1)
        {
            int[] teamPoints = [ownPoints, .. teammates.Select(static seat => seat.Card.MatchPoints)];
            win = calculator.CalculateTeamWinPoints(teamPoints, opponents, out bonus);
            defeat = calculator.CalculateTeamDefeatPoints(teamPoints, opponents);
        }
        else if (terms.Format.PlayerCount > 2)
        {
            win = calculator.CalculateFourPlayerWinPoints(ownPoints, opponents, out bonus);
            defeat = calculator.CalculateFourPlayerDefeatPoints(ownPoints, opponents);
        }
        else
        {
            MatchSeat opponent = opponents[0];
            win = calculator.CalculateDuelWinPoints(ownPoints, opponent.Id, opponent.Card.MatchPoints, out bonus);
            defeat = calculator.CalculateDuelDefeatPoints(ownPoints, opponent.Id, opponent.Card.MatchPoints);
        }
        return new(terms.Kind, isByCode, Math.Max(0, win), bonus, defeat, opponentIds);
    }
}
