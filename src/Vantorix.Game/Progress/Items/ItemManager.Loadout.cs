namespace Vantorix.Game;

// Skins, drone skins and wings in use, for normal battles and for PvP matches.
public partial class ItemManager
{
    const int SkinnedShipCount = 20;

    public static int GetSkinActive(int ship) => GetStored(SaveKeys.SKIN_ACTIVE + ship);

    public static void SetSkinActive(int ship, int skin) => SetStored(SaveKeys.SKIN_ACTIVE + ship, skin);

    public static int GetDroneSkinActive(int drone) => GetEncoded(SaveKeys.SKIN_DRONE_ACTIVE + drone);

    public static void SetDroneSkinActive(int drone, int skin) => SetEncoded(SaveKeys.SKIN_DRONE_ACTIVE + drone, skin);

    public static int GetSuperWingUsing() => GetEncoded(SaveKeys.SUPER_WING_USING);

    public static void SetSuperWingUsing(int wing) => SetEncoded(SaveKeys.SUPER_WING_USING, indexSuperWing = wing);

    public static int GetSkinUsePvP(int ship) => GetEncoded(SaveKeys.SKIN_USE_PVP + ship);

    public static void SetSkinUsePvP(int ship, int skin) => SetEncoded(SaveKeys.SKIN_USE_PVP + ship, skin);

    public static int GetShipUsePvP(int ship) => GetEncoded(SaveKeys.SHIP_USE_PVP + ship, 1);

    public static void SetShipUsePvP(int ship, int value) => SetEncoded(SaveKeys.SHIP_USE_PVP + ship, value);

    public static int GetDroneSkinUsePvP(int drone) => GetEncoded(SaveKeys.DRONE_SKIN_USE_PVP + drone);

    public static void SetDroneSkinUsePvP(int drone, int skin) => SetEncoded(SaveKeys.DRONE_SKIN_USE_PVP + drone, skin);

    public static int GetWingUsePvP() => GetEncoded(SaveKeys.WING_USE_PVP);

    public static void SetWingUsePvP(int wing) => SetEncoded(SaveKeys.WING_USE_PVP, wing);

    public static void UpdateSkin()
    {
        for (int ship = 1; ship <= SkinnedShipCount; ship++)
            SkinOf(ship) = GetSkinActive(ship);
    }

    /// <summary>Takes off all skins, because the super league is played without them.</summary>
    public static void DisableSkinSuperLeague()
    {
        for (int ship = 1; ship <= SkinnedShipCount; ship++)
            SkinOf(ship) = 0;
        Array.Clear(indexSkinDrone);
    }

    public static void UpdateDroneSkin()
    {
        for (int drone = 1; drone <= GameNumbers.MAX_DRONE; drone++)
            indexSkinDrone[drone - 1] = GetDroneSkinActive(drone);
    }

    /// <summary>
    /// Sets skins and wings for the next battle. Where the player has chosen nothing for PvP, the current ones stay.
    /// </summary>
    public static void CheckSkinUsePvP(bool isPvPMode)
    {
        if (!isPvPMode)
        {
            UpdateSkin();
            indexSuperWing = GetSuperWingUsing();
            UpdateDroneSkin();
            return;
        }
        for (int ship = 1; ship <= SkinnedShipCount; ship++)
            SkinOf(ship) = ChosenOrCurrent(GetSkinUsePvP(ship), SkinOf(ship));
        indexSuperWing = ChosenOrCurrent(GetWingUsePvP(), indexSuperWing);
        for (int drone = 1; drone <= GameNumbers.MAX_DRONE; drone++)
            indexSkinDrone[drone - 1] = ChosenOrCurrent(GetDroneSkinUsePvP(drone), indexSkinDrone[drone - 1]);
    }

    static int ChosenOrCurrent(int choice, int current) => choice != 0 ? choice : current;

    /// <summary>Returns the combat power as it was last saved. It is known before this run has calculated it.</summary>
    public static int GetSavedCombatPower() => GetStored(SaveKeys.COMBAT_POWER);

    public static void UpdateCP(bool fromStart, bool save)
    {
        combatPower = new CombatPowerManager().CalculateTotalCP();
        if (GetSavedCombatPower() != combatPower)
            SetStored(SaveKeys.COMBAT_POWER, combatPower);
        if (save)
            SaveToCloud(SendSaveReason.UpdateCp);
    }
}
