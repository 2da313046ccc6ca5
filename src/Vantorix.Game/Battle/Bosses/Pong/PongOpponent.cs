namespace Vantorix.Game;

/// <summary>Slides a boss to where the ball will arrive, with a random error.</summary>
public class PongOpponent : Component
{
    public GameObject Bat = null!;
    public BossController Boss = null!;
    public float BossHeight = 4;
    public float MaxX = 3;

    /// <summary>Fraction of the remaining distance that the boss covers per second.</summary>
    public float MoveSpeed = 3;
    public float MaxAimError = 1.2f;

    /// <summary>Seconds after which the error changes.</summary>
    public float AimErrorSeconds = 1;
    public bool IsPlaying;

    float aimError;
    float aimErrorSecondsLeft;

    public void Play()
    {
        if (IsPlaying)
            return;
        IsPlaying = Boss.IsHeldInPlace = true;
        Boss.Get<JumpingBossMove>()?.StopMoving(shouldMoveOn: false);
        Bat.SetActive(true);
    }

    public void Stop()
    {
        if (!IsPlaying)
            return;
        IsPlaying = Boss.IsHeldInPlace = false;
        Boss.Get<JumpingBossMove>()?.ResumeMoving();
        Bat.SetActive(false);
    }

    protected override void Update()
    {
        if (!IsPlaying || Boss.IsPlayingDeathAnimation)
            return;
        aimErrorSecondsLeft -= Time.Delta;
        if (aimErrorSecondsLeft <= 0)
        {
            aimErrorSecondsLeft = AimErrorSeconds;
            aimError = GameRandom.Range(-MaxAimError, MaxAimError);
        }
        Vector2 target = new(0, BossHeight);
        float speedFactor = 1;
        if (PongBall.Instance is { IsMoving: true } ball)
        {
            target.X = Math.Clamp(PredictX(ball), -MaxX, MaxX) + aimError;
            bool isBallComing = ball.Body.Velocity.Y > 0;
            speedFactor = isBallComing ? 1 : 0.3f;
        }
        float fraction = Math.Clamp(Time.Delta * MoveSpeed * speedFactor, 0, 1);
        Transform.Position += (target - Transform.Position) * fraction;
    }

    /// <summary>Returns where the ball will cross the height of the boss's bat; 0 if it flies sideways.</summary>
    float PredictX(PongBall ball)
    {
        Vector2 velocity = ball.Body.Velocity;
        if (MathF.Abs(velocity.Y) < 1e-2f)
            return 0;
        float distanceY = Bat.Transform.Position.Y - ball.Transform.Position.Y;
        return ball.Transform.Position.X + velocity.X * distanceY / velocity.Y;
    }
}
