using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Connects a match with its battle: loads the level, starts together with the others, reports the player's progress,
/// and ends the battle.
/// </summary>
public sealed class MatchBattle(MatchFlow match)
{
    /// <summary>Seconds between two reports to the other players. Changes are reported at once.</summary>
    const double ReportInterval = 1;

    /// <summary>The match whose battle is loaded or being loaded; empty before the first one.</summary>
    string battleMatchId = "";

    /// <summary>When loading began, in real seconds since the launch.</summary>
    double loadingStartTime;
    bool isBattleLoaded;
    MatchProgress lastReportedProgress = null!;

    // In seconds since the start of the battle.
    double waveStartSeconds;
    double nextReportSeconds;

    /// <summary>Whether the battle of the current match is loaded, or is being loaded.</summary>
    internal bool IsLoadedOrLoading => battleMatchId == match.State.Id;

    /// <summary>
    /// Whether these players have already had a battle. If so, the next match is a rematch, in which everybody keeps a
    /// random ship.
    /// </summary>
    public bool HasHadBattle => battleMatchId != "";

    /// <summary>
    /// Generates the level if the server has chosen this client for it. An older server chooses nobody, and leaves it
    /// to the first player.
    /// </summary>
    internal void CreateLevelIfChosen(RoomState room)
    {
        bool isPreparing = match.State.Phase is MatchPhase.CountingDown or MatchPhase.Loading;
        bool isChosen =
            match.State.LeaderNumber == 0 ? match.Link.IsLeader : match.State.LeaderNumber == room.OwnNumber;
        bool hasLevel = RoomLink.ReadValue<MatchWaves>(room.Values, MatchWaves.Key)?.MatchId == match.State.Id;
        if (!isPreparing || !isChosen || hasLevel)
            return;
        MatchLevelGenerator.Instance.CreateWaves(
            (CombatPowerRange)GetPowerRange(PlayerSession.CombatPower),
            isSurvival: false
        );
        match.Link.SetRoomValue(MatchWaves.Key, new MatchWaves(match.State.Id, MatchLevelGenerator.Instance.Waves));
    }

    /// <summary>
    /// Takes the stake and loads the battle, as soon as the chosen client has sent the level. If the battle has already
    /// been loaded, reports this again.
    /// </summary>
    internal void Load(RoomState room)
    {
        if (IsLoadedOrLoading)
        {
            if (isBattleLoaded)
                ReportLoaded();
            return;
        }
        if (
            RoomLink.ReadValue<MatchWaves>(room.Values, MatchWaves.Key) is not { } level
            || level.MatchId != match.State.Id
        )
            return;
        battleMatchId = match.State.Id;
        isBattleLoaded = false;
        loadingStartTime = Time.SecondsSinceLaunch;
        if (!TryPay())
        {
            match.Leave();
            return;
        }
        ApplyLevel(match.Terms, level.Waves, match.Players.Seats.Select(static seat => seat.Card.CombatPower));
        lastReportedProgress = match.Players.InitialProgress;
        match.OwnAttacks.Clear();
        SpecialMatchRules.ApplyToBattle(match.Terms);
        MatchFlow.ClosePopupsAndLoad(MatchMode.GetMode(match.Terms.Format).LoadingScene);
    }

    /// <summary>
    /// Takes the energy and the stake. If the player has spent them since asking for the match, says so and returns
    /// false.
    /// </summary>
    bool TryPay()
    {
        MatchTerms terms = StakeWinnings.GetTermsForPlayer(match.Terms);
        if (OpenMatches.TryPayAndAdd(CreateOpenMatch(terms)))
            return true;
        if (StakeWinnings.CheckStakeAndNotify(terms))
            ToastManager.Instance.Show(Localize("match_no_energy"));
        return false;
    }

    OpenMatch CreateOpenMatch(MatchTerms terms) =>
        new(
            match.State.Id,
            ServerLink.Address,
            TakenAt: TrustedTime.Instance.UtcNow,
            Energy: PlayerEnergy.PvpCost,
            Currency: StakeWinnings.GetCurrency(terms),
            StakeAmount: terms.Stake,
            WinPayout: StakeWinnings.CalculatePrize(terms),
            PointsAtStake: match.Players.CalculatePointsAtStake()
        );

    /// <summary>
    /// Sets the waves of the match, and the strength of their enemies. In the super league and among champions, enemies
    /// are equally strong for all players. Elsewhere, their strength also depends on the player's own combat power.
    /// </summary>
    /// <param name="combatPowers">Those of all players in the match.</param>
    internal static void ApplyLevel(MatchTerms terms, MatchWave[] waves, IEnumerable<int> combatPowers)
    {
        bool isSameForAll = terms.IsSuperLeague || terms.Kind == MatchKind.PvP1vs1Champion;
        CombatPowerRange? ownRange = isSameForAll ? null : (CombatPowerRange)GetPowerRange(PlayerSession.CombatPower);
        // Strength levels count from 0, ranges of combat power from 1.
        double averageStrengthLevel = combatPowers.Average(static power => GetPowerRange(power) - 1);
        MatchLevelGenerator.Instance.UseWaves(waves, ownRange, (int)Math.Round(averageStrengthLevel));
    }

    static int GetPowerRange(int power) => new CombatPowerCalculator().GetMatchRange(power, null);

    /// <summary>
    /// Reports that the battle is loaded and waits for its start. Called again with each change in the room, until the
    /// server has received the report.
    /// </summary>
    public void ReportLoaded()
    {
        isBattleLoaded = true;
        if (match.Link.Me is { } me && !match.Players.HasConfirmed(me, MatchValueKeys.Ready))
            match.Link.SetOwnValue(MatchValueKeys.Ready, battleMatchId);
    }

    internal void Start()
    {
        SetDifficulty();
        MatchLevelGenerator.CountPlayedMatch();
        SpecialMatchRules.CountStartedMatch(match.Terms);
        PointsAtStake points = match.Players.CalculatePointsAtStake();
        OpenMatches.StorePointsAtStake(match.State.Id, points);
        MatchOpponents.AddOpponents(points.OpponentIds);
        match.Link.Clock.StartComparison();
        waveStartSeconds = 0;
        nextReportSeconds = 0;
        LevelManager.Instance.StartEndless();
    }

    /// <summary>
    /// Sets the difficulty: simpler enemies for beginners, and tougher ones for players who start with a strong ship or
    /// have won more often than their opponents.
    /// </summary>
    void SetDifficulty()
    {
        BeginnerMoveLimits.Current = new(MatchLevelGenerator.GetPlayedMatchCount());
        MatchBattleManager.EnemyHealthFloor = new(
            SpecialMatchRules.StartFirepower,
            [.. match.Players.Opponents.Select(static seat => seat.Card.StrengthPercent)],
            MatchLevelGenerator.Instance.StrengthLevel
        );
        // Without win points of opponents there is no handicap. In the arena, winners meet better opponents instead.
        int[] opponentWinPoints =
            match.Terms.Kind == MatchKind.Arena
                ? []
                : [.. match.Players.Opponents.Select(static seat => seat.Card.RecentWinPoints)];
        MatchDifficulty.EnemyHealthBonusPercent = WinnerHandicap.GetEnemyHealthBonusPercent(opponentWinPoints);
        MatchDifficulty.ShipCooldownBonusSeconds = WinnerHandicap.GetShipCooldownBonusSeconds(opponentWinPoints);
        AnalyticsManager.Instance.ReportMatchHealthAdjustment(
            (int)match.Terms.Kind,
            MatchDifficulty.EnemyHealthBonusPercent
        );
    }

    /// <summary>Resets the difficulty, so that other battles are not affected.</summary>
    internal static void ResetDifficulty()
    {
        BeginnerMoveLimits.Current = null;
        MatchBattleManager.EnemyHealthFloor = null;
        MatchDifficulty.EnemyHealthBonusPercent = 0;
        MatchDifficulty.ShipCooldownBonusSeconds = 0;
    }

    /// <summary>Reports the player's progress, once a second and whenever the others must see a change.</summary>
    internal void ReportProgress()
    {
        if (match.PhaseSeconds < nextReportSeconds && !HasChangeToReport)
            return;
        lastReportedProgress = match.OwnAttacks.AddTo(CreateProgress());
        nextReportSeconds = match.PhaseSeconds + ReportInterval;
        match.Link.SetOwnValue(MatchProgress.Key, lastReportedProgress);
    }

    /// <summary>Whether anything has changed since the last report that the other players must see at once.</summary>
    bool HasChangeToReport =>
        CurrentWave != lastReportedProgress.Wave
        || CurrentLives != lastReportedProgress.ShipsLeft
        || CurrentShip != lastReportedProgress.Ship
        || match.OwnAttacks.Wing != lastReportedProgress.Wing
        || match.OwnAttacks.Drone != lastReportedProgress.Drone;

    static int CurrentWave => Math.Max(1, LevelManager.Instance.WaveNumber);

    static int CurrentLives =>
        PlayerShip.HasInstance && PlayerShip.Instance.IsDead ? 0 : Math.Max(0, BattleManager.Instance.Lives.Remaining);

    static int CurrentShip => PlayerController.Instance.CurrentShip;

    MatchProgress CreateProgress()
    {
        // After the last ship is lost, the player's progress does not change any more.
        if (lastReportedProgress.ShipsLeft <= 0)
            return lastReportedProgress with { SequenceNumber = lastReportedProgress.SequenceNumber + 1 };
        int wave = CurrentWave;
        if (wave != lastReportedProgress.Wave)
            waveStartSeconds = match.PhaseSeconds;
        return lastReportedProgress with
        {
            SequenceNumber = lastReportedProgress.SequenceNumber + 1,
            Wave = wave,
            SecondsInWave = Math.Round(match.PhaseSeconds - waveStartSeconds, 2),
            SecondsFlown = Math.Round(match.PhaseSeconds, 2),
            ShipsLeft = CurrentLives,
            Ship = CurrentShip,
            Skin = MatchDifficulty.GetShipSkin(CurrentShip),
        };
    }

    internal static void End(MatchOutcome outcome)
    {
        if (BattleManager.HasInstance)
            MatchBattleEnd.EndBattle(outcome);
    }

    /// <summary>
    /// Whether this client has been loading the battle for nearly all of the allowed time, and is still not done. A
    /// client that started to load later had no connection before, so its speed is not to blame.
    /// </summary>
    internal bool IsSlowToLoad
    {
        get
        {
            double minLoadingTime = 3 * MatchFlow.SilenceTimeout;
            return IsLoadedOrLoading && !isBattleLoaded && Time.SecondsSinceLaunch - loadingStartTime > minLoadingTime;
        }
    }
}
