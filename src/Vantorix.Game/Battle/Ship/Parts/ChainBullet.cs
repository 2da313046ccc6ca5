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
    /// <summary>Seconds for which the lightning remains visible after the last jump.</summary>
    const float AfterglowSeconds = 0.2f;

    public bool ShouldShootOnEnable = true;

    /// <summary>Maximum number of points in the lightning, including its start.</summary>
    public int MaxPoints = 3;

    /// <summary>0 or less for no limit.</summary>
    public int MaxJumps = 7;
    public int JumpsLeft = -1;

    /// <summary>Whether the bullet itself moves onto each target.</summary>
    public bool ShouldMoveToTargets = true;
    public float JumpInterval = 0.05f;

    /// <summary>Maximum length of the second and later jumps; 0 or less for no limit.</summary>
    public float JumpRange = -1;

    /// <summary>The lightning between two enemies. It is copied for each link.</summary>
    public LineRenderer? LinkTemplate;
    public string? HitSound;
    public float LinkFlowSpeed = 5;
    public float TextureLengthScale = 2;
    public PlayerBullet? Bullet;
    public string HitEffectTemplate = "PSChainHit";

    readonly List<Enemy> hitEnemies = [];
    readonly List<LastKnownPosition> linkedTargets = [];
    readonly List<Vector2> points = [];
    LineRenderer[] links = [];
    Vector2 startPosition;
    LastKnownPosition source;
    Routine? jumpRoutine;

    /// <summary>Creates a chain that waits for <see cref="Shoot"/>.</summary>
    public static ChainBullet? Spawn(string template, Vector2 position, float damage, int jumps)
    {
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>(template, position);
        bullet.Initialise(BulletHitShape.Bolt, damage, 0);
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
        if (!Enabled)
            return;
        this.startPosition = startPosition;
        source = startTransform.Exists() ? new(startTransform) : default;
        hitEnemies.Clear();
        linkedTargets.Clear();
        JumpsLeft = MaxJumps;
        StopRoutine(jumpRoutine);
        jumpRoutine = StartRoutine(JumpRepeatedly());
        if (Bullet != null)
            Bullet.Speed = 0;
    }

    public IEnumerator JumpRepeatedly()
    {
        while (TryJumpToNextEnemy())
            yield return Wait.Seconds(JumpInterval);
        yield return Wait.Seconds(AfterglowSeconds);
        Bullet?.EndAtOnce(false);
    }

    /// <summary>Returns false if there are no jumps or no enemies left.</summary>
    public bool TryJumpToNextEnemy()
    {
        if (MaxJumps >= 1 && JumpsLeft <= 0)
            return false;
        const float NoLimit = -1;
        bool isFirstJump = JumpsLeft == MaxJumps;
        Enemy? target = isFirstJump
            ? Battlefield.FindClosestEnemy(Transform.Position, NoLimit, hitEnemies)
            : Battlefield.FindRandomEnemy(Transform.Position, JumpRange, hitEnemies);
        if (target == null)
            return false;
        if (isFirstJump)
            PlayerController.Instance.Weapons.ChainStartSparks?.Play();
        hitEnemies.Add(target);
        linkedTargets.Add(new(target.Transform));
        JumpsLeft--;
        if (ShouldMoveToTargets)
            TeleportTo(target);
        return true;
    }

    void TeleportTo(Enemy target)
    {
        Transform.Position = target.Transform.Position;
        DrawLinks();
        ChainHitSparks hit = Pools.Spawn<ChainHitSparks>(HitEffectTemplate, Transform.Position);
        hit.Target = new(target.Transform);
        hit.Sparks?.Play();
        if (HitSound != null)
            SoundManager.SharedInstance.PlayEffect(HitSound);
    }

    protected override void Update() => DrawLinks();

    public void DrawLinks()
    {
        if (links.Length == 0)
            return;
        CollectPoints();
        for (int i = 0; i + 1 < points.Count; i++)
        {
            LineRenderer line = links[i];
            line.Enabled = true;
            line.SetPoints(points[i], points[i + 1]);
            line.TextureRepeat = 1 / TextureLengthScale;
            line.TextureOffset -= Time.Delta * LinkFlowSpeed;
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
