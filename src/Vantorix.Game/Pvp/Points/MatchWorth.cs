using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// Points to win or lose in a match, fixed at its start. They are stored with the stake, so that a late result counts
/// the same.
/// </summary>
/// <param name="WinBonus">Part of the win that comes from combat power and win streak.</param>
/// <param name="OpponentIds">User ids of all opponents.</param>
/// <param name="BestPlayerBonus">Part of the win that comes from having been the best player.</param>
public sealed record MatchWorth(
    MatchKind Kind,
    [property: JsonPropertyName("IsByCode")] bool HasRoomCode,
    [property: JsonPropertyName("Win")] int PointsForWin,
    [property: JsonPropertyName("Bonus")] int WinBonus,
    [property: JsonPropertyName("Lose")] int PointsForDefeat,
    [property: JsonPropertyName("Rivals")] string[] OpponentIds,
    [property: JsonPropertyName("Best")] int BestPlayerBonus = 0
)
{
    /// <summary>
    /// Whether the match changes the player's own points. Matches among friends and for the clan do not, but a win in
    /// the clan tour still brings gold, quest progress and clan points.
    /// </summary>
    [JsonPropertyName("MovesPoints")]
    public bool ChangesPoints => !HasRoomCode && Kind != MatchKind.PvP1vs1ClanTour;

    public static readonly MatchWorth Nothing = new(
        default,
        HasRoomCode: true,
        PointsForWin: 0,
        WinBonus: 0,
        PointsForDefeat: 0,
        OpponentIds: []
    );

    /// <summary>
    /// Returns a copy that rewards a player who has carried a weak teammate: up to 30 % more for the win if the player
    /// was the best of four and the teammate came third or last.
    /// </summary>
    /// <param name="ownWaves">Waves that the player reached.</param>
    public MatchWorth WithCarryBonus(int ownWaves, int teammateWaves, IEnumerable<int> allWaves)
    {
        int[] bestFirst = [.. allWaves.OrderDescending()];
        int percent = 0;
        if (ownWaves >= bestFirst[0])
        {
            // The further the teammate was behind the next player, the higher the bonus.
            percent = Array.IndexOf(bestFirst, teammateWaves) switch
            {
                2 => Math.Min(5 + bestFirst[1] - bestFirst[2], 15),
                3 => Math.Min(15 + bestFirst[2] - bestFirst[3], 30),
                _ => 0,
            };
        }
        int bonus = PointsForWin * percent / 100;
        return this with { PointsForWin = PointsForWin + bonus, BestPlayerBonus = bonus };
    }

    /// <summary>Returns what the match is worth for the player. Matches with a room code are worth no points.</summary>
    public static MatchWorth Calculate(
        MatchTerms terms,
        MatchSeat me,
        IReadOnlyList<MatchSeat> teammates,
        IReadOnlyList<MatchSeat> opponents
    )
    {
        string[] opponentIds = [.. opponents.Select(static seat => seat.Id)];
        bool isByCode = terms.RoomCode != "";
        if (isByCode || opponents.Count == 0)
            return new(terms.Kind, isByCode, PointsForWin: 0, WinBonus: 0, PointsForDefeat: 0, opponentIds);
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
