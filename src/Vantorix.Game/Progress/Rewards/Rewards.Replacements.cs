namespace Vantorix.Game;

// What the player gets instead of an item that can be owned only once and is already there.
public static partial class Rewards
{
    /// <summary>
    /// Crystals paid for an item that the player already owns, by the start of its name. The first match counts.
    /// </summary>
    static readonly (string Family, int Crystals)[] CrystalsForOwnedItems =
    [
        ("SHIP_COSTUME_", 20),
        ("SHIP_", 50),
        ("UNLOCK_SPACE", 50),
        ("GOLDEN_SHIP", 50),
        ("PILOT", 50),
        ("SKIN_SHIP_", 30),
        ("SUPER_WING_", 30),
        ("DRONE", 20),
        ("TWIN_POWER_", 20),
        ("", 10),
    ];

    /// <summary>Whether the item can be owned only once and the player already has it.</summary>
    public static bool IsAlreadyUnlocked(RewardType id) => IsUnlockable(id) && OwnedAmount(id) > 0;

    /// <summary>
    /// Returns the crystals that are paid instead of the item. Packs, chests, reward tracks, mails and gift codes all pay
    /// the same.
    /// </summary>
    public static Prize ReplacementFor(RewardType id) =>
        new(
            RewardType.Crystal,
            Array
                .Find(CrystalsForOwnedItems, row => StoredNames.Of(id).StartsWith(row.Family, StringComparison.Ordinal))
                .Crystals
        );
}
