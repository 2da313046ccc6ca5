namespace Vantorix.Server;

/// <summary>
/// The race while it is being flown. A player who has lost his ship or is too slow is defeated, and out of the race.
/// Players can send traps to each other.
/// </summary>
sealed partial class Race
{
    /// <summary>How long a real player's game may be silent before he is out.</summary>
    const long SilenceTimeout = 45 * Second;

    /// <summary>Shortest time in which a wave can be passed.</summary>
    const double MinSecondsPerWave = 3;

    /// <summary>How long a round waits at its end for reports that are still on their way.</summary>
    const double ReportDelaySeconds = 1.5;

    /// <summary>If a player is defeated within this time after a trap, it counts as the reason.</summary>
    const double TrapCreditSeconds = 30;

    /// <summary>How long a real player is safe after a trap.</summary>
    const double TrapProtectionSeconds = 20;

    /// <summary>Percentage of waves in which a simulated player sends a trap.</summary>
    const int TrapPercent = 10;

    /// <summary>Percentage of traps that bring a simulated player down.</summary>
    const int TrapKillPercent = 15;

    public const int TrapKindCount = 10;

    const int WavesPerRound = 6;

    /// <summary>
    /// Seconds by which the waves of each round must be passed. This catches players who linger at a boss, and hurries
    /// longer races to their end.
    /// </summary>
    static readonly double[] RoundEndSeconds = [130, 260, 380, 490, 590];

    /// <summary>Length of all further rounds.</summary>
    const double SecondsPerExtraRound = 60;

    /// <summary>
    /// Milliseconds of silence that are always tolerated. A busy machine may hold a game up, and this takes no less
    /// time when races run faster than usual.
    /// </summary>
    public long MinSilenceTimeout { get; init; }

    /// <summary>Raised for each real player whose race is over, with his place.</summary>
    public event Action<Racer, int>? RacerFinished;

    /// <summary>Returns the wave that must be reached in a round, and the second by which it must be reached.</summary>
    public static (int Wave, double Second) GetRoundTarget(int round)
    {
        int wave = WavesPerRound * round;
        if (round <= RoundEndSeconds.Length)
            return (wave, RoundEndSeconds[round - 1]);
        int extraRounds = round - RoundEndSeconds.Length;
        return (wave, RoundEndSeconds[^1] + SecondsPerExtraRound * extraRounds);
    }

    /// <summary>Whether a real player's game has sent nothing for too long.</summary>
    bool IsSilent(Racer racer) =>
        racer.IsReal && clock() - racer.LastHeardTime > Math.Max(SilenceTimeout, MinSilenceTimeout);

    IEnumerable<Racer> FlyingRacers => racers.Where(static racer => racer.IsFlying);

    /// <summary>Handles the regular report of a player's game.</summary>
    /// <param name="wave">The wave that he has reached, or 0 before take-off.</param>
    /// <param name="isDefeated">Whether he has lost his ship.</param>
    public void HandleReport(Racer racer, int wave, bool isDefeated, DefeatReason reason)
    {
        racer.LastHeardTime = clock();
        if (wave > 0)
            racer.HasTakenOff = true;
        if (Phase != SurvivalRacePhase.Playing)
            return;
        if (SecondsFlown >= 0 && racer.IsFlying)
        {
            int highestPossibleWave = 2 + (int)(SecondsFlown / MinSecondsPerWave);
            RecordWave(racer, Math.Min(wave, highestPossibleWave), SecondsFlown);
        }
        // This can happen before the first wave, if a game takes too long to load.
        if (isDefeated)
            Eliminate(racer, reason);
    }

    static void RecordWave(Racer racer, int wave, double second)
    {
        if (wave > racer.Info.Wave)
        {
            racer.Info.Wave = wave;
            racer.WaveReachedSecond = second;
        }
    }

    /// <summary>Takes a player out of the race. If only one squad is left afterwards, the race is over.</summary>
    void Eliminate(Racer racer, DefeatReason reason)
    {
        if (!racer.IsFlying || Phase != SurvivalRacePhase.Playing)
            return;
        racer.Info.IsDefeated = true;
        racer.Info.DefeatReason = reason;
        racer.DefeatSecond = Math.Max(0, SecondsFlown);
        if (reason != DefeatReason.TooSlow)
            CreditTrapSender(racer);
        Sort();
        int squadId = racer.Info.SquadId;
        bool isSquadOut = !racers.Exists(other => other.Info.SquadId == squadId && other.IsFlying);
        if (isSquadOut)
            ReportResults(squadId);
        int squadsLeft = FlyingRacers.Select(static other => other.Info.SquadId).Distinct().Count();
        if (squadsLeft < 2)
            Finish();
    }

    /// <summary>If a trap has hit a player shortly before his defeat, names its sender as the reason.</summary>
    void CreditTrapSender(Racer defeated)
    {
        if (defeated.LastTrapHit is not { } hit || SecondsFlown - hit.Second > TrapCreditSeconds)
            return;
        defeated.Info.DefeatReason = DefeatReason.KilledByTrap;
        defeated.Info.TrapSenderId = hit.Sender.Info.PlayerId;
        defeated.Info.TrapSenderName = hit.Sender.Info.Name;
    }

    /// <summary>Tells the real players of a squad, for whom the race is over, which place they have reached.</summary>
    void ReportResults(int squadId)
    {
        foreach (Racer racer in racers.Where(racer => racer.IsReal && racer.Info.SquadId == squadId).ToArray())
            RacerFinished?.Invoke(racer, GetPlace(racer));
    }

    /// <summary>Ends the race. The winning squad is listed first.</summary>
    void Finish()
    {
        Phase = SurvivalRacePhase.Finished;
        ReportResults(racers[0].Info.SquadId);
    }

    /// <summary>Sorts the players by how well they have done, best first.</summary>
    void Sort()
    {
        Racer[] sorted =
        [
            .. racers
                .OrderByDescending(static racer => racer.IsFlying)
                .ThenByDescending(static racer => racer.DefeatSecond)
                .ThenByDescending(static racer => racer.Info.Wave)
                .ThenBy(static racer => racer.WaveReachedSecond),
        ];
        racers.Clear();
        racers.AddRange(sorted);
    }

    /// <summary>
    /// Updates the race while it is being flown, once a second. Once all real players are defeated, ten seconds pass at
    /// once. They are only waiting to see what the simulated members of their squad still reach.
    /// </summary>
    void UpdateFlight()
    {
        const int SkippedSeconds = 9;
        UpdateRacers();
        for (int i = 0; i < SkippedSeconds; i++)
        {
            if (Phase != SurvivalRacePhase.Playing || FlyingRacers.Any(static racer => racer.IsReal))
                return;
            SkipSecond();
            UpdateRacers();
        }
    }

    /// <summary>Moves the start of the race back, so that everybody has flown a second longer.</summary>
    void SkipSecond() => firstWaveTime -= Second;

    /// <summary>
    /// Moves simulated players on, and removes silent ones. At the end of a round, also removes those who are too slow.
    /// </summary>
    void UpdateRacers()
    {
        foreach (Racer racer in FlyingRacers.Where(static racer => !racer.IsReal).ToArray())
            AdvanceSimulatedRacer(racer);
        foreach (Racer racer in FlyingRacers.Where(IsSilent).ToArray())
            Eliminate(racer, DefeatReason.ShipLost);
        Sort();
        // The defeats above may have ended the race.
        if (Phase != SurvivalRacePhase.Playing)
            return;
        (int requiredWave, double roundEndSecond) = GetRoundTarget(round);
        if (SecondsFlown < roundEndSecond + ReportDelaySeconds)
            return;
        round++;
        // Begin with the last player. The race ends when only one squad is left, so somebody always wins.
        foreach (Racer racer in FlyingRacers.Where(racer => racer.Info.Wave < requiredWave).Reverse().ToArray())
            Eliminate(racer, DefeatReason.TooSlow);
    }

    void AdvanceSimulatedRacer(Racer racer)
    {
        int wave = racer.Flight!.GetWave(SecondsFlown);
        bool isNewWave = wave > racer.Info.Wave;
        if (isNewWave && Machine.Random.Next(100) < TrapPercent)
            SendTrap(racer, Machine.Random.Next(1, TrapKindCount + 1));
        RecordWave(racer, wave, SecondsFlown);
        if (SecondsFlown >= racer.PlannedDefeatSecond)
            Eliminate(racer, DefeatReason.ShipLost);
    }

    /// <summary>
    /// Sends a trap to a random player of another squad. Returns this player, or null if no trap could be sent. Real
    /// players are safe at the start, and for a while after each trap.
    /// </summary>
    public Racer? SendTrap(Racer sender, int trapKind)
    {
        if (!sender.IsFlying || Phase != SurvivalRacePhase.Playing || SecondsFlown < 0)
            return null;
        // Players get at most one trap in each wave. They report their waves every few seconds, so they may already be
        // one further than their cards say.
        if (sender.SentTrapCount > sender.Info.Wave)
            return null;
        Racer[] targets =
        [
            .. FlyingRacers.Where(other => other.Info.SquadId != sender.Info.SquadId && !IsProtected(other)),
        ];
        if (targets.Length == 0)
            return null;
        sender.SentTrapCount++;
        Racer victim = Machine.Random.GetItems(targets, 1)[0];
        if (victim.IsReal)
        {
            // The trap waits until his game asks for it, see TakeTrap.
            victim.PendingTrapSender = sender;
            victim.PendingTrapKind = trapKind;
        }
        else
        {
            HitSimulatedRacer(victim, sender);
        }
        return victim;
    }

    /// <summary>Lets a trap hit a simulated player, which sometimes brings him down a little later.</summary>
    void HitSimulatedRacer(Racer victim, Racer sender)
    {
        victim.LastTrapHit = (sender, SecondsFlown);
        if (Machine.Random.Next(100) >= TrapKillPercent)
            return;
        double defeatSecond = SecondsFlown + Machine.Random.Next(3, 15);
        victim.PlannedDefeatSecond = Math.Min(victim.PlannedDefeatSecond, defeatSecond);
    }

    /// <summary>Whether a player cannot be hit by a trap now.</summary>
    bool IsProtected(Racer racer) =>
        racer.IsReal
        && (racer.PendingTrapSender != null || SecondsFlown - (racer.LastTrapHit?.Second ?? 0) < TrapProtectionSeconds);

    /// <summary>
    /// Returns the trap that is waiting for a player, if any. It takes effect when his game receives it.
    /// </summary>
    public (Racer Sender, int TrapKind)? TakeTrap(Racer racer)
    {
        if (racer.PendingTrapSender is not { } sender || !racer.IsFlying)
            return null;
        racer.PendingTrapSender = null;
        racer.LastTrapHit = (sender, SecondsFlown);
        return (sender, racer.PendingTrapKind);
    }
}
