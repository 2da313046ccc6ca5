using System.Collections;

namespace Vantorix.Game;

public enum WanderingBehaviour
{
    MoveRandom,
    FireLaser,
    GunShot,
    JumpRandom,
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

    public WanderingBehaviour Behaviour = WanderingBehaviour.GunShot;

    /// <summary>Chance in percent to turn to the ship before a move.</summary>
    public int TurnToShipPercent = 50;

    /// <summary>Chance in percent to attack before a move.</summary>
    public int AttackPercent = 35;
    public float Speed = 1;
    public BaseShot? ShotPattern;

    /// <summary>Only for enemies with a laser: the warning line and the beam.</summary>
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

    static float AngleToShip(Vector2 from) =>
        TheShip.Transform is { } ship ? EnemyMoves.FrontAngle(from, ship.Position) : 0;

    IEnumerator WanderAndAttack()
    {
        while (true)
        {
            if (GameRandom.Range(0, 100) < AttackPercent)
            {
                yield return TurnTo(AngleToShip(Transform.Position));
                WarningLine?.SetActive(true);
                yield return Wait.Seconds(AimSeconds);
                WarningLine?.SetActive(false);
                if (Behaviour != WanderingBehaviour.FireLaser)
                    ShotPattern?.FireShot();
                else if (Get<Enemy>() is not { IsSilenced: true })
                    yield return StartRoutine(FireLaser());
                yield return Wait.Seconds(DelayAfterShot);
                EdgeTurn = 0;
            }
            yield return TurnTo(NextAngle());
            Vector2 place = PointAhead(1 + GameRandom.Range(2.5f, 3.5f));
            if (Behaviour == WanderingBehaviour.JumpRandom)
            {
                Transform.BounceScale(new Vector2(0.4f), JumpSeconds, 2);
                yield return flight.TrackMove(Transform.TweenJump(place, 1, 1, JumpSeconds));
                yield return Wait.Seconds(GameRandom.Range(0.8f, 1.2f));
            }
            else
            {
                yield return flight.TrackMove(
                    Transform
                        .TweenPosition(place, Vector2.Distance(place, Transform.Position) / (Speed * 3))
                        .Ease(Ease.InOutSine)
                );
            }
        }
    }

    float NextAngle()
    {
        if (GameRandom.Range(0, 100) < TurnToShipPercent)
            return AngleToShip(Transform.Position);
        float turn = EdgeTurn != 0 ? EdgeTurn : GameRandom.Range(-MaxTurn, MaxTurn);
        return Transform.Rotation + turn;
    }

    /// <summary>Fires along the warning line, even if the ship has moved away from it.</summary>
    IEnumerator FireLaser()
    {
        LaserBeam!.SetActive(true);
        SoundManager.Instance.PlayEffect("BulletLaser4");
        yield return Wait.Seconds(LaserSeconds);
        LaserBeam.SetActive(false);
    }

    Tween TurnTo(float angle) =>
        flight.TrackMove(
            Transform.TweenRotation(angle, MathF.Abs(Angles.ShortestTurn(Transform.Rotation, angle)) / TurnRate)
        );

    /// <summary>Returns a point in front of the enemy, inside the field and above the player's area.</summary>
    Vector2 PointAhead(float distance)
    {
        Vector2 target = Transform.Position - Transform.Up * distance;
        Vector2 place = new(Math.Clamp(target.X, -MaxX, MaxX), Math.Clamp(target.Y, MinY, MaxY));
        EdgeTurn = place == target ? 0 : GameRandom.Range(150, 210);
        return place;
    }
}
