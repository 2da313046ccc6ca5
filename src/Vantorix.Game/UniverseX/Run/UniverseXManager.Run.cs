using static Vantorix.Game.CONSTANTS;

namespace Vantorix.Game;

// State of a run: fighting, opening a box, choosing cards, paused or over.
public sealed partial class UniverseXManager
{
    const string PauseKey = "universe-x";

    public event Action<bool>? OnEndGame;
    public event Action<int>? OnStartWave;

    /// <summary>Ids of the waves in this run.</summary>
    public List<string> WaveDataIds { get; } = [];

    public CONSTANTS.GAMESTATE GameState { get; private set; }
    public int CurrentChapter { get; set; }

    /// <summary>Counted from 1.</summary>
    public int CurrentWave { get; private set; }

    /// <summary>Damage that the ship takes from a hit that would destroy it in other modes.</summary>
    public int WaveDamageEvaluate { get; private set; } = 1;

    public ChapterDataSO ChapterDataSO => chapterData[CurrentChapter];
    public LevelPathSO CurLevelPathSO => ChapterDataSO.waveData;

    /// <summary>Whether the game is paused while the player chooses cards.</summary>
    public static bool GamePause
    {
        get;
        set
        {
            field = value;
            ItemManager.isPause = value;
            if (value)
                TimeScale.Request(PauseKey, 0);
            else
                TimeScale.Release(PauseKey);
        }
    }

    public void SetGameState(CONSTANTS.GAMESTATE state)
    {
        switch (state)
        {
            case CONSTANTS.GAMESTATE.NONE:
                GamePause = false;
                ShipStatsManager.Instance.OnReleaseGame();
                break;
            case CONSTANTS.GAMESTATE.PAUSE
                when GameState
                    is CONSTANTS.GAMESTATE.WAIT_WIN
                        or CONSTANTS.GAMESTATE.CARD_CHOOSING
                        or CONSTANTS.GAMESTATE.CARD_OPENING:
                return;
            case CONSTANTS.GAMESTATE.PAUSE:
                UIPause.PauseActive();
                break;
            case CONSTANTS.GAMESTATE.PLAYING or CONSTANTS.GAMESTATE.WAIT_WIN:
                GamePause = false;
                break;
            case CONSTANTS.GAMESTATE.CARD_CHOOSING:
                GamePause = true;
                break;
        }
        GameState = state;
        MGDebug.Log(DevId.Tavrin, "Game State: " + state);
    }

    /// <summary>Whether no run is in progress, because it is won, lost or has not begun.</summary>
    public bool IsOver => GameState is CONSTANTS.GAMESTATE.WAIT_WIN or CONSTANTS.GAMESTATE.NONE;

    public void StartWave(int wave)
    {
        CurrentWave = wave;
        WaveDamageEvaluate = Math.Max(1, (int)MathF.Round(CurLevelPathSO.WaveDamage.At(wave)));
        OnStartWave?.Invoke(wave);
    }

    public void EndGame(bool isWin)
    {
        if (IsOver)
            return;
        OnEndGame?.Invoke(isWin);
        SetGameState(CONSTANTS.GAMESTATE.WAIT_WIN);
    }

    // Successive enemies of one type look alike. A new type gets a new look.
    int enemyTypeIndex,
        enemyTypeHolder = 9;

    const int EnemyLookCount = 15;

    public void RandomizeEnemySkin(Enemy enemy, int enemyType)
    {
        if (enemyType != enemyTypeIndex)
        {
            enemyTypeIndex = enemyType;
            enemyTypeHolder = Rng.Range(0, EnemyLookCount);
        }
        enemy.look?.Show(enemyType, enemyTypeHolder);
    }

    /// <summary>Returns the health of a rock in the current wave.</summary>
    public float RockHealth() => CurLevelPathSO.HealthOf(LevelManager.GetWaveIndex());

    /// <summary>Fires a bullet that only exists in this mode.</summary>
    public void FireEnemyBullet(Enemy shooter)
    {
        string template = UniverseXEnemyBullet.Templates[Utilities.WheelRandom(CurLevelPathSO.SpecialBulletRate)];
        Pools.Spawn<UniverseXEnemyBullet>(template, shooter.mTransform.Position).fireEnemy = shooter;
        EnemyShots.Sound(1, shooter.mTransform.Position);
    }
}
