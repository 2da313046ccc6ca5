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
/// All live objects, and the frame loop: starts, physics steps, updates, routines and delayed calls, tweens, animation,
/// late updates, drawing, end of frame.
/// </summary>
public static partial class World
{
    /// <summary>Seconds by which an object may go early, because adding up frame times is not exact.</summary>
    const double TimeTolerance = 1e-6;

    static readonly ComponentList PhysicsSteps = new(ComponentList.PhysicsStep);
    static readonly SortedList<int, ComponentList> Updates = [];
    static readonly ComponentList LateUpdates = new(ComponentList.LateUpdate);
    static readonly ComponentList EndsOfFrame = new(ComponentList.EndOfFrame);
    static readonly List<Component> PendingStarts = [];
    static readonly List<Component> Starting = [];
    static readonly List<(GameObject Object, double Time)> PendingDestroys = [];
    static readonly List<Action>[] Phases = [.. Enum.GetValues<FramePhase>().Select(_ => new List<Action>())];
    static readonly List<Action> Resets = [];
    static readonly List<Action> SceneEnds = [];
    static readonly ConcurrentQueue<Action> MainThreadActions = new();

    internal static readonly List<GameObject> Roots = [];

    /// <summary>The root objects of the current scene, without persistent ones.</summary>
    public static IEnumerable<GameObject> SceneRoots => Roots.Where(static r => !r.IsKeptAcrossScenes);

    /// <summary>Whether the game runs without a window and without sound.</summary>
    public static bool Headless { get; set; }

    public static bool IsQuitting { get; private set; }

    public static event Action? Quitting;

    public static void OnPhase(FramePhase phase, Action action) => Phases[(int)phase].Add(action);

    /// <summary>Registers an action that clears the static state of a service when the world is reset.</summary>
    public static void OnReset(Action action) => Resets.Add(action);

    /// <summary>
    /// Registers an action that clears static state belonging to a scene. It runs after the scene's objects are
    /// destroyed, and on a reset.
    /// </summary>
    public static void OnSceneEnd(Action action) => SceneEnds.Add(action);

    internal static void RunSceneEndActions()
    {
        foreach (Action end in SceneEnds.ToArray())
            SafeCall.Run(end);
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
            StepSmoothing.Begin();
            PhysicsSteps.ForEach(StepSmoothing.Run);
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
        List<Action> actions = Phases[(int)phase];
        for (int i = 0; i < actions.Count; i++)
            SafeCall.Run(actions[i]);
    }

    internal static void Register(Component component)
    {
        CallbackTable calls = component.Callbacks;
        if (!component.Started)
        {
            if (calls.Start)
                PendingStarts.Add(component);
            else
                component.Started = true;
        }
        if (calls.PhysicsStep)
            PhysicsSteps.Add(component);
        if (calls.Update)
        {
            if (!Updates.TryGetValue(calls.Priority, out ComponentList? list))
                Updates[calls.Priority] = list = new ComponentList(ComponentList.Update);
            list.Add(component);
        }
        if (calls.LateUpdate)
            LateUpdates.Add(component);
        if (calls.EndOfFrame)
            EndsOfFrame.Add(component);
    }

    internal static void Unregister(Component component)
    {
        CallbackTable calls = component.Callbacks;
        if (calls.PhysicsStep)
            PhysicsSteps.Remove(component);
        if (calls.Update && Updates.TryGetValue(calls.Priority, out ComponentList? list))
            list.Remove(component);
        if (calls.LateUpdate)
            LateUpdates.Remove(component);
        if (calls.EndOfFrame)
            EndsOfFrame.Remove(component);
    }

    /// <summary>
    /// Components created by a Start are started in the same frame, so that nothing updates before its own Start.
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
                if (component.Started || !component.IsActiveAndEnabled)
                    continue;
                component.Started = true;
                SafeCall.Run(component, static c => c.Start());
            }
            Starting.Clear();
        }
    }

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
