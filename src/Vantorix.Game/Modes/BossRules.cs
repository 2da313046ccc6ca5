namespace Vantorix.Game;

/// <summary>
/// What is special about the bosses of a mode. A mode names only what it changes, and <see
/// cref="BattleMode.BossRules"/> returns its rules.
/// </summary>
public sealed record BossRules
{
    /// <summary>Whether one boss follows another, so that the seconds between them count as a fight, too.</summary>
    public bool FollowEachOther { get; init; }

    /// <summary>
    /// Whether their health adapts to the ship, so that all fights take about the same time. <see
    /// cref="BossEndurance"/> does this.
    /// </summary>
    public bool AdaptToShip { get; init; }

    /// <summary>Whether armour and shields protect them.</summary>
    public bool HaveArmour { get; init; } = true;

    /// <summary>
    /// Whether the damage to the boss is the result of the battle. The boss then hardly heals, and neither super waves
    /// nor exploding drones take a share of its health.
    /// </summary>
    public bool IsDamageScored { get; init; }

    /// <summary>Percentage of its health that a boss loses when a fireball of ship 9 hits it.</summary>
    public float FireballPercent { get; init; } = 3;
}
