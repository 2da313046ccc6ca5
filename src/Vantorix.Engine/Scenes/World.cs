using System.Collections.Concurrent;

namespace Vantorix.Engine;

/// <summary>The points of a frame at which services can run code, in this order.</summary>
public enum FramePhase
{
    Physics,
    Input,
    Tween,
    Animate,
    Layout,
    Draw,
    FrameEnd,
}

/// <summary>
/// All live objects, and the frame loop. ARCHITECTURE.md describes the steps of a frame.
/// </summary>
public static partial class World
{
    /// <summary>
    /// Seconds by which an object may be destroyed too early, because adding up frame times is not exact.
    /// </summary>
    const double TimeTolerance = 1e-6;

    // The enabled components that override a callback: one list per callback, and for Update one per priority.
    static readonly ComponentList PhysicsSteps = new(ComponentList.PhysicsStep);
    static readonly SortedList<int, ComponentList> Updates = [];
    static readonly ComponentList LateUpdates = new(ComponentList.LateUpdate);
    static readonly ComponentList EndsOfFrame = new(ComponentList.EndOfFrame);

    /// <summary>Components that have been enabled for the first time, and whose Start is still to be called.</summary>
    static readonly List<Component> PendingStarts = [];

    /// <summary>Those of them whose Start is being called at present.</summary>
    static readonly List<Component> Starting = [];
    static readonly List<(GameObject Object, double Time)> PendingDestroys = [];

    /// <summary>What the services run in each phase of a frame.</summary>
    static readonly List<Action>[] PhaseActions = [.. Enum.GetValues<FramePhase>().Select(_ => new List<Action>())];
    static readonly List<Action> ResetActions = [];
    static readonly List<Action> SceneEndActions = [];

    static readonly ConcurrentQueue<Action> MainThreadActions = new();

    /// <summary>All objects without a parent.</summary>
    internal static readonly List<GameObject> Roots = [];

    /// <summary>The roots that belong to the current scene and are destroyed with it.</summary>
    public static IEnumerable<GameObject> SceneRoots => Roots.Where(static r => !r.IsKeptAcrossScenes);

    /// <summary>Whether the game runs without a window and without sound.</summary>
    public static bool IsHeadless { get; set; }

    public static bool IsQuitting { get; private set; }

    public static event Action? Quitting;

    /// <summary>Registers an action that runs in this phase of every frame.</summary>
    public static void OnPhase(FramePhase phase, Action action) => PhaseActions[(int)phase].Add(action);

    /// <summary>Registers an action that clears the static state of a service when the world is reset.</summary>
    public static void OnReset(Action action) => ResetActions.Add(action);

    /// <summary>
    /// Registers an action that clears static state belonging to a scene. It runs after the scene's objects are
    /// destroyed, and on a reset.
    /// </summary>
    public static void OnSceneEnd(Action action) => SceneEndActions.Add(action);

    internal static void RunSceneEndActions()
    {
        foreach (Action action in SceneEndActions.ToArray())
            SafeCall.Run(action);
    }

    /// <summary>Runs an action before the next update. Other threads use it to pass on their results.</summary>
    public static void RunOnMainThread(Action action) => MainThreadActions.Enqueue(action);

    /// <summary>Runs one frame, which is a 60th of a second.</summary>
    public static void RunFrame()
    {
        Time.BeginFrame();
        while (MainThreadActions.TryDequeue(out Action? action))
            SafeCall.Run(action);
        Scenes.ActivatePending();
        RunStarts();
        for (int steps = Time.TakePhysicsSteps(); steps > 0; steps--)
        {
            StepSmoothing.BeginStep();
            PhysicsSteps.ForEach(StepSmoothing.RunPhysicsStep);
            Run(FramePhase.Physics);
        }
        Run(FramePhase.Input);
        for (int i = 0; i < Updates.Count; i++)
            Updates.Values[i].ForEach(static c => c.Update());
        Routine.AdvanceAll();
        DelayedCalls.CallDue();
        Run(FramePhase.Tween);
        Run(FramePhase.Animate);
        LateUpdates.ForEach(static c => c.LateUpdate());
        DestroyPending();
        Run(FramePhase.Layout);
        Run(FramePhase.Draw);
        EndsOfFrame.ForEach(static c => c.EndOfFrame());
        Routine.AdvanceAllAtEndOfFrame();
        Run(FramePhase.FrameEnd);
        DestroyPending();
    }

    static void Run(FramePhase phase)
    {
        List<Action> actions = PhaseActions[(int)phase];
        for (int i = 0; i < actions.Count; i++)
            SafeCall.Run(actions[i]);
    }

    internal static void Register(Component component)
    {
        CallbackTable callbacks = component.Callbacks;
        if (!component.HasStarted)
        {
            if (callbacks.Start)
                PendingStarts.Add(component);
            else
                component.HasStarted = true;
        }
        if (callbacks.PhysicsStep)
            PhysicsSteps.Add(component);
        if (callbacks.Update)
        {
            if (!Updates.TryGetValue(callbacks.Priority, out ComponentList? list))
                Updates[callbacks.Priority] = list = new ComponentList(ComponentList.Update);
            list.Add(component);
        }
        if (callbacks.LateUpdate)
            LateUpdates.Add(component);
        if (callbacks.EndOfFrame)
            EndsOfFrame.Add(component);
    }

    internal static void Unregister(Component component)
    {
        CallbackTable callbacks = component.Callbacks;
        if (callbacks.PhysicsStep)
            PhysicsSteps.Remove(component);
        if (callbacks.Update && Updates.TryGetValue(callbacks.Priority, out ComponentList? list))
            list.Remove(component);
        if (callbacks.LateUpdate)
            LateUpdates.Remove(component);
        if (callbacks.EndOfFrame)
            EndsOfFrame.Remove(component);
    }

    /// <summary>
    /// Calls Start of all new components, in the order of their priority. Those that are created meanwhile have their
    /// turn in the same frame, so that no component updates before its Start.
    /// </summary>
    static void RunStarts()
    {
        while (PendingStarts.Count > 0)
        {
            Starting.AddRange(PendingStarts);
            PendingStarts.Clear();
            if (Starting.Exists(static c => c.Callbacks.Priority != 0))
                Starting.Sort(static (a, b) => a.Callbacks.Priority.CompareTo(b.Callbacks.Priority));
            foreach (Component component in Starting)
            {
                if (component.HasStarted || !component.IsActiveAndEnabled)
                    continue;
                component.HasStarted = true;
                SafeCall.Run(component, static c => c.Start());
            }
            Starting.Clear();
        }
    }

    /// <summary>Destroys an object after this number of seconds, or at the end of this frame.</summary>
    internal static void DestroyLater(GameObject gameObject, float delay) =>
        PendingDestroys.Add((gameObject, Time.Now + delay));

    static void DestroyPending()
    {
        for (int i = 0; i < PendingDestroys.Count; i++)
        {
            if (PendingDestroys[i].Time <= Time.Now + TimeTolerance)
                PendingDestroys[i].Object.DestroyNow();
        }
        PendingDestroys.RemoveAll(static d => d.Object.IsDestroyed);
    }
}
