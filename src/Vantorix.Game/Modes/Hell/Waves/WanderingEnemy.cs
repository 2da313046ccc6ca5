using System.Collections;

namespace Vantorix.Game;

public enum EneBehavior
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
    const float Side = 3.4f;
    const float Top = 5.9f;
    const float Bottom = -2;
    const float TurnRate = 300;
    const float JumpSeconds = 1;
    const float AimSeconds = 0.9f;
    const float DelayAfterShot = 0.7f;
    const float LaserSeconds = 1.1f;

    /// <summary>Largest random turn before a move, in degrees.</summary>
    const int MaxTurn = 40;

    public EneBehavior typeEne = EneBehavior.GunShot;

    /// <summary>Chance in percent to turn to the ship before a move.</summary>
    public int rateLookAtChar = 50;

    /// <summary>Chance in percent to attack before a move.</summary>
    public int rateAttack = 35;
    public float speed = 1;
    public SkarvelBaseShot? gunShot;

    /// <summary>Only for enemies with a laser: the warning line and the beam.</summary>
    public GameObject? warning;
    public GameObject? laser;

    /// <summary>Degrees to turn after the enemy has reached an edge of the field, otherwise 0.</summary>
    public float bonusAngleRotate;

    EnemyFly flight = null!;

    protected override void Wake() => flight = Get<EnemyFly>()!;

    protected override void OnEnable() => StartRoutine(RotateRandomMove());

    protected override void OnDisable()
    {
        StopAllRoutines();
        warning?.SetActive(false);
        laser?.SetActive(false);
    }

    static float AngleBetweenCharacter(Vector2 from) =>
        TheShip.Transform is { } ship ? EnemyMoves.FrontAngle(from, ship.Position) : 0;

    IEnumerator RotateRandomMove()
    {
        while (true)
        {
            if (Rng.Range(0, 100) < rateAttack)
            {
                yield return Turn(AngleBetweenCharacter(Transform.Position));
                warning?.SetActive(true);
                yield return Wait.Seconds(AimSeconds);
                warning?.SetActive(false);
                if (typeEne != EneBehavior.FireLaser)
                    gunShot?.Shot();
                else if (Get<Enemy>() is not { isSilenced: true })
                    yield return StartRoutine(FireLaser());
                yield return Wait.Seconds(DelayAfterShot);
                bonusAngleRotate = 0;
            }
            yield return Turn(NextAngle());
            Vector2 place = PointAhead(1 + Rng.Range(2.5f, 3.5f));
            if (typeEne == EneBehavior.JumpRandom)
            {
                Transform.PunchScale(new Vector2(0.4f), JumpSeconds, 2);
                yield return flight.Track(Transform.TweenJump(place, 1, 1, JumpSeconds));
                yield return Wait.Seconds(Rng.Range(0.8f, 1.2f));
            }
            else
            {
                yield return flight.Track(
                    Transform
                        .TweenPosition(place, Vector2.Distance(place, Transform.Position) / (speed * 3))
                        .Ease(Ease.InOutSine)
                );
            }
        }
    }

    float NextAngle()
    {
        if (Rng.Range(0, 100) < rateLookAtChar)
            return AngleBetweenCharacter(Transform.Position);
        float turn = bonusAngleRotate != 0 ? bonusAngleRotate : Rng.Range(-MaxTurn, MaxTurn);
        return Transform.Rotation + turn;
    }

    /// <summary>Fires along the warning line, even if the ship has moved away from it.</summary>
    IEnumerator FireLaser()
    {
        laser!.SetActive(true);
        SoundManager.Instance.PlaySoundFx("BulletLaser4");
        yield return Wait.Seconds(LaserSeconds);
        laser.SetActive(false);
    }

    Tween Turn(float angle) =>
        flight.Track(Transform.TweenRotation(angle, MathF.Abs(Angles.Delta(Transform.Rotation, angle)) / TurnRate));

    /// <summary>Returns a point in front of the enemy, inside the field and above the player's area.</summary>
    Vector2 PointAhead(float distance)
    {
        Vector2 target = Transform.Position - Transform.Up * distance;
        Vector2 place = new(Math.Clamp(target.X, -Side, Side), Math.Clamp(target.Y, Bottom, Top));
        bonusAngleRotate = place == target ? 0 : Rng.Range(150, 210);
        return place;
    }
}
