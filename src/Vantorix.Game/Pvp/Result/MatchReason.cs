namespace Vantorix.Game;

/// <summary>
/// Explains the result of a match in one line. It points out a close match, because players want to repeat those.
/// </summary>
public static class MatchReason
{
    public static string Of(MatchFlow match, MatchOutcome outcome) =>
        outcome == MatchOutcome.CalledOff
            ? match.State.end == MatchEnd.CalledOff
                ? Localize("match_missing")
                : $"{match.MissedStartReason} {Localize("match_given_back")}".TrimStart()
            : match.WasDisconnected
                ? Localize("match_was_away")
                : Of(match.Seats, match.State.end, outcome == MatchOutcome.Won);

    /// <param name="seats">Best first.</param>
    public static string Of(IReadOnlyList<MatchSeat> seats, MatchEnd end, bool isWon)
    {
        const double SameMoment = 3;
        if (
            seats.FirstOrDefault(static seat => seat.IsMe) is not { } me
            || seats.Where(seat => seat.Side != me.Side).ToArray() is not [var best, ..] rivals
        )
            return "";
        // Teams with the same number of waves are ranked by their best players, so compare those.
        MatchRun own = seats.First(seat => seat.Side == me.Side).Run;
        int waves = Math.Abs(best.Run.wave - own.wave);
        int seconds = Math.Max(1, (int)Math.Ceiling(Math.Abs(best.Run.second - own.second)));
        // In a match of four, a player without ships is out while the others fly on. Whether it was close is known only
        // at the end.
        bool isFlownOut =
            me.Exit == null || (me is { Exit: MatchExit.Behind, Run.lives: <= 0 } && end != MatchEnd.None);
        int ours = WavesOf(seats, me.Side);
        int theirs = WavesOf(seats, best.Side);
        bool isTeam = seats.Any(seat => !seat.IsMe && seat.Side == me.Side);
        bool isClose = (isTeam ? waves == 0 && ours == theirs : waves <= 1) && isFlownOut && best.Exit == null;
        // The match ends the moment that somebody overtakes a leader without ships. The lead is always tiny then, so it
        // does not mean that the match was close.
        bool isOvertaken =
            end == MatchEnd.Ahead
            && me.Exit == null
            && best.Run.lives > 0
            && best.Run.flown
                > seats.Where(seat => seat.Side == me.Side).Max(static seat => seat.Run.flown) + SameMoment;
        string name = Text.Escape(best.Card.name);
        if (isWon)
        {
            return rivals is [{ Exit: MatchExit.Left }] ? Localize("match_left", name)
                : rivals is [{ Exit: MatchExit.Silent }] ? Localize("match_away", name)
                : Array.TrueForAll(rivals, static rival => rival is { Exit: MatchExit.Behind, Run.lives: > 0 })
                    ? Localize("match_why_ahead")
                : isClose ? Localize("match_close")
                : "";
        }
        return me is { Exit: MatchExit.Behind, Run.lives: > 0 } ? Localize("match_why_behind")
            : isTeam && theirs > ours ? Localize("match_why_team", theirs, ours)
            : end == MatchEnd.Target ? Localize("match_why_target", name)
            : isClose && !isOvertaken
                ? waves == 1 ? Localize("match_short_wave")
                    : Localize("match_short_seconds", seconds)
            : end == MatchEnd.Ahead && me.Run.lives > 0 && best.Run.lives <= 0 ? Localize("match_why_chase", name)
            : waves == 0 ? Localize("match_why_same_wave", name)
            : Localize("match_why_further", name, best.Run.wave);
    }

    /// <summary>Returns the waves that count for a team: the sum over all its members.</summary>
    public static int WavesOf(IEnumerable<MatchSeat> seats, int side) =>
        seats.Where(seat => seat.Side == side).Sum(static seat => seat.Run.wave);
}
