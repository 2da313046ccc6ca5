namespace Vantorix.Game;

/// <summary>How many seconds pass between two drops.</summary>
public sealed record DropTimes
{
    static readonly DropTimes Usual = new();

    /// <summary>In the first campaign levels, power-ups can drop sooner.</summary>
    static readonly (int BelowLevel, DropTimes Times)[] ByLevel =
    [
        (10, new() { PowerUpGap = 0.5f, RockPowerUpGap = 2 }),
        (20, new() { RockPowerUpGap = 4 }),
        (int.MaxValue, Usual),
    ];

    // The shortest time between two pickups of the same kind.
    public float ShipGap { get; init; } = 7;
    public float SuperModeGap { get; init; } = 12;
    public float PowerUpGap { get; init; } = 1;
    public float RockPowerUpGap { get; init; } = 6;

    // The time after which a ship is sure to be due. It may also drop earlier.
    public float FirstShip { get; init; } = 30;
    public float NextShip { get; init; } = 20;

    /// <summary>Returns the times in a campaign level, or in a mission that belongs to one.</summary>
    public static DropTimes Of(int level) => Array.Find(ByLevel, row => level < row.BelowLevel).Times;
}
