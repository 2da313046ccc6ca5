using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Makes an object fly past again and again, on random routes. None is repeated before all of them have been used.
/// </summary>
public class RandomFlyBy : Component
{
    public float FirstFlightDelay = 0.5f;

    /// <summary>Seconds from the start of one flight to the start of the next.</summary>
    public float FlightInterval = 2;
    public float FlightSeconds = 1;
    public bool ShouldStartOnEnable = true;
    public FlyByRoute[] Routes = [];
    public PositionTween Movement = null!;

    /// <summary>Objects that are stretched during the flight, such as trails and beams.</summary>
    public Transform[] StretchedObjects = [];
    public float StretchFactor = 3;
    public EffectClearer[] ClearedEffects = [];

    readonly List<FlyByRoute> unusedRoutes = [];

    protected override void OnEnable()
    {
        if (ShouldStartOnEnable)
            StartFlyBy();
    }

    protected override void OnDisable() => StopFlyBy();

    public void StartFlyBy()
    {
        StopFlyBy();
        StartRoutine(FlyRepeatedly());
    }

    public void StopFlyBy()
    {
        StopAllRoutines();
        Movement.Stop();
    }

    IEnumerator FlyRepeatedly()
    {
        FlyByRoute route = PickRoute();
        Movement.Transform.LocalPosition = route.From;
        yield return Wait.Seconds(FirstFlightDelay);
        while (true)
        {
            StartFlight(route);
            yield return Wait.Seconds(FlightInterval);
            route = PickRoute();
        }
    }

    FlyByRoute PickRoute()
    {
        if (unusedRoutes.Count == 0)
            unusedRoutes.AddRange(Routes);
        FlyByRoute route = GameRandom.Pick(unusedRoutes);
        unusedRoutes.Remove(route);
        return route;
    }

    void StartFlight(FlyByRoute route)
    {
        Movement.From = route.From;
        Movement.To = route.To;
        Movement.Duration = FlightSeconds;
        Movement.Transform.LocalRotation = Angles.Of(route.To - route.From) - 90;
        Movement.PlayForward();
        foreach (Transform stretched in StretchedObjects)
        {
            Tweens.StopAll(stretched);
            stretched.LocalScale = Vector2.One;
            stretched.TweenScale(new Vector2(1, StretchFactor), FlightSeconds);
        }
        Array.ForEach(ClearedEffects, static effect => effect.Clear());
    }
}

public class FlyByRoute
{
    public Vector2 From;
    public Vector2 To;
}
