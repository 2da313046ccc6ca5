/*
 * Corrects saved levels, skins and powers at app start, through two entry points called by
 * PrepareSession. MigrateLevels runs before RefreshCachedValues, so equipped skins are loaded
 * after any have been taken back, and MigratePowers runs near the end. RunOnce guards single
 * corrections with a flag in the save, while OpenLevel173 keeps its own flag and the cap on drone
 * skin powers is applied on every call.
 */
namespace Vantorix.Game;

// Migrates the data of older versions. Each step runs only once.
public partial class PlayerState
{
    static void RunOnce(string flag, Action step)
    {
        if (GetStored(flag) != 0)
            return;
        // The flag is set only after the step returns, so a step that throws runs again on the
        // next call and must tolerate being repeated.
        step();
        SetStored(flag, 1);
    }

    static void MigrateLevels()
    {
        RunOnce(
            "CheckShieldOnlyOne",
            static () =>
            {
                if (GetProtected(SaveKeys.IceShields) == 0)
                    SetStored("PackEventeventJ25000", 0);
                if (GetProtected(SaveKeys.ThunderBombs) == 0)
                    SetStored("PackEventeventJ35000", 0);
            }
        );
        // Not wrapped in RunOnce, which would set the flag even for a player who has not finished
        // level 172 yet.
        OpenLevel173();
        RunOnce(
            "ResetSkinship10",
            static () =>
            {
                if (!OwnsShip(10))
                    TakeSkinBack("101", "SkinActive10");
            }
        );
        RunOnce(
            SaveKeys.OldShipsFourthSkinReset,
            static () =>
            {
                // The ship number comes first, then the skin: "24" is skin 4 of ship 2, "104" is
                // skin 4 of ship 10.
                TakeSkinBack("24", "SkinActive2");
                TakeSkinBack("104", "SkinActive10");
            }
        );
    }

    /// <summary>Level 172 was the last one of an older version. Players who have passed it can go on.</summary>
    static void OpenLevel173()
    {
        const string Flag = "UpdateLV180New";
        if (GetStored(Flag) != 0 || CampaignLevel() != 172 || GetProtected(SaveKeys.LevelStars + 172) == 0)
            return;
        SetProtected(SaveKeys.CampaignLevel, 173);
        SetProtected(SaveKeys.LevelStars + 173, 0);
        SetStored(Flag, 1);
    }

    static void TakeSkinBack(string skin, string activeKey)
    {
        if (GetProtected(SaveKeys.ShipSkinOwned + skin) != 1)
            return;
        Inventory.SetSkinUnlocked(skin, 0, SkinUnlockType.Compensation, SystemToken);
        SetStored(activeKey, 0);
    }

    static void MigratePowers()
    {
        RunOnce(
            "FirstCheckPowerSkin",
            static () =>
            {
                for (int ship = 1; ship <= 10; ship++)
                {
                    for (int skin = 1; skin <= 3; skin++)
                    {
                        if (GetProtected($"{SaveKeys.ShipSkinOwned}{ship}{skin}") == 1)
                            SetSkinPower(ship, skin, 10);
                    }
                }
            }
        );
        // RefreshCachedValues loaded the powers earlier in PrepareSession, before the grant above,
        // so they are loaded again here.
        LoadSkinPowers();
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
        {
            if (GetDroneSkinPower(drone, 1) > GameNumbers.MaxSkinPower)
                SetProtected($"{SaveKeys.DroneSkinPower}{drone}1", GameNumbers.MaxSkinPower);
        }
        RunOnce("CheckMatrix23", UnlockForgottenSkins);
    }

    static void UnlockForgottenSkins()
    {
        foreach (int item in new[] { 13, 11, 14, 12 })
        {
            if (Inventory.IsMatrixItemComplete(2, item, 0))
                Inventory.UnlockMatrixItem(2, item, 0, ItemSource.Compensation, SystemToken);
        }
    }
}
