using static Vantorix.Game.UniverseXTypes;

namespace Vantorix.Game;

/// <summary>
/// The state of a run, its current wave, and what distinguishes its enemies from those of the campaign. <see
/// cref="UniverseXRun"/> controls the course of the run.
/// </summary>
public sealed class UniverseXRunState(UniverseXManager manager)
{
    const string PauseKey = "universe-x";
    const int EnemyLookCount = 15;

    public event Action<bool>? OnEnded;

    public event Action<int>? OnWaveStarted;

    /// <summary>Ids of the waves in this run.</summary>
    public List<string> WaveIds { get; } = [];

    public RunState State { get; private set; }

    public int ChapterNumber { get; set; } = 1;

    /// <summary>Counted from 1.</summary>
    public int CurrentWave { get; private set; }

    /// <summary>Damage that the ship takes from a hit that would destroy it in other modes.</summary>
    public int WaveHitDamage { get; private set; } = 1;

    public UniverseXChapter Chapter => manager.GetChapter(ChapterNumber);

    public UniverseXWaves Waves => Chapter.Waves;

    /// <summary>Whether no run is in progress, because it has not begun or is over.</summary>
    public bool IsOutsideRun => State is RunState.Over or RunState.None;

    int lastEnemyType;
    int lastEnemyLook = 9;

    /// <summary>Whether the game is paused while the player chooses cards.</summary>
    public static bool IsPausedForCards
    {
        get;
        set
        {
            field = value;
            CurrentBattle.IsPaused = value;
            if (value)
                GameSpeed.Request(PauseKey, 0);
            else
                GameSpeed.Release(PauseKey);
        }
    }

    /// <summary>
    /// Changes the state. A run cannot be paused while a box opens, cards are shown, or after its end.
    /// </summary>
    public void SetState(RunState state)
    {
        bool canPause = State is not (RunState.Over or RunState.ChoosingCards or RunState.OpeningBox);
        if (state == RunState.Paused && !canPause)
            return;
        switch (state)
        {
            case RunState.None:
                IsPausedForCards = false;
                UniverseXShipStats.Instance.EndRun();
                break;
            case RunState.Paused:
                PausePopup.PauseBattle();
                break;
            case RunState.Playing or RunState.Over:
                IsPausedForCards = false;
                break;
            case RunState.ChoosingCards:
                IsPausedForCards = true;
                break;
        }
        State = state;
        DeveloperLog.Log(LogChannel.Tavrin, "Game State: " + state);
    }

    public void StartWave(int wave)
    {
        CurrentWave = wave;
        WaveHitDamage = Math.Max(1, (int)MathF.Round(Waves.HitDamage.Evaluate(wave)));
        OnWaveStarted?.Invoke(wave);
    }

    public void End(bool isWin)
    {
        if (IsOutsideRun)
            return;
        OnEnded?.Invoke(isWin);
        SetState(RunState.Over);
    }

    /// <summary>Gives an enemy a random look. Successive enemies of the same type look alike.</summary>
    public void ApplyRandomLook(Enemy enemy, int enemyType)
    {
        if (enemyType != lastEnemyType)
        {
            lastEnemyType = enemyType;
            lastEnemyLook = GameRandom.Range(0, EnemyLookCount);
        }
        enemy.Look?.Show(enemyType, lastEnemyLook);
    }

    /// <summary>Fires a bullet that only exists in this mode.</summary>
    public void FireSpecialBullet(Enemy shooter)
    {
        string template = UniverseXEnemyBullet.Templates[UniverseXRandom.PickWeightedIndex(Waves.BulletTypeWeights)];
        Pools.Spawn<UniverseXEnemyBullet>(template, shooter.Transform.Position).Shooter = shooter;
        EnemyShots.PlaySound(bullets: 1, shooter.Transform.Position);
    }
}
