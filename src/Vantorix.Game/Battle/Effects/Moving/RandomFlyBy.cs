using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Makes an object fly past again and again, on random routes. No route is repeated before all of them have been used.
/// </summary>
public class RandomFlyBy : Component
{
    public float FirstFlightDelay = 0.5f;

    /// <summary>Seconds from the start of one flight to the start of the next.</summary>
    public float FlightInterval = 2;
    public float FlightSeconds = 1;
    public FlyByRoute[] Routes = [];
    public PositionTween Movement = null!;

    /// <summary>
    /// Effects that would otherwise draw the jump from the end of one route to the start of the next.
    /// </summary>
    public EffectClearer[] ClearedEffects = [];

    readonly List<FlyByRoute> unusedRoutes = [];

    protected override void OnEnable() => StartRoutine(FlyRepeatedly());

    protected override void OnDisable()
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
        Movement.Transform.LocalRotation = Angles.FromDirection(route.To - route.From) - 90;
        Movement.PlayForward();
        Array.ForEach(ClearedEffects, static effect => effect.Clear());
    }
}

public class FlyByRoute
{
    public Vector2 From;
    public Vector2 To;
}
