namespace Vantorix.Game;

/// <summary>
/// The slow-motion booster. It works in short bursts, which start when the player releases the pointer.
/// </summary>
public partial class BattleManager
{
    const string SlowMotionOwner = "slow motion";

    public static float SlowMotionBurstSeconds = 1.25f;

    public bool CanUseSlowMotion = true;
    public bool IsSlowMotion;

    /// <summary>Seconds left in the running burst; -1 if there is none.</summary>
    public float BurstSecondsLeft = -1;

    /// <summary>Seconds of slow motion left in this battle.</summary>
    public float SlowMotionFuelSeconds
    {
        get;
        set
        {
            field = value;
            if (Hud?.FuelBar is { } bar && SlowMotion.MaxFuelSeconds > 0)
                bar.Progress = value / SlowMotion.MaxFuelSeconds;
        }
    }

    public void StartSlowMotion()
    {
        if (!CanUseSlowMotion || SlowMotionFuelSeconds <= 0)
            return;
        // Only the first burst counts as the use of a booster.
        bool isFuelFull = SlowMotionFuelSeconds >= SlowMotion.MaxFuelSeconds;
        if (!IsSlowMotion && isFuelFull)
            AchievementManager.BoostersUsed++;
        IsSlowMotion = true;
        SoundManager.Instance.PlayEffect("time-slow", volume: 0.6f, minGap: 0.5f);
        GameSpeed.Request(SlowMotionOwner, SlowMotion.TimeScale);
        BurstSecondsLeft = SlowMotionBurstSeconds;
        Hud?.HighlightFuelBar(true);
    }

    public void AllowSlowMotion() => CanUseSlowMotion = true;

    public void ForbidSlowMotion() => CanUseSlowMotion = false;

    public void EndSlowMotion()
    {
        GameSpeed.Release(SlowMotionOwner);
        if (!IsSlowMotion)
            return;
        IsSlowMotion = false;
        SoundManager.Instance.PlayEffect("time-back", volume: 0.4f, minGap: 0.5f);
        BurstSecondsLeft = -1;
        Hud?.HighlightFuelBar(false);
    }

    /// <summary>Fuel burns in real time, and not while the game is paused.</summary>
    void BurnFuel()
    {
        if (!IsSlowMotion || GameSpeed.Current <= 0)
            return;
        BurstSecondsLeft -= Time.DeltaIncludingPauses;
        SlowMotionFuelSeconds -= Time.DeltaIncludingPauses;
        if (SlowMotionFuelSeconds <= 0)
            Hud?.SlowMotionFuel?.SetActive(false);
        if (SlowMotionFuelSeconds <= 0 || BurstSecondsLeft <= 0)
            EndSlowMotion();
    }
}
