/*
 * Shows the time left in the match and the chance to overtake the leader. Show calls ShowClock and
 * then ShowChase at each refresh, even outside the flight, so that both can clear their displays.
 * As several refreshes fall within one second, lastSecond limits pulses and sounds to one per new
 * second. ShowChase compares sides with own, which Show must set first.
 */
using System.Globalization;

namespace Vantorix.Game;

// Countdowns: the time left in the match, and the time left to overtake a leader without ships.
public sealed partial class MatchPanel
{
    const int HalfMinute = 30;
    const int LastSeconds = 10;

    void ShowClock(bool isFlight)
    {
        // Rounded up, so 9.2 seconds count as 10, and 0 appears only once the time has run out.
        int left = isFlight ? (int)Math.Ceiling(match.Left) : 0;
        txtClock.Value = isFlight ? TimeSpan.FromSeconds(left).ToString("m\\:ss", CultureInfo.InvariantCulture) : "";
        txtLast.Value = isFlight && left <= LastSeconds ? $"{left}" : "";
        txtClock.Color = left > HalfMinute ? Calm : Hurry;
        // Only a new lowest second goes on: 12.9 and 12.7 both give 13, so the second one stops
        // here. Outside the flight, the reset to int.MaxValue makes the first second of the next
        // flight count as new.
        if (!isFlight || left >= lastSecond)
        {
            lastSecond = isFlight ? Math.Min(lastSecond, left) : int.MaxValue;
            return;
        }
        // Going from 31 to 30 is news, but a first reading of 25 is not, because lastSecond is
        // still int.MaxValue.
        if (left <= HalfMinute && lastSecond is > HalfMinute and < int.MaxValue)
            ShowNews(Localize("match_half_minute"), Hurry, "match-hurry");
        lastSecond = left;
        if (left > HalfMinute)
            return;
        PulseClock(txtClock.Transform, 1.4f);
        if (left > LastSeconds)
            return;
        PulseClock(txtLast.Transform, 1.5f);
        SoundManager.Instance.PlaySoundUI("match-clock", isOneShot: true);
    }

    static void PulseClock(Transform clock, float size)
    {
        clock.LocalScale = new Vector2(size);
        clock.TweenScale(1, 0.5f).Unscaled();
    }

    /// <summary>
    /// Shows how long a leader without ships can still be overtaken. A player without ships waits for the end.
    /// </summary>
    void ShowChase(bool isFlight)
    {
        double? left = isFlight ? match.TimeToOvertake : null;
        bool hasFallen = isFlight && match.Me is { Run: { n: > 0, lives: <= 0 } };
        chase.SetActive(left != null || hasFallen);
        if (!chase.ActiveSelf)
            return;
        MatchSeat first = match.Seats[0];
        bool isAhead = match.SideOf(first) == own;
        // Checked before hasFallen, so a player without ships whose side leads still reads the
        // hold text. If left is null here, the player has fallen and can only wait.
        if (left != null && isAhead)
            txtChase.Value = Localize("match_hold");
        else if (left == null || hasFallen)
            txtChase.Value = Localize("match_wait_end");
        else if (match.Terms.Form.Team > 1)
            txtChase.Value = Localize("match_chase_team", MatchReason.WavesOf(match.Seats, first.Side));
        else
            txtChase.Value = Localize("match_chase", Text.Escape(first.Card.name), first.Run.wave);
        chaseBar.GameObject.SetActive(left != null);
        if (left is { } seconds)
            chaseBar.Show(
                (float)(seconds / MatchRules.TimeToOvertake),
                $"{Math.Ceiling(seconds)}",
                isAhead ? "green" : "red"
            );
    }
}
