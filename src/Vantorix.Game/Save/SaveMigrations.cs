namespace Vantorix.Game;

/// <summary>Migrates the data of older versions. Each step runs only once.</summary>
public static class SaveMigrations
{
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
        RunOnce("ResetSkinship10", TakeBackSkinWithoutShip);
        RunOnce(SaveKeys.OldShipsFourthSkinReset, TakeBackFourthSkins);
    }

    /// <summary>Lets the player buy the packs again whose boosters are missing.</summary>
    static void ReopenSpecialBoosterPacks()
    {
        const string IceShieldPackKey = "PackEventeventJ25000";
        const string ThunderBombPackKey = "PackEventeventJ35000";
        if (Counters.GetProtected(SaveKeys.IceShields) == 0)
            Counters.SetPlain(IceShieldPackKey, 0);
        if (Counters.GetProtected(SaveKeys.ThunderBombs) == 0)
            Counters.SetPlain(ThunderBombPackKey, 0);
    }

    /// <summary>Level 172 was the last one of an older version. Players who have passed it can go on.</summary>
    static void OpenLevel173()
    {
        const string Flag = "UpdateLV180New";
        if (
            Counters.GetPlain(Flag) != 0
            || CampaignRecords.GetNextLevel() != 172
            || Counters.GetProtected(SaveKeys.LevelStars + 172) == 0
        )
            return;
        Counters.SetProtected(SaveKeys.CampaignLevel, 173);
        Counters.SetProtected(SaveKeys.LevelStars + 173, 0);
        Counters.SetPlain(Flag, 1);
    }

    static void TakeBackSkinWithoutShip()
    {
        if (!PlayerHangar.OwnsShip(10))
            TakeSkinBack(ship: 10, skin: 1);
    }

    static void TakeBackFourthSkins()
    {
        TakeSkinBack(ship: 2, skin: 4);
        TakeSkinBack(ship: 10, skin: 4);
    }

    static void TakeSkinBack(int ship, int skin)
    {
        string shipSkin = $"{ship}{skin}";
        if (Counters.GetProtected(SaveKeys.ShipSkinOwned + shipSkin) != 1)
            return;
        Inventory.SetSkinUnlocked(shipSkin, 0, SkinUnlockType.Compensation, SessionRunner.SystemToken);
        EquippedLooks.SetSkin(ship, 0);
    }

    internal static void MigratePowers()
    {
        RunOnce("FirstCheckPowerSkin", SetPowersOfOldSkins);
        PlayerHangar.LoadSkinPowers();
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
        {
            if (PlayerHangar.GetDroneSkinPower(drone, 1) > GameNumbers.MaxSkinPower)
                Counters.SetProtected($"{SaveKeys.DroneSkinPower}{drone}1", GameNumbers.MaxSkinPower);
        }
        RunOnce("CheckMatrix23", UnlockForgottenSkins);
    }

    /// <summary>Skins that were unlocked before skins could be upgraded get some power.</summary>
    static void SetPowersOfOldSkins()
    {
        const int Power = 10;
        for (int ship = 1; ship <= PlayerHangar.LastUnmergedShip; ship++)
        {
            for (int skin = 1; skin <= 3; skin++)
            {
                if (Counters.GetProtected($"{SaveKeys.ShipSkinOwned}{ship}{skin}") == 1)
                    PlayerHangar.SetSkinPower(ship, skin, Power);
            }
        }
    }

    /// <summary>Unlocks skins of which the player already has all pieces.</summary>
    static void UnlockForgottenSkins()
    {
        const int Rank = (int)MatrixRank.RANK_B;
        foreach (int item in new[] { 13, 11, 14, 12 })
        {
            if (Inventory.IsMatrixItemComplete(Rank, item, 0))
                Inventory.UnlockMatrixItem(Rank, item, 0, ItemSource.Compensation, SessionRunner.SystemToken);
        }
    }
}
