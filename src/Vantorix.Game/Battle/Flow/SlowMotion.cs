namespace Vantorix.Game;

/// <summary>
/// The slow-motion booster. It works in short bursts, which start when the player releases the pointer.
/// </summary>
public sealed class SlowMotion(BattleManager battle)
{
    const string SpeedRequest = "slow motion";

    public const float TimeScale = 0.1f;
    public const float BurstSeconds = 1.25f;

    /// <summary>Seconds of slow motion that one booster gives for a battle.</summary>
    public const float BoosterFuelSeconds = 60;

    public bool CanStart = true;

    /// <summary>Seconds left in the running burst.</summary>
    float burstSecondsLeft;

    public bool IsActive { get; private set; }

    /// <summary>Seconds of slow motion left in this battle.</summary>
    public float FuelSeconds
    {
        get;
        set
        {
            field = value;
            if (battle.Hud?.FuelBar is { } bar && ActiveBoosters.SlowMotionSeconds > 0)
                bar.Progress = value / ActiveBoosters.SlowMotionSeconds;
        }
    }

    /// <summary>Starts a burst, or restarts the running one.</summary>
    public void Start()
    {
        if (!CanStart || FuelSeconds <= 0)
            return;
        // Only the first burst counts as the use of a booster.
        bool isFuelFull = FuelSeconds >= ActiveBoosters.SlowMotionSeconds;
        if (!IsActive && isFuelFull)
            AchievementManager.BoostersUsed++;
        IsActive = true;
        SoundManager.Instance.PlayEffect("time-slow", volume: 0.6f, minGap: 0.5f);
        GameSpeed.Request(SpeedRequest, TimeScale);
        burstSecondsLeft = BurstSeconds;
        battle.Hud?.SetFuelBarHighlighted(true);
    }

    public void End()
    {
        RestoreSpeed();
        if (!IsActive)
            return;
        IsActive = false;
        SoundManager.Instance.PlayEffect("time-back", volume: 0.4f, minGap: 0.5f);
        battle.Hud?.SetFuelBarHighlighted(false);
    }

    /// <summary>
    /// Lets time run normally, so that the result screen is not slowed down. The burst goes on until its seconds are
    /// over.
    /// </summary>
    internal void RestoreSpeed() => GameSpeed.Release(SpeedRequest);

    /// <summary>Burns fuel in real time, but not while the game is paused.</summary>
    internal void Update()
    {
        if (!IsActive || GameSpeed.Current <= 0)
            return;
        burstSecondsLeft -= Time.UnscaledDelta;
        FuelSeconds -= Time.UnscaledDelta;
        if (FuelSeconds <= 0)
            battle.Hud?.SlowMotionFuel?.SetActive(false);
        if (FuelSeconds <= 0 || burstSecondsLeft <= 0)
            End();
    }
}
