using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// Points to win or lose in a match, fixed at its start. They are stored with the stake, so that a late result counts
/// the same.
/// </summary>
/// <param name="WinBonus">Part of the win that comes from combat power and win streak.</param>
/// <param name="RivalIds">User ids of all opponents.</param>
/// <param name="BestPlayerBonus">Part of the win that comes from having been the best player.</param>
public sealed record MatchWorth(
    MatchKind Kind,
    bool IsByCode,
    [property: JsonPropertyName("Win")] int PointsForWin,
    [property: JsonPropertyName("Bonus")] int WinBonus,
    [property: JsonPropertyName("Lose")] int PointsForDefeat,
    [property: JsonPropertyName("Rivals")] string[] RivalIds,
    [property: JsonPropertyName("Best")] int BestPlayerBonus = 0
)
{
    /// <summary>
    /// Whether the match changes the player's own points. Matches among friends and for the clan do not, but a win in
    /// the clan tour still brings gold, quest progress and clan points.
    /// </summary>
    [JsonPropertyName("MovesPoints")]
    public bool ChangesPoints => !IsByCode && Kind != MatchKind.PVP1vs1ClanTour;

    public static readonly MatchWorth Nothing = new(0, true, 0, 0, 0, []);

    /// <summary>
    /// Returns a copy with up to 30 % more for the win if the player was the best of four and the team mate came third
    /// or last.
    /// </summary>
    public MatchWorth WithCarryBonus(int ownWaves, int mateWaves, IEnumerable<int> allWaves)
    {
        int[] waves = [.. allWaves.OrderDescending()];
        int percent = 0;
        bool isBest = ownWaves >= waves[0];
        if (isBest)
        {
            int matePosition = Array.IndexOf(waves, mateWaves);
            // The further the team mate has fallen behind, the higher the bonus.
            percent = matePosition switch
            {
                2 => Math.Min(waves[1] - waves[2] + 5, 15),
                3 => Math.Min(waves[2] - waves[3] + 15, 30),
                _ => 0,
            };
        }
        int bonus = PointsForWin * percent / 100;
        return this with { PointsForWin = PointsForWin + bonus, BestPlayerBonus = bonus };
    }

    /// <summary>Returns what the match is worth for the player. Matches with a room code are worth no points.</summary>
    public static MatchWorth Of(
        MatchTerms terms,
        MatchSeat me,
        IReadOnlyList<MatchSeat> mates,
        IReadOnlyList<MatchSeat> rivals
    )
    {
        string[] rivalIds = [.. rivals.Select(static seat => seat.Id)];
        bool isByCode = terms.RoomCode != "";
        if (isByCode || rivals.Count == 0)
            return new(terms.Kind, isByCode, PointsForWin: 0, WinBonus: 0, PointsForDefeat: 0, rivalIds);
        MatchPointCalculator calculator = new(terms.Kind);
        int ownPoints = me.Card.MatchPoints;
        int[] rivalPoints = [.. rivals.Select(static seat => seat.Card.MatchPoints)];
        int win;
        int defeat;
        int bonus;
        if (terms.Format.PlayersPerTeam > 1)
        {
            int[] teamPoints = [ownPoints, .. mates.Select(static seat => seat.Card.MatchPoints)];
            win = calculator.TeamWinPoints(teamPoints, rivalIds, rivalPoints, out bonus);
            defeat = calculator.TeamDefeatPoints(teamPoints, rivalIds, rivalPoints);
        }
        else if (terms.Format.PlayerCount > 2)
        {
            win = calculator.FourPlayerWinPoints(ownPoints, rivalPoints, rivalIds, out bonus);
            defeat = calculator.FourPlayerDefeatPoints(ownPoints, rivalPoints, rivalIds);
        }
        else
        {
            win = calculator.DuelWinPoints(ownPoints, rivalIds[0], rivalPoints[0], out bonus);
            defeat = calculator.DuelDefeatPoints(ownPoints, rivalIds[0], rivalPoints[0]);
        }
        return new(terms.Kind, isByCode, Math.Max(0, win), bonus, defeat, rivalIds);
    }
}
