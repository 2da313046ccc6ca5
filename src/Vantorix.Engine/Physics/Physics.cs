namespace Vantorix.Engine;

/// <summary>
/// Contacts, casts and overlaps between colliders, and the few bodies moved by forces. Each step moves the bodies,
/// finds the touching pairs, separates solid ones and notifies both sides.
/// </summary>
public static partial class Physics
{
    /// <summary>A mask that includes all layers.</summary>
    public const int AllLayers = -1;

    public const float Gravity = 9.81f;

    static readonly List<Collider?> Colliders = [];
    static readonly int[] CollisionMasks = new int[CollisionLayers.MaxCount];
    static uint lastSerial;

    /// <summary>Number of gaps in the list, left by removed colliders.</summary>
    static int gapCount;

    static Physics()
    {
        World.OnPhase(FramePhase.Physics, Step);
        World.OnReset(Reset);
        ResetLayerCollisions();
    }

    /// <summary>
    /// Sets whether objects of these two layers can touch each other. Applies until the world is reset.
    /// </summary>
    public static void SetLayerCollision(int layerA, int layerB, bool canTouch)
    {
        Set(layerA, layerB);
        Set(layerB, layerA);

        void Set(int a, int b)
        {
            if (canTouch)
                CollisionMasks[a & 31] |= 1 << b;
            else
                CollisionMasks[a & 31] &= ~(1 << b);
        }
    }

    /// <summary>
    /// By default all layers touch each other, except bullets of the same side and everything in the UI.
    /// </summary>
    static void ResetLayerCollisions()
    {
        Array.Fill(CollisionMasks, AllLayers);
        SetLayerCollision(CollisionLayers.PlayerBullet, CollisionLayers.PlayerBullet, false);
        SetLayerCollision(CollisionLayers.EnemyBullet, CollisionLayers.EnemyBullet, false);
        for (int layer = 0; layer < CollisionLayers.MaxCount; layer++)
            SetLayerCollision(CollisionLayers.UI, layer, false);
    }

    static void Reset()
    {
        Colliders.Clear();
        gapCount = 0;
        ClearContacts();
        Bodies.Clear();
        Hinges.Clear();
        ResetLayerCollisions();
    }

    internal static void Add(Collider collider)
    {
        collider.Serial = ++lastSerial;
        collider.ListIndex = Colliders.Count;
        Colliders.Add(collider);
    }

    internal static void Remove(Collider collider)
    {
        if (collider.ListIndex < 0 || collider.ListIndex >= Colliders.Count)
            return;
        Colliders[collider.ListIndex] = null;
        collider.ListIndex = -1;
        gapCount++;
    }

    static void Compact()
    {
        if (gapCount == 0)
            return;
        int to = 0;
        for (int from = 0; from < Colliders.Count; from++)
        {
            if (Colliders[from] is not { } collider)
                continue;
            collider.ListIndex = to;
            Colliders[to++] = collider;
        }
        Colliders.RemoveRange(to, Colliders.Count - to);
        gapCount = 0;
    }

    static void Step()
    {
        MoveBodies(Time.PhysicsDelta);
        Compact();
        FindContacts();
        ReportContacts();
    }
}
