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
    public static void PrepareSession()
    {
        const string RushShopFlag = "FirstRaidLeague2";
        ImpactEffectCounter.ResetCounts();
        SaveData.SetString("buildVersion", AppVersion.Text);
        if (CampaignRecords.CampaignLevel() > 3)
            SpinCounters.RenewWeeklyQuestsIfDue();
        GrantVipBenefits();
        if (PlayDays.GetDaysPlayed() > 3)
            DailyGifts.HasReturnedAfterFirstDays = true;
        SaveMigrations.MigrateLevels();
        RefreshCachedValues();
        VipStatus.MigrateVipLevel();
        if (SavedValues.GetInt(RushShopFlag) == 0)
        {
            RushShop.Renew();
            SavedValues.SetInt(RushShopFlag, 1);
        }
        PlayDays.CountSessionToday();
        HangarStock.MigrateUpgradeLevels();
        PlayDays.CountSessionInTotal();
        StartTimers();
        SaveMigrations.MigratePowers();
        VipStatus.RefreshMaxEnergy();
    }

    /// <summary>
    /// Refreshes the values cached from the save. Also called when the server has replaced or corrected the save.
    /// </summary>
    public static void RefreshCachedValues()
    {
        if (EquippedLooks.GetEquippedWing() == 0)
            EquippedLooks.SetEquippedWing(1);
        HangarStock.SetWingOwned(1, 1);
        for (int ship = 1; ship <= 3; ship++)
            Counters.SetProtected(ShipUpgradeCard.OwnedKey(ship), 1);
        GameSettings.LoadSteering();
        EquippedLooks.LoadEquippedSkins();
        if (FavouriteShip.Chosen > 0)
            FavouriteShip.Choose(FavouriteShip.Chosen);
        HangarStock.LoadSkinPowers();
        HangarStock.LoadEvolveStages();
        GameSession.WingInBattle = EquippedLooks.GetEquippedWing();
        EquippedLooks.LoadEquippedDroneSkins();
        EquippedLooks.RecalculateCombatPower(fromStart: false, save: false);
        GameSession.SecondsUntilFreeSpin = Counters.GetStored(SaveKeys.SecondsUntilFreeSpin);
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
            Inventory.SetSkinUnlocked(SkinOfLastLevel, 1, SkinUnlockType.CollectVip, PlayerState.SystemToken);
        foreach ((int minVip, string card) in VipCards)
        {
            if (vip >= minVip && Counters.GetProtected(card) < 1)
                Counters.SetProtected(card, 1);
        }
        GameNumbers.RaiseCrystalCaps(vip >= 2 ? 1 : 0);
        if (
            Counters.GetStored(DroneTimePackKey) == 1
            && Counters.GetProtected(SaveKeys.CardDroneTime) < CardLevelInPack
        )
            Counters.SetProtected(SaveKeys.CardDroneTime, CardLevelInPack);
    }

    static void StartTimers()
    {
        DateTime now = TrustedTime.Instance.Now;
        Counters.WriteTimestamp(
            SaveKeys.EndlessWheelCooldownEnd,
            now.AddSeconds(OperatorSettings.SecondsBetweenEndlessWheels)
        );
        SaveMigrations.RunOnce("FirstCheckDailySale", () => OfferCounters.SetSaleDay(PlayDays.GetDaysPlayed()));
        if (PlayDays.GetDaysPlayed() == 0)
            Counters.SetStored(SaveKeys.BestSaleDay, now.DayOfYear);
        SaveMigrations.RunOnce("FirstSetGoldOff", () => Counters.WriteTimestamp(SaveKeys.OfflineGoldStartTime, now));
    }

    public static DateTime NextMidnight() => TrustedTime.Instance.Now.Date.AddDays(1);
}
