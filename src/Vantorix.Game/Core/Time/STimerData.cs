namespace Vantorix.Game;

/// <summary>An action and its time.</summary>
public readonly record struct STimerData(float Time, Action? Action)
{
    /// <summary>By time; what has no action comes last.</summary>
    public static readonly IComparer<STimerData> Comparer = Comparer<STimerData>.Create(static (a, b) =>
        (a.Action == null, a.Time).CompareTo((b.Action == null, b.Time)));
}
