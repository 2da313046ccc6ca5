using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Two posts with lightning between them. After each strike they move to another height, and after the last one they
/// explode.
/// </summary>
public sealed class LightningWall : Component
{
    const int StrikeCount = 3;
    const float WarningSeconds = 1.2f;
    const float StrikeSeconds = 3;
    const float MoveSeconds = 1;
    const float RestSeconds = 2;
    const float MinY = -5;
    const float MaxY = 2.5f;

    public GameObject Lightning = null!;
    public Transform LeftPost = null!;
    public Transform RightPost = null!;

    protected override void OnEnable()
    {
        Lightning.SetActive(false);
        StartRoutine(StrikeRepeatedly());
    }

    IEnumerator StrikeRepeatedly()
    {
        yield return Wait.Seconds(WarningSeconds);
        for (int strike = 1; strike <= StrikeCount; strike++)
        {
            Lightning.SetActive(true);
            yield return Wait.Seconds(StrikeSeconds);
            Lightning.SetActive(false);
            if (strike == StrikeCount)
                break;
            Transform.TweenY(GameRandom.Range(MinY, MaxY), MoveSeconds);
            yield return Wait.Seconds(MoveSeconds + RestSeconds);
        }
        Explosions.Play("OrangeBurst", LeftPost.Position);
        Explosions.Play("OrangeBurst", RightPost.Position);
        BattlePool.Despawn(Transform);
    }
}

/// <summary>A poison cloud that sinks through the field and drifts from side to side.</summary>
public sealed class PoisonCloud : Component
{
    const float SinkSeconds = 10;
    const float Bottom = -9;
    const float MaxX = 3;

    protected override void OnEnable()
    {
        Transform.TweenY(Bottom, SinkSeconds).OnComplete(() => BattlePool.Despawn(Transform));
        StartRoutine(Drift());
    }

    IEnumerator Drift()
    {
        while (true)
        {
            float seconds = GameRandom.Range(2f, 4);
            Transform.TweenX(GameRandom.Range(-MaxX, MaxX), seconds).Ease(Ease.InOutSine);
            yield return Wait.Seconds(seconds);
        }
    }
}

/// <summary>A member of a swarm. It falls straight down, and disappears below the screen.</summary>
public sealed class SwarmDiver : Component
{
    const float FallSeconds = 1.2f;
    const float Bottom = -7.5f;

    protected override void OnEnable() =>
        Transform.TweenY(Bottom, FallSeconds).Ease(Ease.InQuad).OnComplete(() => BattlePool.Despawn(Transform));
}

/// <summary>A bullet that drifts down and explodes after a short time, or at the edge of the field.</summary>
public sealed class DriftingBullet : Component
{
    const float MaxX = 3.5f;
    const float MaxY = 6.7f;
    const float Speed = 1.7f;

    public float MinFuseSeconds = 1.4f;
    public float MaxFuseSeconds = 2.6f;

    Vector2 velocity;
    float fuseSecondsLeft;
    bool hasExploded;

    protected override void OnEnable()
    {
        hasExploded = false;
        fuseSecondsLeft = GameRandom.Range(MinFuseSeconds, MaxFuseSeconds);
        velocity = Angles.ToDirection(GameRandom.Range(-140f, -40f)) * Speed;
    }

    protected override void Update()
    {
        if (hasExploded)
            return;
        Transform.Position += velocity * Time.Delta;
        fuseSecondsLeft -= Time.Delta;
        bool isOutside = MathF.Abs(Transform.Position.X) > MaxX || MathF.Abs(Transform.Position.Y) > MaxY;
        if (fuseSecondsLeft <= 0 || isOutside)
            Explode();
    }

    public void Explode()
    {
        hasExploded = true;
        Pools.Spawn("Traps/Explosion", Transform.Position);
        BattlePool.Despawn(Transform);
    }
}
