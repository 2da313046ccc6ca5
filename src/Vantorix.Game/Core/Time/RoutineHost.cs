using System.Collections;

namespace Vantorix.Game;

/// <summary>Runs routines and late updates for code without a game object of its own.</summary>
public class RoutineHost : Component
{
    static RoutineHost? existingInstance;

    readonly List<Action> lateUpdateActions = [];
    readonly List<Action> runningActions = [];

    public static RoutineHost Instance =>
        existingInstance.Exists()
            ? existingInstance
            : existingInstance = SingletonObjects.CreatePersistent<RoutineHost>("MGRoutineHost");

    /// <summary>Starts a routine after stopping <paramref name="previous"/>, if given.</summary>
    public static Routine Run(IEnumerator routine, Routine? previous = null)
    {
        Cancel(previous);
        return Instance.StartRoutine(routine);
    }

    /// <summary>Returns false if there was no routine.</summary>
    public static bool Cancel(Routine? routine)
    {
        routine?.Stop();
        return routine != null;
    }

    public static void AddToLateUpdate(Action action, bool unique = false)
    {
        if (unique)
            RemoveFromLateUpdate(action);
        Instance.lateUpdateActions.Add(action);
    }

    public static void RemoveFromLateUpdate(Action action) => Instance.lateUpdateActions.Remove(action);

    protected override void LateUpdate()
    {
        // Run a copy of the list, because an action may add or remove others.
        runningActions.Clear();
        runningActions.AddRange(lateUpdateActions);
        foreach (Action action in runningActions)
            action();
    }
}
