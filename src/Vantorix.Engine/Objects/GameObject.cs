namespace Vantorix.Engine;

/// <summary>A named object in the scene tree, with an ordered list of components.</summary>
public sealed partial class GameObject
{
    readonly List<Component> components = [];

    public GameObject(string name, bool active = true, Transform? parent = null)
    {
        Name = name;
        Transform = new Transform(this);
        IsActiveSelf = active;
        if (parent == null)
            World.Roots.Add(this);
        else
            Transform.AttachTo(parent);
        IsActive = active && (parent == null || parent.GameObject.IsActive);
    }

    public string Name { get; set; }
    public string Tag { get; set; } = "Untagged";
    public int Layer { get; set; }
    public Transform Transform { get; }

    /// <summary>The object's own active flag, regardless of its parents.</summary>
    public bool IsActiveSelf { get; private set; }

    /// <summary>Whether the object and all its parents are active.</summary>
    public bool IsActive { get; private set; }

    public bool IsDestroyed { get; private set; }

    /// <summary>
    /// Whether the object survives a scene change. This only works for a root object; its children survive with it.
    /// </summary>
    public bool IsKeptAcrossScenes { get; private set; }

    /// <summary>
    /// How often the pool has handed out the object, or the one that it is a part of. A different number than before
    /// shows that a remembered object has been reused.
    /// </summary>
    public int SpawnCount { get; internal set; }

    internal IReadOnlyList<Component> Components => components;

    /// <summary>The pool that owns the object, or null.</summary>
    internal Pool? Pool { get; set; }

    /// <summary>How the template has arranged the object and its parts. Null if the object has no pool.</summary>
    internal InitialPose? InitialPose { get; set; }

    /// <summary>Whether the object has been taken from its pool and not yet returned.</summary>
    internal bool IsInUse { get; private set; }

    /// <summary>Whether OnSpawned is still to be called. It has to wait while a parent is inactive.</summary>
    bool isSpawnPending;

    internal bool HasTweens { get; set; }

    public void KeepAcrossScenes()
    {
        if (Transform.Parent != null)
            Log.Warning($"{Name} has a parent. Only root objects can survive a change of scene.");
        IsKeptAcrossScenes = true;
    }

    public T Add<T>()
        where T : Component, new() => (T)Attach(new T());

    public Component Add(Type type) => Attach((Component)Activator.CreateInstance(type)!);

    Component Attach(Component component)
    {
        component.GameObject = this;
        components.Add(component);
        ComponentRegistry.Refresh(component, IsActive);
        if (IsActive)
        {
            component.CallWake();
            component.RefreshEnabled();
        }
        return component;
    }

    internal void Detach(Component component) => components.Remove(component);

    public void SetActive(bool active)
    {
        if (IsDestroyed || IsActiveSelf == active)
            return;
        IsActiveSelf = active;
        RefreshActive();
    }

    // An object that becomes active takes its whole subtree with it, except for the children that are inactive
    // themselves. Each of these steps is finished for all objects before the next one begins:
    //
    // 1. SetTreeActive sets IsActive, and makes the components visible to searches.
    // 2. WakeTree calls Wake on components that have never been active.
    // 3. EnableTree calls OnSpawned if the object comes from a pool, and OnEnable.
    //
    // When the object becomes inactive, SetTreeActive is followed by DisableTree, which calls OnDisable.

    /// <summary>Applies the active flags of this object and its parents to the whole subtree.</summary>
    internal void RefreshActive()
    {
        bool isActive = IsActiveSelf && (Transform.Parent == null || Transform.Parent.GameObject.IsActive);
        if (isActive == IsActive)
            return;
        SetTreeActive(isActive);
        if (isActive)
        {
            WakeTree();
            EnableTree();
        }
        else
        {
            DisableTree();
        }
    }

    /// <summary>
    /// Registers or unregisters the whole subtree before the first Wake, since a Wake may look up any other component
    /// of its scene.
    /// </summary>
    void SetTreeActive(bool active)
    {
        IsActive = active;
        foreach (Component component in components)
            ComponentRegistry.Refresh(component, active);
        for (int i = 0; i < Transform.ChildCount; i++)
        {
            GameObject child = Transform.GetChild(i).GameObject;
            if (child.IsActiveSelf)
                child.SetTreeActive(active);
        }
    }

    void WakeTree()
    {
        for (int i = 0; i < components.Count && IsActive; i++)
            components[i].CallWake();
        ForEachChild(whileActive: true, static child => child.WakeTree());
    }

    void EnableTree()
    {
        if (isSpawnPending && IsActive)
        {
            isSpawnPending = false;
            NotifySpawned();
        }
        for (int i = 0; i < components.Count && IsActive; i++)
            components[i].RefreshEnabled();
        ForEachChild(whileActive: true, static child => child.EnableTree());
    }

    /// <summary>
    /// Activates an object taken from its pool. OnSpawned resets the components before their OnEnable.
    /// </summary>
    internal void BeginUse()
    {
        SpawnCount++;
        IsInUse = true;
        isSpawnPending = true;
        SetActive(true);
    }

    /// <summary>
    /// Deactivates the object and cancels its tweens and delayed calls, so that none of them reaches its next use.
    /// </summary>
    internal void EndUse()
    {
        IsInUse = false;
        isSpawnPending = false;
        NotifyDespawned();
        // While a parent is being deactivated, this object counts as inactive, but its components may still be enabled.
        bool wasInactive = !IsActive;
        SetActive(false);
        if (wasInactive)
            DisableTree();
        CancelTimers();
    }

    void NotifySpawned()
    {
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i].Callbacks.Spawned)
                SafeCall.Run(components[i], static c => c.OnSpawned());
        }
        for (int i = 0; i < Transform.ChildCount; i++)
        {
            GameObject child = Transform.GetChild(i).GameObject;
            child.SpawnCount++;
            child.NotifySpawned();
        }
    }

    void NotifyDespawned()
    {
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i].Callbacks.Despawned)
                SafeCall.Run(components[i], static c => c.OnDespawned());
        }
        for (int i = 0; i < Transform.ChildCount; i++)
            Transform.GetChild(i).GameObject.NotifyDespawned();
    }

    void CancelTimers()
    {
        if (HasTweens)
            Tweens.StopAll(this);
        HasTweens = false;
        foreach (Component component in components)
            component.CancelCalls();
        for (int i = 0; i < Transform.ChildCount; i++)
            Transform.GetChild(i).GameObject.CancelTimers();
    }

    void DisableTree()
    {
        for (int i = 0; i < components.Count && !IsActive; i++)
        {
            components[i].RefreshEnabled();
            components[i].StopAllRoutines();
        }
        ForEachChild(whileActive: false, static child => child.DisableTree());
    }

    /// <summary>
    /// Calls an action for each child, but stops once a call has activated or deactivated this object. A call may also
    /// remove children. Whenever their number has dropped, the loop starts over.
    /// </summary>
    void ForEachChild(bool whileActive, Action<GameObject> action)
    {
        int next = 0;
        while (next < Transform.ChildCount && IsActive == whileActive)
        {
            int previousCount = Transform.ChildCount;
            action(Transform.GetChild(next).GameObject);
            bool hasLostChild = Transform.ChildCount < previousCount;
            next = hasLostChild ? 0 : next + 1;
        }
    }

    /// <summary>
    /// Destroys the object and its children at the end of this frame, or after a delay in seconds of game time.
    /// </summary>
    public void Destroy(float delay = 0) => World.DestroyLater(this, delay);

    public void DestroyNow()
    {
        if (IsDestroyed)
            return;
        SetActive(false);
        int next = Transform.ChildCount - 1;
        while (next >= 0)
        {
            Transform.GetChild(next).GameObject.DestroyNow();
            // This may have destroyed other children too, so there can be far fewer now.
            next = Math.Min(next, Transform.ChildCount) - 1;
        }
        // A callback may have destroyed this object meanwhile.
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        if (IsInUse)
            Pool?.ForgetDestroyed();
        while (components.Count > 0)
            components[^1].CallDestroy();
        Transform.DetachFromParent();
        World.Roots.Remove(this);
    }

    public override string ToString() => Name;
}
