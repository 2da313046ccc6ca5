/*
 * Writes the totals from MatchScores into one text at start, and leaves it alone without a gain or
 * a seat other than the player's.
 */
namespace Vantorix.Game;

/// <summary>Total wins and losses against this opponent.</summary>
public sealed class ResultScore : Component
{
    public Text txtScore = null!;

    protected override void Start()
    {
        // Rivals must also hold an entry, because its first one is read unchecked below.
        if (
            MatchFlow.Current is not { Gain: { } gain } match
            || match.Seats.FirstOrDefault(static seat => !seat.IsMe) is not { } rival
        )
            return;
        (int wins, int losses) = MatchScores.ScoreAgainst(gain.Worth.Rivals[0]);
        txtScore.Value = Localize("match_score", wins, losses, Text.Escape(rival.Card.name));
    }
}
