namespace Vantorix.Game;

/// <summary>Prepares the player's progress when the app starts: migrations, compensations and timers.</summary>
public static class SessionStart
{
    /// <summary>Cards that every player has from a VIP level on.</summary>
    static readonly (int MinVip, string Card)[] VipCards = [(7, SaveKeys.CardSlowBullet), (1, SaveKeys.CardShieldTime)];

    /// <summary>Returns the VIP level that grants the card, or null.</summary>
    public static int? VipLevelOfCard(string card)
    {
        foreach ((int minVip, string grantedCard) in VipCards)
        {
            if (grantedCard == card)
                return minVip;
        }
        return null;
    }

    /// <summary>Runs once per app start, as soon as the save is loaded and before any screen reads it.</summary>
    public static void PrepareProgress()
    {
        const string RushShopFlag = "FirstRaidLeague2";
        ImpactEffectCounter.ResetCounts();
        SaveData.SetString("buildVersion", AppVersion.Text);
        if (CampaignRecords.GetNextLevel() > 3)
            SpinCounters.RenewWeeklyQuestsIfDue();
        GrantVipBenefits();
        if (PlayHistory.GetDaysPlayed() > 3)
            DailyGifts.HasReturnedAfterFirstDays = true;
        SaveMigrations.MigrateLevels();
        RefreshCachedValues();
        VipStatus.MigrateLevel();
        if (SavedValues.GetInt(RushShopFlag) == 0)
        {
            RushShop.Renew();
            SavedValues.SetInt(RushShopFlag, 1);
        }
        PlayHistory.CountSessionToday();
        PlayerHangar.MigrateUpgradeLevels();
        PlayHistory.CountSessionInTotal();
        StartTimers();
        SaveMigrations.MigratePowers();
        VipStatus.RefreshMaxEnergy();
    }

    /// <summary>
    /// Refreshes the values cached from the save. Also called when the server has replaced or corrected the save.
    /// </summary>
    public static void RefreshCachedValues()
    {
        if (EquippedLooks.GetWing() == 0)
            EquippedLooks.SetWing(1);
        PlayerHangar.SetWingOwned(1, 1);
        for (int ship = 1; ship <= 3; ship++)
            Counters.SetProtected(ShipUpgradeCard.OwnedKey(ship), 1);
        GameSettings.LoadSteering();
        EquippedLooks.LoadSkins();
        if (FavouriteShip.Chosen > 0)
            FavouriteShip.Choose(FavouriteShip.Chosen);
        PlayerHangar.LoadSkinPowers();
        PlayerHangar.LoadEvolveStages();
        GameSession.WingInBattle = EquippedLooks.GetWing();
        EquippedLooks.LoadDroneSkins();
        EquippedLooks.RecalculateCombatPower(fromStart: false, save: false);
        GameSession.SecondsUntilFreeSpin = Counters.GetPlain(SaveKeys.SecondsUntilFreeSpin);
        StarterPack.ConvertOldRecord();
        Wallet.Reload();
    }

    internal static void GrantVipBenefits()
    {
        const string SkinOfLastLevel = "84"; // Skin 4 of ship 8
        const string DroneTimePackKey = "PackEventeventJ12000";
        const int CardLevelInPack = 3;

        int vip = Counters.GetProtected(SaveKeys.VipLevel);
        // The skin is part of the gift for the last VIP level. Players who have claimed that gift must own it.
        if (
            vip >= VipGifts.LastLevel
            && Counters.GetProtected(SaveKeys.ShipSkinOwned + SkinOfLastLevel) == 0
            && !VipGifts.CanClaim(VipGifts.LastLevel)
        )
            Inventory.SetSkinUnlocked(SkinOfLastLevel, 1, SkinUnlockType.CollectVip, SessionRunner.SystemToken);
        foreach ((int minVip, string card) in VipCards)
        {
            if (vip >= minVip && Counters.GetProtected(card) < 1)
                Counters.SetProtected(card, 1);
        }
        GameNumbers.RaiseCrystalCaps(vip >= 2 ? 1 : 0);
        if (Counters.GetPlain(DroneTimePackKey) == 1 && Counters.GetProtected(SaveKeys.CardDroneTime) < CardLevelInPack)
            Counters.SetProtected(SaveKeys.CardDroneTime, CardLevelInPack);
    }

    static void StartTimers()
    {
        DateTime now = TrustedTime.Instance.Now;
        Counters.WriteTimestamp(
            SaveKeys.EndlessWheelCooldownEnd,
            now.AddSeconds(OperatorSettings.SecondsBetweenEndlessWheels)
        );
        SaveMigrations.RunOnce("FirstCheckDailySale", () => OfferCounters.SetSaleDay(PlayHistory.GetDaysPlayed()));
        if (PlayHistory.GetDaysPlayed() == 0)
            Counters.SetPlain(SaveKeys.BestSaleDay, now.DayOfYear);
        SaveMigrations.RunOnce("FirstSetGoldOff", () => Counters.WriteTimestamp(SaveKeys.OfflineGoldStartTime, now));
    }

    public static DateTime NextMidnight() => TrustedTime.Instance.Now.Date.AddDays(1);
}
