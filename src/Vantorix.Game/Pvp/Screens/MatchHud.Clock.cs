using System.Globalization;

namespace Vantorix.Game;

// Countdowns: the time left in the match, and the time left to overtake a leader without ships.
public sealed partial class MatchHud
{
    const int HurrySeconds = 30;
    const int CountdownSeconds = 10;

    void ShowClock(bool isFlight)
    {
        int left = isFlight ? (int)Math.Ceiling(match.SecondsLeft) : 0;
        ClockText.Value = isFlight ? TimeSpan.FromSeconds(left).ToString("m\\:ss", CultureInfo.InvariantCulture) : "";
        CountdownText.Value = isFlight && left <= CountdownSeconds ? $"{left}" : "";
        ClockText.Color = left > HurrySeconds ? CalmColour : HurryColour;
        if (!isFlight || left >= lastSecond)
        {
            lastSecond = isFlight ? Math.Min(lastSecond, left) : int.MaxValue;
            return;
        }
        if (left <= HurrySeconds && lastSecond is > HurrySeconds and < int.MaxValue)
            ShowNews(Localize("match_half_minute"), HurryColour, "match-hurry");
        lastSecond = left;
        if (left > HurrySeconds)
            return;
        PulseClock(ClockText.Transform, 1.4f);
        if (left > CountdownSeconds)
            return;
        PulseClock(CountdownText.Transform, 1.5f);
        SoundManager.Instance.PlayInterfaceSound("match-clock", isOneShot: true);
    }

    static void PulseClock(Transform clock, float size)
    {
        clock.LocalScale = new Vector2(size);
        clock.TweenScale(1, 0.5f).RunWhilePaused();
    }

    /// <summary>
    /// Shows how long a leader without ships can still be overtaken. A player without ships waits for the end.
    /// </summary>
    void ShowTimeToOvertake(bool isFlight)
    {
        double? left = isFlight ? match.TimeToOvertake : null;
        bool hasFallen = isFlight && match.Me is { Run: { SequenceNumber: > 0, ShipsLeft: <= 0 } };
        ChasePanel.SetActive(left != null || hasFallen);
        if (!ChasePanel.IsActiveItself)
            return;
        MatchSeat first = match.Seats[0];
        bool isAhead = match.SideOf(first) == ownSide;
        if (left != null && isAhead)
            ChaseText.Value = Localize("match_hold");
        else if (left == null || hasFallen)
            ChaseText.Value = Localize("match_wait_end");
        else if (match.Terms.Format.PlayersPerTeam > 1)
            ChaseText.Value = Localize("match_chase_team", MatchResultExplanation.WavesOf(match.Seats, first.Side));
        else
            ChaseText.Value = Localize("match_chase", Text.Escape(first.Card.Name), first.Run.Wave);
        ChaseBar.GameObject.SetActive(left != null);
        if (left is { } seconds)
            ChaseBar.Show(
                (float)(seconds / MatchRules.SecondsToOvertake),
                $"{Math.Ceiling(seconds)}",
                isAhead ? "green" : "red"
            );
    }
}
