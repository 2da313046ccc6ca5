namespace Vantorix.Game;

/// <summary>An action and the time in seconds at which it runs.</summary>
public readonly record struct TimedAction(float Time, Action? Action)
{
    /// <summary>Sorts by time. Entries without an action come last.</summary>
    static readonly IComparer<TimedAction> TimeComparer = Comparer<TimedAction>.Create(
        static (a, b) => (a.Action == null, a.Time).CompareTo((b.Action == null, b.Time))
    );

    /// <summary>Inserts an entry into a sorted list, after those with the same time.</summary>
    public static void InsertByTime(List<TimedAction> sorted, TimedAction added)
    {
        int index = sorted.Count;
        while (index > 0 && TimeComparer.Compare(sorted[index - 1], added) > 0)
            index--;
        sorted.Insert(index, added);
    }
}
