using System.Collections;

namespace Vantorix.Game;

/// <summary>Runs routines and late updates for code without a game object of its own.</summary>
public class MGRoutineHost : Component
{
    static MGRoutineHost? _instance;
    readonly List<Action> onLateUpdate = [];
    readonly List<Action> currentActions = [];

    public static MGRoutineHost instance =>
        _instance.IsAlive() ? _instance : _instance = SingletonObjects.MakePersistent<MGRoutineHost>("MGRoutineHost");

    /// <summary>Starts a routine after stopping <paramref name="stopCor"/>, if given.</summary>
    public static Routine StartCor(IEnumerator routine, Routine? stopCor = null)
    {
        StopCor(stopCor);
        return instance.StartRoutine(routine);
    }

    public static bool StopCor(Routine? cor)
    {
        cor?.Stop();
        return cor != null;
    }

    public static void AddToLateUpdate(Action action, bool unique = false)
    {
        if (unique)
            RemoveFromLateUpdate(action);
        instance.onLateUpdate.Add(action);
    }

    public static void RemoveFromLateUpdate(Action action) => instance.onLateUpdate.Remove(action);

    protected override void LateUpdate()
    {
        // Run a copy of the list, because an action may add or remove others.
        currentActions.Clear();
        currentActions.AddRange(onLateUpdate);
        foreach (Action action in currentActions)
            action();
    }
}
