namespace Vantorix.Game;

/// <summary>Turns enemies towards the ship.</summary>
static class HeroAim
{
    /// <summary>
    /// Turns the enemy at once, or gradually if <paramref name="turnRate"/> is set or the enemy is spraying.
    /// </summary>
    public static void TurnToShip(Transform enemy, float turnRate, NSpray? spray)
    {
        if (TheShip.Transform is not { } ship || enemy.GameObject.Get<Enemy>() is { checkFrozen: true })
            return;
        if (turnRate <= 0 && spray is { isSpraying: true })
            turnRate = spray.limitRotSpeed;
        float angle = Angles.Delta(enemy.Rotation, EnemyMoves.FrontAngle(enemy.Position, ship.Position));
        enemy.Rotation += turnRate > 0 ? angle * Math.Min(1, turnRate * Time.Delta) : angle;
    }
}

/// <summary>Keeps an enemy aimed at the ship.</summary>
public sealed class NLockPlayer : PlanetEnemyBehaviour
{
    public bool lockPlayer;
    public float rotSpeed;
    public NSpray? spray;

    protected override void OnDisable() => lockPlayer = false;

    protected override void Update()
    {
        if (lockPlayer)
            HeroAim.TurnToShip(Transform, rotSpeed, spray);
    }
}
