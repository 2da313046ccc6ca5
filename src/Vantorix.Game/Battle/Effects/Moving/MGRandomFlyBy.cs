using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Makes an object fly past again and again, on random routes. None is repeated before all of them have been used.
/// </summary>
public class MGRandomFlyBy : Component
{
    public float delay = 0.5f;

    /// <summary>Seconds from the start of one flight to the start of the next.</summary>
    public float gap = 2;
    public float flyDur = 1;
    public bool runOnEnabled = true;
    public MGVectorPair[] pairs = [];
    public MGTweenPosition twn = null!;

    /// <summary>Objects that are stretched during the flight, such as trails and beams.</summary>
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
        MGVectorPair route = PickRoute();
        twn.Transform.LocalPosition = route.from;
        yield return Wait.Seconds(delay);
        while (true)
        {
            StartFlight(route);
            yield return Wait.Seconds(gap);
            route = PickRoute();
        }
    }

    MGVectorPair PickRoute()
    {
        if (curPairs.Count == 0)
            curPairs.AddRange(pairs);
        MGVectorPair route = Rng.Pick(curPairs);
        curPairs.Remove(route);
        return route;
    }

    void StartFlight(MGVectorPair route)
    {
        twn.from = route.from;
        twn.to = route.to;
        twn.duration = flyDur;
        twn.Transform.LocalRotation = Angles.Of(route.to - route.from) - 90;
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
    public Vector2 from;
    public Vector2 to;
}
