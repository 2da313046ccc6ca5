namespace Vantorix.Game;

/// <summary>The states of a task, in the order in which a list shows them.</summary>
public enum TaskState
{
    Claimable,
    Open,
    Locked,
    Claimed,
}

/// <summary>A row in a task list: goal, progress, rewards, and the action of its button.</summary>
public sealed record TaskEntry(
    string Title,
    int Progress,
    int Target,
    TaskState State,
    IReadOnlyList<Prize> Prizes,
    Action? OnClick
)
{
    /// <summary>Text of the button, if it is not the usual one.</summary>
    public string? ButtonText { get; init; }

    /// <summary>Price to show on the button instead of a text.</summary>
    public Prize? ButtonPrice { get; init; }

    /// <summary>Set for entries from the store. The button then shows the price in money.</summary>
    public Product? Product { get; init; }

    /// <summary>The reward that a pass would add.</summary>
    public Prize? PassPrize { get; init; }

    /// <summary>Number of lit stars, from 0 to 6; negative to show no stars.</summary>
    public int LitStarCount { get; init; } = -1;
}
