namespace Vantorix.Game;

/// <summary>
/// The battle manager, one in every battle scene. This part holds the state that the rest of the battle reads.
/// </summary>
public partial class BattleManager : Component
{
    static BattleManager? instance;

    /// <summary>The current battle manager; null outside a battle.</summary>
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

    public static BattleState State { get; set; } = BattleState.Starting;

    /// <summary>
    /// Whether the battle is running: not paused, not ended, and not covered by a confirmation dialog.
    /// </summary>
    public static bool IsPlaying =>
        State == BattleState.Playing
        && BattleScreen.Instance.Exists()
        && !CurrentBattle.IsPaused
        && !(ConfirmPopup.HasInstance && ConfirmPopup.Instance.IsShown);

    public static bool HasRevivedInLevel;
    public static int ReviveOffersMade;
    public static float SecondsSinceGameOver;

    /// <summary>The kind of battle; fixed for the lifetime of the scene.</summary>
    public BattleMode Mode { get; set; } = BattleMode.None;

    /// <summary>Returns the battle's mode. A boss loaded from the debug panel counts as an event.</summary>
    public BattleModeId GetModeId() => BossTools.IsLoading && DevPanel.Instance.Exists() ? BattleModeId.Event : Mode.Id;

    /// <summary>The phase of the ship's flight.</summary>
    public FlightPhase FlightPhase;
}
