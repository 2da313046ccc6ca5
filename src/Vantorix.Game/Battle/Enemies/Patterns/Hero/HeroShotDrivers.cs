using System.Collections;

namespace Vantorix.Game;

/// <summary>Repeatedly fires the shot on the same object.</summary>
public class NEnemyShotControl : Component
{
    public float minTimeShot = 1;
    public float maxTimeShot = 3;

    protected override void Start() => StartRoutine(Fire());

    IEnumerator Fire()
    {
        yield return null;
        yield return Wait.Seconds(Rng.Range(1f, 3f));
        while (true)
        {
            Get<SkarvelBaseShot>()?.Shot();
            yield return Wait.Seconds(Rng.Range(minTimeShot, maxTimeShot));
        }
    }
}

/// <summary>
/// Repeatedly fires one shot of a list with one kind of bullet of a list. Each call of <see cref="Shot"/> starts
/// another loop.
/// </summary>
public class NEnemyHeroShot : Component
{
    public List<SkarvelBaseShot> listShot = [];
    public string[] listBullet = [];
    public int shotIndex;
    public float minTimeBetweenShot = 3;
    public float maxTimeBetweenShot = 7;
    public bool canShot = true;

    protected override void OnEnable() => canShot = true;

    protected override void OnDisable()
    {
        StopAllRoutines();
        canShot = false;
    }

    public void Shot(int indexBullet)
    {
        if (GameObject.Active)
            StartRoutine(Fire(indexBullet));
    }

    IEnumerator Fire(int indexBullet)
    {
        while (true)
        {
            yield return Wait.Seconds(
                Rng.Range(minTimeBetweenShot, maxTimeBetweenShot) * 100 / LevelDifficultController.FireRate
            );
            if (!canShot)
                yield break;
            listShot[shotIndex]._BulletTemplate = listBullet[indexBullet];
            listShot[shotIndex].Shot();
        }
    }
}

/// <summary>Fires each time it is enabled.</summary>
public class NTrapShot : Component
{
    protected override void OnEnable() => Get<SkarvelBaseShot>()?.Shot();
}
