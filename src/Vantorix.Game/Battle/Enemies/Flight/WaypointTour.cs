using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Teleports the enemy to the first point of its path, and moves on from point to point. At each point, the enemy fires
/// its <see cref="TourEnemyGun"/>, which then starts the next move.
/// </summary>
public sealed class WaypointTour(EnemyFlight flight) : FlightMove(flight)
{
    int nextPoint;

    internal void Reset() => nextPoint = 1;

    internal IEnumerator Enter()
    {
        Vector2[] points = Data.EntryPoints;
        int pointBeforeNext = (nextPoint + points.Length - 1) % points.Length;
        Vector2 first = points[pointBeforeNext];
        yield return Wait.Seconds(Math.Max(0, Data.EntrySeconds - 1));
        BattleEffects.Spawn("Teleport", first);
        yield return Wait.Seconds(0.2f);
        Transform.Position = first;
        Start();
    }

    /// <summary>Moves to the next point.</summary>
    public override void Start()
    {
        Flight.StopMove();
        Vector2[] points = Data.EntryPoints;
        Vector2 next = points[nextPoint % points.Length];
        nextPoint = (nextPoint + 1) % points.Length;
        Flight
            .TrackMove(Transform.TweenPosition(next, Data.TeleporterMoveSeconds).Ease(Ease.Linear))
            .OnComplete(() => Flight.TourGun?.StartAttack());
    }
}
