namespace Vantorix.Game;

/// <summary>Prepares the player's progress when the app starts: migrations, compensations and timers.</summary>
public static class SessionStart
{
    /// <summary>Runs once per app start, as soon as the save is loaded and before any screen reads it.</summary>
    public static void PrepareProgress()
    {
        const int LastLevelBeforeHunt = 3;
        const int FirstDays = 3;
        ImpactEffectCounter.ResetCounts();
        SaveData.SetString("buildVersion", AppVersion.Text);
        if (CampaignRecords.GetHighestOpenLevel() > LastLevelBeforeHunt)
            HuntProgress.RenewIfDue();
        VipGrants.GrantAll();
        if (PlayHistory.GetDaysPlayed() > FirstDays)
            DailyGifts.HasReturnedAfterFirstDays = true;
        // This can take away skins, so it comes before the next step, which loads the equipped ones.
        SaveMigrations.MigrateLevels();
        RefreshCachedValues();
        VipStatus.MigrateLevel();
        StockBossRushShop();
        PlayHistory.CountSessionToday();
        PlayerHangar.MigrateUpgradeLevels();
        PlayHistory.CountSessionInTotal();
        StartTimers();
        SaveMigrations.MigratePowers();
        // The maximum depends on the VIP level, so this comes after its migration.
        VipStatus.RefreshMaxEnergy();
    }

    /// <summary>Fills the shop of the boss rush at the first start. Later, its offers change with time.</summary>
    static void StockBossRushShop()
    {
        const string IsStockedKey = "FirstRaidLeague2";
        if (SavedValues.GetInt(IsStockedKey) != 0)
            return;
        BossRushShop.PickOffers();
        SavedValues.SetInt(IsStockedKey, 1);
    }

    /// <summary>
    /// Refreshes the values cached from the save. Also called when the server has replaced or corrected the save.
    /// </summary>
    public static void RefreshCachedValues()
    {
        GrantFirstWingAndShips();
        GameSettings.LoadSteering();
        EquippedLooks.EquipShipSkins();
        if (FavouriteShip.Chosen > 0)
            FavouriteShip.Choose(FavouriteShip.Chosen);
        PlayerHangar.LoadEvolveStages();
        BattleEquipment.Wing = EquippedLooks.GetWing();
        EquippedLooks.EquipDroneSkins();
        CombatPowerCalculator.Recalculate(saveToCloud: false);
        LuckyWheelSpins.SecondsUntilFreeSpin = PlayerValues.GetPlain(SaveKeys.SecondsUntilFreeSpin);
        StarterPack.ConvertOldRecord();
        Wallet.Reload();
    }

    /// <summary>Every player owns the first pair of wings and the first three ships.</summary>
    static void GrantFirstWingAndShips()
    {
        if (EquippedLooks.GetWing() == 0)
            EquippedLooks.SetWing(1);
        PlayerHangar.SetWingOwned(wing: 1, value: true);
        for (int ship = 1; ship <= 3; ship++)
            PlayerValues.SetProtected(Ships.GetOwnedKey(ship), 1);
    }

    static void StartTimers()
    {
        DateTime now = TrustedTime.Instance.Now;
        PlayerValues.WriteTimestamp(
            SaveKeys.EndlessWheelCooldownEnd,
            now.AddSeconds(OperatorSettings.SecondsBetweenEndlessWheels)
        );
        SaveMigrations.RunOnce("FirstCheckDailySale", () => OfferCounters.SetSaleDay(PlayHistory.GetDaysPlayed()));
        if (PlayHistory.GetDaysPlayed() == 0)
            PlayerValues.SetPlain(SaveKeys.BestSaleDay, now.DayOfYear);
        SaveMigrations.RunOnce(
            "FirstSetGoldOff",
            () => PlayerValues.WriteTimestamp(SaveKeys.OfflineGoldStartTime, now)
        );
    }
}
