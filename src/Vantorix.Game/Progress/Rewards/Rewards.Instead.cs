namespace Vantorix.Game;

public static partial class Rewards
{
    /// <summary>The first family that fits counts.</summary>
    static readonly (string Family, int Crystals)[] Substitutes =
    [
        ("SHIP_COSTUME_", 20), ("SHIP_", 50), ("UNLOCK_SPACE", 50), ("GOLDEN_SHIP", 50), ("PILOT", 50), ("SKIN_SHIP_", 30), ("SUPER_WING_", 30), ("DRONE", 20), ("TWIN_POWER_", 20), ("", 10),
    ];

    /// <summary>It cannot be had twice, and it is there.</summary>
    public static bool IsHadForGood(TypeRewardAll id) => IsUnlock(id) && Owned(id) > 0;

    /// <summary>What whoever has a thing for good is paid where it would come again: the same from packs, chests, tracks, letters and codes.</summary>
    public static Prize InsteadOf(TypeRewardAll id) => new(TypeRewardAll.CRYSTAL, Array.Find(Substitutes, row => id.ToString().StartsWith(row.Family, StringComparison.Ordinal)).Crystals);
}
