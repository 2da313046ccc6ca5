namespace Vantorix.Game;

/// <summary>Lunges at a place near the ship, and rests there before the next lunge.</summary>
public sealed class ShipLunge(EnemyFlight flight) : FlightMove(flight)
{
    public override void Start()
    {
        if (TheShip.Transform is not { } ship)
        {
            StartLater(1);
            return;
        }
        Vector2 target = ship.Position + new Vector2(GameRandom.Range(-2f, 2f), GameRandom.Range(-2f, 2f));
        Flight.StopMove();
        Flight.TrackMove(EnemyMoves.TurnTowards(Transform, target, 0.5f)).OnComplete(() => LungeAt(target));
    }

    void LungeAt(Vector2 target)
    {
        Vector2 from = Transform.Position;
        Vector2 to = KeepInField(from + (target - from) * GameRandom.Range(0.8f, 1.1f));
        float seconds = Math.Max(0.1f, Data.LungeSeconds + GameRandom.Range(-0.5f, 0.5f));
        Flight
            .TrackMove(Transform.TweenPosition(to, seconds).Ease(Ease.InOutQuad))
            .OnComplete(() => StartLater(Data.SecondsBetweenLunges / Flight.MoveSpeedFactor));
    }

    /// <summary>Clamps a target to the field, and shifts it along the edge by the distance cut off.</summary>
    internal static Vector2 KeepInField(Vector2 target)
    {
        const float Side = 3.8f;
        const float End = 6.27f;
        if (target.X < -Side)
            target = new Vector2(-Side, target.Y - Side - target.X);
        if (target.X > Side)
            target = new Vector2(Side, target.Y - (target.X - Side));
        if (target.Y < -End)
            target = new Vector2(target.X - End - target.Y, -End);
        if (target.Y > End)
            target = new Vector2(target.X - (target.Y - End), End);
        // If this has led beyond a corner, the target moves on along the side.
        float excess = MathF.Abs(target.X) - Side;
        if (excess > 0)
            target = new Vector2(MathF.CopySign(Side, target.X), target.Y - MathF.CopySign(excess, target.Y));
        return target;
    }
}
