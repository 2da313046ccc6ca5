using System.Collections;

namespace Vantorix.Game;

/// <summary>Moves an enemy to random places in the upper half of the field, or in all of it.</summary>
public sealed class NEnemyMoveRandom : PlanetEnemyBehaviour
{
    public float maxTimeMove = 3;
    public float timeBetweenMove;
    public bool moveAllMap;

    protected override void Start() => StartRoutine(Roam());

    IEnumerator Roam()
    {
        while (true)
        {
            yield return Wait.Seconds(timeBetweenMove);
            yield return RoamTo(RandomPosition(moveAllMap ? -Top : 0), maxTimeMove);
        }
    }
}
