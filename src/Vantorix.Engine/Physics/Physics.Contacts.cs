using System.Numerics;
using System.Runtime.InteropServices;

namespace Vantorix.Engine;

public static partial class Physics
{
    /// <summary>Two shapes that touch. The struck one stands first.</summary>
    struct Pair
    {
        public Collider Struck, Other;
        public int StruckLife, OtherLife;
        public int SeenIn;
        public bool Begun;
        public bool WantsStay;

        /// <summary>As it was when they met: being switched off and on changes a collider's order.</summary>
        public ulong Key;

        public readonly bool IsLive => Struck.IsActiveAndEnabled && Other.IsActiveAndEnabled && KeyOf(Struck, Other) == Key;
    }

    enum Event { Begin, Stay, End }

    static readonly Dictionary<ulong, int> PairAt = [];
    static readonly List<Pair> Pairs = [];
    static readonly List<Pair> Ended = [];
    static readonly List<Pair> Heard = [];
    static readonly List<Component> StruckListeners = [];
    static readonly List<Component> OtherListeners = [];
    static readonly Stack<List<Component>> SpareLists = new();
    static int step;

    static readonly Comparison<Pair> ByAge = static (a, b) =>
        a.Struck.Order != b.Struck.Order ? a.Struck.Order.CompareTo(b.Struck.Order) : a.Other.Order.CompareTo(b.Other.Order);

    /// <summary>A collider switched off and on again has a new order, and so makes new pairs.</summary>
    static ulong KeyOf(Collider a, Collider b) => (ulong)Math.Min(a.Order, b.Order) << 32 | Math.Max(a.Order, b.Order);

    static void ForgetContacts()
    {
        PairAt.Clear();
        Pairs.Clear();
    }

    static void Touching(Collider a, Collider b)
    {
        ulong key = KeyOf(a, b);
        if (PairAt.TryGetValue(key, out int known))
        {
            CollectionsMarshal.AsSpan(Pairs)[known].SeenIn = step;
            return;
        }
        bool listens = !a.IsTrigger && !b.IsTrigger;
        bool wantsStay = false;
        AskListeners(a.GameObject, ref listens, ref wantsStay);
        AskListeners(b.GameObject, ref listens, ref wantsStay);
        if (!listens)
            return;
        int rankA = Layers.Rank(a.GameObject.Layer), rankB = Layers.Rank(b.GameObject.Layer);
        if (rankB < rankA || (rankB == rankA && b.Order < a.Order))
            (a, b) = (b, a);
        Pair pair = new()
        {
            Key = key,
            Struck = a,
            Other = b,
            StruckLife = a.GameObject.Life,
            OtherLife = b.GameObject.Life,
            SeenIn = step,
            WantsStay = wantsStay,
        };
        PairAt[key] = Pairs.Count;
        Pairs.Add(pair);
    }

    static void AskListeners(GameObject thing, ref bool listens, ref bool wantsStay)
    {
        IReadOnlyList<Component> components = thing.Components;
        for (int i = 0; i < components.Count; i++)
        {
            CallbackTable calls = components[i].Callbacks;
            listens |= calls.ContactBegin || calls.ContactStay || calls.ContactEnd;
            wantsStay |= calls.ContactStay;
        }
    }

    /// <summary>Ends first, then begins, then stays; within each, the older pair first.</summary>
    static void TellContacts()
    {
        TakeOutEnded();
        PushApart();
        Heard.Clear();
        foreach (Pair pair in Pairs)
        {
            if (!pair.Begun || pair.WantsStay)
                Heard.Add(pair);
        }
        Heard.Sort(ByAge);
        Ended.Sort(ByAge);
        foreach (Pair pair in Ended)
        {
            if (pair.Begun)
                Tell(pair, Event.End);
        }
        Ended.Clear();
        foreach (Pair pair in Heard)
        {
            if (!pair.Begun && pair.IsLive && MarkBegun(pair))
                Tell(pair, Event.Begin);
        }
        foreach (Pair pair in Heard)
        {
            if (pair.Begun && pair.IsLive)
                Tell(pair, Event.Stay);
        }
        step++;
    }

    static bool MarkBegun(in Pair pair)
    {
        if (!PairAt.TryGetValue(pair.Key, out int at))
            return false;
        CollectionsMarshal.AsSpan(Pairs)[at].Begun = true;
        return true;
    }

    static void TakeOutEnded()
    {
        for (int i = Pairs.Count - 1; i >= 0; i--)
        {
            if (Pairs[i].SeenIn == step)
                continue;
            Ended.Add(Pairs[i]);
            PairAt.Remove(Pairs[i].Key);
            Pairs[i] = Pairs[^1];
            Pairs.RemoveAt(Pairs.Count - 1);
            if (i < Pairs.Count)
                PairAt[Pairs[i].Key] = i;
        }
    }

    /// <summary>
    /// Who listens is settled before anybody is told: the projectile still hears of its hit
    /// when the struck side has already sent it back to its pool, but not when it flies again by then.
    /// </summary>
    static void Tell(in Pair pair, Event what)
    {
        Gather(pair.Struck, pair.StruckLife, what, StruckListeners);
        Gather(pair.Other, pair.OtherLife, what, OtherListeners);
        if (StruckListeners.Count + OtherListeners.Count == 0)
            return;
        Vector2 point = pair.Struck.IsDestroyed || pair.Other.IsDestroyed ? default : pair.Struck.Nearest(pair.Other.Current.Center);
        uint order = pair.Other.Order;
        Serve(StruckListeners, what, new Contact(pair.Other, pair.Struck, point));
        if (what == Event.End || pair.Other.Order == order)
            Serve(OtherListeners, what, new Contact(pair.Struck, pair.Other, point));
    }

    /// <summary>
    /// Tells the struck side of a touch that its owner found by itself: for crowds of things that share one collider
    /// and test their places on their own.
    /// </summary>
    public static void TellStruck(Collider struck, Collider by, Vector2 point)
    {
        // A hit may lead to the next one, so each has a list of its own.
        if (!SpareLists.TryPop(out List<Component>? listeners))
            listeners = [];
        Gather(struck, struck.GameObject.Life, Event.Begin, listeners);
        Serve(listeners, Event.Begin, new Contact(by, struck, point));
        SpareLists.Push(listeners);
    }

    static void Gather(Collider side, int life, Event what, List<Component> into)
    {
        into.Clear();
        if (side.GameObject.Life != life)
            return;
        IReadOnlyList<Component> components = side.GameObject.Components;
        for (int i = 0; i < components.Count; i++)
        {
            Component component = components[i];
            CallbackTable calls = component.Callbacks;
            bool wants = what == Event.Begin ? calls.ContactBegin : what == Event.Stay ? calls.ContactStay : calls.ContactEnd;
            if (wants && component.IsActiveAndEnabled)
                into.Add(component);
        }
    }

    /// <summary>An object that switches itself off here hears nothing more.</summary>
    static void Serve(List<Component> listeners, Event what, in Contact contact)
    {
        GameObject own = contact.Own.GameObject;
        bool wasActive = own.Active;
        foreach (Component component in listeners)
        {
            if (component.IsDestroyed || (wasActive && !component.IsActiveAndEnabled))
                continue;
            try
            {
                switch (what)
                {
                    case Event.Begin: component.OnContactBegin(contact); break;
                    case Event.Stay: component.OnContactStay(contact); break;
                    default: component.OnContactEnd(contact); break;
                }
            }
            catch (Exception error)
            {
                Log.Exception(error, component);
            }
        }
    }
}
