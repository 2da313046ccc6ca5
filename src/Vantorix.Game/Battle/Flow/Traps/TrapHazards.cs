using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Two posts with lightning between them. After each strike they move to another height, and after the last one they
/// explode.
/// </summary>
public sealed class TrapWallItem : Component
{
    const int Strikes = 3;
    const float WarningSeconds = 1.2f;
    const float BurnSeconds = 3;
    const float MoveSeconds = 1;
    const float RestSeconds = 2;
    const float MinY = -5;
    const float MaxY = 2.5f;

    public GameObject thunderLine = null!;
    public Transform posDie1 = null!;
    public Transform posDie2 = null!;

    protected override void OnEnable()
    {
        thunderLine.SetActive(false);
        StartRoutine(WaitActiveThunder());
    }

    IEnumerator WaitActiveThunder()
    {
        yield return Wait.Seconds(WarningSeconds);
        for (int strike = 1; strike <= Strikes; strike++)
        {
            thunderLine.SetActive(true);
            yield return Wait.Seconds(BurnSeconds);
            thunderLine.SetActive(false);
            if (strike == Strikes)
                break;
            Transform.TweenY(Rng.Range(MinY, MaxY), MoveSeconds);
            yield return Wait.Seconds(MoveSeconds + RestSeconds);
        }
        foreach (Transform post in new[] { posDie1, posDie2 })
            GameManager.PlayOneShotExplosion("ExplosionSpecial", post.Position, false, 1);
        PoolUtils.Despawn(Transform);
    }
}

/// <summary>A poison cloud that sinks through the field and drifts from side to side.</summary>
public sealed class TrapPoisonCloud : Component
{
    const float SinkSeconds = 10;
    const float Bottom = -9;
    const float MaxX = 3;

    protected override void OnEnable()
    {
        Transform.TweenY(Bottom, SinkSeconds).OnComplete(() => PoolUtils.Despawn(Transform));
        StartRoutine(Drift());
    }

    IEnumerator Drift()
    {
        while (true)
        {
            float seconds = Rng.Range(2f, 4);
            Transform.TweenX(Rng.Range(-MaxX, MaxX), seconds).Ease(Ease.InOutSine);
            yield return Wait.Seconds(seconds);
        }
    }
}

/// <summary>Falls straight down, and disappears below the screen.</summary>
public sealed class TrapDiver : Component
{
    const float FallSeconds = 1.2f;
    const float Bottom = -7.5f;

    protected override void OnEnable() =>
        Transform.TweenY(Bottom, FallSeconds).Ease(Ease.InQuad).OnComplete(() => PoolUtils.Despawn(Transform));
}

/// <summary>A bullet that explodes after a short time.</summary>
public sealed class BullTrap : Component
{
    const float MaxX = 3.5f;
    const float MaxY = 6.7f;
    const float Speed = 1.7f;

    public float minTimeExplo = 0.2f;
    public float maxTimeExplo = 0.4f;
    public bool isActiveExplo;

    Vector2 velocity;
    float fuse;

    protected override void OnEnable()
    {
        isActiveExplo = false;
        fuse = Rng.Range(minTimeExplo, maxTimeExplo);
        velocity = Angles.Direction(Rng.Range(-140f, -40f)) * Speed;
    }

    protected override void Update()
    {
        if (isActiveExplo)
            return;
        Transform.Position += velocity * Time.Delta;
        fuse -= Time.Delta;
        if (fuse <= 0 || MathF.Abs(Transform.Position.X) > MaxX || MathF.Abs(Transform.Position.Y) > MaxY)
            DoExplo();
    }

    public void DoExplo()
    {
        isActiveExplo = true;
        Pools.Spawn("Traps/Explosion", Transform.Position);
        PoolUtils.Despawn(Transform);
    }
}
