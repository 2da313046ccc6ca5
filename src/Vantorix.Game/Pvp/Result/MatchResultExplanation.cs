namespace Vantorix.Game;

/// <summary>
/// Explains the result of a match in one line. It points out a close match, because players want to repeat those.
/// </summary>
public static class MatchResultExplanation
{
    public static string GetText(MatchFlow match, MatchOutcome outcome)
    {
        if (outcome == MatchOutcome.CalledOff)
        {
            return match.State.EndReason == MatchEnd.CalledOff
                ? Localize("match_missing")
                : $"{match.MissedStartReason} {Localize("match_given_back")}".TrimStart();
        }
        if (match.HasLostByTimeout)
            return Localize("match_was_away");
        return GetText(match.Players.Seats, match.State.EndReason, outcome == MatchOutcome.Won);
    }

    /// <summary>Explains why the player has won or lost. Empty if there is nothing to say.</summary>
    /// <param name="seats">Best first.</param>
    public static string GetText(IReadOnlyList<MatchSeat> seats, MatchEnd end, bool isWon)
    {
        MatchSeat? me = seats.FirstOrDefault(static seat => seat.IsMe);
        if (me == null)
            return "";
        MatchSeat[] opponents = [.. seats.Where(seat => seat.Team != me.Team)];
        if (opponents.Length == 0)
            return "";
        MatchSeat bestOpponent = opponents[0];
        bool isClose =
            AreResultsClose(seats, me, bestOpponent) && HasPlayedToTheEnd(me, end) && bestOpponent.Exit == null;
        return isWon ? ExplainWin(opponents, isClose) : ExplainDefeat(seats, me, bestOpponent, end, isClose);
    }

    /// <summary>
    /// Returns the first reason that applies. The most particular ones come first, since the general ones at the end
    /// would also be true in their cases.
    /// </summary>
    static string ExplainDefeat(
        IReadOnlyList<MatchSeat> seats,
        MatchSeat me,
        MatchSeat bestOpponent,
        MatchEnd end,
        bool isClose
    )
    {
        string opponentName = Text.Escape(bestOpponent.Card.Name);
        MatchProgress theirBest = bestOpponent.Progress;
        MatchProgress ourBest = GetBestProgress(seats, me.Team);
        int theirWaves = CountTeamWaves(seats, bestOpponent.Team);
        int ourWaves = CountTeamWaves(seats, me.Team);
        if (me is { Exit: MatchExit.TooFarBehind, Progress.ShipsLeft: > 0 })
            return Localize("match_why_behind");
        if (HasTeammate(seats, me) && theirWaves > ourWaves)
            return Localize("match_why_team", theirWaves, ourWaves);
        if (end == MatchEnd.TargetWaveReached)
            return Localize("match_why_target", opponentName);
        if (isClose && !WasOvertaken(seats, me, bestOpponent, end))
            return ExplainCloseDefeat(ourBest, theirBest);
        if (end == MatchEnd.LeaderUnbeatable && me.Progress.ShipsLeft > 0 && theirBest.ShipsLeft <= 0)
            return Localize("match_why_chase", opponentName);
        return theirBest.Wave == ourBest.Wave
            ? Localize("match_why_same_wave", opponentName)
            : Localize("match_why_further", opponentName, theirBest.Wave);
    }

    /// <summary>Returns how little was missing: one wave or, in the same wave, some seconds.</summary>
    static string ExplainCloseDefeat(MatchProgress ourBest, MatchProgress theirBest)
    {
        if (theirBest.Wave != ourBest.Wave)
            return Localize("match_short_wave");
        double seconds = Math.Abs(theirBest.SecondsInWave - ourBest.SecondsInWave);
        return Localize("match_short_seconds", Math.Max(1, (int)Math.Ceiling(seconds)));
    }

    static bool HasTeammate(IReadOnlyList<MatchSeat> seats, MatchSeat me) =>
        seats.Any(seat => !seat.IsMe && seat.Team == me.Team);

    /// <summary>
    /// Returns how far the best player of a team has come. Teams with the same number of waves are ranked by this.
    /// </summary>
    static MatchProgress GetBestProgress(IReadOnlyList<MatchSeat> seats, int team) =>
        seats.First(seat => seat.Team == team).Progress;

    /// <summary>
    /// Whether the player and the best opponent are at most one wave apart. Two teams must have the same number of
    /// waves, and their best players must be in the same wave.
    /// </summary>
    static bool AreResultsClose(IReadOnlyList<MatchSeat> seats, MatchSeat me, MatchSeat bestOpponent)
    {
        int waveGap = Math.Abs(bestOpponent.Progress.Wave - GetBestProgress(seats, me.Team).Wave);
        if (!HasTeammate(seats, me))
            return waveGap <= 1;
        return waveGap == 0 && CountTeamWaves(seats, me.Team) == CountTeamWaves(seats, bestOpponent.Team);
    }

    /// <summary>
    /// Whether the player's result is final, and was reached without leaving or being removed. Only then can a match be
    /// called close.
    /// </summary>
    static bool HasPlayedToTheEnd(MatchSeat me, MatchEnd end)
    {
        if (me.Exit == null)
            return true;
        // In a match of four, a player without ships is out while the others fly on. The result is final when they have
        // finished, too.
        bool hasOnlyLostShips = me is { Exit: MatchExit.TooFarBehind, Progress.ShipsLeft: <= 0 };
        return hasOnlyLostShips && end != MatchEnd.None;
    }

    /// <summary>
    /// Whether an opponent has overtaken the player, who had no ships left. The match ends at that moment, so the lead
    /// is always tiny and says nothing about how close the match was.
    /// </summary>
    static bool WasOvertaken(IReadOnlyList<MatchSeat> seats, MatchSeat me, MatchSeat opponent, MatchEnd end)
    {
        if (end != MatchEnd.LeaderUnbeatable || me.Exit != null || opponent.Progress.ShipsLeft <= 0)
            return false;
        // Flights count as equally long if they ended within these seconds.
        const double Tolerance = 3;
        double ownFlightTime = seats.Where(seat => seat.Team == me.Team).Max(static seat => seat.Progress.SecondsFlown);
        return opponent.Progress.SecondsFlown > ownFlightTime + Tolerance;
    }

    static string ExplainWin(MatchSeat[] opponents, bool isClose)
    {
        string bestName = Text.Escape(opponents[0].Card.Name);
        if (opponents is [{ Exit: MatchExit.Left }])
            return Localize("match_left", bestName);
        if (opponents is [{ Exit: MatchExit.ConnectionLost }])
            return Localize("match_away", bestName);
        bool areAllFarBehind = Array.TrueForAll(
            opponents,
            static seat => seat is { Exit: MatchExit.TooFarBehind, Progress.ShipsLeft: > 0 }
        );
        if (areAllFarBehind)
            return Localize("match_why_ahead");
        return isClose ? Localize("match_close") : "";
    }

    /// <summary>Returns the waves that count for a team: the sum over all its members.</summary>
    public static int CountTeamWaves(IEnumerable<MatchSeat> seats, int team) =>
        seats.Where(seat => seat.Team == team).Sum(static seat => seat.Progress.Wave);
}
