namespace Vantorix.Game;

/// <summary>Slides a boss to where the ball will arrive, with a random error.</summary>
public class PongOpponent : Component
{
    public GameObject Bat = null!;
    public BossController Boss = null!;
    public float BossHeight = 4;
    public float MaxX = 3;

    /// <summary>How much of the remaining distance the boss covers per second. It slows down as it arrives.</summary>
    public float ApproachRate = 3;
    public float MaxAimError = 1.2f;

    /// <summary>Seconds after which the error changes.</summary>
    public float AimErrorInterval = 1;
    public bool IsPlaying;

    float aimError;
    float secondsToNewAimError;

    public void Play()
    {
        if (IsPlaying)
            return;
        IsPlaying = Boss.IsHeldInPlace = true;
        Boss.Get<JumpingBossMove>()?.StopMoving();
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
        secondsToNewAimError -= Time.Delta;
        if (secondsToNewAimError <= 0)
        {
            secondsToNewAimError = AimErrorInterval;
            aimError = GameRandom.Range(-MaxAimError, MaxAimError);
        }
        Vector2 target = new(0, BossHeight);
        float rateFactor = 1;
        if (PongBall.Instance is { IsMoving: true } ball)
        {
            target.X = Math.Clamp(PredictX(ball), -MaxX, MaxX) + aimError;
            bool isBallComing = ball.Body.Velocity.Y > 0;
            rateFactor = isBallComing ? 1 : 0.3f;
        }
        float fraction = Math.Clamp(Time.Delta * ApproachRate * rateFactor, 0, 1);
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
