namespace Vantorix.Game;

/// <summary>Turns enemies towards the ship.</summary>
static class EnemyAiming
{
    /// <summary>
    /// Turns the enemy at once, or gradually if <paramref name="turnRate"/> is set or the enemy is spraying.
    /// </summary>
    public static void TurnToShip(Transform enemy, float turnRate, SprayAttack? spray)
    {
        if (TheShip.Transform is not { } ship || enemy.GameObject.Get<Enemy>() is { IsFrozen: true })
            return;
        if (turnRate <= 0 && spray is { IsSpraying: true })
            turnRate = spray.TurnRateWhileSpraying;
        float angle = Angles.ShortestTurn(enemy.Rotation, EnemyMoves.FrontAngle(enemy.Position, ship.Position));
        enemy.Rotation += turnRate > 0 ? angle * Math.Min(1, turnRate * Time.Delta) : angle;
    }
}

/// <summary>Keeps an enemy aimed at the ship.</summary>
public sealed class ShipLockOn : PlanetEnemyBehaviour
{
    public bool IsLockedOn;
    public float TurnRate;
    public SprayAttack? Spray;

    protected override void OnDisable() => IsLockedOn = false;

    protected override void Update()
    {
        if (IsLockedOn)
            EnemyAiming.TurnToShip(Transform, TurnRate, Spray);
    }
}
