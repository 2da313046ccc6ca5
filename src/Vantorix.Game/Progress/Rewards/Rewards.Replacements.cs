namespace Vantorix.Game;

// What the player gets instead of an item that can be owned only once and is already there.
public static partial class Rewards
{
    /// <summary>Crystals paid for an item that the player already owns.</summary>
    static int GetReplacementCrystals(RewardFamily family) =>
        family.Name switch
        {
            RewardFamily.Ship or RewardFamily.GoldenShip or RewardFamily.Pilot => 50,
            RewardFamily.ShipSkin or RewardFamily.Wings => 30,
            RewardFamily.DroneSkin or RewardFamily.TwinPower => 20,
            _ when family.IsCostume => 20,
            _ => 10,
        };

    /// <summary>Whether the item can be owned only once and the player already has it.</summary>
    public static bool IsAlreadyUnlocked(RewardType id) => IsUnlockable(id) && GetOwnedAmount(id) > 0;

    /// <summary>
    /// Returns the crystals that are paid instead of the item. Packs, chests, reward tracks, mails and gift codes all
    /// pay the same.
    /// </summary>
    public static Prize GetReplacement(RewardType id) =>
        new(RewardType.Crystal, GetReplacementCrystals(RewardFamily.Of(id)));
}
