using System.Collections;

namespace Vantorix.Game;

/// <summary>Lets something pass again and again, on one of several ways; none comes twice before all had their turn.</summary>
public class MGRandomFlyBy : Component
{
    public float delay = 0.5f;

    /// <summary>From the start of one flight to that of the next.</summary>
    public float gap = 2;
    public float flyDur = 1;
    public bool runOnEnabled = true;
    public MGVectorPair[] pairs = [];
    public MGTweenPosition twn = null!;

    /// <summary>Stretched on the way: trails and beams.</summary>
    public Transform[] cols = [];
    public float colScaleTo = 3;
    public MGAutoClearEffect[] effectClears = [];

    readonly List<MGVectorPair> curPairs = [];

    protected override void OnEnable()
    {
        if (runOnEnabled)
            StartFlyBy();
    }

    protected override void OnDisable() => StopFlyBy();

    public void StartFlyBy()
    {
        StopFlyBy();
        StartRoutine(Fly());
    }

    public void StopFlyBy()
    {
        StopAllRoutines();
        twn.Stop();
    }

    IEnumerator Fly()
    {
        MGVectorPair way = Draw();
        twn.Transform.LocalPosition = way.from;
        yield return Wait.Seconds(delay);
        while (true)
        {
            Begin(way);
            yield return Wait.Seconds(gap);
            way = Draw();
        }
    }

    MGVectorPair Draw()
    {
        if (curPairs.Count == 0)
            curPairs.AddRange(pairs);
        MGVectorPair way = Rng.Pick(curPairs);
        curPairs.Remove(way);
        return way;
    }

    void Begin(MGVectorPair way)
    {
        (twn.from, twn.to, twn.duration) = (way.from, way.to, flyDur);
        twn.Transform.LocalRotation = Angles.Of(way.to - way.from) - 90;
        twn.PlayForward();
        foreach (Transform stretched in cols)
        {
            Tweens.KillAll(stretched);
            stretched.LocalScale = Vector2.One;
            stretched.TweenScale(new Vector2(1, colScaleTo), flyDur);
        }
        Array.ForEach(effectClears, static effect => effect.Clear());
    }
}

public class MGVectorPair
{
    public Vector2 from, to;
}
