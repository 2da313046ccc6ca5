namespace Vantorix.Game;

/// <summary>
/// Runs a battle from its first frame to its result. There is one in every battle scene. It gives access to the objects
/// that everything else in the battle shares.
/// </summary>
/// <remarks>
/// BattleManager.Start.cs prepares the battle, BattleManager.Outcome.cs decides how it ends, and BattleManager.End.cs
/// offers revives and shows the result.
/// </remarks>
public partial class BattleManager : Component
{
    /// <summary>Number of ships for which arrays and saved data have room. Not all of them exist yet.</summary>
    internal const int ShipSlots = 20;

    // Seconds from the moment when nothing is left to fight until the ship leaves, and until the result is shown.
    const float OutroDelay = 2.8f;
    const float WinDelay = 4.2f;

    static BattleManager? instance;

    /// <summary>
    /// The current battle manager. Only use it during a battle: outside, it is null in spite of its type, so check <see
    /// cref="HasInstance"/> first.
    /// </summary>
    public static BattleManager Instance
    {
        get
        {
            if (!instance.Exists())
                instance = GameObject.FindFirst<BattleManager>();
            return instance!;
        }
    }

    public static bool HasInstance => instance.Exists();

    static BattleManager() => World.OnSceneEnd(static () => State = BattleState.Starting);

    public BattleManager()
    {
        Experience = new FlightExperience(this);
        SlowMotion = new SlowMotion(this);
        ExpertItems = new BattleExpertItems(this);
        Lives = new EndlessLives(this);
        EndlessResult = new EndlessResult(this);
        TournamentResult = new TournamentResult(this);
    }

    public static BattleState State { get; set; } = BattleState.Starting;

    /// <summary>
    /// Whether the battle is running: not paused, not ended, and not covered by a confirmation dialog.
    /// </summary>
    public static bool IsPlaying =>
        State == BattleState.Playing
        && BattleScreen.Instance.Exists()
        && !CurrentBattle.IsPaused
        && !(ConfirmPopup.HasInstance && ConfirmPopup.Instance.IsShown);

    /// <summary>The kind of battle; fixed for the lifetime of the scene.</summary>
    public BattleMode Mode { get; set; } = BattleMode.None;

    /// <summary>The phase of the ship's flight.</summary>
    public FlightPhase FlightPhase;

    public BattleHud? Hud;

    // The player's strength.
    public readonly PlayerStats Stats = new();
    public readonly SquadPerks Squad = new();
    public readonly BattleExpertItems ExpertItems;
    public readonly DronePlaces Drones = new();
    public readonly SlowMotion SlowMotion;
    public readonly Revives Revives = new();

    // What the battle brings.
    public readonly BattleBoss Boss = new();
    public readonly BossMedals Medals = new();
    public readonly BossCrystals Crystals = new();
    public readonly EvolveStoneDrops Stones = new();
    public readonly FlightExperience Experience;

    // What only some modes use.
    public readonly EndlessLives Lives;
    public readonly EndlessResult EndlessResult;
    public readonly TournamentResult TournamentResult;

    /// <summary>Seconds played in this battle.</summary>
    public float SecondsPlayed;

    /// <summary>Seconds since the field was cleared.</summary>
    float winWaitSeconds;

    protected override void Update()
    {
        SlowMotion.Update();
        Stones.Update(Mode);
        if (IsGameOver && !IsLossSettled)
            SettleAfterLoss();
        switch (State)
        {
            case BattleState.Starting:
                State = BattleState.Playing;
                break;
            case BattleState.WaitingForWin:
                WaitForWin();
                break;
            case BattleState.ShipLost when !ShipDeath.IsPlaying:
                OfferReviveOrEnd();
                break;
        }
        if (State != BattleState.Playing)
            return;
        Experience.SecondsWithCurrentShip += Time.Delta;
        SecondsPlayed += Time.Delta;
    }

    /// <summary>Gives the ship time to collect the last drops, and then ends the battle.</summary>
    void WaitForWin()
    {
        winWaitSeconds += Time.Delta;
        if (winWaitSeconds >= OutroDelay && FlightPhase == FlightPhase.InPlay)
            FlightPhase = FlightPhase.Outro;
        if (winWaitSeconds < WinDelay)
            return;
        State = BattleState.Survived;
        FinishWonBattle();
        winWaitSeconds = 0;
    }

    protected override void OnDisable()
    {
        SlowMotion.End();
        SpendLoadout();
    }

    protected override void OnDestroy() => BattleSkins.ReturnBorrowedSkins();
}
