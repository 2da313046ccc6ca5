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

    static bool Exists(int ship) => ship > 0 && ship <= shipSkinsInBattle.Count;

    /// <summary>Returns the skin that a ship wears, or -1 if there is no such ship.</summary>
    public static int GetSkin(int ship) => Exists(ship) ? shipSkinsInBattle[ship] : -1;

    /// <summary>Changes the skin that a ship wears. A ship that already flies keeps its look.</summary>
    public static void SetSkin(int ship, int skin)
    {
        if (Exists(ship))
            shipSkinsInBattle[ship] = skin;
    }

    /// <summary>Changes the skin during a battle, together with the look of ship 7's orbs.</summary>
    public static void SetSkinInBattle(int ship, int skin)
    {
        SetSkin(ship, skin);
        Ship7OrbLook.RefreshAll();
    }

    /// <summary>Gives a ship a skin for this battle only.</summary>
    public static void Lend(int ship, int skin)
    {
        HasBorrowedSkin = true;
        SetSkinInBattle(ship, skin);
    }

    /// <summary>Takes off the skins of all ships that can fly in a race or a mission.</summary>
    public static void TakeOffAll()
    {
        const int LastShip = 13;
        for (int ship = 1; ship <= LastShip; ship++)
            SetSkin(ship, 0);
    }

    /// <summary>Returns to the skins that the player has chosen, if one was lent for the battle.</summary>
    public static void ReturnBorrowedSkins()
    {
        if (HasBorrowedSkin)
            EquippedLooks.EquipShipSkins();
        HasBorrowedSkin = false;
    }
}
