using System.Collections;

namespace Vantorix.Game;

/// <summary>Repeatedly fires the shot on the same object.</summary>
public class ShotRepeater : Component
{
    public float MinSecondsBetweenShots = 1;
    public float MaxSecondsBetweenShots = 3;

    protected override void Start() => StartRoutine(FireRepeatedly());

    IEnumerator FireRepeatedly()
    {
        yield return null;
        yield return Wait.Seconds(GameRandom.Range(1f, 3f));
        while (true)
        {
            Get<BaseShot>()?.FireShot();
            yield return Wait.Seconds(GameRandom.Range(MinSecondsBetweenShots, MaxSecondsBetweenShots));
        }
    }
}

/// <summary>
/// Repeatedly fires another object's shot, once <see cref="StartSeries"/> has chosen the kind of bullet. Against
/// players who keep losing, it fires less often.
/// </summary>
public class ShotListRepeater : Component
{
    public BaseShot Shot = null!;
    public string[] BulletTemplates = [];
    public float MinSecondsBetweenShots = 3;
    public float MaxSecondsBetweenShots = 7;

    protected override void OnDisable() => StopAllRoutines();

    /// <summary>Starts an endless series of shots, besides those that are already running.</summary>
    public void StartSeries(int bulletIndex)
    {
        if (GameObject.IsActive)
            StartRoutine(FireRepeatedly(BulletTemplates[bulletIndex]));
    }

    IEnumerator FireRepeatedly(string bulletTemplate)
    {
        while (true)
        {
            float delay = GameRandom.Range(MinSecondsBetweenShots, MaxSecondsBetweenShots);
            yield return Wait.Seconds(delay * 100 / LosingStreakHelp.FireRatePercent);
            Shot.BulletTemplate = bulletTemplate;
            Shot.FireShot();
        }
    }
}

/// <summary>Fires each time it is enabled.</summary>
public class ShotOnEnable : Component
{
    protected override void OnEnable() => Get<BaseShot>()?.FireShot();
}
