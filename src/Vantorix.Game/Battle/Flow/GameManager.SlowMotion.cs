namespace Vantorix.Game;

/// <summary>
/// The slow-motion booster. It works in short bursts, which start when the player releases the pointer.
/// </summary>
public partial class GameManager
{
    const string SlowMotionOwner = "slow motion";

    public static float maxSlowMotionDur = 1.25f;

    public bool canUseSlowMotion = true;
    public bool isSlowMotion;

    /// <summary>Seconds left in the running burst; -1 if there is none.</summary>
    public float curSlowMotionDur = -1;

    /// <summary>Seconds of slow motion left in this battle.</summary>
    public float timeFuel
    {
        get;
        set
        {
            field = value;
            if (hud?.progTimeFuel is { } bar && ItemManager.maxTimeFuel > 0)
                bar.progress = value / ItemManager.maxTimeFuel;
        }
    }

    public void ActivateSlowMotion()
    {
        if (!canUseSlowMotion || timeFuel <= 0)
            return;
        // Count the booster as used on its first burst only. A resumed run has already counted it.
        if (!isSlowMotion && timeFuel >= ItemManager.maxTimeFuel)
            AchievementManager.coutBoosterUse++;
        isSlowMotion = true;
        SoundManager.Instance.PlaySoundFx("time-slow", 0.6f, 0.5f);
        TimeScale.Request(SlowMotionOwner, ItemManager.rate_Slow_Motion);
        curSlowMotionDur = maxSlowMotionDur;
        hud?.ShowTimeFuel(true);
    }

    public void EnableSlowMotion() => canUseSlowMotion = true;

    public void DisableSlowMotion() => canUseSlowMotion = false;

    public void EndSlowMotion()
    {
        TimeScale.Release(SlowMotionOwner);
        if (!isSlowMotion)
            return;
        isSlowMotion = false;
        SoundManager.Instance.PlaySoundFx("time-back", 0.4f, 0.5f);
        curSlowMotionDur = -1;
        hud?.ShowTimeFuel(false);
    }

    /// <summary>Fuel burns in real time, and not while the game is paused.</summary>
    void BurnFuel()
    {
        if (!isSlowMotion || TimeScale.Current <= 0)
            return;
        curSlowMotionDur -= Time.UnscaledDelta;
        timeFuel -= Time.UnscaledDelta;
        if (timeFuel <= 0)
            hud?.timeFuelContainer?.SetActive(false);
        if (timeFuel <= 0 || curSlowMotionDur <= 0)
            EndSlowMotion();
    }
}
