namespace Vantorix.Game;

/// <summary>
/// What the player flies with. A mode names only what it changes, and <see cref="BattleMode.Ship"/> returns its rules.
/// </summary>
public sealed record ShipRules
{
    /// <summary>
    /// Whether the mode replaces the ship by one of its own. The weapons of the other ships do not fire then, and
    /// nothing evolves.
    /// </summary>
    public bool IsReplaced { get; init; }

    /// <summary>Whether pilots and expert items take part.</summary>
    public bool HasCrew { get; init; } = true;
}
