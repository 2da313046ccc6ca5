using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Moves a big enemy between points, in order or at random. It can also follow the ship, or lunge at it now and then.
/// </summary>
public sealed class BigEnemyMover : Component
{
    const float EntrySeconds = 2;

    /// <summary>One in this many moves between points in order is a lunge.</summary>
    const int LungeOdds = 5;

    /// <summary>The random number that leads to a lunge.</summary>
    const int LungeRoll = 3;

    // Where the enemy moves: to the ship, to the next point, or to a random one. The first of these that is true
    // counts.
    public bool ShouldFollowShip;
    public bool ShouldMoveInOrder;
    public bool ShouldMoveRandomly;

    public float PauseSeconds;
    public float MoveSeconds;
    public float LungeSeconds;
    public bool ShouldFaceShip;
    public bool CanLunge;

    /// <summary>One in this many moves to random points is a lunge. If it is below 4, there are no lunges.</summary>
    public int MovesPerLunge = 5;

    public Vector2[] Points = [];
    public int PointIndex;

    protected override void OnEnable()
    {
        PointIndex = 0;
        StartRoutine(MoveBetweenPoints());
    }

    IEnumerator MoveBetweenPoints()
    {
        yield return Transform.TweenPosition(Points[0], EntrySeconds);
        while (ShouldFollowShip || ShouldMoveInOrder || ShouldMoveRandomly)
        {
            if (!ShouldFollowShip && ShouldMoveInOrder)
                PointIndex = (PointIndex + 1) % Points.Length;
            yield return Wait.Seconds(PauseSeconds);
            bool isLunge = !ShouldFollowShip && CanLunge && RollLunge();
            bool goesToShip = ShouldFollowShip || isLunge;
            if (goesToShip && TheShip.Transform == null)
                yield break;
            Vector2 point = ShouldMoveInOrder ? Points[PointIndex] : GameRandom.Pick(Points);
            Vector2 target = goesToShip ? TheShip.Transform!.Position : point;
            yield return Transform.TweenPosition(target, isLunge ? LungeSeconds : MoveSeconds);
        }
    }

    bool RollLunge()
    {
        int odds = ShouldMoveInOrder ? LungeOdds : MovesPerLunge;
        return GameRandom.Range(0, odds) == LungeRoll;
    }

    protected override void Update()
    {
        if (ShouldFaceShip)
            EnemyAiming.TurnToShip(Transform, 0, null);
    }
}
