namespace Vantorix.Game;

/// <summary>Turns enemies towards the ship.</summary>
static class HeroAim
{
    /// <summary>
    /// Turns at once, unless <paramref name="pace"/> is set or the enemy is spraying, which slows its turn.
    /// </summary>
    public static void Turn(Transform thing, float pace, NSpray? spray)
    {
        if (TheShip.Transform is not { } ship || thing.GameObject.Get<Enemy>() is { checkFrozen: true })
            return;
        if (pace <= 0 && spray is { isSpraying: true })
            pace = spray.limitRotSpeed;
        float way = Angles.Delta(thing.Rotation, EnemyMoves.FrontAngle(thing.Position, ship.Position));
        thing.Rotation += pace > 0 ? way * Math.Min(1, pace * Time.Delta) : way;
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
            HeroAim.Turn(Transform, rotSpeed, spray);
    }
}
