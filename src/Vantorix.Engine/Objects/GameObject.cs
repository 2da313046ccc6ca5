namespace Vantorix.Engine;

/// <summary>A named thing in the world: a place in the tree, and components in order.</summary>
public sealed partial class GameObject
{
    readonly List<Component> components = [];

    public GameObject(string name, bool active = true, Transform? parent = null)
    {
        Name = name;
        Transform = new Transform(this);
        ActiveSelf = active;
        if (parent == null)
            World.Roots.Add(this);
        else
            Transform.Join(parent);
        Active = active && (parent == null || parent.GameObject.Active);
    }

    public string Name { get; set; }
    public string Tag { get; set; } = "Untagged";
    public int Layer { get; set; }
    public Transform Transform { get; }

    /// <summary>The object's own switch.</summary>
    public bool ActiveSelf { get; private set; }

    /// <summary>Switched on, and so are all its ancestors.</summary>
    public bool Active { get; private set; }

    public bool IsDestroyed { get; private set; }

    /// <summary>Survives a change of scene. Only a root can; its children follow it.</summary>
    public bool IsPersistent { get; private set; }

    /// <summary>Grows each time a pool hands the object out, so that a late call can tell one life from the next.</summary>
    public int Life { get; internal set; }

    internal IReadOnlyList<Component> Components => components;

    /// <summary>The pool that the object belongs to; none for others.</summary>
    internal Pool? Pool { get; set; }

    /// <summary>Handed out by its pool and not yet returned.</summary>
    internal bool IsInUse { get; private set; }

    /// <summary>Spawned, but its parts have not heard of it, because something above it is switched off.</summary>
    bool isNewborn;

    internal bool HasTweens { get; set; }

    public void Persist()
    {
        if (Transform.Parent != null)
            Log.Warning($"{Name}: only a root object can survive a change of scene");
        IsPersistent = true;
    }

    public T Add<T>() where T : Component, new() => (T)Attach(new T());

    public Component Add(Type type) => Attach((Component)Activator.CreateInstance(type)!);

    Component Attach(Component component)
    {
        component.GameObject = this;
        components.Add(component);
        TypeRegistry.Refresh(component, Active);
        if (Active)
        {
            component.CallWake();
            component.RefreshEnabled();
        }
        return component;
    }

    internal void Detach(Component component) => components.Remove(component);

    public void SetActive(bool active)
    {
        if (IsDestroyed || ActiveSelf == active)
            return;
        ActiveSelf = active;
        RefreshActive();
    }

    /// <summary>Brings the whole subtree in line with the switches above it: first every wake, then every enable.</summary>
    internal void RefreshActive()
    {
        bool now = ActiveSelf && (Transform.Parent == null || Transform.Parent.GameObject.Active);
        if (now == Active)
            return;
        Mark(now);
        if (now)
        {
            WakeTree();
            EnableTree();
        }
        else
        {
            DisableTree();
        }
    }

    /// <summary>From here on the whole subtree can be found, or no longer: a wake may look for any other part of its scene.</summary>
    void Mark(bool active)
    {
        Active = active;
        foreach (Component component in components)
            TypeRegistry.Refresh(component, active);
        for (int i = 0; i < Transform.ChildCount; i++)
        {
            GameObject child = Transform.Child(i).GameObject;
            if (child.ActiveSelf)
                child.Mark(active);
        }
    }

    void WakeTree()
    {
        for (int i = 0; i < components.Count && Active; i++)
            components[i].CallWake();
        ForChildren(true, static child => child.WakeTree());
    }

    void EnableTree()
    {
        if (isNewborn && Active)
        {
            isNewborn = false;
            TellSpawned();
        }
        for (int i = 0; i < components.Count && Active; i++)
            components[i].RefreshEnabled();
        ForChildren(true, static child => child.EnableTree());
    }

    /// <summary>Switches a pooled object on: its parts forget their last life before they are enabled.</summary>
    internal void BeginLife()
    {
        Life++;
        IsInUse = isNewborn = true;
        SetActive(true);
    }

    /// <summary>Nothing that this life has begun may reach the next.</summary>
    internal void EndLife()
    {
        IsInUse = isNewborn = false;
        TellDespawned();
        bool isBeingDisabled = !Active;
        SetActive(false);
        if (isBeingDisabled)
            DisableTree();
        DropTimers();
    }

    void TellSpawned()
    {
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i].Callbacks.Spawned)
                Guard.Run(components[i], static c => c.OnSpawned());
        }
        for (int i = 0; i < Transform.ChildCount; i++)
            Transform.Child(i).GameObject.TellSpawned();
    }

    void TellDespawned()
    {
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i].Callbacks.Despawned)
                Guard.Run(components[i], static c => c.OnDespawned());
        }
        for (int i = 0; i < Transform.ChildCount; i++)
            Transform.Child(i).GameObject.TellDespawned();
    }

    void DropTimers()
    {
        if (HasTweens)
            Tweens.KillAll(this);
        HasTweens = false;
        foreach (Component component in components)
            DelayedCalls.Cancel(component, null);
        for (int i = 0; i < Transform.ChildCount; i++)
            Transform.Child(i).GameObject.DropTimers();
    }

    void DisableTree()
    {
        for (int i = 0; i < components.Count && !Active; i++)
        {
            components[i].RefreshEnabled();
            components[i].StopAllRoutines();
        }
        ForChildren(false, static child => child.DisableTree());
    }

    /// <summary>A callback may take children away, so whoever was passed over gets a second look.</summary>
    void ForChildren(bool active, Action<GameObject> call)
    {
        for (int i = 0; i < Transform.ChildCount && Active == active; i++)
        {
            int before = Transform.ChildCount;
            call(Transform.Child(i).GameObject);
            if (Transform.ChildCount < before)
                i = -1;
        }
    }

    /// <summary>Destroys the object and its children at the end of this frame, or after some game time.</summary>
    public void Destroy(float delay = 0) => World.DestroyLater(this, delay);

    public void DestroyNow()
    {
        if (IsDestroyed)
            return;
        SetActive(false);
        for (int i = Transform.ChildCount - 1; i >= 0; i = Math.Min(i, Transform.ChildCount) - 1)
            Transform.Child(i).GameObject.DestroyNow();
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        if (IsInUse)
            Pool?.Lose();
        while (components.Count > 0)
            components[^1].CallDestroy();
        Transform.Leave();
        World.Roots.Remove(this);
    }

    public override string ToString() => Name;
}
