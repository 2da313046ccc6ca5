namespace Vantorix.Game;

/// <summary>Charges at the ship and on out of the screen, comes back to its place from above, and charges again.</summary>
public sealed class NMoveAround : HeroHabit
{
    const float AimsFor = 4, TurnRate = 200, Speed = 5, Above = 10, Return = 1, SideOfScreen = 4.9f, EdgeOfScreen = 8.9f;

    public float timeAround;
    public bool isMoveAround = true;

    Vector2 home;

    /// <summary>Who was just crossing the edge gets a place in the field: from his own he would turn back for ever, where no gun reaches him.</summary>
    protected override void Start() =>
        home = new Vector2(Math.Clamp(Transform.LocalPosition.X, -Side, Side), Math.Clamp(Transform.LocalPosition.Y, -Top, Top));

    protected override void Update()
    {
        if (!isMoveAround || TheShip.Transform is not { } ship || Get<Enemy>() is not { checkFrozen: false, eFly: not { checkStun: true } } enemy)
            return;
        float passed = Time.Delta * enemy.currentSpeedMult;
        timeAround += passed;
        if (timeAround < AimsFor && ship.Position.Y < Transform.Position.Y)
            Transform.Rotation = Angles.Towards(Transform.Rotation, EnemyMoves.FrontAngle(Transform.Position, ship.Position), TurnRate * passed);
        Transform.Position -= Transform.Up * (Speed * passed);
        if (MathF.Abs(Transform.Position.X) > SideOfScreen || MathF.Abs(Transform.Position.Y) > EdgeOfScreen)
            ComeBack();
    }

    void ComeBack()
    {
        (isMoveAround, timeAround) = (false, 0);
        Transform.Position = Transform.Position with { Y = Above };
        Transform.Rotation = 0;
        Track(Transform.TweenLocalPosition(home, Return)).OnComplete(() => isMoveAround = true);
    }
}
