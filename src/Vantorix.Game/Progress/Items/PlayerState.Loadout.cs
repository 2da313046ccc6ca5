/*
 * Connects the saved choice of skins and wings with the values that a battle uses. Setters for
 * skins write only to the save file; EquipForBattle or one of the load methods then copies the
 * choices into memory. PvP choices have separate keys, and 0 there means that nothing was chosen.
 * Ships and drones are numbered from 1.
 */
namespace Vantorix.Game;

// Skins, drone skins and wings in use, for normal battles and for PvP matches.
public partial class PlayerState
{
    const int SkinnedShipCount = 20;

    public static int GetEquippedSkin(int ship) => GetStored(SaveKeys.EquippedSkin + ship);

    public static void SetEquippedSkin(int ship, int skin) => SetStored(SaveKeys.EquippedSkin + ship, skin);

    public static int GetEquippedDroneSkin(int drone) => GetProtected(SaveKeys.EquippedDroneSkin + drone);

    public static void SetEquippedDroneSkin(int drone, int skin) =>
        SetProtected(SaveKeys.EquippedDroneSkin + drone, skin);

    public static int GetEquippedWing() => GetProtected(SaveKeys.EquippedWings);

    /// <summary>
    /// Unlike the setters for skins, this also changes the wing in memory, so it applies without
    /// another load.
    /// </summary>
    public static void SetEquippedWing(int wing)
    {
        WingInBattle = wing;
        SetProtected(SaveKeys.EquippedWings, wing);
    }

    public static int GetPvpSkin(int ship) => GetProtected(SaveKeys.PvpShipSkin + ship);

    public static void SetPvpSkin(int ship, int skin) => SetProtected(SaveKeys.PvpShipSkin + ship, skin);

    /// <summary>
    /// Merging counts as enabled, with 1, until a value has been saved for the ship.
    /// </summary>
    public static int GetShipMergingEnabled(int ship) => GetProtected(SaveKeys.IsShipUsedInPvp + ship, 1);

    public static void SetShipMergingEnabled(int ship, int value) =>
        SetProtected(SaveKeys.IsShipUsedInPvp + ship, value);

    public static int GetPvpDroneSkin(int drone) => GetProtected(SaveKeys.PvpDroneSkin + drone);

    public static void SetPvpDroneSkin(int drone, int skin) => SetProtected(SaveKeys.PvpDroneSkin + drone, skin);

    public static int GetPvpWing() => GetProtected(SaveKeys.PvpWings);

    public static void SetPvpWing(int wing) => SetProtected(SaveKeys.PvpWings, wing);

    public static void LoadEquippedSkins()
    {
        for (int ship = 1; ship <= SkinnedShipCount; ship++)
            SkinOf(ship) = GetEquippedSkin(ship);
    }

    /// <summary>Takes off all skins, because the super league is played without them.</summary>
    public static void TakeOffAllSkins()
    {
        // Only the values in memory are cleared. The saved choices remain, so LoadEquippedSkins
        // and LoadEquippedDroneSkins bring the skins back. The wing is not touched.
        for (int ship = 1; ship <= SkinnedShipCount; ship++)
            SkinOf(ship) = 0;
        Array.Clear(DroneSkinsInBattle);
    }

    public static void LoadEquippedDroneSkins()
    {
        // Drone numbers start at 1 and the array at 0, hence the shift by one.
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
            DroneSkinsInBattle[drone - 1] = GetEquippedDroneSkin(drone);
    }

    /// <summary>
    /// Sets skins and wings for the next battle. Where the player has chosen nothing for PvP, the current ones stay.
    /// </summary>
    public static void EquipForBattle(bool isPvp)
    {
        if (!isPvp)
        {
            LoadEquippedSkins();
            WingInBattle = GetEquippedWing();
            LoadEquippedDroneSkins();
            return;
        }
        // The saved normal choices are not read here, so what stays is whatever was loaded or
        // taken off before. With skin 3 in memory, a PvP choice of 0 keeps 3 and a choice of 5
        // replaces it.
        for (int ship = 1; ship <= SkinnedShipCount; ship++)
            SkinOf(ship) = ChosenOrCurrent(GetPvpSkin(ship), SkinOf(ship));
        WingInBattle = ChosenOrCurrent(GetPvpWing(), WingInBattle);
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
            DroneSkinsInBattle[drone - 1] = ChosenOrCurrent(GetPvpDroneSkin(drone), DroneSkinsInBattle[drone - 1]);
    }

    static int ChosenOrCurrent(int choice, int current) => choice != 0 ? choice : current;

    /// <summary>Returns the combat power as it was last saved. It is known before this run has calculated it.</summary>
    public static int GetSavedCombatPower() => GetStored(SaveKeys.CombatPower);

    public static void RecalculateCombatPower(bool fromStart, bool save)
    {
        CombatPower = new CombatPowerCalculator().CalculateTotal();
        // An unchanged power is not written again, but the upload below depends only on the
        // caller's wish.
        if (GetSavedCombatPower() != CombatPower)
            SetStored(SaveKeys.CombatPower, CombatPower);
        if (save)
            SaveToCloud(SaveUploadReason.UpdateCp);
    }
}
