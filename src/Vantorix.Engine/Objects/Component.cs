using System.Collections;

namespace Vantorix.Engine;

/// <summary>Behaviour of an object. Override only the callbacks you need; the others cost nothing.</summary>
public abstract partial class Component
{
    /// <summary>The component's own switch, regardless of its object.</summary>
    bool enabled = true;

    /// <summary>Whether <see cref="Wake"/> has been called.</summary>
    bool hasWoken;

    /// <summary>Whether <see cref="OnEnable"/> has been called, and <see cref="OnDisable"/> not since.</summary>
    bool isActiveAndEnabled;

    /// <summary>Where the component is in the lists of the engine.</summary>
    internal ComponentList.Slots Slots;

    /// <summary>Whether <see cref="Start"/> has been called. Only then does the component get updates.</summary>
    internal bool HasStarted;

    protected Component() => Callbacks = CallbackTable.For(GetType());

    internal CallbackTable Callbacks { get; }

    public GameObject GameObject { get; internal set; } = null!;
    public Transform Transform => GameObject.Transform;
    public bool IsDestroyed { get; private set; }

    public string Name
    {
        get => GameObject.Name;
        set => GameObject.Name = value;
    }

    public bool IsActiveAndEnabled => isActiveAndEnabled;

    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            if (GameObject != null)
                RefreshEnabled();
        }
    }

    /// <summary>Called once, when the object is active for the first time.</summary>
    protected internal virtual void Wake() { }

    protected internal virtual void OnEnable() { }

    /// <summary>Called once, at the beginning of the first frame after the component has been enabled.</summary>
    protected internal virtual void Start() { }

    /// <summary>Called 50 times a second, but not during a pause.</summary>
    protected internal virtual void PhysicsStep() { }

    /// <summary>Called in every frame, even during a pause.</summary>
    protected internal virtual void Update() { }

    /// <summary>Called in every frame after all updates, tweens and animations.</summary>
    protected internal virtual void LateUpdate() { }

    /// <summary>Called in every frame after everything visible has been collected for drawing.</summary>
    protected internal virtual void EndOfFrame() { }

    protected internal virtual void OnDisable() { }

    protected internal virtual void OnDestroy() { }

    /// <summary>
    /// Called when a pool hands out the object. Must reset every field that may have changed since its last use.
    /// </summary>
    protected internal virtual void OnSpawned() { }

    /// <summary>Called when the object returns to its pool, before it is deactivated.</summary>
    protected internal virtual void OnDespawned() { }

    protected internal virtual void OnContactBegin(Contact contact) { }

    protected internal virtual void OnContactStay(Contact contact) { }

    protected internal virtual void OnContactEnd(Contact contact) { }

    /// <summary>Called when a renderer of this object enters the view.</summary>
    protected internal virtual void OnVisible() { }

    /// <summary>Called when a renderer of this object leaves the view or is disabled.</summary>
    protected internal virtual void OnInvisible() { }

    protected internal virtual void OnPointerEnter(PointerEvent pointer) { }

    protected internal virtual void OnPointerExit(PointerEvent pointer) { }

    protected internal virtual void OnPointerDown(PointerEvent pointer) { }

    protected internal virtual void OnPointerUp(PointerEvent pointer) { }

    protected internal virtual void OnPointerClick(PointerEvent pointer) { }

    /// <summary>Called when the game is sent to the background or comes back.</summary>
    protected internal virtual void OnBackgroundChanged(bool isInBackground) { }

    protected internal virtual void OnQuit() { }

    internal void CallWake()
    {
        if (hasWoken || IsDestroyed)
            return;
        hasWoken = true;
        SafeCall.Run(this, static c => c.Wake());
    }

    /// <summary>Calls OnEnable or OnDisable if the component or its object has been switched on or off.</summary>
    internal void RefreshEnabled()
    {
        bool isOnActiveObject = GameObject.IsActive && !IsDestroyed;
        bool wasActiveAndEnabled = isActiveAndEnabled;
        isActiveAndEnabled = enabled && hasWoken && isOnActiveObject;
        ComponentRegistry.Refresh(this, isOnActiveObject);
        if (isActiveAndEnabled == wasActiveAndEnabled)
            return;
        if (isActiveAndEnabled)
        {
            World.Register(this);
            SafeCall.Run(this, static c => c.OnEnable());
        }
        else
        {
            World.Unregister(this);
            SafeCall.Run(this, static c => c.OnDisable());
        }
    }

    internal void CallDestroy()
    {
        if (IsDestroyed)
            return;
        // OnDisable comes before OnDestroy.
        if (isActiveAndEnabled)
        {
            enabled = false;
            RefreshEnabled();
        }
        StopAllRoutines();
        IsDestroyed = true;
        ComponentRegistry.Refresh(this, isOnActiveObject: false);
        CancelCalls();
        GameObject.Detach(this);
        if (hasWoken)
            SafeCall.Run(this, static c => c.OnDestroy());
    }

    /// <summary>Removes this component alone; its object stays.</summary>
    public void Remove() => CallDestroy();

    public T? Get<T>()
        where T : class => GameObject.Get<T>();

    public T GetOrAdd<T>()
        where T : Component, new() => GameObject.GetOrAdd<T>();

    public List<T> GetAll<T>()
        where T : class => GameObject.GetAll<T>();

    public T? GetInChildren<T>(bool inactive = false)
        where T : class => GameObject.GetInChildren<T>(inactive);

    public List<T> GetAllInChildren<T>(bool inactive = false)
        where T : class => GameObject.GetAllInChildren<T>(inactive);

    public T? GetInParent<T>()
        where T : class => GameObject.GetInParent<T>();

    public override string ToString() => $"{GameObject?.Name}.{GetType().Name}";
}
