namespace Vantorix.Game;

// Access to matrix items by rank and number, which the save data and other screens use as ids.
public static partial class Inventory
{
    /// <summary>Total pieces needed for each rarity of an expert item.</summary>
    public static readonly int[] ExpertItemPiecesByRarity = [2, 5, 9, 15];

    static MatrixItem? FindMatrixItem(int rankItem, int itemMatrix, int itemExpertId) =>
        MatrixItem.Find((MatrixRank)rankItem, rankItem == (int)MatrixRank.EXPERT_ITEM ? itemExpertId : itemMatrix);

    public static bool IsMatrixItemComplete(int rankItem, int itemMatrix, int itemExpertId) =>
        FindMatrixItem(rankItem, itemMatrix, itemExpertId) is { IsComplete: true };

    public static void UnlockMatrixItem(
        int rankItem,
        int itemMatrix,
        int itemExpertId,
        ItemSource source,
        string? bindingToken
    ) => FindMatrixItem(rankItem, itemMatrix, itemExpertId)?.Unlock(source, bindingToken);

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
        bool isTodo = bindingToken?.StartsWith("TODO", StringComparison.Ordinal) == true;
        if (isTodo)
            bindingToken = $"{GameUtilities.NewActionToken()}_{bindingToken}";
        int previousUnlock = ProtectedData.Get(SaveKeys.ShipSkinOwned + shipSkin);
        ProtectedData.Set(SaveKeys.ShipSkinOwned + shipSkin, unlock);
        if (previousUnlock < 1 && ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogShipSkinUnlocked(
                (ShipNumber)int.Parse(shipSkin[..^1]),
                shipSkin[^1] - '0',
                unlockType,
                bindingToken,
                isTodo
            );
    }
}
