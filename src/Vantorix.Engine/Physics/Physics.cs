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

    /// <summary>All enabled colliders, the oldest first. A removed one leaves a null.</summary>
    static readonly List<Collider?> Colliders = [];

    /// <summary>For each layer, a mask of those that it can touch.</summary>
    static readonly int[] CollisionMasks = new int[CollisionLayers.MaxCount];

    /// <summary>The <see cref="Collider.Serial"/> of the collider that was enabled last.</summary>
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
        int indexA = CollisionLayers.ToIndex(layerA);
        int indexB = CollisionLayers.ToIndex(layerB);
        if (canTouch)
        {
            CollisionMasks[indexA] |= 1 << indexB;
            CollisionMasks[indexB] |= 1 << indexA;
        }
        else
        {
            CollisionMasks[indexA] &= ~(1 << indexB);
            CollisionMasks[indexB] &= ~(1 << indexA);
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
        lastSerial++;
        collider.Serial = lastSerial;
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

    static void Step()
    {
        MoveBodies(Time.PhysicsDelta);
        CloseGaps();
        FindContacts();
        ProcessContacts();
    }

    /// <summary>Closes the gaps in the list of colliders.</summary>
    static void CloseGaps()
    {
        if (gapCount == 0)
            return;
        int kept = 0;
        for (int i = 0; i < Colliders.Count; i++)
        {
            if (Colliders[i] is not { } collider)
                continue;
            collider.ListIndex = kept;
            Colliders[kept] = collider;
            kept++;
        }
        Colliders.RemoveRange(kept, Colliders.Count - kept);
        gapCount = 0;
    }
}
