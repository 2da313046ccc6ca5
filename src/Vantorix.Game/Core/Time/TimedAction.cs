namespace Vantorix.Game;

/// <summary>An action and the time in seconds at which it runs.</summary>
public readonly record struct TimedAction(float Time, Action? Action)
{
    /// <summary>Sorts by time. Entries without an action come last.</summary>
    public static readonly IComparer<TimedAction> TimeComparer = Comparer<TimedAction>.Create(
        static (a, b) => (a.Action == null, a.Time).CompareTo((b.Action == null, b.Time))
    );
}
