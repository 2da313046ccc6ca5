using System.Numerics;
using System.Runtime.InteropServices;

namespace Vantorix.Engine;

public static partial class Physics
{
    /// <summary>Two colliders that touch. Their layers decide which one counts as struck.</summary>
    struct ContactPair
    {
        public Collider Struck;
        public Collider Other;

        // How often the two objects had been spawned when they first touched.
        public int StruckSpawnCount;
        public int OtherSpawnCount;

        /// <summary>The last step in which they touched.</summary>
        public int LastSeenStep;

        /// <summary>Whether the beginning of the contact has been reported.</summary>
        public bool HasBegun;

        /// <summary>Whether anyone listens for as long as the contact lasts.</summary>
        public bool WantsStay;

        /// <summary>
        /// The key from when they first touched. It stops matching once one of the colliders is disabled and enabled
        /// again.
        /// </summary>
        public ulong Key;

        public readonly bool IsLive =>
            Struck.IsActiveAndEnabled && Other.IsActiveAndEnabled && GetPairKey(Struck, Other) == Key;
    }

    enum ContactPhase
    {
        Begin,
        Stay,
        End,
    }

    static readonly List<ContactPair> ContactPairs = [];

    /// <summary>The index of each pair in <see cref="ContactPairs"/>, by its key.</summary>
    static readonly Dictionary<ulong, int> PairIndices = [];

    // Lists that are reused in every step, so that they allocate nothing.
    static readonly List<ContactPair> EndedPairs = [];
    static readonly List<ContactPair> PairsToReport = [];
    static readonly List<Component> StruckListeners = [];
    static readonly List<Component> OtherListeners = [];
    static readonly Stack<List<Component>> SpareLists = new();

    /// <summary>Number of the current physics step.</summary>
    static int step;

    static readonly Comparison<ContactPair> ByAge = static (a, b) =>
        a.Struck.Serial != b.Struck.Serial
            ? a.Struck.Serial.CompareTo(b.Struck.Serial)
            : a.Other.Serial.CompareTo(b.Other.Serial);

    /// <summary>
    /// Returns the same key for two colliders in either order. A collider gets a new serial number whenever it is
    /// enabled, and then makes new pairs.
    /// </summary>
    static ulong GetPairKey(Collider a, Collider b) =>
        (ulong)Math.Min(a.Serial, b.Serial) << 32 | Math.Max(a.Serial, b.Serial);

    static void ClearContacts()
    {
        PairIndices.Clear();
        ContactPairs.Clear();
    }

    static void RecordContact(Collider a, Collider b)
    {
        ulong key = GetPairKey(a, b);
        if (PairIndices.TryGetValue(key, out int index))
        {
            CollectionsMarshal.AsSpan(ContactPairs)[index].LastSeenStep = step;
            return;
        }
        ListenerKinds listeners = FindListenerKinds(a.GameObject) | FindListenerKinds(b.GameObject);
        // Solid colliders push each other apart, even if nobody listens.
        bool areSolid = !a.IsPassable && !b.IsPassable;
        if (!areSolid && listeners == ListenerKinds.None)
            return;
        int rankA = CollisionLayers.GetRank(a.GameObject.Layer);
        int rankB = CollisionLayers.GetRank(b.GameObject.Layer);
        bool isAStruck = rankA < rankB || (rankA == rankB && a.Serial <= b.Serial);
        Collider struck = isAStruck ? a : b;
        Collider other = isAStruck ? b : a;
        ContactPair pair = new()
        {
            Key = key,
            Struck = struck,
            Other = other,
            StruckSpawnCount = struck.GameObject.SpawnCount,
            OtherSpawnCount = other.GameObject.SpawnCount,
            LastSeenStep = step,
            WantsStay = (listeners & ListenerKinds.Stay) != 0,
        };
        PairIndices[key] = ContactPairs.Count;
        ContactPairs.Add(pair);
    }

    [Flags]
    enum ListenerKinds
    {
        None = 0,

        /// <summary>Listeners for the beginning or the end of a contact.</summary>
        BeginOrEnd = 1,

        /// <summary>Listeners for as long as a contact lasts.</summary>
        Stay = 2,
    }

    static ListenerKinds FindListenerKinds(GameObject gameObject)
    {
        ListenerKinds kinds = ListenerKinds.None;
        IReadOnlyList<Component> components = gameObject.Components;
        for (int i = 0; i < components.Count; i++)
        {
            CallbackTable callbacks = components[i].Callbacks;
            if (callbacks.ContactBegin || callbacks.ContactEnd)
                kinds |= ListenerKinds.BeginOrEnd;
            if (callbacks.ContactStay)
                kinds |= ListenerKinds.Stay;
        }
        return kinds;
    }

    /// <summary>
    /// Reports ended contacts first, then new ones, then lasting ones; within each group, the oldest colliders come
    /// first.
    /// </summary>
    static void ProcessContacts()
    {
        RemoveEnded();
        PushApart();
        PairsToReport.Clear();
        foreach (ContactPair pair in ContactPairs)
        {
            if (!pair.HasBegun || pair.WantsStay)
                PairsToReport.Add(pair);
        }
        PairsToReport.Sort(ByAge);
        EndedPairs.Sort(ByAge);
        foreach (ContactPair pair in EndedPairs)
        {
            if (pair.HasBegun)
                ReportContact(pair, ContactPhase.End);
        }
        EndedPairs.Clear();
        foreach (ContactPair pair in PairsToReport)
        {
            if (!pair.HasBegun && pair.IsLive && MarkBegun(pair))
                ReportContact(pair, ContactPhase.Begin);
        }
        // This list contains copies, so HasBegun is still false for the contacts that were reported just now.
        foreach (ContactPair pair in PairsToReport)
        {
            if (pair.HasBegun && pair.IsLive)
                ReportContact(pair, ContactPhase.Stay);
        }
        step++;
    }

    /// <summary>Returns false if the pair has been removed meanwhile.</summary>
    static bool MarkBegun(in ContactPair pair)
    {
        if (!PairIndices.TryGetValue(pair.Key, out int index))
            return false;
        CollectionsMarshal.AsSpan(ContactPairs)[index].HasBegun = true;
        return true;
    }

    static void RemoveEnded()
    {
        for (int i = ContactPairs.Count - 1; i >= 0; i--)
        {
            if (ContactPairs[i].LastSeenStep == step)
                continue;
            EndedPairs.Add(ContactPairs[i]);
            PairIndices.Remove(ContactPairs[i].Key);
            // Move the last pair into the gap.
            ContactPairs[i] = ContactPairs[^1];
            ContactPairs.RemoveAt(ContactPairs.Count - 1);
            if (i < ContactPairs.Count)
                PairIndices[ContactPairs[i].Key] = i;
        }
    }

    /// <summary>
    /// Collects the listeners of both sides before it calls any. The struck side may despawn a projectile, which still
    /// has to learn of its hit.
    /// </summary>
    static void ReportContact(in ContactPair pair, ContactPhase phase)
    {
        CollectListeners(pair.Struck, pair.StruckSpawnCount, phase, StruckListeners);
        CollectListeners(pair.Other, pair.OtherSpawnCount, phase, OtherListeners);
        if (StruckListeners.Count + OtherListeners.Count == 0)
            return;
        Vector2 point =
            pair.Struck.IsDestroyed || pair.Other.IsDestroyed
                ? default
                : pair.Struck.GetNearestPoint(pair.Other.CurrentShape.Center);
        uint otherSerial = pair.Other.Serial;
        CallListeners(StruckListeners, phase, new Contact(pair.Other, pair.Struck, point));
        // If the projectile is already in use again, the hit is no longer its own.
        bool isReused = pair.Other.Serial != otherSerial;
        if (phase == ContactPhase.End || !isReused)
            CallListeners(OtherListeners, phase, new Contact(pair.Struck, pair.Other, point));
    }

    /// <summary>
    /// Reports a contact to the struck side only. Meant for swarms of bullets that share one collider and run their own
    /// hit tests.
    /// </summary>
    public static void ReportToStruck(Collider struck, Collider other, Vector2 point)
    {
        // A hit may cause another one within this call, so each call uses a list of its own.
        if (!SpareLists.TryPop(out List<Component>? listeners))
            listeners = [];
        CollectListeners(struck, struck.GameObject.SpawnCount, ContactPhase.Begin, listeners);
        CallListeners(listeners, ContactPhase.Begin, new Contact(other, struck, point));
        SpareLists.Push(listeners);
    }

    /// <summary>
    /// Finds the components of one side that listen for this phase. There are none if its object has been spawned again
    /// since the count was taken.
    /// </summary>
    static void CollectListeners(Collider side, int spawnCount, ContactPhase phase, List<Component> results)
    {
        results.Clear();
        if (side.GameObject.SpawnCount != spawnCount)
            return;
        IReadOnlyList<Component> components = side.GameObject.Components;
        for (int i = 0; i < components.Count; i++)
        {
            Component component = components[i];
            CallbackTable callbacks = component.Callbacks;
            bool listens = phase switch
            {
                ContactPhase.Begin => callbacks.ContactBegin,
                ContactPhase.Stay => callbacks.ContactStay,
                _ => callbacks.ContactEnd,
            };
            if (listens && component.IsActiveAndEnabled)
                results.Add(component);
        }
    }

    /// <summary>
    /// Calls the listeners of one side. Once a listener has deactivated the object, the remaining ones are skipped. If
    /// the object was inactive before, as when a contact ends by that, all are called.
    /// </summary>
    static void CallListeners(List<Component> listeners, ContactPhase phase, in Contact contact)
    {
        GameObject own = contact.OwnCollider.GameObject;
        bool wasActiveBefore = own.IsActive;
        foreach (Component component in listeners)
        {
            if (component.IsDestroyed || (wasActiveBefore && !component.IsActiveAndEnabled))
                continue;
            try
            {
                Call(component, phase, contact);
            }
            catch (Exception error)
            {
                Log.Exception(error, component);
            }
        }
    }

    static void Call(Component listener, ContactPhase phase, in Contact contact)
    {
        switch (phase)
        {
            case ContactPhase.Begin:
                listener.OnContactBegin(contact);
                break;
            case ContactPhase.Stay:
                listener.OnContactStay(contact);
                break;
            default:
                listener.OnContactEnd(contact);
                break;
        }
    }
}
