using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Moves an enemy to random places in the whole field, always aimed at the ship, with an occasional lunge at it.
/// </summary>
public sealed class LungingRoamer : PlanetEnemyBehaviour
{
    public float TurnRate;
    public float SecondsAcrossField = 10;
    public float PauseSeconds;
    public float LungeSeconds = 1;

    /// <summary>Percentage of moves that are lunges.</summary>
    public float LungePercent = 25;

    public SprayAttack? Spray;

    protected override void Start()
    {
        Spray ??= GetInChildren<SprayAttack>(inactive: true);
        StartRoutine(RoamAndLunge());
    }

    IEnumerator RoamAndLunge()
    {
        while (true)
        {
            yield return Wait.Seconds(PauseSeconds);
            bool isLunge = GameRandom.Range(1, 100) < LungePercent;
            if (!isLunge)
            {
                yield return RoamTo(PickPosition(), SecondsAcrossField);
                continue;
            }
            yield return Wait.Seconds(PauseSeconds);
            if (TheShip.Transform is not { } ship)
                yield break;
            yield return Track(Transform.TweenPosition(ship.Position, LungeSeconds).Ease(Ease.InQuad));
        }
    }

    protected override void Update() => EnemyAiming.TurnToShip(Transform, TurnRate, Spray);
}
