using System.Collections;

namespace Vantorix.Game;

public enum WanderingBehaviour
{
    MoveRandomly,
    FireLaser,
    FireGun,
    JumpRandomly,
}

/// <summary>
/// Moves in the direction it faces, turns back at the edges of the field, and sometimes aims at the ship and fires.
/// </summary>
public sealed class WanderingEnemy : Component
{
    const float MaxX = 3.4f;
    const float MaxY = 5.9f;
    const float MinY = -2;
    const float TurnRate = 300;
    const float JumpSeconds = 1;
    const float AimSeconds = 0.9f;
    const float DelayAfterShot = 0.7f;
    const float LaserSeconds = 1.1f;

    /// <summary>Largest random turn before a move, in degrees.</summary>
    const int MaxTurn = 40;

    public WanderingBehaviour Behaviour = WanderingBehaviour.FireGun;

    /// <summary>Chance in percent to turn to the ship before a move.</summary>
    public int TurnToShipPercent = 50;

    /// <summary>Chance in percent to attack before a move.</summary>
    public int AttackPercent = 35;

    public float Speed = 1;

    /// <summary>What the enemy fires, unless it has a laser.</summary>
    public BaseShot? ShotPattern;

    /// <summary>Shows where the laser will fire.</summary>
    public GameObject? WarningLine;

    public GameObject? LaserBeam;

    /// <summary>Degrees to turn after the enemy has reached an edge of the field, otherwise 0.</summary>
    public float EdgeTurn;

    EnemyFlight flight = null!;

    protected override void Wake() => flight = Get<EnemyFlight>()!;

    protected override void OnEnable() => StartRoutine(WanderAndAttack());

    protected override void OnDisable()
    {
        StopAllRoutines();
        WarningLine?.SetActive(false);
        LaserBeam?.SetActive(false);
    }

    IEnumerator WanderAndAttack()
    {
        while (true)
        {
            if (GameRandom.Range(0, 100) < AttackPercent)
                yield return AimAndAttack();
            yield return TurnTo(PickNextAngle());
            yield return MoveAhead();
        }
    }

    IEnumerator AimAndAttack()
    {
        yield return TurnTo(GetAngleToShip(Transform.Position));
        WarningLine?.SetActive(true);
        yield return Wait.Seconds(AimSeconds);
        WarningLine?.SetActive(false);
        if (Behaviour != WanderingBehaviour.FireLaser)
            ShotPattern?.FireShot();
        else if (Get<Enemy>() is not { Guns.IsSilenced: true })
            yield return StartRoutine(FireLaser());
        yield return Wait.Seconds(DelayAfterShot);
        EdgeTurn = 0;
    }

    IEnumerator MoveAhead()
    {
        Vector2 target = ChoosePointAhead(1 + GameRandom.Range(2.5f, 3.5f));
        if (Behaviour == WanderingBehaviour.JumpRandomly)
        {
            Transform.BounceScale(new Vector2(0.4f), JumpSeconds, 2);
            yield return flight.TrackMove(Transform.TweenJump(target, 1, 1, JumpSeconds));
            yield return Wait.Seconds(GameRandom.Range(0.8f, 1.2f));
        }
        else
        {
            float seconds = Vector2.Distance(target, Transform.Position) / (Speed * 3);
            yield return flight.TrackMove(Transform.TweenPosition(target, seconds).Ease(Ease.InOutSine));
        }
    }

    /// <summary>Returns the direction of the next move: to the ship, or a small random turn.</summary>
    float PickNextAngle()
    {
        if (GameRandom.Range(0, 100) < TurnToShipPercent)
            return GetAngleToShip(Transform.Position);
        float turn = EdgeTurn != 0 ? EdgeTurn : GameRandom.Range(-MaxTurn, MaxTurn);
        return Transform.Rotation + turn;
    }

    static float GetAngleToShip(Vector2 from) =>
        TheShip.Transform is { } ship ? EnemyMoves.GetFacingAngle(from, ship.Position) : 0;

    /// <summary>Fires along the warning line, even if the ship has moved away from it.</summary>
    IEnumerator FireLaser()
    {
        LaserBeam!.SetActive(true);
        SoundManager.Instance.PlayEffect("laser-light");
        yield return Wait.Seconds(LaserSeconds);
        LaserBeam.SetActive(false);
    }

    Tween TurnTo(float angle)
    {
        float degrees = MathF.Abs(Angles.GetShortestTurn(Transform.Rotation, angle));
        return flight.TrackMove(Transform.TweenRotation(angle, degrees / TurnRate));
    }

    /// <summary>
    /// Returns a point in front of the enemy, inside the field and above the player's area. If the point is at the
    /// edge, the enemy will turn back there.
    /// </summary>
    Vector2 ChoosePointAhead(float distance)
    {
        Vector2 wanted = Transform.Position - Transform.Up * distance;
        Vector2 allowed = new(Math.Clamp(wanted.X, -MaxX, MaxX), Math.Clamp(wanted.Y, MinY, MaxY));
        bool reachesEdge = allowed != wanted;
        EdgeTurn = reachesEdge ? GameRandom.Range(150, 210) : 0;
        return allowed;
    }
}
