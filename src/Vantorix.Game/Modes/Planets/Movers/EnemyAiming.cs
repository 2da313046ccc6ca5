namespace Vantorix.Game;

/// <summary>Turns enemies towards the ship.</summary>
static class EnemyAiming
{
    /// <summary>Turns an enemy towards the ship, at once or step by step.</summary>
    /// <param name="turnRate">The part of the missing turn that is done each second. 0 to turn at once.</param>
    /// <param name="spray">Slows the enemy down while it sprays. Only needed if the enemy turns at once.</param>
    public static void TurnToShip(Transform enemy, float turnRate, SprayAttack? spray)
    {
        if (TheShip.Transform is not { } ship || enemy.GameObject.Get<Enemy>() is { Status.IsFrozen: true })
            return;
        if (turnRate <= 0 && spray is { IsAttacking: true })
            turnRate = spray.TurnRateWhileSpraying;
        float turn = Angles.GetShortestTurn(enemy.Rotation, EnemyMoves.GetFacingAngle(enemy.Position, ship.Position));
        bool turnsAtOnce = turnRate <= 0;
        enemy.Rotation += turnsAtOnce ? turn : turn * Math.Min(1, turnRate * Time.Delta);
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
