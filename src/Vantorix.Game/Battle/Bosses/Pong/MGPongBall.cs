namespace Vantorix.Game;

/// <summary>
/// The ball of the pong minigame. It flies between two bats and two walls, and each bat makes it faster. Its new
/// direction depends on where it hits the bat.
/// </summary>
public class MGPongBall : Component
{
    public static MGPongBall? instance;

    static MGPongBall() => World.OnSceneEnd(static () => instance = null);

    public Body rig = null!;
    public Transform look = null!;
    public ParticleSystem? psImpact;
    public string acBounce = "hit-shield";
    public string acGoal = "explosion-medium";

    /// <summary>Fired at the ship when the player misses the ball.</summary>
    public SkarvelBaseShot shot = null!;
    public float minVelocity = 10;
    public float maxVelocity = 15;
    public float speedUpFactor = 1.06f;

    /// <summary>Smallest angle between the ball's path and the horizontal, in degrees.</summary>
    public float minAngle = 20;
    public float wallX = 3.3f;
    public float playerGoalY = -6.1f;
    public float enemyGoalY = 4.9f;
    public float batWidth = 1.7f;
    public float radius = 0.25f;
    public bool isMoving;

    internal MGPongGame game = null!;

    protected override void Wake() => instance = this;

    public void StartMoving(float angle, float delay)
    {
        GameObject.SetActive(true);
        rig.Halt();
        Transform.Position = Vector2.Zero;
        look.LocalScale = Vector2.Zero;
        look.TweenScale(1, delay * 0.25f).Ease(Ease.OutElastic).Delay(delay * 0.75f);
        Invoke(
            () =>
            {
                isMoving = true;
                rig.Velocity = Angles.Direction(90 + angle) * minVelocity;
            },
            delay * 1.1f
        );
    }

    public void StopMoving()
    {
        CancelInvoke();
        isMoving = false;
        rig.Halt();
        GameObject.SetActive(false);
    }

    protected override void Update()
    {
        if (!isMoving || game.mgbc is not { isPlayingDieAnim: false })
            return;
        Vector2 at = Transform.Position;
        Vector2 way = rig.Velocity;
        if (MathF.Abs(at.X) > wallX && at.X * way.X > 0)
            Bounce(way with { X = -way.X });
        else if (way.Y < 0 && HitsBat(TheShip.Controls?.frontShield?.Transform, at, way))
            BounceOffBat(TheShip.Controls!.frontShield!, at, TheShip.Transform!.Position.X, 1);
        else if (way.Y > 0 && HitsBat(game.mover?.obstructor.Transform, at, way))
            BounceOffBat(
                game.mover!.obstructor.Get<MGBounceShield>(),
                at,
                game.mover.obstructor.Transform.Position.X,
                -1
            );
        else if (at.Y < playerGoalY && way.Y < 0)
            OnGoal(false);
        else if (at.Y > enemyGoalY && way.Y > 0)
            OnGoal(true);
    }

    /// <summary>
    /// Whether the ball hits the bat: it has crossed the bat's height in this frame or the last one, and is within its
    /// width.
    /// </summary>
    bool HitsBat(Transform? bat, Vector2 at, Vector2 way)
    {
        if (bat == null)
            return false;
        float past = (at.Y - bat.Position.Y) * MathF.Sign(way.Y) + radius;
        return past >= 0
            && past < 2 * Time.Delta * MathF.Abs(way.Y) + radius
            && MathF.Abs(at.X - bat.Position.X) < batWidth / 2 + radius;
    }

    void BounceOffBat(MGShield? bat, Vector2 at, float middle, int up)
    {
        (bat as MGBounceShield)?.Bounce(at);
        Bounce(
            Angles.Direction(90 - Math.Clamp((at.X - middle) / (batWidth / 2), -1, 1) * 52)
                * new Vector2(1, up)
                * rig.Velocity.Length()
                * speedUpFactor
        );
    }

    void Bounce(Vector2 way)
    {
        float speed = Math.Clamp(way.Length(), minVelocity, maxVelocity);
        float least = MathF.Sin(minAngle * Angles.ToRadians) * speed;
        if (MathF.Abs(way.Y) < least)
            way.Y = way.Y < 0 ? -least : least;
        rig.Velocity = Vector2.Normalize(way) * speed;
        psImpact?.Play();
        SoundManager.Instance.PlaySoundFx(acBounce, 1, 0.03f);
    }

    public void OnGoal(bool isEnemyGoal)
    {
        MGDebug.Log("bosses", isEnemyGoal ? "Pong hits enemy's goal!" : "Pong hits player's goal!");
        rig.Velocity = rig.Velocity with { Y = -rig.Velocity.Y };
        Bounce(Vector2.Normalize(rig.Velocity) * minVelocity);
        SoundManager.Instance.PlaySoundFx(acGoal);
        if (!isEnemyGoal)
        {
            shot.Shot();
            return;
        }
        game.mgbc.animEvent?.OnBurst("Core");
        game.mgbc.TakeDamageByBomb(game.goalDamage, DamageType._NONE);
        CameraFollow.Instance?.ShakeContainer(0.4f, 0.4f, 10, 90, false, true);
    }
}
