namespace Vantorix.Game;

/// <summary>Why a match ended as it did, in one line. One that was close says so: that is the one to be flown again.</summary>
public static class MatchReason
{
    public static string Of(MatchFlow match, MatchOutcome outcome)
    {
        if (outcome == MatchOutcome.CalledOff)
            return Say("match_given_back");
        if (match.WasAway)
            return Say("match_was_away");
        if (match.Me is not { } me || match.Seats.Where(seat => match.SideOf(seat) != match.SideOf(me)).ToArray() is not [var best, ..] rivals)
            return "";
        return outcome == MatchOutcome.Won ? OfVictory(match, me, rivals) : OfDefeat(match, me, best);
    }

    static string OfVictory(MatchFlow match, MatchSeat me, MatchSeat[] rivals) =>
        rivals is [{ Exit: MatchExit.Left } gone] ? Say("match_left", Text.Escape(gone.Card.name))
        : Array.TrueForAll(rivals, static rival => rival is { Exit: MatchExit.Behind, Run.lives: > 0 }) ? Say("match_why_ahead")
        : match.Terms.Form.Team == 1 && Gap(me, rivals[0]) != null ? Say("match_close") : "";

    static string OfDefeat(MatchFlow match, MatchSeat me, MatchSeat best)
    {
        string name = Text.Escape(best.Card.name);
        return me.Exit switch
        {
            MatchExit.Behind when me.Run.lives > 0 => Say("match_why_behind"),
            _ when match.State.end == MatchEnd.Target => Say("match_why_target", name),
            _ when match.Terms.Form.Team > 1 => Say("match_why_team", match.WavesOf(match.SideOf(best)), match.WavesOf(match.SideOf(me))),
            _ when Gap(me, best) is (var waves, var seconds) => waves == 1 ? Say("match_short_wave") : Say("match_short_seconds", seconds),
            _ when match.State.end == MatchEnd.Ahead && me.Run.lives > 0 && best.Run.lives <= 0 => Say("match_why_chase", name),
            _ => Say("match_why_further", name, best.Run.wave),
        };
    }

    /// <summary>None where it was not close.</summary>
    static (int Waves, int Seconds)? Gap(MatchSeat me, MatchSeat rival)
    {
        int waves = Math.Abs(rival.Run.wave - me.Run.wave);
        return waves > 1 || me.Exit != null || rival.Exit != null ? null : (waves, (int)Math.Ceiling(Math.Abs(rival.Run.second - me.Run.second)));
    }
}
