namespace Vantorix.Game;

/// <summary>Charges at the ship and off the screen, returns to its place from above, and charges again.</summary>
public sealed class NMoveAround : PlanetEnemyBehaviour
{
    const float AimSeconds = 4;
    const float TurnRate = 200;
    const float Speed = 5;
    const float ReturnHeight = 10;
    const float ReturnSeconds = 1;
    const float ScreenEdgeX = 4.9f;
    const float ScreenEdgeY = 8.9f;

    public float timeAround;
    public bool isMoveAround = true;

    Vector2 home;

    /// <summary>
    /// An enemy that was just crossing the edge gets a place inside the field. Otherwise it would keep turning back
    /// outside the screen, where it cannot be hit.
    /// </summary>
    protected override void Start() =>
        home = new Vector2(
            Math.Clamp(Transform.LocalPosition.X, -Side, Side),
            Math.Clamp(Transform.LocalPosition.Y, -Top, Top)
        );

    protected override void Update()
    {
        if (
            !isMoveAround
            || TheShip.Transform is not { } ship
            || Get<Enemy>() is not { checkFrozen: false, eFly: not { checkStun: true } } enemy
        )
            return;
        float delta = Time.Delta * enemy.currentSpeedMult;
        timeAround += delta;
        if (timeAround < AimSeconds && ship.Position.Y < Transform.Position.Y)
            Transform.Rotation = Angles.Towards(
                Transform.Rotation,
                EnemyMoves.FrontAngle(Transform.Position, ship.Position),
                TurnRate * delta
            );
        Transform.Position -= Transform.Up * (Speed * delta);
        if (MathF.Abs(Transform.Position.X) > ScreenEdgeX || MathF.Abs(Transform.Position.Y) > ScreenEdgeY)
            ReturnFromAbove();
    }

    void ReturnFromAbove()
    {
        isMoveAround = false;
        timeAround = 0;
        Transform.Position = Transform.Position with { Y = ReturnHeight };
        Transform.Rotation = 0;
        Track(Transform.TweenLocalPosition(home, ReturnSeconds)).OnComplete(() => isMoveAround = true);
    }
}
