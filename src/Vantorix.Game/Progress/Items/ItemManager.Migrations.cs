/*
 * Brings saved data up to date in two groups, MigrateLevels and MigratePowers. Most steps go
 * through RunOnce, which saves a flag under the step's name. OpenLevel173 handles its own flag,
 * while the refresh of skin powers and the limit on drone skins run at every call of
 * MigratePowers.
 */
namespace Vantorix.Game;

// Migrates the data of older versions. Each step runs only once.
public partial class ItemManager
{
    static void RunOnce(string flag, Action step)
    {
        if (GetStored(flag) != 0)
            return;
        // The flag is saved after the step. If the step throws, it runs again next time, so it
        // must tolerate a partly finished first run.
        step();
        SetStored(flag, 1);
    }

    static void MigrateLevels()
    {
        RunOnce(
            "CheckShieldOnlyOne",
            static () =>
            {
                if (GetEncoded(SaveKeys.ITEM_SHIELD_ICE) == 0)
                    SetStored("PackEventeventJ25000", 0);
                if (GetEncoded(SaveKeys.ITEM_BOMB_THUNDER) == 0)
                    SetStored("PackEventeventJ35000", 0);
            }
        );
        OpenLevel173();
        RunOnce(
            "ResetSkinship10",
            static () =>
            {
                // "101" is ship 10, skin 1.
                if (!OwnsShip(10))
                    TakeSkinBack("101", "SkinActive10");
            }
        );
        RunOnce(
            SaveKeys.RESET_SKIN4_SHIP210,
            static () =>
            {
                TakeSkinBack("24", "SkinActive2");
                TakeSkinBack("104", "SkinActive10");
            }
        );
    }

    /// <summary>Level 172 was the last one of an older version. Players who have passed it can go on.</summary>
    static void OpenLevel173()
    {
        const string Flag = "UpdateLV180New";
        // RunOnce would not do here: it would use up the flag for a player still at level 100, who
        // would then be stuck after 172. The flag is set only when the level is really opened.
        if (GetStored(Flag) != 0 || CampaignLevel() != 172 || GetEncoded(SaveKeys.PASS_CAMPAIGN + 172) == 0)
            return;
        SetEncoded(SaveKeys.LEVEL, 173);
        SetEncoded(SaveKeys.PASS_CAMPAIGN + 173, 0);
        SetStored(Flag, 1);
    }

    static void TakeSkinBack(string skin, string activeKey)
    {
        if (GetEncoded(SaveKeys.SKIN + skin) != 1)
            return;
        Inventory.SetUnlockShipSkin(skin, 0, SkinUnlockType.Compensation, SystemToken);
        // Returns the ship to skin 0, so that it does not go on using a skin that was taken away.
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
                        // Owned skins are set to 10 whatever their power was; skins not owned stay
                        // unchanged.
                        if (GetEncoded($"{SaveKeys.SKIN}{ship}{skin}") == 1)
                            SetPowerSkinShip(ship, skin, 10);
                    }
                }
            }
        );
        // Must follow the step above, because it copies the saved powers into the shared arrays.
        UpdatePowerSkin();
        for (int drone = 1; drone <= GameNumbers.MAX_DRONE; drone++)
        {
            // GetDroneSkinPower does not limit what it reads, so the saved number itself is
            // lowered. Only skin 1 is treated.
            if (GetDroneSkinPower(drone, 1) > GameNumbers.SKIN_POWER)
                SetEncoded($"{SaveKeys.SKIN_DRONE_POWER}{drone}1", GameNumbers.SKIN_POWER);
        }
        RunOnce("CheckMatrix23", UnlockForgottenSkins);
    }

    static void UnlockForgottenSkins()
    {
        foreach (int item in new[] { 13, 11, 14, 12 })
        {
            if (Inventory.CheckUnlockItem(2, item, 0))
                Inventory.SetUnlock(2, item, 0, ItemSource.Compensation, SystemToken);
        }
    }
}
