namespace Vantorix.Game;

/// <summary>Hunts continuously: flies to the ship, and now and then to a random place.</summary>
public sealed class ShipHunt(EnemyFlight flight) : FlightMove(flight)
{
    /// <summary>Chance in percent that the enemy flies to the ship twice in a row.</summary>
    public int ShipRepeatPercent = 40;

    bool wasShipLastTarget;

    public override void Start()
    {
        if (TheShip.Transform is null)
        {
            StartLater(3);
            return;
        }
        Flight.StopMove();
        Vector2 target = EnemyMoves.PickPointNear(EnemyMoves.PickTarget(ref wasShipLastTarget, ShipRepeatPercent));
        Flight.TrackMove(EnemyMoves.TurnTowards(Transform, target, 0.3f)).OnComplete(() => FlyTo(target));
    }

    void FlyTo(Vector2 target)
    {
        float seconds = Math.Max(0.1f, Data.HuntSeconds + GameRandom.Range(-0.5f, 0.5f));
        Flight.TrackMove(Transform.TweenPosition(target, seconds).Ease(Ease.InOutQuad)).OnComplete(Start);
    }
}
