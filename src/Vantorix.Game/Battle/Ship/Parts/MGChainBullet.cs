/*
 * Sends a bullet from enemy to enemy, one jump every gapDur seconds, and draws lightning through
 * the latest points. Shoot resets the shared state and starts MainLoop, which calls Jump until
 * jumps or targets run out, then ends the bullet through its controller. Jump adds each target to
 * both enemies, which excludes it from later searches, and linkedTargets, from which RefreshPoints
 * takes the positions to link. With isTeleport, each jump also spawns an MGChainBullet_Hit that
 * stays on the enemy until its particles stop.
 */
using System.Collections;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Vantorix.Game;

/// <summary>
/// A bullet that jumps from enemy to enemy and hits each one once. Lightning links the enemies it has hit.
/// </summary>
public class MGChainBullet : Component
{
    const float Afterglow = 0.2f;

    public bool shootOnEnable = true;

    /// <summary>Maximum number of points in the lightning, including its start.</summary>
    public int maxLength = 3;

    /// <summary>Below 1 there is no limit.</summary>
    public int maxJumps = 7;
    /// <summary>
    /// Jumps left. Shoot sets it to maxJumps and each successful Jump lowers it, so equality with
    /// maxJumps marks the first jump.
    /// </summary>
    public int curJumps = -1;

    /// <summary>Whether the bullet itself moves onto each target.</summary>
    public bool isTeleport = true;
    public float gapDur = 0.05f;

    /// <summary>Range of the second and later jumps; 0 or less for no limit.</summary>
    public float chainRange = -1;
    public LineRenderer? lrChain;
    public string? acHit;
    public float linkAnimSpeed = 5;
    public float textureLengthScale = 2;
    public BulletController? bulletController;
    public string chainHitId = "PSChainHit";

    readonly List<Enemy> enemies = [];
    readonly List<LastSeen> linkedTargets = [];
    readonly List<Vector2> points = [];
    LineRenderer[] lrs = [];
    Vector2 startPos;
    LastSeen source;
    Routine? jumpRoutine;

    protected override void Wake()
    {
        bulletController ??= Get<BulletController>();
        if (lrChain == null || maxLength < 1)
            return;
        lrChain.Enabled = false;
        // A chain of n points needs n - 1 lines, so a maxLength of 3 makes two clones; the
        // template itself stays disabled.
        lrs =
        [
            .. Enumerable
                .Range(0, maxLength - 1)
                .Select(_ => Templates.Clone(lrChain.GameObject, lrChain.Transform.Parent).Get<LineRenderer>()!),
        ];
    }

    protected override void OnEnable()
    {
        HideLines(0);
        if (shootOnEnable)
            Shoot(Transform.Position, null);
    }

    public void Shoot(Vector2 startPosition, Transform? startTransform)
    {
        if (!Enabled)
            return;
        startPos = startPosition;
        source = startTransform.IsAlive() ? new(startTransform) : default;
        enemies.Clear();
        linkedTargets.Clear();
        curJumps = maxJumps;
        // Without this, a second shot would leave the old loop running, and both would use up the
        // same jumps.
        StopRoutine(jumpRoutine);
        jumpRoutine = StartRoutine(MainLoop());
        if (bulletController != null)
            bulletController.speed = 0;
    }

    public IEnumerator MainLoop()
    {
        while (Jump())
            yield return Wait.Seconds(gapDur);
        // Keep the lightning visible for a moment.
        yield return Wait.Seconds(Afterglow);
        bulletController?.Destroy2(false);
    }

    public bool Jump()
    {
        // With maxJumps 7, curJumps runs from 7 down to 0, which allows seven jumps. With 0, it
        // goes 0, -1, -2 and only a lack of targets ends the chain.
        if (maxJumps >= 1 && curJumps <= 0)
            return false;
        bool isFirst = curJumps == maxJumps;
        GameManager battle = GameManager.Instance;
        // After TeleportTo, the object sits on the previous target, so chainRange is measured from
        // there.
        Enemy? target = isFirst
            ? battle.GetClosestEnemyInRange(Transform.Position, -1, enemies)
            : battle.GetRandomEnemyInRange(Transform.Position, chainRange, enemies);
        if (target == null)
            return false;
        if (isFirst)
            PlayerController.Instance.psEBomb_Fire?.Play();
        enemies.Add(target);
        linkedTargets.Add(new(target.Transform));
        curJumps--;
        if (isTeleport)
            TeleportTo(target);
        return true;
    }

    void TeleportTo(Enemy target)
    {
        Transform.Position = target.Transform.Position;
        RefreshPoints();
        MGChainBullet_Hit hit = Pools.Spawn<MGChainBullet_Hit>(chainHitId, Transform.Position);
        hit.target = new(target.Transform);
        hit.ps?.Play();
        if (acHit != null)
            SoundManager.instance.PlaySoundFx(acHit);
    }

    protected override void Update() => RefreshPoints();

    public void RefreshPoints()
    {
        if (lrs.Length == 0)
            return;
        points.Clear();
        // Once the source is gone, startPos keeps the last position followed.
        if (source.IsTargetAlive)
            startPos = source.Follow();
        points.Add(startPos);
        // Iterates by reference, so that anything Follow updates stays in the list entry instead
        // of a copy.
        foreach (ref LastSeen enemy in CollectionsMarshal.AsSpan(linkedTargets))
            points.Add(enemy.Follow());
        // Drops the oldest points, so that lrs[i] below stays in range: with maxLength 3, four
        // hits give five points, of which the last three remain, joined by two lines.
        if (points.Count > maxLength)
            points.RemoveRange(0, points.Count - maxLength);
        for (int i = 0; i + 1 < points.Count; i++)
        {
            LineRenderer line = lrs[i];
            line.Enabled = true;
            line.SetPoints(points[i], points[i + 1]);
            line.TextureRepeat = 1 / textureLengthScale;
            line.TextureOffset -= Time.Delta * linkAnimSpeed;
        }
        HideLines(Math.Max(0, points.Count - 1));
    }

    void HideLines(int from)
    {
        for (int i = from; i < lrs.Length; i++)
            lrs[i].Enabled = false;
    }
}

/// <summary>Sparks on an enemy that the chain has hit.</summary>
public class MGChainBullet_Hit : Component
{
    public ParticleSystem? ps;
    public LastSeen target;

    protected override void Update()
    {
        // A missing effect counts as finished, so the object then despawns on its first update.
        if (ps is { IsRunning: true })
            Transform.Position = target.Follow();
        else
            Pools.Despawn(GameObject);
    }
}
