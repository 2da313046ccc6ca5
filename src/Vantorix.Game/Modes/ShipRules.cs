namespace Vantorix.Game;

/// <summary>Which upgrades from the hangar count in a battle.</summary>
public enum CountedUpgrades
{
    /// <summary>None. All weapons can grow equally far, and all drones have full power.</summary>
    None,

    /// <summary>
    /// The limit levels of ships and the levels of drones, but nothing that raises the ship's damage.
    /// </summary>
    OnlyLimits,
    All,
}

/// <summary>
/// What the player flies with. A mode names only what it changes, and <see cref="BattleMode.ShipRules"/> returns its
/// rules.
/// </summary>
public sealed record ShipRules
{
    /// <summary>
    /// Whether the ship and the extra life from the loadout count. Otherwise, the battle starts with ship 1.
    /// </summary>
    public bool ComesFromLoadout { get; init; } = true;

    /// <summary>
    /// Whether another ship can replace the current one. Otherwise, power-ups drop instead of ships. Matches in which
    /// everybody keeps a random ship have rules of their own: see <see cref="MatchRecords.IsRandomShipMatch"/>.
    /// </summary>
    public bool CanChange { get; init; } = true;

    /// <summary>
    /// Whether the mode replaces the ship by one of its own. The weapons of the other ships do not fire then, and
    /// nothing evolves.
    /// </summary>
    public bool IsReplaced { get; init; }

    /// <summary>Whether pilots and expert items take part.</summary>
    public bool HasCrew { get; init; } = true;

    public CountedUpgrades Upgrades { get; init; } = CountedUpgrades.All;

    /// <summary>Whether ships 10 and 12 have the advantages that they only have against other players.</summary>
    public bool HasMatchBonus { get; init; }

    /// <summary>Whether an ice or fire shield that the player carries sends pulses.</summary>
    public bool SendsShieldPulses { get; init; } = true;

    /// <summary>Whether drones stay until the ship is lost.</summary>
    public bool KeepsDrones { get; init; }
}
