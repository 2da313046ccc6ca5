namespace Vantorix.Game;

// Items that are useless without something else: a ship, a drone, a pilot, or a feature that opens at a certain level.
public static partial class Rewards
{
    /// <summary>Returns the ship that the player still needs before the item is of use; 0 if none is missing.</summary>
    public static int FindMissingShip(RewardType id)
    {
        RewardFamily family = RewardFamily.Of(id);
        bool belongsToShip = family.Name is RewardFamily.ShipSkin or RewardFamily.TwinPower || family.IsCostume;
        if (belongsToShip && !Ships.IsOwned(family.Number))
            return family.Number;
        // Ship 1 uses stones of kind 1, ship 2 those of kind 2, and so on.
        if (family.Name == RewardFamily.EvolveStone && !StoneLottery.IsUseful(kind: family.Number))
            return family.Number;
        return 0;
    }

    /// <summary>
    /// Returns the message that the ship, drone or pilot for this item is missing; null if nothing is missing.
    /// </summary>
    public static string? FindMissingUnitText(RewardType id)
    {
        bool lacksDrone =
            RewardFamily.Of(id) is { Name: RewardFamily.DroneSkin, Number: var drone } && !Drones.IsOwned(drone);
        bool lacksPilot = id == RewardType.PilotRecharge && PilotManager.CountOwned() == 0;
        if (lacksDrone)
            return Localize("reward_needs_drone");
        if (lacksPilot)
            return Localize("pilot_none");
        return FindMissingShip(id) > 0 ? Localize("reward_needs_ship") : null;
    }

    /// <summary>
    /// Golden chests and their keys are obtained separately, and each is useless without the other. If the counterpart
    /// of this item is missing, returns a message that says so, otherwise null.
    /// </summary>
    public static string? FindMissingKeyOrChestText(RewardType id) =>
        id switch
        {
            RewardType.GoldenChest when GoldenShipStock.GetKeyCount() <= GoldenShipStock.GetChestCount() => Localize(
                "golden_no_key"
            ),
            RewardType.GoldenKey when GoldenShipStock.GetChestCount() == 0 => Localize("golden_no_chest"),
            _ => null,
        };

    /// <summary>
    /// Returns the campaign level that opens the feature in which the item is used; 1 for most items.
    /// </summary>
    public static int GetUnlockLevel(RewardType id) =>
        id switch
        {
            RewardType.FreeSpin or RewardType.NormalChest or RewardType.EpicChest or RewardType.MythicalChest =>
                GachaPopup.UnlockLevel,
            RewardType.MatrixTicket => GachaPopup.MatrixUnlockLevel,
            RewardType.EventCoin or RewardType.EventToken => BigEvent.UnlockLevel,
            _ => 1,
        };

    /// <summary>Returns why the item would be useless at the moment; null if it can be used.</summary>
    public static string? ExplainWhyUnusable(RewardType id) => FindMissingUnitText(id) ?? FindMissingKeyOrChestText(id);
}
