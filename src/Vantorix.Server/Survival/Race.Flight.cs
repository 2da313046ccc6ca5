namespace Vantorix.Server;

/// <summary>The race while it is being flown: how far everybody is, who falls, and who sent the trap.</summary>
sealed partial class Race
{
    const long SilenceTimeout = 45 * Second;
    const long DeletionDelay = 240 * Second;

    /// <summary>
    /// In seconds: the shortest time for a wave, and the delay for reports that are still on their way at the end of a
    /// round.
    /// </summary>
    const double MinSecondsPerWave = 3;
    const double ReportDelaySeconds = 1.5;

    /// <summary>
    /// Seconds after a trap in which a fall counts as its sender's doing, and seconds for which a real player is then
    /// safe from the next one.
    /// </summary>
    const double TrapCreditSeconds = 30;
    const double TrapProtectionSeconds = 20;

    /// <summary>
    /// Percentage of waves in which a simulated player sends a trap, and percentage of traps that bring a simulated
    /// player down.
    /// </summary>
    const int TrapPercent = 10;
    const int TrapKillPercent = 15;

    const int WavesPerRound = 6;
    const double SecondsPerExtraRound = 60;

    /// <summary>
    /// Seconds by which the waves of each round must be passed. This catches players who linger at a boss, and hurries
    /// longer races to their end.
    /// </summary>
    static readonly double[] RoundEndSeconds = [130, 260, 380, 490, 590];

    int round = 1;

    /// <summary>
    /// Milliseconds of silence that are always tolerated, because a busy machine may hold a game up however fast races
    /// run.
    /// </summary>
    public long MinSilenceTimeout { get; init; }

    /// <summary>Raised for each real player whose race is over, with his place.</summary>
    public event Action<Racer, int>? Ended;

    /// <summary>Returns the wave that must be reached in a round, and the second by which it must be reached.</summary>
    public static (int Wave, double At) RoundTargetOf(int round) =>
        (
            WavesPerRound * round,
            round <= RoundEndSeconds.Length
                ? RoundEndSeconds[round - 1]
                : RoundEndSeconds[^1] + SecondsPerExtraRound * (round - RoundEndSeconds.Length)
        );

    bool IsSilent(Racer racer) =>
        racer.IsReal && clock() - racer.LastHeardTime > Math.Max(SilenceTimeout, MinSilenceTimeout);

    IEnumerable<Racer> Flying => racers.Where(static racer => racer.IsFlying);

    public void HandleReport(Racer racer, int wave, bool isDead, DefeatReason reason)
    {
        racer.LastHeardTime = clock();
        racer.HasTakenOff |= wave > 0;
        if (Phase != SurvivalRacePhase.Playing || SecondsFlown < 0 || !racer.IsFlying)
        {
            // A game that takes too long to load is out before the first wave.
            if (isDead && Phase == SurvivalRacePhase.Playing)
                Eliminate(racer, reason);
            return;
        }
        RecordWave(racer, Math.Min(wave, 2 + (int)(SecondsFlown / MinSecondsPerWave)), SecondsFlown);
        if (isDead)
            Eliminate(racer, reason);
    }

    static void RecordWave(Racer racer, int wave, double second)
    {
        if (wave > racer.Card.Wave)
        {
            racer.Card.Wave = wave;
            racer.WaveReachedSecond = second;
        }
    }

    void Eliminate(Racer racer, DefeatReason reason)
    {
        if (!racer.IsFlying || Phase != SurvivalRacePhase.Playing)
            return;
        SurvivalRacer card = racer.Card;
        card.IsDefeated = true;
        card.DefeatReason = reason;
        racer.FallSecond = Math.Max(0, SecondsFlown);
        if (
            reason != DefeatReason.TooSlow
            && racer.LastTrapHit is { } trap
            && SecondsFlown - trap.At <= TrapCreditSeconds
        )
        {
            card.DefeatReason = DefeatReason.KilledByTrap;
            card.TrapSenderId = trap.By.Card.PlayerId;
            card.TrapSenderName = trap.By.Card.Name;
        }
        Sort();
        if (!racers.Exists(other => other.Card.SquadId == card.SquadId && other.IsFlying))
            ReportResults(card.SquadId);
        int teamsLeft = Flying.Select(static other => other.Card.SquadId).Distinct().Count();
        if (teamsLeft < 2)
            Finish();
    }

    void ReportResults(int team)
    {
        foreach (Racer racer in racers.Where(racer => racer.IsReal && racer.Card.SquadId == team).ToArray())
            Ended?.Invoke(racer, PlaceOf(racer));
    }

    void Finish()
    {
        Phase = SurvivalRacePhase.Finished;
        ReportResults(racers[0].Card.SquadId);
    }

    void Sort()
    {
        Racer[] sorted =
        [
            .. racers
                .OrderByDescending(static racer => racer.IsFlying)
                .ThenByDescending(static racer => racer.FallSecond)
                .ThenByDescending(static racer => racer.Card.Wave)
                .ThenBy(static racer => racer.WaveReachedSecond),
        ];
        racers.Clear();
        racers.AddRange(sorted);
    }

    void UpdateRacers()
    {
        foreach (Racer racer in Flying.Where(static racer => !racer.IsReal).ToArray())
            FlySimulated(racer);
        foreach (Racer racer in Flying.Where(IsSilent).ToArray())
            Eliminate(racer, DefeatReason.Wasted);
        Sort();
        (int wave, double limit) = RoundTargetOf(round);
        if (Phase == SurvivalRacePhase.Playing && SecondsFlown >= limit + ReportDelaySeconds)
        {
            round++;
            // Begin with the last player. The race ends when only one squad is left, so somebody always wins.
            foreach (Racer racer in Flying.Where(racer => racer.Card.Wave < wave).Reverse().ToArray())
                Eliminate(racer, DefeatReason.TooSlow);
        }
    }

    void FlySimulated(Racer racer)
    {
        int wave = racer.Flight!.WaveAt(SecondsFlown);
        if (wave > racer.Card.Wave && Random.Shared.Next(100) < TrapPercent)
            SendTrap(racer, Random.Shared.Next(1, 11));
        RecordWave(racer, wave, SecondsFlown);
        if (SecondsFlown >= racer.PlannedFallSecond)
            Eliminate(racer, DefeatReason.Wasted);
    }

    /// <summary>
    /// Strikes a random player of another squad. Returns null if nobody can be struck. Real players are safe at the
    /// start and for a while after each trap.
    /// </summary>
    public Racer? SendTrap(Racer sender, int trap)
    {
        // Each wave offers at most one trap. Waves are reported every few seconds, so the player may already be one
        // further than his card says.
        if (
            !sender.IsFlying
            || Phase != SurvivalRacePhase.Playing
            || SecondsFlown < 0
            || sender.SentTrapCount > sender.Card.Wave
        )
            return null;
        Racer[] targets = [.. Flying.Where(other => other.Card.SquadId != sender.Card.SquadId && !IsProtected(other))];
        if (targets.Length == 0)
            return null;
        sender.SentTrapCount++;
        Racer victim = Random.Shared.GetItems(targets, 1)[0];
        if (victim.IsReal)
        {
            victim.PendingTrapSender = sender;
            victim.PendingTrapNumber = trap;
            return victim;
        }
        victim.LastTrapHit = (sender, SecondsFlown);
        if (Random.Shared.Next(100) < TrapKillPercent)
            victim.PlannedFallSecond = Math.Min(victim.PlannedFallSecond, SecondsFlown + Random.Shared.Next(3, 15));
        return victim;
    }

    bool IsProtected(Racer racer) =>
        racer.IsReal
        && (racer.PendingTrapSender != null || SecondsFlown - (racer.LastTrapHit?.At ?? 0) < TrapProtectionSeconds);

    /// <summary>
    /// Returns the trap that is waiting for a player, if any. It takes effect when his game receives it.
    /// </summary>
    public (Racer By, int Trap)? TakeTrap(Racer racer)
    {
        if (racer.PendingTrapSender is not { } sender || !racer.IsFlying)
            return null;
        racer.PendingTrapSender = null;
        racer.LastTrapHit = (sender, SecondsFlown);
        return (sender, racer.PendingTrapNumber);
    }
}
