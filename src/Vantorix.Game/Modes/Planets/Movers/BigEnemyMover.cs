using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Moves a big enemy from point to point, with a pause at each of them. It can also follow the ship, or lunge at it now
/// and then.
/// </summary>
public sealed class BigEnemyMover : Component
{
    const float EntrySeconds = 2;

    /// <summary>Where the enemy flies. It arrives at the first point.</summary>
    public Vector2[] Points = [];

    // Where each move leads: to the ship, to the next point, or to a random one. The first of these that is true
    // counts. Without any, the enemy stays at the first point.
    public bool ShouldFollowShip;
    public bool ShouldMoveInOrder;
    public bool ShouldMoveRandomly;

    public float PauseSeconds;
    public float MoveSeconds;
    public bool ShouldFaceShip;

    /// <summary>Whether some moves lead to the ship instead of a point.</summary>
    public bool CanLunge;
    public float LungeSeconds;

    /// <summary>One in this many moves to random points is a lunge. If it is below 4, there are no lunges.</summary>
    public int MovesPerLunge = 5;

    protected override void OnEnable() => StartRoutine(MoveBetweenPoints());

    IEnumerator MoveBetweenPoints()
    {
        yield return Transform.TweenPosition(Points[0], EntrySeconds);
        for (int move = 1; ShouldFollowShip || ShouldMoveInOrder || ShouldMoveRandomly; move++)
        {
            yield return Wait.Seconds(PauseSeconds);
            bool isLunge = !ShouldFollowShip && CanLunge && RollLunge();
            Vector2 target = ShouldMoveInOrder ? Points[move % Points.Length] : GameRandom.Pick(Points);
            if (ShouldFollowShip || isLunge)
            {
                if (TheShip.Transform is not { } ship)
                    yield break;
                target = ship.Position;
            }
            yield return Transform.TweenPosition(target, isLunge ? LungeSeconds : MoveSeconds);
        }
    }

    bool RollLunge()
    {
        const int MovesPerLungeInOrder = 5;
        const int LungeRoll = 3;
        return GameRandom.Range(0, ShouldMoveInOrder ? MovesPerLungeInOrder : MovesPerLunge) == LungeRoll;
    }

    protected override void Update()
    {
        if (ShouldFaceShip)
            EnemyAiming.TurnToShip(Transform, 0, null);
    }
}
