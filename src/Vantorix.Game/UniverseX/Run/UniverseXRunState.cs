namespace Vantorix.Game;

/// <summary>
/// The chapter and the wave of the current run, and whether there is one at all. <see cref="UniverseXRun"/> controls
/// the course of the run.
/// </summary>
public sealed class UniverseXRunState(UniverseXManager manager)
{
    const string PauseKey = "universe-x";

    public event Action<bool>? OnEnded;

    public event Action<int>? OnWaveStarted;

    /// <summary>From the loading of its waves until the run is won, lost or left.</summary>
    public bool IsInProgress { get; private set; }

    public int ChapterNumber { get; set; } = 1;

    public UniverseXChapter Chapter => manager.GetChapter(ChapterNumber);

    public UniverseXWaves Waves => Chapter.Waves;

    /// <summary>Ids of the waves in this run.</summary>
    public List<string> WaveIds { get; } = [];

    /// <summary>Counted from 1.</summary>
    public int CurrentWave { get; private set; }

    /// <summary>Damage that the ship takes from a hit that would destroy it in other modes.</summary>
    public int WaveHitDamage { get; private set; } = 1;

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

    public void Begin() => IsInProgress = true;

    public void StartWave(int wave)
    {
        CurrentWave = wave;
        WaveHitDamage = Math.Max(1, (int)MathF.Round(Waves.HitDamage.Evaluate(wave)));
        OnWaveStarted?.Invoke(wave);
    }

    /// <summary>Ends a run that was won or lost. Does nothing if it is already over.</summary>
    public void End(bool isWin)
    {
        if (!IsInProgress)
            return;
        OnEnded?.Invoke(isWin);
        IsPausedForCards = false;
        IsInProgress = false;
    }

    /// <summary>Called when the player leaves the battle. The ship loses all that it has gained in the run.</summary>
    public void Leave()
    {
        IsPausedForCards = false;
        UniverseXShipStats.Instance.EndRun();
        IsInProgress = false;
    }
}
