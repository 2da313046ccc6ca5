namespace Vantorix.Game;

/// <summary>
/// Explains the result of a match in one line. It points out a close match, because players want to repeat those.
/// </summary>
public static class MatchResultExplanation
{
    public static string Of(MatchFlow match, MatchOutcome outcome)
    {
        if (outcome == MatchOutcome.CalledOff)
        {
            return match.State.EndReason == MatchEnd.CalledOff
                ? Localize("match_missing")
                : $"{match.MissedStartReason} {Localize("match_given_back")}".TrimStart();
        }
        if (match.HasLostByTimeout)
            return Localize("match_was_away");
        return Of(match.Seats, match.State.EndReason, outcome == MatchOutcome.Won);
    }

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
        MatchProgress own = seats.First(seat => seat.Side == me.Side).Run;
        int waves = Math.Abs(best.Run.Wave - own.Wave);
        int seconds = Math.Max(1, (int)Math.Ceiling(Math.Abs(best.Run.SecondsInWave - own.SecondsInWave)));
        // In a match of four, a player without ships is out while the others fly on. Whether it was close is known only
        // at the end.
        bool isFlownOut =
            me.Exit == null || (me is { Exit: MatchExit.TooFarBehind, Run.ShipsLeft: <= 0 } && end != MatchEnd.None);
        int ours = WavesOf(seats, me.Side);
        int theirs = WavesOf(seats, best.Side);
        bool isTeam = seats.Any(seat => !seat.IsMe && seat.Side == me.Side);
        bool isNarrow = isTeam ? waves == 0 && ours == theirs : waves <= 1;
        bool isClose = isNarrow && isFlownOut && best.Exit == null;
        // The match ends the moment that somebody overtakes a leader without ships. The lead is always tiny then, so it
        // does not mean that the match was close.
        double ownFlightTime = seats.Where(seat => seat.Side == me.Side).Max(static seat => seat.Run.SecondsFlown);
        bool isOvertaken =
            end == MatchEnd.LeaderUnbeatable
            && me.Exit == null
            && best.Run.ShipsLeft > 0
            && best.Run.SecondsFlown > ownFlightTime + SameMoment;
        string name = Text.Escape(best.Card.Name);
        if (isWon)
            return ReasonForWin(rivals, name, isClose);
        if (me is { Exit: MatchExit.TooFarBehind, Run.ShipsLeft: > 0 })
            return Localize("match_why_behind");
        if (isTeam && theirs > ours)
            return Localize("match_why_team", theirs, ours);
        if (end == MatchEnd.TargetWaveReached)
            return Localize("match_why_target", name);
        if (isClose && !isOvertaken)
            return waves == 1 ? Localize("match_short_wave") : Localize("match_short_seconds", seconds);
        if (end == MatchEnd.LeaderUnbeatable && me.Run.ShipsLeft > 0 && best.Run.ShipsLeft <= 0)
            return Localize("match_why_chase", name);
        return waves == 0 ? Localize("match_why_same_wave", name) : Localize("match_why_further", name, best.Run.Wave);
    }

    static string ReasonForWin(MatchSeat[] rivals, string bestName, bool isClose)
    {
        if (rivals is [{ Exit: MatchExit.Left }])
            return Localize("match_left", bestName);
        if (rivals is [{ Exit: MatchExit.ConnectionLost }])
            return Localize("match_away", bestName);
        if (Array.TrueForAll(rivals, static rival => rival is { Exit: MatchExit.TooFarBehind, Run.ShipsLeft: > 0 }))
            return Localize("match_why_ahead");
        return isClose ? Localize("match_close") : "";
    }

    /// <summary>Returns the waves that count for a team: the sum over all its members.</summary>
    public static int WavesOf(IEnumerable<MatchSeat> seats, int side) =>
        seats.Where(seat => seat.Side == side).Sum(static seat => seat.Run.Wave);
}
