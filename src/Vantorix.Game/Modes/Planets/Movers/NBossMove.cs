using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Moves a big enemy between points, in order or at random. It can also follow the ship, or lunge at it now and then.
/// </summary>
public sealed class NBossMove : Component
{
    const float EntrySeconds = 2;
    const int LungeOdds = 5;
    const int LungeRoll = 3;

    public float timeBetweenMove;
    public float moveTime;
    public float timeMoveAttack;
    public bool directionToPlayer;
    public bool moveToPlayer;
    public bool isMoveAlternate;
    public bool isRandomMove;
    public bool isAttackPlayerRandom;

    /// <summary>One in this many moves to random points is a lunge. If it is below 4, there are no lunges.</summary>
    public int rangeAttack = 5;
    public Vector2[] listMove = [];
    public int moveCount;

    protected override void OnEnable()
    {
        moveCount = 0;
        StartRoutine(Run());
    }

    IEnumerator Run()
    {
        yield return Transform.TweenPosition(listMove[0], EntrySeconds);
        while (moveToPlayer || isMoveAlternate || isRandomMove)
        {
            if (!moveToPlayer && isMoveAlternate)
                moveCount = (moveCount + 1) % listMove.Length;
            yield return Wait.Seconds(timeBetweenMove);
            bool isLunge =
                !moveToPlayer
                && isAttackPlayerRandom
                && Rng.Range(0, isMoveAlternate ? LungeOdds : rangeAttack) == LungeRoll;
            Vector2? ship = TheShip.Transform?.Position;
            if ((moveToPlayer || isLunge) && ship == null)
                yield break;
            Vector2 target = isMoveAlternate ? listMove[moveCount] : Rng.Pick(listMove);
            if (moveToPlayer || isLunge)
                target = ship!.Value;
            yield return Transform.TweenPosition(target, isLunge ? timeMoveAttack : moveTime);
        }
    }

    protected override void Update()
    {
        if (directionToPlayer)
            HeroAim.TurnToShip(Transform, 0, null);
    }
}
