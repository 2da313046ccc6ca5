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
    const int TrapChance = 10;
    const int TrapKillChance = 15;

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
    public static (int Wave, double At) LimitOf(int round) =>
        (
            WavesPerRound * round,
            round <= RoundEndSeconds.Length
                ? RoundEndSeconds[round - 1]
                : RoundEndSeconds[^1] + SecondsPerExtraRound * (round - RoundEndSeconds.Length)
        );

    bool IsSilent(Racer racer) => racer.IsReal && clock() - racer.HeardAt > Math.Max(SilenceTimeout, MinSilenceTimeout);

    IEnumerable<Racer> Flying => racers.Where(static racer => racer.IsFlying);

    public void HandleReport(Racer racer, int wave, bool isDead, DeadReason reason)
    {
        racer.HeardAt = clock();
        racer.HasTakenOff |= wave > 0;
        if (Status != RoomStatus.PLAYING || SecondsFlown < 0 || !racer.IsFlying)
        {
            // A game that takes too long to load is out before the first wave.
            if (isDead && Status == RoomStatus.PLAYING)
                Eliminate(racer, reason);
            return;
        }
        RecordWave(racer, Math.Min(wave, 2 + (int)(SecondsFlown / MinSecondsPerWave)), SecondsFlown);
        if (isDead)
            Eliminate(racer, reason);
    }

    static void RecordWave(Racer racer, int wave, double second)
    {
        if (wave > racer.Card.wave)
        {
            racer.Card.wave = wave;
            racer.ReachedAt = second;
        }
    }

    void Eliminate(Racer racer, DeadReason reason)
    {
        if (!racer.IsFlying || Status != RoomStatus.PLAYING)
            return;
        PvPSurvivalUser card = racer.Card;
        card.dead = true;
        card.dRes = reason;
        racer.FellAt = Math.Max(0, SecondsFlown);
        if (
            reason != DeadReason.TOO_SLOW
            && racer.LastTrapHit is { } trap
            && SecondsFlown - trap.At <= TrapCreditSeconds
        )
        {
            card.dRes = DeadReason.KILLED_BY_OTHERS;
            card.kId = trap.By.Card.id;
            card.kN = trap.By.Card.name;
        }
        Sort();
        if (!racers.Exists(other => other.Card.tId == card.tId && other.IsFlying))
            End(card.tId);
        int teamsLeft = Flying.Select(static other => other.Card.tId).Distinct().Count();
        if (teamsLeft < 2)
            Finish();
    }

    void End(int team)
    {
        foreach (Racer racer in racers.Where(racer => racer.IsReal && racer.Card.tId == team).ToArray())
            Ended?.Invoke(racer, PlaceOf(racer));
    }

    void Finish()
    {
        Status = RoomStatus.FINISHED;
        End(racers[0].Card.tId);
    }

    void Sort()
    {
        Racer[] sorted =
        [
            .. racers
                .OrderByDescending(static racer => racer.IsFlying)
                .ThenByDescending(static racer => racer.FellAt)
                .ThenByDescending(static racer => racer.Card.wave)
                .ThenBy(static racer => racer.ReachedAt),
        ];
        racers.Clear();
        racers.AddRange(sorted);
    }

    void Judge()
    {
        foreach (Racer racer in Flying.Where(static racer => !racer.IsReal).ToArray())
            FlySimulated(racer);
        foreach (Racer racer in Flying.Where(IsSilent).ToArray())
            Eliminate(racer, DeadReason.WASTED);
        Sort();
        (int wave, double limit) = LimitOf(round);
        if (Status == RoomStatus.PLAYING && SecondsFlown >= limit + ReportDelaySeconds)
        {
            round++;
            // Begin with the last player. The race ends when only one squad is left, so somebody always wins.
            foreach (Racer racer in Flying.Where(racer => racer.Card.wave < wave).Reverse().ToArray())
                Eliminate(racer, DeadReason.TOO_SLOW);
        }
    }

    void FlySimulated(Racer racer)
    {
        int wave = racer.Flight!.WaveAt(SecondsFlown);
        if (wave > racer.Card.wave && Random.Shared.Next(100) < TrapChance)
            SendTrap(racer, Random.Shared.Next(1, 11));
        RecordWave(racer, wave, SecondsFlown);
        if (SecondsFlown >= racer.PlannedFallAt)
            Eliminate(racer, DeadReason.WASTED);
    }

    /// <summary>
    /// Strikes a random player of another squad. Returns null if nobody can be struck. Real players are safe at the
    /// start and for a while after each trap.
    /// </summary>
    public Racer? SendTrap(Racer sender, int trap)
    {
        // Each wave offers at most one trap. Waves are reported every few seconds, so the player may already be one
        // further than his card says.
        if (!sender.IsFlying || Status != RoomStatus.PLAYING || SecondsFlown < 0 || sender.Traps > sender.Card.wave)
            return null;
        Racer[] targets = [.. Flying.Where(other => other.Card.tId != sender.Card.tId && !IsProtected(other))];
        if (targets.Length == 0)
            return null;
        sender.Traps++;
        Racer victim = Random.Shared.GetItems(targets, 1)[0];
        if (victim.IsReal)
        {
            victim.PendingTrapSender = sender;
            victim.Trap = trap;
            return victim;
        }
        victim.LastTrapHit = (sender, SecondsFlown);
        if (Random.Shared.Next(100) < TrapKillChance)
            victim.PlannedFallAt = Math.Min(victim.PlannedFallAt, SecondsFlown + Random.Shared.Next(3, 15));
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
        return (sender, racer.Trap);
    }
}
