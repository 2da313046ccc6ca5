using System.Collections;

namespace Vantorix.Game;

/// <summary>Repeatedly fires the shot on the same object.</summary>
public class ShotRepeater : Component
{
    public float MinSecondsBetweenShots = 1;
    public float MaxSecondsBetweenShots = 3;

    protected override void Start() => StartRoutine(Fire());

    IEnumerator Fire()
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
/// Repeatedly fires one shot of a list. <see cref="FireShot"/> chooses the kind of bullet. Each call adds another
/// series of shots to those that are already running.
/// </summary>
public class ShotListRepeater : Component
{
    public List<BaseShot> Shots = [];
    public string[] BulletTemplates = [];
    public int ShotIndex;
    public float MinSecondsBetweenShots = 3;
    public float MaxSecondsBetweenShots = 7;
    public bool CanShoot = true;

    protected override void OnEnable() => CanShoot = true;

    protected override void OnDisable()
    {
        StopAllRoutines();
        CanShoot = false;
    }

    public void FireShot(int bulletIndex)
    {
        if (GameObject.Active)
            StartRoutine(Fire(bulletIndex));
    }

    IEnumerator Fire(int bulletIndex)
    {
        while (true)
        {
            float delay = GameRandom.Range(MinSecondsBetweenShots, MaxSecondsBetweenShots);
            yield return Wait.Seconds(delay * 100 / LosingStreakHelp.FireRatePercent);
            if (!CanShoot)
                yield break;
            Shots[ShotIndex].BulletTemplate = BulletTemplates[bulletIndex];
            Shots[ShotIndex].FireShot();
        }
    }
}

/// <summary>Fires each time it is enabled.</summary>
public class ShotOnEnable : Component
{
    protected override void OnEnable() => Get<BaseShot>()?.FireShot();
}
