namespace Vantorix.Engine;

/// <summary>
/// Contacts, casts and overlaps between colliders, and the few bodies moved by forces. Each step moves the bodies, finds the touching pairs,
/// separates solid ones and notifies both sides.
/// </summary>
public static partial class Physics
{
    /// <summary>A mask that includes all layers.</summary>
    public const int All = -1;

    public const float Gravity = 9.81f;

    static readonly List<Collider?> Live = [];
    static readonly int[] Meets = new int[32];
    static uint switchings;
    static int holes;

    static Physics()
    {
        World.OnPhase(Phase.Physics, Step);
        World.OnReset(Reset);
        ResetPairs();
    }

    /// <summary>Sets whether objects of these two layers can touch each other. Applies until the world is reset.</summary>
    public static void SetPair(int layerA, int layerB, bool meet)
    {
        Set(layerA, layerB);
        Set(layerB, layerA);

        void Set(int a, int b) => Meets[a & 31] = meet ? Meets[a & 31] | 1 << b : Meets[a & 31] & ~(1 << b);
    }

    /// <summary>By default all layers touch each other, except bullets of the same side and everything in the UI.</summary>
    static void ResetPairs()
    {
        Array.Fill(Meets, All);
        SetPair(Layers.PlayerBullet, Layers.PlayerBullet, false);
        SetPair(Layers.EnemyBullet, Layers.EnemyBullet, false);
        for (int layer = 0; layer < 32; layer++)
            SetPair(Layers.UI, layer, false);
    }

    static void Reset()
    {
        Live.Clear();
        holes = 0;
        ForgetContacts();
        Bodies.Clear();
        Hinges.Clear();
        ResetPairs();
    }

    internal static void Add(Collider collider)
    {
        collider.Order = ++switchings;
        collider.Slot = Live.Count;
        Live.Add(collider);
    }

    internal static void Remove(Collider collider)
    {
        if (collider.Slot < 0 || collider.Slot >= Live.Count)
            return;
        Live[collider.Slot] = null;
        collider.Slot = -1;
        holes++;
    }

    static void Compact()
    {
        if (holes == 0)
            return;
        int to = 0;
        for (int from = 0; from < Live.Count; from++)
        {
            if (Live[from] is not { } collider)
                continue;
            collider.Slot = to;
            Live[to++] = collider;
        }
        Live.RemoveRange(to, Live.Count - to);
        holes = 0;
    }

    static void Step()
    {
        MoveBodies(Time.StepDelta);
        Compact();
        FindContacts();
        TellContacts();
    }
}
