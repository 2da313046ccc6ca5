namespace Vantorix.Game;

/// <summary>
/// The skins of ships and drones and the wings that the player has chosen, and those in use in the current battle. The
/// player can choose others for PvP matches. 0 is the basic look, or no choice for PvP.
/// </summary>
public static class EquippedLooks
{
    /// <summary>The highest ship number that can have a skin. Not all of these ships exist.</summary>
    const int LastSkinnedShip = 20;

    public static int GetSkin(int ship) => GetKnownSkin(PlayerValues.GetPlain(SaveKeys.EquippedSkin + ship));

    public static void SetSkin(int ship, int skin) => PlayerValues.SetPlain(SaveKeys.EquippedSkin + ship, skin);

    /// <summary>Returns 0 for a skin of a newer version, in which the player has continued on another device.</summary>
    static int GetKnownSkin(int skin) => skin <= GameNumbers.SkinsPerShip ? skin : 0;

    public static int GetDroneSkin(int drone) => PlayerValues.GetProtected(SaveKeys.EquippedDroneSkin + drone);

    public static void SetDroneSkin(int drone, int skin) =>
        PlayerValues.SetProtected(SaveKeys.EquippedDroneSkin + drone, skin);

    public static int GetWing() => PlayerValues.GetProtected(SaveKeys.EquippedWings);

    public static void SetWing(int wing)
    {
        BattleEquipment.Wing = wing;
        PlayerValues.SetProtected(SaveKeys.EquippedWings, wing);
    }

    public static int GetPvpSkin(int ship) => GetKnownSkin(PlayerValues.GetProtected(SaveKeys.PvpShipSkin + ship));

    public static void SetPvpSkin(int ship, int skin) => PlayerValues.SetProtected(SaveKeys.PvpShipSkin + ship, skin);

    public static int GetPvpDroneSkin(int drone) => PlayerValues.GetProtected(SaveKeys.PvpDroneSkin + drone);

    public static void SetPvpDroneSkin(int drone, int skin) =>
        PlayerValues.SetProtected(SaveKeys.PvpDroneSkin + drone, skin);

    public static int GetMatchWing() => PlayerValues.GetProtected(SaveKeys.PvpWings);

    public static void SetMatchWing(int wing) => PlayerValues.SetProtected(SaveKeys.PvpWings, wing);

    /// <summary>Equips all ships with the skins that the player has chosen.</summary>
    public static void EquipShipSkins()
    {
        for (int ship = 1; ship <= LastSkinnedShip; ship++)
            BattleSkins.SetSkin(ship, GetSkin(ship));
    }

    /// <summary>Takes off all skins, because the super league is played without them.</summary>
    public static void TakeOffAllSkins()
    {
        for (int ship = 1; ship <= LastSkinnedShip; ship++)
            BattleSkins.SetSkin(ship, 0);
        Array.Clear(BattleEquipment.DroneSkins);
    }

    /// <summary>Equips all drones with the skins that the player has chosen.</summary>
    public static void EquipDroneSkins()
    {
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
            DroneController.SetSkin(drone, GetDroneSkin(drone));
    }

    /// <summary>
    /// Equips the skins and wings for the next battle. Where the player has chosen nothing for PvP, the current ones
    /// stay.
    /// </summary>
    public static void EquipForBattle(bool isPvp)
    {
        if (!isPvp)
        {
            EquipShipSkins();
            BattleEquipment.Wing = GetWing();
            EquipDroneSkins();
            return;
        }
        for (int ship = 1; ship <= LastSkinnedShip; ship++)
            BattleSkins.SetSkin(ship, GetChosenOrCurrent(GetPvpSkin(ship), BattleSkins.GetSkin(ship)));
        BattleEquipment.Wing = GetChosenOrCurrent(GetMatchWing(), BattleEquipment.Wing);
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
            DroneController.SetSkin(drone, GetChosenOrCurrent(GetPvpDroneSkin(drone), DroneController.GetSkin(drone)));
    }

    static int GetChosenOrCurrent(int choice, int current) => choice != 0 ? choice : current;
}
