using System.Collections;

namespace Vantorix.Game;

/// <summary>Sends traps from the ground of a planet: marks a few random places, which fire a moment later.</summary>
public sealed class NTrapController : Component
{
    /// <summary>
    /// Templates of the trap and its warning. The trap needs a shot pattern, a <see cref="NTrapShot"/> and a <see
    /// cref="NTrapAutoRelease"/>.
    /// </summary>
    public string trapTemplate = "";
    public string trapDangerNotice = "";
    public Vector2[] listTrapPoint = [];
    public float timeStart;
    public float timeBetweenTwoDisplay;
    public float timeNoticeDanger;

    /// <summary>
    /// Number of traps at a time. If it is random, it comes from <see cref="rangeRandom"/>, whose upper end is
    /// exclusive.
    /// </summary>
    public int numOfTrap;
    public bool randomNumOfTrap;
    public int[] rangeRandom = [0, 0];

    /// <summary>
    /// Whether traps pause: during a boss fight and the summoning before it, in the bullet circle mini-game, and while
    /// gifts rain down.
    /// </summary>
    internal static bool IsPaused =>
        GameManager.state != GameManager.State.Playing
        || UIGameplay.instance is { numBulletCircle: > 0 }
        || GameObject.FindFirst<Kuchiyose>() != null
        || GameObject.FindFirst<MGBossVariant>() != null
        || GameObject.FindFirst<HellLord>() != null
        || GameObject.FindFirst<FallingGifts>() != null;

    protected override void Start() => StartRoutine(Run());

    IEnumerator Run()
    {
        yield return Wait.Seconds(timeStart);
        while (true)
        {
            yield return Wait.Seconds(timeBetweenTwoDisplay);
            if (IsPaused || TrapManager.CheckTrapAvoid())
                continue;
            List<GameObject> notices =
            [
                .. ChoosePoints().Select(point => SkarvelObjectPool.GetPooledObject(trapDangerNotice, point)),
            ];
            if (notices.Count > 0)
                SoundManager.Instance.PlaySoundFx(
                    "warning",
                    0.5f,
                    side: notices.Average(static notice => SoundManager.PanOf(notice.Transform.Position))
                );
            yield return Wait.Seconds(timeNoticeDanger);
            notices.ForEach(ReplaceWithTrap);
        }
    }

    void ReplaceWithTrap(GameObject notice)
    {
        SkarvelObjectPool.GetPooledObject(trapTemplate, notice.Transform.Position);
        SkarvelObjectPool.ReleasePooledObject(notice);
    }

    /// <summary>Returns random points, all of them different.</summary>
    IEnumerable<Vector2> ChoosePoints()
    {
        if (randomNumOfTrap)
            numOfTrap = Rng.Range(rangeRandom[0], rangeRandom[1]);
        return listTrapPoint.OrderBy(static _ => Rng.Range(0f, 1f)).Take(numOfTrap);
    }
}
