using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Moves an enemy to random places in the whole field, always aimed at the ship, with an occasional lunge at it.
/// </summary>
public sealed class NMoveAttack : PlanetEnemyBehaviour
{
    public float rotSpeed;
    public float maxTimeMove = 10;
    public float timeBetweenMove;
    public float timeMoveAttack = 1;

    /// <summary>Percentage of moves that are lunges.</summary>
    public float percentAttack = 25;
    public NSpray? spray;

    protected override void Start()
    {
        spray ??= GetInChildren<NSpray>(inactive: true);
        StartRoutine(RunMoves());
    }

    IEnumerator RunMoves()
    {
        while (true)
        {
            yield return Wait.Seconds(timeBetweenMove);
            if (percentAttack <= Rng.Range(1, 100))
            {
                yield return RoamTo(RandomPosition(), maxTimeMove);
                continue;
            }
            yield return Wait.Seconds(timeBetweenMove);
            if (TheShip.Transform is not { } ship)
                yield break;
            yield return Track(Transform.TweenPosition(ship.Position, timeMoveAttack).Ease(Ease.InQuad));
        }
    }

    protected override void Update() => HeroAim.TurnToShip(Transform, rotSpeed, spray);
}
