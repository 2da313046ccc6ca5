namespace Vantorix.Game;

/// <summary>
/// The skins that the ships wear now. They can differ from those that the player has chosen, for example in a trial.
/// </summary>
public static class BattleSkins
{
    /// <summary>The skin of each ship. 0 is the basic look.</summary>
    static readonly ShipTable<int> shipSkinsInBattle = new(BattleManager.ShipSlots);

    /// <summary>Whether a ship has a skin for this battle only.</summary>
    public static bool HasBorrowedSkin;

    /// <summary>Stands in for the skin of a ship that does not exist.</summary>
    static int missingShipSkin;

    /// <summary>
    /// Returns the skin that a ship wears, which callers can also change. Returns -1 if there is no such ship.
    /// </summary>
    public static ref int GetSkinRef(int ship)
    {
        if (ship > 0 && ship <= shipSkinsInBattle.Count)
            return ref shipSkinsInBattle[ship];
        missingShipSkin = -1;
        return ref missingShipSkin;
    }

    public static void Store(int ship, int skin)
    {
        GetSkinRef(ship) = skin;
        Ship7OrbLook.RefreshAll();
    }

    /// <summary>Gives a ship a skin for this battle only.</summary>
    public static void Lend(int ship, int skin)
    {
        HasBorrowedSkin = true;
        Store(ship, skin);
    }

    /// <summary>Takes off the skins of all ships that can fly in a race or a mission.</summary>
    public static void TakeOffAll()
    {
        const int LastShip = 13;
        for (int ship = 1; ship <= LastShip; ship++)
            GetSkinRef(ship) = 0;
    }

    /// <summary>Returns to the skins that the player has chosen, if one was lent for the battle.</summary>
    public static void ReturnBorrowedSkins()
    {
        if (HasBorrowedSkin)
            EquippedLooks.LoadSkins();
        HasBorrowedSkin = false;
    }
}
