namespace Vantorix.Game;

/// <summary>
/// The ball of the pong minigame. It flies between two walls and two bats: the ship's front shield, and a shield below
/// the boss. Each bat makes it faster. Its new direction depends on where it hits the bat.
/// </summary>
public class PongBall : Component
{
    /// <summary>Angle from the vertical, in degrees, at which the ball leaves the edge of a bat.</summary>
    const float MaxBounceAngle = 52;

    public static PongBall? Instance;

    static PongBall() => World.OnSceneEnd(static () => Instance = null);

    public PhysicsBody Body = null!;
    public Transform Visual = null!;
    public ParticleSystem? ImpactEffect;
    public string BounceSound = "hit-shield";
    public string GoalSound = "explosion-medium";

    /// <summary>Fired at the ship when the player misses the ball.</summary>
    public BaseShot PenaltyShot = null!;
    public float MinSpeed = 10;
    public float MaxSpeed = 15;
    public float SpeedUpFactor = 1.06f;

    /// <summary>Smallest angle between the ball's path and the horizontal, in degrees.</summary>
    public float MinPathAngle = 20;
    public float WallX = 3.3f;
    public float PlayerGoalY = -6.1f;
    public float EnemyGoalY = 4.9f;
    public float BatWidth = 1.7f;
    public float Radius = 0.25f;
    public bool IsMoving;

    internal PongGame Game = null!;

    protected override void Wake() => Instance = this;

    /// <summary>Shows the ball in the middle of the field, and sends it up after the delay.</summary>
    /// <param name="angle">Degrees by which its path deviates from straight up.</param>
    public void StartMoving(float angle, float delay)
    {
        GameObject.SetActive(true);
        Body.Halt();
        Transform.Position = Vector2.Zero;
        Visual.LocalScale = Vector2.Zero;
        Visual.TweenScale(1, delay * 0.25f).Ease(Ease.OutElastic).Delay(delay * 0.75f);
        // The player can see the ball for a moment before it moves.
        CallLater(Serve, delay * 1.1f);

        void Serve()
        {
            IsMoving = true;
            Body.Velocity = Angles.ToDirection(90 + angle) * MinSpeed;
        }
    }

    public void StopMoving()
    {
        CancelCalls();
        IsMoving = false;
        Body.Halt();
        GameObject.SetActive(false);
    }

    protected override void Update()
    {
        if (!IsMoving || Game.Boss is not { IsPlayingDeathAnimation: false })
            return;
        Vector2 position = Transform.Position;
        Vector2 velocity = Body.Velocity;
        bool isFlyingOut = position.X * velocity.X > 0;
        if (isFlyingOut && MathF.Abs(position.X) > WallX)
            Bounce(velocity with { X = -velocity.X });
        else if (velocity.Y < 0)
            MeetPlayer(position, velocity);
        else if (velocity.Y > 0)
            MeetBoss(position, velocity);
    }

    void MeetPlayer(Vector2 position, Vector2 velocity)
    {
        Shield? bat = TheShip.Controller?.FrontShield;
        if (HitsBat(bat?.Transform, position, velocity))
            BounceOffBat(bat as BounceShield, position, TheShip.Transform!.Position.X, directionY: 1);
        else if (position.Y < PlayerGoalY)
            OnGoal(isEnemyGoal: false);
    }

    void MeetBoss(Vector2 position, Vector2 velocity)
    {
        GameObject? bat = Game.Opponent?.Bat;
        if (HitsBat(bat?.Transform, position, velocity))
            BounceOffBat(bat!.Get<BounceShield>(), position, bat.Transform.Position.X, directionY: -1);
        else if (position.Y > EnemyGoalY)
            OnGoal(isEnemyGoal: true);
    }

    /// <summary>
    /// Whether the ball hits the bat: its edge has passed the bat's height, but not by more than the ball flies in two
    /// frames. If it missed the bat, it can therefore not hit it from behind.
    /// </summary>
    bool HitsBat(Transform? bat, Vector2 position, Vector2 velocity)
    {
        if (bat == null)
            return false;
        float distancePast = (position.Y - bat.Position.Y) * MathF.Sign(velocity.Y) + Radius;
        float distanceInTwoFrames = 2 * Time.Delta * MathF.Abs(velocity.Y);
        return distancePast >= 0
            && distancePast < distanceInTwoFrames + Radius
            && MathF.Abs(position.X - bat.Position.X) < BatWidth / 2 + Radius;
    }

    /// <summary>
    /// Sends the ball back up (<paramref name="directionY"/> is 1) or down (-1), more to the side the further from the
    /// bat's middle it hits.
    /// </summary>
    void BounceOffBat(BounceShield? shield, Vector2 position, float middleX, int directionY)
    {
        shield?.ShowBounce(position);
        float offset = Math.Clamp((position.X - middleX) / (BatWidth / 2), -1, 1);
        Vector2 direction = Angles.ToDirection(90 - offset * MaxBounceAngle) * new Vector2(1, directionY);
        Bounce(direction * Body.Velocity.Length() * SpeedUpFactor);
    }

    void Bounce(Vector2 velocity)
    {
        float speed = Math.Clamp(velocity.Length(), MinSpeed, MaxSpeed);
        float minSpeedY = MathF.Sin(MinPathAngle * Angles.RadiansPerDegree) * speed;
        if (MathF.Abs(velocity.Y) < minSpeedY)
            velocity.Y = velocity.Y < 0 ? -minSpeedY : minSpeedY;
        Body.Velocity = Vector2.Normalize(velocity) * speed;
        ImpactEffect?.Play();
        SoundManager.Instance.PlayEffect(BounceSound, 1, 0.03f);
    }

    /// <summary>Sends the ball back, and damages the side that has missed it.</summary>
    public void OnGoal(bool isEnemyGoal)
    {
        DeveloperLog.Log(Developer.None, isEnemyGoal ? "Pong hits enemy's goal!" : "Pong hits player's goal!");
        Body.Velocity = Body.Velocity with { Y = -Body.Velocity.Y };
        Bounce(Vector2.Normalize(Body.Velocity) * MinSpeed);
        SoundManager.Instance.PlayEffect(GoalSound);
        if (!isEnemyGoal)
        {
            PenaltyShot.FireShot();
            return;
        }
        Game.Boss.EventReceiver?.Get<BossEffectEvents>()?.OnShowExplosion("Core");
        Game.Boss.TakePercentDamage(Game.GoalDamagePercent, DamageType.None);
        BattleCamera.Instance?.ShakeContainer(seconds: 0.4f, distance: 0.4f);
    }
}
