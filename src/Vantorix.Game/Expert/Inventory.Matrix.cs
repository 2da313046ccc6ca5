namespace Vantorix.Game;

// Access to matrix items by rank and number, which the save data and other screens use as ids.
public static partial class Inventory
{
    /// <summary>Total pieces needed for each rarity of an expert item.</summary>
    public static readonly int[] ExpertItemPiecesByRarity = [2, 5, 9, 15];

    /// <param name="rank">A <see cref="MatrixRank"/>.</param>
    /// <param name="number">The number of the item, unless it is an expert item.</param>
    static MatrixItem? FindMatrixItem(int rank, int number, int expertItemId)
    {
        bool isExpertItem = rank == (int)MatrixRank.EXPERT_ITEM;
        return MatrixItem.Find((MatrixRank)rank, isExpertItem ? expertItemId : number);
    }

    public static bool IsMatrixItemComplete(int rank, int number, int expertItemId) =>
        FindMatrixItem(rank, number, expertItemId) is { IsComplete: true };

    public static void UnlockMatrixItem(
        int rank,
        int number,
        int expertItemId,
        ItemSource source,
        string? bindingToken
    ) => FindMatrixItem(rank, number, expertItemId)?.Unlock(source, bindingToken);

    /// <summary>
    /// Unlocks a skin. <paramref name="shipSkin"/> is the ship's number followed by the skin's, such as 103 for skin 3
    /// of ship 10.
    /// </summary>
    /// <param name="bindingToken">
    /// Ties the change to its cause in the profile log. Callers without a token pass "TODO" and their name, and get a
    /// random one.
    /// </param>
    public static void SetSkinUnlocked(string shipSkin, int unlock, SkinUnlockType unlockType, string? bindingToken)
    {
        bool hasNoToken = bindingToken?.StartsWith("TODO", StringComparison.Ordinal) == true;
        if (hasNoToken)
            bindingToken = $"{GameUtilities.NewActionToken()}_{bindingToken}";
        bool wasUnlocked = ProtectedData.Get(SaveKeys.ShipSkinOwned + shipSkin) >= 1;
        ProtectedData.Set(SaveKeys.ShipSkinOwned + shipSkin, unlock);
        if (wasUnlocked || !ProfileChangeLog.IsEnabled)
            return;
        ShipNumber ship = (ShipNumber)int.Parse(shipSkin[..^1]);
        int skin = shipSkin[^1] - '0';
        ProfileChangeLog.Instance.LogShipSkinUnlocked(ship, skin, unlockType, bindingToken, hasNoToken);
    }
}
