/*
 * Moves the boss between Play and Stop, which MGPongGame calls as its game starts and ends.
 * Meanwhile Update reads the ball from MGPongBall.instance, lets PredictX find the crossing point
 * and eases the Transform towards it. The ball in turn tests its hits against obstructor.
 */
namespace Vantorix.Game;

/// <summary>Slides a boss to where the ball will arrive, with a random error.</summary>
public class MGBossMovePong : Component
{
    /// <summary>The boss's bat.</summary>
    public GameObject obstructor = null!;
    public MGBossController owner = null!;
    public float bossOffsetY = 4;
    public float limitX = 3;
    public float moveSpeed = 3;
    public float moveSpeedMult = 1;
    public float offset = 1.2f;
    public float offsetRefresh = 1;
    public bool isPlaying;

    float aimError;
    float errorTimer;

    public void Play()
    {
        if (isPlaying)
            return;
        isPlaying = owner.isUsingBeam = true;
        owner.Get<MGBossMove>()?.StopMoving(false);
        obstructor.SetActive(true);
    }

    public void Stop()
    {
        if (!isPlaying)
            return;
        isPlaying = owner.isUsingBeam = false;
        owner.Get<MGBossMove>()?.ResumeMoving();
        obstructor.SetActive(false);
    }

    protected override void Update()
    {
        if (!isPlaying || owner.isPlayingDieAnim)
            return;
        errorTimer -= Time.Delta;
        if (errorTimer <= 0)
        {
            errorTimer = offsetRefresh;
            aimError = Rng.Range(-offset, offset);
        }
        Vector2 target = new(0, bossOffsetY);
        float speedFactor = 1;
        if (MGPongBall.instance is { isMoving: true } ball)
        {
            // The error is added after the clamp, so with the defaults the target can reach 3 +
            // 1.2 = 4.2, beyond limitX.
            target.X = Math.Clamp(PredictX(ball), -limitX, limitX) + aimError;
            speedFactor = ball.rig.Velocity.Y > 0 ? 1 : 0.3f;
        }
        // At the defaults, a 0.02 s frame covers 0.06 of the remaining distance; the cap at 1
        // prevents overshooting in long frames.
        float fraction = Math.Clamp(Time.Delta * moveSpeed * moveSpeedMult * speedFactor, 0, 1);
        Transform.Position += (target - Transform.Position) * fraction;
    }

    /// <summary>Returns where the ball will cross the height of the boss's bat; 0 if it flies sideways.</summary>
    float PredictX(MGPongBall ball)
    {
        Vector2 velocity = ball.rig.Velocity;
        if (MathF.Abs(velocity.Y) < 1e-2f)
            return 0;
        float distanceY = obstructor.Transform.Position.Y - ball.Transform.Position.Y;
        // Ball at (1, 0), velocity (3, 6), bat at height 4: 1 + 3 * 4 / 6 = 3. Wall bounces are
        // ignored.
        return ball.Transform.Position.X + velocity.X * distanceY / velocity.Y;
    }
}
