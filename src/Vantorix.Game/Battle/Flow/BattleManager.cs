namespace Vantorix.Game;

/// <summary>
/// The battle manager, one in every battle scene. This part holds the state that the rest of the battle reads.
/// </summary>
public partial class BattleManager : Component
{
    public enum BattleState
    {
        /// <summary>The ship is destroyed. It may be revived.</summary>
        ShipLost,
        Playing,
        Starting,

        /// <summary>Nothing is left to fight. The ship collects the last drops and leaves.</summary>
        WaitingForWin,
        Won,
        WonMatch,
        LostMatch,
    }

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

    static BattleManager() =>
        World.OnSceneEnd(static () =>
        {
            State = BattleState.Starting;
            FormationSpeedFactor = 1;
            AliveEnemies.Clear();
            AliveRocks.Clear();
        });

    public static BattleState State { get; set; } = BattleState.Starting;

    /// <summary>
    /// Whether the battle is running: not paused, not ended, and not covered by a confirmation dialog.
    /// </summary>
    public static bool IsPlaying =>
        State == BattleState.Playing
        && BattleScreen.Instance.Exists()
        && !CurrentBattle.IsPaused
        && !(ConfirmPopup.HasInstance && ConfirmPopup.Instance.IsShown);

    // Static battle values that outlive the scene.
    public static int PlayedLevel = 1;
    public static int BossDifficulty = 1;
    public static int CampaignDifficultyIndex;
    public static CampaignDifficulty CampaignDifficulty => (CampaignDifficulty)CampaignDifficultyIndex;
    public static bool HasRevivedInLevel;
    public static int ReviveOffersMade;
    public static int EarnedGold;
    public static int EarnedBossGold;
    public static float SecondsSinceGameOver;

    // Size of the field in world units.
    public static float FieldHalfHeight = 7;
    public static float FieldHalfWidth = 4;

    /// <summary>Whether a position lies on the field.</summary>
    public static bool IsInsideScreen(Vector2 position) =>
        MathF.Abs(position.X) <= FieldHalfWidth && MathF.Abs(position.Y) <= FieldHalfHeight;

    /// <summary>Height below which some shots do not freeze enemies: the lowest third of the field.</summary>
    public static float FreezeProofBelowY = 7 - 14 * 0.66f;

    /// <summary>The kind of battle; fixed for the lifetime of the scene.</summary>
    public BattleMode Mode { get; set; } = BattleMode.None;

    /// <summary>The phase of the ship's flight.</summary>
    public FlightPhase FlightPhase;
}
