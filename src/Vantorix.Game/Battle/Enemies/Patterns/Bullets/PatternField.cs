namespace Vantorix.Game;

/// <summary>
/// All pattern bullets of a battle, moved, tested for contacts and removed in one pass per frame. Contacts are reported
/// after the pass, so that no bullet is added or removed during it.
/// </summary>
/// <remarks>
/// A bullet's place in <see cref="bullets"/> changes, but its id stays the same until it ends. Then another bullet gets
/// the id. A <see cref="BulletHandle"/> therefore consists of the id and the number of its life.
/// </remarks>
public static partial class PatternField
{
    /// <summary>All bullets, oldest first. Those that have ended stay in the array until the next pass.</summary>
    static Bullet[] bullets = new Bullet[1024];

    /// <summary>Steering data by the bullet's id.</summary>
    static SteeringState[] steering = new SteeringState[1024];

    /// <summary>By id, the number of the current life. It goes up when a bullet begins and when it ends.</summary>
    static int[] lives = new int[1024];

    /// <summary>Index in <see cref="bullets"/> by the bullet's id.</summary>
    static int[] indices = new int[1024];

    /// <summary>Ids of ended bullets, for reuse.</summary>
    static readonly Stack<int> freeIds = new();

    /// <summary>Number of ids given out so far.</summary>
    static int idCount;

    /// <summary>Number of bullets in <see cref="bullets"/>.</summary>
    static int storedCount;

    /// <summary>Number of those that have ended since the last pass.</summary>
    static int endedCount;

    static PatternField()
    {
        World.OnPhase(FramePhase.Tween, UpdateAll);
        World.OnSceneEnd(Clear);
    }

    /// <summary>Number of bullets in the field.</summary>
    public static int Count => storedCount - endedCount;

    internal static ReadOnlySpan<Bullet> Bullets => bullets.AsSpan(0, storedCount);

    internal static bool IsAlive(BulletHandle bullet) => bullet.Life > 0 && lives[bullet.Id] == bullet.Life;

    internal static ref Bullet GetBullet(BulletHandle bullet) => ref bullets[indices[bullet.Id]];

    internal static ref SteeringState GetSteering(BulletHandle bullet) => ref steering[bullet.Id];

    static BulletHandle GetHandle(in Bullet bullet) => new(bullet.Id, lives[bullet.Id]);

    /// <summary>Adds a bullet that is only a sprite. It stays in place until it is launched.</summary>
    public static BulletHandle AddBullet(BulletLook look, Vector2 position, float heading)
    {
        PatternBulletRenderer.EnsureExists();
        BulletHandle handle = Add(position, heading);
        ref Bullet bullet = ref bullets[storedCount - 1];
        bullet.LookIndex = (ushort)look.Index;
        bullet.Radius = look.Radius * look.Scale;
        bullet.Scale = look.Scale;
        bullet.SpriteSpin = look.SpriteSpin;
        bullet.SpriteAngle = look.SpriteRotation;
        return handle;
    }

    /// <summary>Adds a bullet that moves a game object.</summary>
    public static BulletHandle AddBullet(BulletObject bulletObject)
    {
        BulletHandle handle = Add(bulletObject.Transform.Position, bulletObject.Transform.Rotation);
        bullets[storedCount - 1].Traits = BulletTraits.HasObject;
        ref SteeringState state = ref steering[handle.Id];
        state.Object = bulletObject;
        state.ObjectGeneration = bulletObject.GameObject.SpawnCount;
        return handle;
    }

    static BulletHandle Add(Vector2 position, float heading)
    {
        if (!freeIds.TryPop(out int id))
            id = idCount++;
        if (id >= lives.Length)
        {
            Array.Resize(ref lives, id * 2);
            Array.Resize(ref indices, id * 2);
            Array.Resize(ref steering, id * 2);
        }
        if (storedCount == bullets.Length)
            Array.Resize(ref bullets, storedCount * 2);
        ref Bullet bullet = ref bullets[storedCount];
        bullet = default;
        bullet.Id = id;
        bullet.Position = position;
        bullet.SetHeading(heading);
        bullet.MaxAge = float.PositiveInfinity;
        steering[id] = default;
        indices[id] = storedCount++;
        lives[id]++;
        // The number has overflowed. Handles need one above 0.
        if (lives[id] <= 0)
            lives[id] = 1;
        return GetHandle(bullet);
    }

    internal static void Place(BulletHandle bullet, Vector2 position)
    {
        GetBullet(bullet).Position = position;
        if (steering[bullet.Id].Object is { } bulletObject && bulletObject.Exists())
            bulletObject.Transform.Position = position;
    }

    /// <summary>Ends a bullet. Has no effect if that life of the bullet is already over.</summary>
    public static void End(BulletHandle bullet)
    {
        if (!IsAlive(bullet))
            return;
        BulletObject? bulletObject = steering[bullet.Id].Object;
        int generation = steering[bullet.Id].ObjectGeneration;
        RemoveFromField(bullet);
        if (bulletObject.Exists() && bulletObject.GameObject.SpawnCount == generation)
            PatternPool.Release(bulletObject.GameObject);
    }

    /// <summary>Ends a bullet, but leaves its game object alone. The next pass closes its gap in the array.</summary>
    internal static void RemoveFromField(BulletHandle bullet)
    {
        if (!IsAlive(bullet))
            return;
        GetBullet(bullet).Traits |= BulletTraits.Ended;
        endedCount++;
        FreeId(bullet.Id);
    }

    /// <summary>Frees the id of a bullet that has ended. All handles to it become invalid.</summary>
    static void FreeId(int id)
    {
        lives[id]++;
        steering[id] = default;
        freeIds.Push(id);
    }

    public static void Clear()
    {
        for (int i = 0; i < storedCount; i++)
        {
            if ((bullets[i].Traits & BulletTraits.Ended) == 0)
                FreeId(bullets[i].Id);
        }
        storedCount = endedCount = 0;
        NewContacts.Clear();
    }

    /// <summary>
    /// Finds the bullets without a game object that touch a circle, oldest first, and returns their number.
    /// </summary>
    public static int FindInCircle(Vector2 center, float radius, Span<BulletHandle> results)
    {
        int found = 0;
        for (int i = 0; i < storedCount && found < results.Length; i++)
        {
            ref readonly Bullet bullet = ref bullets[i];
            float reach = radius + bullet.Radius;
            if (bullet.IsFlyingSprite && Vector2.DistanceSquared(bullet.Position, center) <= reach * reach)
                results[found++] = GetHandle(bullet);
        }
        return found;
    }
}
