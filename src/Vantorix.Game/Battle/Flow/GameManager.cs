namespace Vantorix.Game;

/// <summary>
/// The battle manager, one in every battle scene. This part holds the state that the rest of the battle reads.
/// </summary>
public partial class GameManager : PvPGameComponent
{
    public enum State
    {
        GameOver = 0,
        Playing = 1,
        StartGame = 2,
        Pause = 3,
        WaitWin = 4,
        Win = 5,
        WinMulti = 6,
        LoseMulti = 7,
        DontLoadMulti = 8,
        Die = 9,
        Lose4PvP = 10,
        Win4Pvp = 11,
        WinSurvival = 12,
        LoseSurvival = 13,
        DieSurvivalSquad = 14,
    }

    static GameManager? instance;

    /// <summary>The current battle manager; null outside a battle.</summary>
    public static GameManager Instance =>
        (instance.IsAlive() ? instance : instance = GameObject.FindFirst<GameManager>())!;

    public static bool hasInstance => instance.IsAlive();

    static GameManager() =>
        World.OnSceneEnd(static () =>
        {
            state = State.StartGame;
            formationPace = 1;
            aliveEnemies.Clear();
            aliveStones.Clear();
        });

    public static State state { get; set; } = State.StartGame;

    /// <summary>
    /// Whether the battle is running: not paused, not ended, and not covered by a confirmation dialog.
    /// </summary>
    public static bool isPlaying =>
        state == State.Playing
        && UIGameplay.instance.IsAlive()
        && !ItemManager.isPause
        && !(DialogConfirm.hasInstance && DialogConfirm.Instance.IsShowed);

    // Static battle values that outlive the scene.
    public static int levelScene = 1;
    public static int difficultLevelBoss = 1;
    public static int difficultLevelCampaign;
    public static CampaignDifficulty CampaignDifficulty => (CampaignDifficulty)difficultLevelCampaign;
    public static bool revivedInLevel;
    public static int countSave;
    public static int goldMake;
    public static int goldBossMake;
    public static float timeGameOver;

    // Size of the field in world units.
    public static float screenHalfHeight = 7;
    public static float screenHalfWidth = 4;
    public static float noFreezeBottomY = 7 - 14 * 0.66f;

    /// <summary>The kind of battle; fixed for the lifetime of the scene.</summary>
    public BattleMode Mode { get; set; } = BattleMode.None;

    /// <summary>The phase of the ship's flight.</summary>
    public ShipPhase countMove;
}
