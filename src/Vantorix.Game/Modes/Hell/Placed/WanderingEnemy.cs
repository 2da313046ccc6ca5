using System.Collections;

namespace Vantorix.Game;

public enum EneBehavior { MoveRandom, FireLaser, GunShot, JumpRandom }

/// <summary>Wanders ahead along its front, turns back at the borders of the field, and at times takes aim at the ship and fires.</summary>
public sealed class WanderingEnemy : Component
{
    const float Side = 3.4f, Top = 5.9f, Bottom = -2, TurnRate = 300, JumpTime = 1, Aiming = 0.9f, AfterShot = 0.7f, Burning = 1.1f;

    public EneBehavior typeEne = EneBehavior.GunShot;

    /// <summary>In a hundred: how often it turns to the ship before a move, and how often it attacks instead of moving.</summary>
    public int rateLookAtChar = 50, rateAttack = 35;
    public float speed = 1;
    public SkarvelBaseShot? gunShot;

    /// <summary>Of one that burns instead of shooting: the line that warns, and the beam.</summary>
    public GameObject? warning, laser;

    /// <summary>After it has met a border.</summary>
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

    static float AngleBetweenCharacter(Vector2 from) => TheShip.Transform is { } ship ? EnemyMoves.FrontAngle(from, ship.Position) : 0;

    IEnumerator RotateRandomMove()
    {
        while (true)
        {
            if (Rng.Range(0, 100) < rateAttack)
            {
                yield return Turn(AngleBetweenCharacter(Transform.Position));
                warning?.SetActive(true);
                yield return Wait.Seconds(Aiming);
                warning?.SetActive(false);
                if (typeEne != EneBehavior.FireLaser)
                    gunShot?.Shot();
                else if (Get<Enemy>() is not { isSilenced: true })
                    yield return StartRoutine(Burn());
                yield return Wait.Seconds(AfterShot);
                bonusAngleRotate = 0;
            }
            bool isLooking = Rng.Range(0, 100) < rateLookAtChar;
            yield return Turn(isLooking ? AngleBetweenCharacter(Transform.Position)
                : Transform.Rotation + (bonusAngleRotate != 0 ? bonusAngleRotate : Rng.Range(-40, 40)));
            Vector2 place = Ahead(1 + Rng.Range(2.5f, 3.5f));
            if (typeEne == EneBehavior.JumpRandom)
            {
                Transform.PunchScale(new Vector2(0.4f), JumpTime, 2);
                yield return flight.Track(Transform.TweenJump(place, 1, 1, JumpTime));
                yield return Wait.Seconds(Rng.Range(0.8f, 1.2f));
            }
            else
            {
                yield return flight.Track(Transform.TweenPosition(place, Vector2.Distance(place, Transform.Position) / (speed * 3)).Ease(Ease.InOutSine));
            }
        }
    }

    /// <summary>Along the line that it has shown, wherever the ship is by then.</summary>
    IEnumerator Burn()
    {
        laser!.SetActive(true);
        SoundManager.Instance.PlaySoundFx("BulletLaser4");
        yield return Wait.Seconds(Burning);
        laser.SetActive(false);
    }

    Tween Turn(float angle) => flight.Track(Transform.TweenRotation(angle, MathF.Abs(Angles.Delta(Transform.Rotation, angle)) / TurnRate));

    /// <summary>Never out of the field, nor down to the ship.</summary>
    Vector2 Ahead(float steps)
    {
        Vector2 wish = Transform.Position - Transform.Up * steps;
        Vector2 place = new(Math.Clamp(wish.X, -Side, Side), Math.Clamp(wish.Y, Bottom, Top));
        bonusAngleRotate = place == wish ? 0 : Rng.Range(150, 210);
        return place;
    }
}
