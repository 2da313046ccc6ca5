namespace Vantorix.Game;

/// <summary>
/// How often the ship can be revived in a mode, and what that costs. A mode names only what it changes, and <see
/// cref="BattleMode.ReviveRules"/> returns its rules.
/// </summary>
public sealed record ReviveRules
{
    /// <summary>The number of offers in a battle. Null if it rises with the player's progress.</summary>
    public int? MaxOffers { get; init; }

    /// <summary>
    /// The price of the first revive. Null for that of the campaign level. Players only pay it while free rewards are
    /// switched off; otherwise, the first revive is one of them.
    /// </summary>
    public int? GoldPrice { get; init; }

    /// <summary>The chance that the first revive costs a crystal instead of gold.</summary>
    public int CrystalPercent { get; init; }

    /// <summary>Whether each revive costs one crystal, unless it is free.</summary>
    public bool CostsOneCrystal { get; init; }

    /// <summary>Whether a revive also brings the next ship of the player's fleet.</summary>
    public bool BringsFleetShip { get; init; }
}
