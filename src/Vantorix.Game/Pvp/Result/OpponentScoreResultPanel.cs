/*
 * Fills one text, once at start, with the win and loss totals that MatchOpponents returns for the
 * match's first opponent ID.
 */
namespace Vantorix.Game;

/// <summary>Total wins and losses against this opponent.</summary>
public sealed class OpponentScoreResultPanel : Component
{
    public Text ScoreText = null!;

    protected override void Start()
    {
        MatchFlow? match = MatchFlow.Current;
        MatchSeat? opponent = match?.Players.Seats.FirstOrDefault(static seat => !seat.IsMe);
        // OpponentIds[0] needs at least one entry, which the OpponentScore section ensures by
        // demanding exactly one.
        if (match?.Gain is not { } gain || opponent == null)
            return;
        (int wins, int losses) = MatchOpponents.GetScore(gain.PointsAtStake.OpponentIds[0]);
        ScoreText.Value = Localize("match_score", wins, losses, Text.Escape(opponent.Card.Name));
    }
}
