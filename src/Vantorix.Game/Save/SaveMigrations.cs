namespace Vantorix.Game;

/// <summary>
/// Adapts progress from older versions of the game when it is loaded. Most steps run only once per player.
/// </summary>
public static class SaveMigrations
{
    /// <summary>
    /// The last campaign level of this version and of older ones, each with the key that stores that the next level was
    /// opened. If you add levels, add the new last one. Never remove any: their winners would lose the stars of that
    /// level, and would have to win it again.
    /// </summary>
    internal static readonly (int Level, string Flag)[] LastLevels =
    [
        (172, "UpdateLV180New"),
        (180, "OpenedAfterLevel180"),
    ];

    /// <param name="flag">The key that stores that this step was done.</param>
    internal static void RunOnce(string flag, Action step)
    {
        if (PlayerValues.GetPlain(flag) != 0)
            return;
        step();
        PlayerValues.SetPlain(flag, 1);
    }

    internal static void MigrateLevels()
    {
        RunOnce("CheckShieldOnlyOne", ReopenSpecialBoosterPacks);
        OpenLevelAfterFormerLast();
        RunOnce("ResetSkinship10", RevokeSkinWithoutShip);
        RunOnce(SaveKeys.OldShipsFourthSkinReset, RevokeFourthSkins);
    }

    /// <summary>Players who have no ice shields or no thunder bombs can buy the pack with them again.</summary>
    static void ReopenSpecialBoosterPacks()
    {
        const string IceShieldPackKey = "PackEventeventJ25000";
        const string ThunderBombPackKey = "PackEventeventJ35000";
        if (PlayerValues.GetProtected(SaveKeys.IceShields) == 0)
            PlayerValues.SetPlain(IceShieldPackKey, 0);
        if (PlayerValues.GetProtected(SaveKeys.ThunderBombs) == 0)
            PlayerValues.SetPlain(ThunderBombPackKey, 0);
    }

    /// <summary>
    /// Players who have won the last level of an older version can go on with the next one. Others may still win it in
    /// that version on another device. So unlike in <see cref="RunOnce"/>, the flag is only set once the next level is
    /// open.
    /// </summary>
    static void OpenLevelAfterFormerLast()
    {
        int level = CampaignRecords.GetHighestOpenLevel();
        string? flag = Array.Find(LastLevels, last => last.Level == level).Flag;
        bool isWon = PlayerValues.GetProtected(SaveKeys.LevelStars + level) != 0;
        if (flag == null || level >= GameNumbers.CampaignLevelCount || !isWon || PlayerValues.GetPlain(flag) != 0)
            return;
        PlayerValues.SetProtected(SaveKeys.CampaignLevel, level + 1);
        PlayerValues.SetProtected(SaveKeys.LevelStars + (level + 1), 0);
        PlayerValues.SetPlain(flag, 1);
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
        if (PlayerValues.GetProtected(SaveKeys.ShipSkinOwned + shipSkin) != 1)
            return;
        Inventory.SetSkinUnlocked(shipSkin, 0, SkinUnlockType.Compensation, BindingTokens.Missing);
        EquippedLooks.SetSkin(ship, skin: 0);
    }

    internal static void MigratePowers()
    {
        RunOnce("FirstCheckPowerSkin", SetOldSkinPowers);
        LimitDroneSkinLevels();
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
                if (PlayerValues.GetProtected($"{SaveKeys.ShipSkinOwned}{ship}{skin}") == 1)
                    PlayerHangar.SetSkinLevel(ship, skin, Power);
            }
        }
    }

    /// <summary>
    /// Lowers levels of drone skins that are above the maximum. This runs at every load, and changes nothing if all
    /// levels are valid.
    /// </summary>
    static void LimitDroneSkinLevels()
    {
        const int FirstSkin = 1;
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
        {
            if (PlayerHangar.GetDroneSkinLevel(drone, FirstSkin) > GameNumbers.MaxSkinLevel)
                PlayerValues.SetProtected($"{SaveKeys.DroneSkinLevel}{drone}{FirstSkin}", GameNumbers.MaxSkinLevel);
        }
    }

    /// <summary>Unlocks skins from the matrix of which the player already has all pieces.</summary>
    static void UnlockForgottenSkins()
    {
        int[] skinNumbers = [13, 11, 14, 12];
        foreach (int number in skinNumbers)
        {
            if (MatrixItem.Find(MatrixRank.B, number) is { HasPiecesForNextUnlock: true } item)
                item.Unlock(ItemSource.Compensation, BindingTokens.Missing);
        }
    }
}
