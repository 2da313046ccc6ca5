namespace Vantorix.Engine;

/// <summary>All running tweens, and methods for those of one object.</summary>
public static class Tweens
{
    static readonly List<Tween> Running = [];

    static Tweens()
    {
        World.OnPhase(FramePhase.Tween, AdvanceAll);
        World.OnReset(Running.Clear);
    }

    public static int Count => Running.Count;

    internal static void Add(Tween tween)
    {
        Running.Add(tween);
        if (tween.Owner is GameObject owner)
            owner.HasTweens = true;
    }

    /// <summary>Returns the object of a component or transform. Any other owner stands for itself.</summary>
    internal static object? ResolveOwner(object? owner) =>
        owner switch
        {
            Component component => component.GameObject,
            Transform transform => transform.GameObject,
            _ => owner,
        };

    static void AdvanceAll()
    {
        // Tweens started by a callback wait for the next frame, so that a chain of empty tweens cannot hang the game.
        int count = Running.Count;
        for (int i = 0; i < count; i++)
        {
            Tween tween = Running[i];
            if (tween.IsOwnerDestroyed)
                tween.EndSilently();
            if (!tween.IsActive)
                continue;
            try
            {
                tween.Advance();
            }
            catch (Exception error)
            {
                tween.EndSilently();
                Log.Exception(error);
            }
        }
        Running.RemoveAll(static t => !t.IsActive);
    }

    /// <summary>Stops the tweens of an object. A component or transform stands for its object.</summary>
    /// <param name="complete">Whether they jump to their end and call OnComplete.</param>
    public static void StopAll(object owner, bool complete = false)
    {
        object? resolvedOwner = ResolveOwner(owner);
        int count = Running.Count;
        for (int i = 0; i < count; i++)
        {
            if (Running[i].Owner == resolvedOwner)
                Running[i].Stop(complete);
        }
    }

    public static void PauseAll(object owner) => SetPaused(owner, true);

    public static void ResumeAll(object owner) => SetPaused(owner, false);

    static void SetPaused(object owner, bool paused)
    {
        object? resolvedOwner = ResolveOwner(owner);
        foreach (Tween tween in Running)
        {
            if (tween.Owner != resolvedOwner)
                continue;
            if (paused)
                tween.Pause();
            else
                tween.Resume();
        }
    }

    /// <summary>Returns another active tween of the same owner, or null.</summary>
    internal static T? FindOther<T>(T tween, Predicate<T> match)
        where T : Tween
    {
        foreach (Tween running in Running)
        {
            if (running is T other && other != tween && other.IsActive && other.Owner == tween.Owner && match(other))
                return other;
        }
        return null;
    }
}
