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

    float aimError,
        errorTimer;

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
            (errorTimer, aimError) = (offsetRefresh, Rng.Range(-offset, offset));
        Vector2 goal = new(0, bossOffsetY);
        float haste = 1;
        if (MGPongBall.instance is { isMoving: true } ball)
        {
            Vector2 way = ball.rig.Velocity;
            float impact =
                MathF.Abs(way.Y) < 1e-2f
                    ? 0
                    : ball.Transform.Position.X
                        + way.X * (obstructor.Transform.Position.Y - ball.Transform.Position.Y) / way.Y;
            goal.X = Math.Clamp(impact, -limitX, limitX) + aimError;
            haste = way.Y > 0 ? 1 : 0.3f;
        }
        Transform.Position +=
            (goal - Transform.Position) * Math.Clamp(Time.Delta * moveSpeed * moveSpeedMult * haste, 0, 1);
    }
}
