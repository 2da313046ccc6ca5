using System.Collections;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Vantorix.Game;

/// <summary>
/// A bullet that jumps from enemy to enemy and hits each one once. The first jump goes to the nearest enemy, and each
/// later one to a random enemy in range. Lightning links those that were hit last.
/// </summary>
public class ChainBullet : Component
{
    const float JumpInterval = 0.05f;

    /// <summary>Seconds for which the lightning remains visible after the last jump.</summary>
    const float AfterglowSeconds = 0.2f;

    /// <summary>How fast the texture of the lightning flows.</summary>
    const float FlowSpeed = 5;

    /// <summary>Whether the chain starts when it appears. Otherwise, it waits for <see cref="Shoot"/>.</summary>
    public bool ShouldShootOnEnable;

    /// <summary>Maximum number of enemies that the chain hits; 0 for no limit.</summary>
    public int MaxJumps = 7;

    /// <summary>Whether the bullet moves onto each enemy, which it hits by that.</summary>
    public bool ShouldMoveToTargets = true;

    /// <summary>Maximum number of points in the lightning, including its start.</summary>
    public int MaxPoints = 3;

    /// <summary>The lightning between two enemies. It is copied for each link.</summary>
    public LineRenderer? LinkTemplate;
    public string? HitSound;
    public PlayerBullet? Bullet;

    /// <summary>With their spawn counts, because a pool may reuse a dead enemy at once as another one.</summary>
    readonly HashSet<(Enemy Enemy, int SpawnCount)> hitEnemies = [];
    readonly List<LastKnownPosition> linkedTargets = [];
    readonly List<Vector2> points = [];
    LineRenderer[] links = [];
    int jumpsLeft;
    Vector2 startPosition;
    LastKnownPosition source;
    Routine? jumpRoutine;

    /// <summary>Creates a chain that waits for <see cref="Shoot"/>.</summary>
    /// <param name="jumps">Maximum number of enemies that it hits.</param>
    public static ChainBullet? Spawn(string template, Vector2 position, float damage, int jumps)
    {
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>(template, position);
        bullet.Initialise(BulletHitShape.Bolt, damage, bulletSpeed: 0);
        ChainBullet? chain = bullet.Get<ChainBullet>();
        if (chain != null)
            chain.MaxJumps = jumps;
        return chain;
    }

    protected override void Wake()
    {
        Bullet ??= Get<PlayerBullet>();
        if (LinkTemplate == null || MaxPoints < 1)
            return;
        LinkTemplate.Enabled = false;
        links =
        [
            .. Enumerable
                .Range(0, MaxPoints - 1)
                .Select(_ =>
                    Templates.Clone(LinkTemplate.GameObject, LinkTemplate.Transform.Parent).Get<LineRenderer>()!
                ),
        ];
    }

    protected override void OnEnable()
    {
        HideLinks(0);
        if (ShouldShootOnEnable)
            Shoot(Transform.Position, null);
    }

    /// <summary>Starts the chain.</summary>
    /// <param name="startTransform">
    /// Something that the start of the lightning follows; null if it stays in place.
    /// </param>
    public void Shoot(Vector2 startPosition, Transform? startTransform)
    {
        this.startPosition = startPosition;
        source = startTransform.Exists() ? new(startTransform) : default;
        hitEnemies.Clear();
        linkedTargets.Clear();
        jumpsLeft = MaxJumps > 0 ? MaxJumps : int.MaxValue;
        StopRoutine(jumpRoutine);
        jumpRoutine = StartRoutine(JumpRepeatedly());
    }

    IEnumerator JumpRepeatedly()
    {
        while (jumpsLeft > 0 && FindNextEnemy() is { } target)
        {
            JumpTo(target);
            yield return Wait.Seconds(JumpInterval);
        }
        yield return Wait.Seconds(AfterglowSeconds);
        Bullet?.EndAtOnce();
    }

    /// <summary>Returns null if the chain has hit all enemies.</summary>
    Enemy? FindNextEnemy()
    {
        bool isFirstJump = hitEnemies.Count == 0;
        return isFirstJump
            ? Battlefield.FindClosestEnemy(Transform.Position)
            : Battlefield.FindRandomEnemy(exclude: HasHit);
    }

    bool HasHit(Enemy enemy) => hitEnemies.Contains((enemy, enemy.GameObject.SpawnCount));

    void JumpTo(Enemy target)
    {
        if (hitEnemies.Count == 0)
            PlayerController.Instance.Weapons.ChainStartSparks?.Play();
        jumpsLeft--;
        hitEnemies.Add((target, target.GameObject.SpawnCount));
        linkedTargets.Add(new(target.Transform));
        if (!ShouldMoveToTargets)
            return;
        Transform.Position = target.Transform.Position;
        DrawLinks();
        ChainHitSparks hit = Pools.Spawn<ChainHitSparks>("ChainHitSparks", Transform.Position);
        hit.Target = new(target.Transform);
        hit.Sparks?.Play();
        if (HitSound != null)
            SoundManager.Instance.PlayEffect(HitSound);
    }

    protected override void Update() => DrawLinks();

    void DrawLinks()
    {
        if (links.Length == 0)
            return;
        CollectPoints();
        for (int i = 0; i + 1 < points.Count; i++)
        {
            LineRenderer line = links[i];
            line.Enabled = true;
            line.SetPoints(points[i], points[i + 1]);
            line.TextureRepeat = 0.5f;
            line.TextureOffset -= Time.Delta * FlowSpeed;
        }
        HideLinks(Math.Max(0, points.Count - 1));
    }

    /// <summary>
    /// Collects the points that the lightning connects: its start and the enemies it has hit. If they are too many, it
    /// lets go of the first ones.
    /// </summary>
    void CollectPoints()
    {
        points.Clear();
        if (source.IsTargetAlive)
            startPosition = source.GetPosition();
        points.Add(startPosition);
        foreach (ref LastKnownPosition enemy in CollectionsMarshal.AsSpan(linkedTargets))
            points.Add(enemy.GetPosition());
        int surplus = points.Count - MaxPoints;
        if (surplus > 0)
            points.RemoveRange(0, surplus);
    }

    void HideLinks(int firstHidden)
    {
        for (int i = firstHidden; i < links.Length; i++)
            links[i].Enabled = false;
    }
}

/// <summary>Sparks on an enemy that the chain has hit.</summary>
public class ChainHitSparks : Component
{
    public ParticleSystem? Sparks;
    public LastKnownPosition Target;

    protected override void Update()
    {
        if (Sparks is { IsEmittingOrVisible: true })
            Transform.Position = Target.GetPosition();
        else
            Pools.Despawn(GameObject);
    }
}
