using static Vantorix.Game.UniverseXTypes;

namespace Vantorix.Game;

// State of a run: fighting, opening a box, choosing cards, paused or over.
public sealed partial class UniverseXManager
{
    const string PauseKey = "universe-x";

    public event Action<bool>? OnRunEnded;
    public event Action<int>? OnWaveStarted;

    /// <summary>Ids of the waves in this run.</summary>
    public List<string> WaveIds { get; } = [];

    public UniverseXTypes.RunState State { get; private set; }
    public int PlayedChapterIndex { get; set; }

    /// <summary>Counted from 1.</summary>
    public int CurrentWave { get; private set; }

    /// <summary>Damage that the ship takes from a hit that would destroy it in other modes.</summary>
    public int WaveHitDamage { get; private set; } = 1;

    public UniverseXChapter PlayedChapter => Chapters[PlayedChapterIndex];
    public UniverseXWaves CurrentWaves => PlayedChapter.Waves;

    /// <summary>Whether the game is paused while the player chooses cards.</summary>
    public static bool IsPausedForCards
    {
        get;
        set
        {
            field = value;
            PlayerState.IsBattlePaused = value;
            if (value)
                GameSpeed.Request(PauseKey, 0);
            else
                GameSpeed.Release(PauseKey);
        }
    }

    public void SetState(UniverseXTypes.RunState state)
    {
        switch (state)
        {
            case UniverseXTypes.RunState.NONE:
                IsPausedForCards = false;
                UniverseXShipStats.Instance.EndRun();
                break;
            case UniverseXTypes.RunState.PAUSE
                when State
                    is UniverseXTypes.RunState.WAIT_WIN
                        or UniverseXTypes.RunState.CARD_CHOOSING
                        or UniverseXTypes.RunState.CARD_OPENING:
                return;
            case UniverseXTypes.RunState.PAUSE:
                PausePopup.PauseBattle();
                break;
            case UniverseXTypes.RunState.PLAYING or UniverseXTypes.RunState.WAIT_WIN:
                IsPausedForCards = false;
                break;
            case UniverseXTypes.RunState.CARD_CHOOSING:
                IsPausedForCards = true;
                break;
        }
        State = state;
        DeveloperLog.Log(LogChannel.Tavrin, "Game State: " + state);
    }

    /// <summary>Whether no run is in progress, because it is won, lost or has not begun.</summary>
    public bool HasNoRun => State is UniverseXTypes.RunState.WAIT_WIN or UniverseXTypes.RunState.NONE;

    public void StartWave(int wave)
    {
        CurrentWave = wave;
        WaveHitDamage = Math.Max(1, (int)MathF.Round(CurrentWaves.HitDamage.At(wave)));
        OnWaveStarted?.Invoke(wave);
    }

    public void EndRun(bool isWin)
    {
        if (HasNoRun)
            return;
        OnRunEnded?.Invoke(isWin);
        SetState(UniverseXTypes.RunState.WAIT_WIN);
    }

    // Successive enemies of one type look alike. A new type gets a new look.
    int lastEnemyType,
        lastEnemyLook = 9;

    const int EnemyLookCount = 15;

    public void ShowEnemyLook(Enemy enemy, int enemyType)
    {
        if (enemyType != lastEnemyType)
        {
            lastEnemyType = enemyType;
            lastEnemyLook = GameRandom.Range(0, EnemyLookCount);
        }
        enemy.Look?.Show(enemyType, lastEnemyLook);
    }

    /// <summary>Returns the health of a rock in the current wave.</summary>
    public float RockHealth() => CurrentWaves.EnemyHealthAt(LevelManager.GetWaveIndex());

    /// <summary>Fires a bullet that only exists in this mode.</summary>
    public void FireSpecialBullet(Enemy shooter)
    {
        string template = UniverseXEnemyBullet.Templates[UniverseXRandom.WeightedIndex(CurrentWaves.BulletTypeWeights)];
        Pools.Spawn<UniverseXEnemyBullet>(template, shooter.OwnTransform.Position).Shooter = shooter;
        EnemyShots.PlaySound(1, shooter.OwnTransform.Position);
    }
}
