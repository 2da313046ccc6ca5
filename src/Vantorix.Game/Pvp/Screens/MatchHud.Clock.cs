using System.Globalization;

namespace Vantorix.Game;

// Countdowns: the time left in the match, and the time left to overtake a leader without ships.
public sealed partial class MatchHud
{
    const int HurrySeconds = 30;
    const int CountdownSeconds = 10;

    /// <summary>Seconds left at the last update; null while the clock is not running.</summary>
    int? lastSecond;

    void ShowClock(bool isFlight)
    {
        if (!isFlight)
        {
            ClockText.Value = "";
            CountdownText.Value = "";
            lastSecond = null;
            return;
        }
        int secondsLeft = (int)Math.Ceiling(match.SecondsLeft);
        ClockText.Value = TimeSpan.FromSeconds(secondsLeft).ToString("m\\:ss", CultureInfo.InvariantCulture);
        ClockText.Color = secondsLeft > HurrySeconds ? CalmColor : HurryColor;
        CountdownText.Value = secondsLeft <= CountdownSeconds ? $"{secondsLeft}" : "";
        if (secondsLeft >= lastSecond)
            return;
        bool hasPassedHalfMinute = lastSecond > HurrySeconds && secondsLeft <= HurrySeconds;
        lastSecond = secondsLeft;
        if (hasPassedHalfMinute)
            ShowNews(Localize("match_half_minute"), HurryColor, "match-hurry");
        if (secondsLeft <= HurrySeconds)
            PulseClock(ClockText.Transform, 1.4f);
        if (secondsLeft <= CountdownSeconds)
        {
            PulseClock(CountdownText.Transform, 1.5f);
            SoundManager.Instance.PlayInterfaceSound("match-clock", isOneShot: true);
        }
    }

    static void PulseClock(Transform clock, float size)
    {
        clock.LocalScale = new Vector2(size);
        clock.TweenScale(1, 0.5f).RunWhilePaused();
    }

    /// <summary>
    /// Shows how long a leader without ships can still be overtaken. Other players without ships are told to wait for
    /// the end.
    /// </summary>
    void ShowTimeToOvertake(bool isFlight)
    {
        double? secondsLeft = isFlight ? match.Players.TimeToOvertake : null;
        bool hasNoShips = isFlight && match.Me is { Progress: { SequenceNumber: > 0, ShipsLeft: <= 0 } };
        // Players without ships need no free view of enemies, so what they wait for can be drawn on top.
        NoticeCanvas.SortingLayer = hasNoShips ? "Hud" : "Notices";
        OvertakePanel.SetActive(secondsLeft != null || hasNoShips);
        if (!OvertakePanel.IsActiveSelf)
            return;
        bool isAhead = match.Players.GetTeam(match.Players.Leader) == ownTeam;
        OvertakeText.Value = GetOvertakeText(isCountingDown: secondsLeft != null, isAhead, hasNoShips);
        OvertakeBar.GameObject.SetActive(secondsLeft != null);
        if (secondsLeft is { } seconds)
            OvertakeBar.Show(
                (float)(seconds / MatchRules.SecondsToOvertake),
                $"{Math.Ceiling(seconds)}",
                isAhead ? "green" : "red"
            );
    }

    string GetOvertakeText(bool isCountingDown, bool isAhead, bool hasNoShips)
    {
        if (!isCountingDown)
            return Localize("match_wait_end");
        if (isAhead)
            return Localize("match_hold");
        return hasNoShips ? Localize("match_wait_end") : GetChaseText(match.Players.Leader);
    }

    /// <summary>Returns the text that says how many waves the player has to beat.</summary>
    string GetChaseText(MatchSeat leader)
    {
        if (match.Terms.Format.PlayersPerTeam == 1)
            return Localize("match_chase", Text.Escape(leader.Card.Name), leader.Progress.Wave);
        int teamWaves = MatchResultExplanation.CountTeamWaves(match.Players.Seats, leader.Team);
        return Localize("match_chase_team", teamWaves);
    }
}
