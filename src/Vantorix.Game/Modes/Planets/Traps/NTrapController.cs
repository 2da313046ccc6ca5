using System.Collections;

namespace Vantorix.Game;

/// <summary>What the ground of a planet throws at a ship: a few places are marked, and a while later they fire.</summary>
public sealed class NTrapController : Component
{
    /// <summary>A trap carries the pattern that it fires, a <see cref="NTrapShot"/> and a <see cref="NTrapAutoRelease"/>.</summary>
    public string trapTemplate = "", trapDangerNotice = "";
    public Vector2[] listTrapPoint = [];
    public float timeStart, timeBetweenTwoDisplay, timeNoticeDanger;

    /// <summary>So many at a time, or any number from the first up to below the second.</summary>
    public int numOfTrap;
    public bool randomNumOfTrap;
    public int[] rangeRandom = [0, 0];

    /// <summary>A boss is enough, from the moment that he is called, and so is the game of the circle. While gold rains nobody is disturbed.</summary>
    internal static bool IsQuiet => GameManager.state != GameManager.State.Playing || UIGameplay.instance is { numBulletCircle: > 0 }
        || GameObject.FindFirst<Kuchiyose>() != null || GameObject.FindFirst<MGBossVariant>() != null || GameObject.FindFirst<HellLord>() != null || GameObject.FindFirst<FallingGifts>() != null;

    protected override void Start() => StartRoutine(Run());

    IEnumerator Run()
    {
        yield return Wait.Seconds(timeStart);
        while (true)
        {
            yield return Wait.Seconds(timeBetweenTwoDisplay);
            if (IsQuiet || TrapManager.CheckTrapAvoid())
                continue;
            List<GameObject> notices = [.. Choose().Select(point => SkarvelObjectPool.GetPooledObject(trapDangerNotice, point))];
            if (notices.Count > 0)
                SoundManager.Instance.PlaySoundFx("warning", 0.5f, side: notices.Average(static notice => SoundManager.SideOf(notice.Transform.Position)));
            yield return Wait.Seconds(timeNoticeDanger);
            notices.ForEach(Spring);
        }
    }

    void Spring(GameObject notice)
    {
        SkarvelObjectPool.GetPooledObject(trapTemplate, notice.Transform.Position);
        SkarvelObjectPool.ReleasePooledObject(notice);
    }

    /// <summary>Never the same one twice.</summary>
    IEnumerable<Vector2> Choose()
    {
        if (randomNumOfTrap)
            numOfTrap = Rng.Range(rangeRandom[0], rangeRandom[1]);
        return listTrapPoint.OrderBy(static _ => Rng.Range(0f, 1f)).Take(numOfTrap);
    }
}
