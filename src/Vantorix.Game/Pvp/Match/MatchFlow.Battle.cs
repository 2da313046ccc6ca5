namespace Vantorix.Game;

/// <summary>
/// Connects the match with its battle: loads the level, starts together with the others, reports the player's progress,
/// and ends the battle.
/// </summary>
public sealed partial class MatchFlow
{
    /// <summary>Seconds between two reports to the other players. Changes are reported at once.</summary>
    const double ReportInterval = 1;

    string loaded = "";

    /// <summary>Whether this is a rematch with the same players. A random ship is then kept.</summary>
    public bool IsRematch => loaded != "";

    bool isReady;
    MatchRun run = null!;
    double waveStart;
    double nextReport;
    double loadingStart;

    static int RangeOf(int power) => new CombatPowerManager().GetPvPRangeByCombat(power, null);

    /// <summary>
    /// Generates the level if the server has chosen this client for it. An older server chooses nobody, and leaves it
    /// to the first player.
    /// </summary>
    void CreateLevel(RoomState room)
    {
        bool isPreparing = State.phase is MatchPhase.Counting or MatchPhase.Loading;
        bool isChosen = State.leader == 0 ? link.IsLeader : State.leader == room.you;
        if (!isPreparing || !isChosen || Read<MatchLevel>(room.values, MatchLevel.Key)?.match == State.id)
            return;
        PvPLevelGenerator.Instance.CreateLevelData((CPRange)RangeOf(ItemManager.combatPower), isSurvival: false);
        link.ChangeRoom(MatchLevel.Key, new MatchLevel(State.id, PvPLevelGenerator.Instance.Levels));
    }

    void Load(RoomState room)
    {
        if (loaded == State.id)
        {
            if (isReady)
                ReportLoaded();
            return;
        }
        if (Read<MatchLevel>(room.values, MatchLevel.Key) is not { } level || level.match != State.id)
            return;
        loaded = State.id;
        isReady = false;
        loadingStart = Time.RealSinceStart;
        MatchTerms terms = BetWinnings.TermsForPlayer(Terms);
        if (!Stakes.TryTake(StakeOf(terms)))
        {
            // The energy or the money has been spent since the player asked for the match.
            if (BetWinnings.MayBet(terms))
                ToastManager.instance.Show(Localize("match_no_energy"));
            Leave();
            return;
        }
        ApplyLevel(Terms, level.waves, seats.Values.Select(static seat => seat.Card.power));
        PvPGameManager.playerData = new() { life = Terms.Form.Lives };
        run = new(0, State.id, 1, 0, 0, Terms.Form.Lives);
        wingUntil = 0;
        droneUntil = 0;
        MatchLeague.Enter(Terms);
        GoTo(MatchMode.Of(Terms.Form).Loading);
    }

    /// <summary>
    /// In the super league and among champions, all players meet the same enemies. Elsewhere, these also depend on the
    /// player's own combat power.
    /// </summary>
    internal static void ApplyLevel(MatchTerms terms, PvPLevelData[] waves, IEnumerable<int> powers)
    {
        bool isSameForAll = terms.IsSuper || terms.kind == PVPType.PvP1vs1Champion;
        CPRange? ownRange = isSameForAll ? null : (CPRange)RangeOf(ItemManager.combatPower);
        double averageLeague = powers.Average(static power => RangeOf(power) - 1);
        PvPLevelGenerator.Instance.UseLevels(waves, ownRange, (int)Math.Round(averageLeague));
    }

    Stake StakeOf(MatchTerms terms) =>
        new(
            State.id,
            ServerLink.Address,
            TrustedTime.Instance.UtcNow,
            ItemManager.costEnergyPVP,
            BetWinnings.CurrencyOf(terms),
            terms.bet,
            BetWinnings.PrizeOf(terms),
            Worth
        );

    /// <summary>Called when the battle is loaded and waits. Repeated until the server has received it.</summary>
    public void ReportLoaded()
    {
        isReady = true;
        if (link.Me is { } me && !HasConfirmed(me, MatchWords.Ready))
            link.ChangeSelf(MatchWords.Ready, loaded);
    }

    void StartBattle()
    {
        SetDifficulty();
        PvPLevelGenerator.IncreaseMatchCount();
        MatchLeague.Count(Terms);
        Stakes.StoreWorth(State.id, Worth);
        MatchScores.AddOpponents(Worth.Rivals);
        link.Clock.StartComparison();
        waveStart = 0;
        nextReport = 0;
        LevelManager.Instance.StartEndless();
    }

    /// <summary>
    /// Sets the difficulty: simpler enemies for beginners, and tougher ones for players with a strong start or far
    /// ahead of their opponents.
    /// </summary>
    void SetDifficulty()
    {
        PvPGameManager.pvpDifficultyHandler = new(PvPLevelGenerator.GetMatchCount());
        PvPGameManager.pvpStartHPController = new(
            MatchLeague.StartFirepower,
            [.. Rivals.Select(static seat => seat.Card.strength)],
            PvPLevelGenerator.Instance.League
        );
        // In the arena, the opponents get better instead.
        int[] rivals = Terms.kind == PVPType.PVPArena ? [] : [.. Rivals.Select(static seat => seat.Card.winPoint)];
        RoomManager.impactHPOnWinPercentage = PVPDifficultController.GetBonusHPPercentage(rivals);
        RoomManager.impactAdditionShipCooldown = PVPDifficultController.GetBonusCooldownShipDuration(rivals);
        AnalyticsManager.Instance.PVPDifficultControl((int)Terms.kind, RoomManager.impactHPOnWinPercentage);
    }

    /// <summary>Resets the difficulty, so that other battles are not affected.</summary>
    static void ResetDifficulty()
    {
        PvPGameManager.pvpDifficultyHandler = null;
        PvPGameManager.pvpStartHPController = null;
        RoomManager.impactHPOnWinPercentage = 0;
        RoomManager.impactAdditionShipCooldown = 0;
    }

    protected override void Update()
    {
        CheckConnection();
        if (State.phase != MatchPhase.Flying || Outcome != null || !LevelManager.instanceExists)
            return;
        if (PhaseSeconds < nextReport && !HasProgressed)
            return;
        run = WithSkills(Now());
        nextReport = PhaseSeconds + ReportInterval;
        link.ChangeSelf(MatchRun.Key, run);
    }

    /// <summary>Whether anything has changed since the last report that the other players must see at once.</summary>
    bool HasProgressed =>
        (WaveNow, LivesNow, PlayerController.Instance.typeBull + 1, CurrentWing, CurrentDrone)
        != (run.wave, run.lives, run.ship, run.wing, run.drone);

    static int WaveNow => Math.Max(1, LevelManager.Instance.countWave);

    static int LivesNow =>
        Player.instanceExists && Player.Instance.isDead ? 0 : Math.Max(0, PvPGameManager.playerData.life);

    MatchRun Now()
    {
        // After the last ship is lost, the player's progress does not change any more.
        if (run.lives <= 0)
            return run with { n = run.n + 1 };
        int wave = WaveNow;
        if (wave != run.wave)
            waveStart = PhaseSeconds;
        return run with
        {
            n = run.n + 1,
            wave = wave,
            second = Math.Round(PhaseSeconds - waveStart, 2),
            flown = Math.Round(PhaseSeconds, 2),
            lives = LivesNow,
            ship = PlayerController.Instance.typeBull + 1,
            skin = RoomManager.GetShipSkinIndex(PlayerController.Instance.typeBull),
        };
    }

    static void EndBattle(MatchOutcome outcome)
    {
        if (GameManager.hasInstance)
            GameManager.Instance.EndMatch(outcome);
    }
}
