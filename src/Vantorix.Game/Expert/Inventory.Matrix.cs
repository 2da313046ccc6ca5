namespace Vantorix.Game;

// What pieces from the matrix unlock: the rarities of expert items, and skins.
public static partial class Inventory
{
    /// <summary>Total pieces needed for each rarity of an expert item.</summary>
    public static readonly int[] ExpertItemPiecesByRarity = [2, 5, 9, 15];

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
            bindingToken = $"{BindingTokens.Create()}_{bindingToken}";
        bool wasUnlocked = ProtectedData.Get(SaveKeys.ShipSkinOwned + shipSkin) >= 1;
        ProtectedData.Set(SaveKeys.ShipSkinOwned + shipSkin, unlock);
        if (wasUnlocked || !ProfileChangeLog.IsEnabled)
            return;
        int ship = int.Parse(shipSkin[..^1]);
        int skin = shipSkin[^1] - '0';
        ProfileChangeLog.Instance.LogShipSkinUnlocked(ship, skin, unlockType, bindingToken, hasNoToken);
    }
}
