namespace Vantorix.Game;

/// <summary>
/// The ball of the pong minigame. It flies between two bats and two walls, and each bat makes it faster. Its new
/// direction depends on where it hits the bat.
/// </summary>
public class MGPongBall : Component
{
    /// <summary>Angle from the vertical, in degrees, at which the ball leaves the edge of a bat.</summary>
    const float MaxBounceAngle = 52;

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
        Vector2 position = Transform.Position;
        Vector2 velocity = rig.Velocity;
        MGShield? playerBat = TheShip.Controller?.frontShield;
        GameObject? bossBat = game.mover?.obstructor;
        if (MathF.Abs(position.X) > wallX && position.X * velocity.X > 0)
            Bounce(velocity with { X = -velocity.X });
        else if (velocity.Y < 0 && HitsBat(playerBat?.Transform, position, velocity))
            BounceOffBat(playerBat, position, TheShip.Transform!.Position.X, 1);
        else if (velocity.Y > 0 && HitsBat(bossBat?.Transform, position, velocity))
            BounceOffBat(bossBat!.Get<MGBounceShield>(), position, bossBat.Transform.Position.X, -1);
        else if (position.Y < playerGoalY && velocity.Y < 0)
            OnGoal(false);
        else if (position.Y > enemyGoalY && velocity.Y > 0)
            OnGoal(true);
    }

    /// <summary>
    /// Whether the ball hits the bat: it has crossed the bat's height in this frame or the last one, and is within its
    /// width.
    /// </summary>
    bool HitsBat(Transform? bat, Vector2 position, Vector2 velocity)
    {
        if (bat == null)
            return false;
        float distancePast = (position.Y - bat.Position.Y) * MathF.Sign(velocity.Y) + radius;
        return distancePast >= 0
            && distancePast < 2 * Time.Delta * MathF.Abs(velocity.Y) + radius
            && MathF.Abs(position.X - bat.Position.X) < batWidth / 2 + radius;
    }

    /// <summary>
    /// Sends the ball back up (<paramref name="directionY"/> is 1) or down (-1), more to the side the further from the
    /// bat's middle it hits.
    /// </summary>
    void BounceOffBat(MGShield? bat, Vector2 position, float batX, int directionY)
    {
        (bat as MGBounceShield)?.Bounce(position);
        float offset = Math.Clamp((position.X - batX) / (batWidth / 2), -1, 1);
        Vector2 direction = Angles.Direction(90 - offset * MaxBounceAngle) * new Vector2(1, directionY);
        Bounce(direction * rig.Velocity.Length() * speedUpFactor);
    }

    void Bounce(Vector2 velocity)
    {
        float speed = Math.Clamp(velocity.Length(), minVelocity, maxVelocity);
        float minSpeedY = MathF.Sin(minAngle * Angles.ToRadians) * speed;
        if (MathF.Abs(velocity.Y) < minSpeedY)
            velocity.Y = velocity.Y < 0 ? -minSpeedY : minSpeedY;
        rig.Velocity = Vector2.Normalize(velocity) * speed;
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
