namespace Vantorix.Game;

/// <summary>
/// Adapts progress from older versions of the game when it is loaded. Each step runs only once per player.
/// </summary>
public static class SaveMigrations
{
    /// <param name="flag">The key that stores that this step was done.</param>
    internal static void RunOnce(string flag, Action step)
    {
        if (Counters.GetPlain(flag) != 0)
            return;
        step();
        Counters.SetPlain(flag, 1);
    }

    internal static void MigrateLevels()
    {
        RunOnce("CheckShieldOnlyOne", ReopenSpecialBoosterPacks);
        OpenLevel173();
        RunOnce("ResetSkinship10", RevokeSkinWithoutShip);
        RunOnce(SaveKeys.OldShipsFourthSkinReset, RevokeFourthSkins);
    }

    /// <summary>Players who have no ice shields or no thunder bombs can buy the pack with them again.</summary>
    static void ReopenSpecialBoosterPacks()
    {
        const string IceShieldPackKey = "PackEventeventJ25000";
        const string ThunderBombPackKey = "PackEventeventJ35000";
        if (Counters.GetProtected(SaveKeys.IceShields) == 0)
            Counters.SetPlain(IceShieldPackKey, 0);
        if (Counters.GetProtected(SaveKeys.ThunderBombs) == 0)
            Counters.SetPlain(ThunderBombPackKey, 0);
    }

    /// <summary>Level 172 was the last one of an older version. Players who have won it can go on.</summary>
    static void OpenLevel173()
    {
        const int OldLastLevel = 172;
        const string Flag = "UpdateLV180New";
        if (
            Counters.GetPlain(Flag) != 0
            || CampaignRecords.GetHighestOpenLevel() != OldLastLevel
            || Counters.GetProtected(SaveKeys.LevelStars + OldLastLevel) == 0
        )
            return;
        Counters.SetProtected(SaveKeys.CampaignLevel, OldLastLevel + 1);
        Counters.SetProtected(SaveKeys.LevelStars + (OldLastLevel + 1), 0);
        Counters.SetPlain(Flag, 1);
    }

    /// <summary>Takes the first skin of ship 10 from players who do not own that ship.</summary>
    static void RevokeSkinWithoutShip()
    {
        if (!Ships.IsOwned(10))
            RevokeSkin(ship: 10, skin: 1);
    }

    /// <summary>Takes the fourth skins of ships 2 and 10 from all players.</summary>
    static void RevokeFourthSkins()
    {
        RevokeSkin(ship: 2, skin: 4);
        RevokeSkin(ship: 10, skin: 4);
    }

    static void RevokeSkin(int ship, int skin)
    {
        string shipSkin = $"{ship}{skin}";
        if (Counters.GetProtected(SaveKeys.ShipSkinOwned + shipSkin) != 1)
            return;
        Inventory.SetSkinUnlocked(shipSkin, 0, SkinUnlockType.Compensation, SessionRunner.SystemToken);
        EquippedLooks.SetSkin(ship, skin: 0);
    }

    internal static void MigratePowers()
    {
        RunOnce("FirstCheckPowerSkin", SetOldSkinPowers);
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
        {
            if (PlayerHangar.GetDroneSkinLevel(drone, 1) > GameNumbers.MaxSkinLevel)
                Counters.SetProtected($"{SaveKeys.DroneSkinLevel}{drone}1", GameNumbers.MaxSkinLevel);
        }
        RunOnce("CheckMatrix23", UnlockForgottenSkins);
    }

    /// <summary>Skins that were unlocked before skins could be upgraded get some power.</summary>
    static void SetOldSkinPowers()
    {
        const int Power = 10;
        for (int ship = 1; ship <= PlayerHangar.LastUnmergedShip; ship++)
        {
            for (int skin = 1; skin <= 3; skin++)
            {
                if (Counters.GetProtected($"{SaveKeys.ShipSkinOwned}{ship}{skin}") == 1)
                    PlayerHangar.SetSkinLevel(ship, skin, Power);
            }
        }
    }

    /// <summary>Unlocks skins from the matrix of which the player already has all pieces.</summary>
    static void UnlockForgottenSkins()
    {
        int[] skinNumbers = [13, 11, 14, 12];
        foreach (int number in skinNumbers)
        {
            if (MatrixItem.Find(MatrixRank.B, number) is { IsComplete: true } item)
                item.Unlock(ItemSource.Compensation, SessionRunner.SystemToken);
        }
    }
}
