namespace Vantorix.Game;

/// <summary>Skins, drone skins and wings in use, for normal battles and for PvP matches.</summary>
public static class EquippedLooks
{
    const int SkinnedShipCount = 20;

    public static int GetSkin(int ship) => Counters.GetPlain(SaveKeys.EquippedSkin + ship);

    public static void SetSkin(int ship, int skin) => Counters.SetPlain(SaveKeys.EquippedSkin + ship, skin);

    public static int GetDroneSkin(int drone) => Counters.GetProtected(SaveKeys.EquippedDroneSkin + drone);

    public static void SetDroneSkin(int drone, int skin) =>
        Counters.SetProtected(SaveKeys.EquippedDroneSkin + drone, skin);

    public static int GetWing() => Counters.GetProtected(SaveKeys.EquippedWings);

    public static void SetWing(int wing)
    {
        GameSession.WingInBattle = wing;
        Counters.SetProtected(SaveKeys.EquippedWings, wing);
    }

    public static int GetPvpSkin(int ship) => Counters.GetProtected(SaveKeys.PvpShipSkin + ship);

    public static void SetPvpSkin(int ship, int skin) => Counters.SetProtected(SaveKeys.PvpShipSkin + ship, skin);

    public static int GetShipMergingEnabled(int ship) => Counters.GetProtected(SaveKeys.IsShipUsedInPvp + ship, 1);

    public static void SetShipMergingEnabled(int ship, int value) =>
        Counters.SetProtected(SaveKeys.IsShipUsedInPvp + ship, value);

    public static int GetPvpDroneSkin(int drone) => Counters.GetProtected(SaveKeys.PvpDroneSkin + drone);

    public static void SetPvpDroneSkin(int drone, int skin) =>
        Counters.SetProtected(SaveKeys.PvpDroneSkin + drone, skin);

    public static int GetPvpWing() => Counters.GetProtected(SaveKeys.PvpWings);

    public static void SetPvpWing(int wing) => Counters.SetProtected(SaveKeys.PvpWings, wing);

    public static void LoadSkins()
    {
        for (int ship = 1; ship <= SkinnedShipCount; ship++)
            BattleSkins.OfShip(ship) = GetSkin(ship);
    }

    /// <summary>Takes off all skins, because the super league is played without them.</summary>
    public static void TakeOffAllSkins()
    {
        for (int ship = 1; ship <= SkinnedShipCount; ship++)
            BattleSkins.OfShip(ship) = 0;
        Array.Clear(GameSession.DroneSkinsInBattle);
    }

    public static void LoadDroneSkins()
    {
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
            GameSession.DroneSkinsInBattle[drone - 1] = GetDroneSkin(drone);
    }

    /// <summary>
    /// Sets skins and wings for the next battle. Where the player has chosen nothing for PvP, the current ones stay.
    /// </summary>
    public static void EquipForBattle(bool isPvp)
    {
        if (!isPvp)
        {
            LoadSkins();
            GameSession.WingInBattle = GetWing();
            LoadDroneSkins();
            return;
        }
        for (int ship = 1; ship <= SkinnedShipCount; ship++)
            BattleSkins.OfShip(ship) = ChosenOrCurrent(GetPvpSkin(ship), BattleSkins.OfShip(ship));
        GameSession.WingInBattle = ChosenOrCurrent(GetPvpWing(), GameSession.WingInBattle);
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
            GameSession.DroneSkinsInBattle[drone - 1] = ChosenOrCurrent(
                GetPvpDroneSkin(drone),
                GameSession.DroneSkinsInBattle[drone - 1]
            );
    }

    static int ChosenOrCurrent(int choice, int current) => choice != 0 ? choice : current;

    /// <summary>Returns the combat power as it was last saved. It is known before this run has calculated it.</summary>
    public static int GetSavedCombatPower() => Counters.GetPlain(SaveKeys.CombatPower);

    public static void RecalculateCombatPower(bool fromStart, bool save)
    {
        GameSession.CombatPower = new CombatPowerCalculator().CalculateTotal();
        if (GetSavedCombatPower() != GameSession.CombatPower)
            Counters.SetPlain(SaveKeys.CombatPower, GameSession.CombatPower);
        if (save)
            Counters.SaveToCloud(SaveUploadReason.UpdateCp);
    }
}
