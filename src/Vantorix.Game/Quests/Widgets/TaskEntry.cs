namespace Vantorix.Game;

public enum TaskState
{
    /// <summary>Can be claimed.</summary>
    Reached,

    Open, Locked, Done,
}

/// <summary>A row of a task list: what is asked, how far it has come, what it pays, and where its button leads.</summary>
public sealed record TaskEntry(string Title, int Progress, int Target, TaskState State, IReadOnlyList<Prize> Prizes, Action? Press)
{
    /// <summary>On the button, where it is not the usual word.</summary>
    public string? Word { get; init; }

    /// <summary>On the button in place of a word.</summary>
    public Prize? Cost { get; init; }

    /// <summary>It is sold in the store: its price stands on the button.</summary>
    public Product? Product { get; init; }

    /// <summary>What a pass would add.</summary>
    public Prize? Extra { get; init; }

    /// <summary>0 to 6 of them are lit; below 0 there are none.</summary>
    public int Stars { get; init; } = -1;
}
