namespace Vantorix.Game;

/// <summary>Prepares the player's progress when the app starts: migrations, compensations and timers.</summary>
public static class SessionStart
{
    /// <summary>Cards that every player has from a VIP level on.</summary>
    static readonly (int MinVip, string Card)[] VipCards = [(7, SaveKeys.CardSlowBullet), (1, SaveKeys.CardShieldTime)];

    /// <summary>Returns the VIP level that grants the card, or null.</summary>
    public static int? FindVipLevelForCard(string card)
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
        const string HasStockedRushShopKey = "FirstRaidLeague2";
        ImpactEffectCounter.ResetCounts();
        SaveData.SetString("buildVersion", AppVersion.Text);
        if (CampaignRecords.GetHighestOpenLevel() > 3)
            HuntProgress.RenewIfDue();
        GrantVipBenefits();
        if (PlayHistory.GetDaysPlayed() > 3)
            DailyGifts.HasReturnedAfterFirstDays = true;
        SaveMigrations.MigrateLevels();
        RefreshCachedValues();
        VipStatus.MigrateLevel();
        if (SavedValues.GetInt(HasStockedRushShopKey) == 0)
        {
            BossRushShop.PickOffers();
            SavedValues.SetInt(HasStockedRushShopKey, 1);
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
        GrantFirstWingAndShips();
        GameSettings.LoadSteering();
        EquippedLooks.LoadSkins();
        if (FavouriteShip.Chosen > 0)
            FavouriteShip.Choose(FavouriteShip.Chosen);
        PlayerHangar.LoadEvolveStages();
        BattleEquipment.Wing = EquippedLooks.GetWing();
        EquippedLooks.LoadDroneSkins();
        CombatPowerCalculator.Recalculate(saveToCloud: false);
        LuckyWheelSpins.SecondsUntilFreeSpin = Counters.GetPlain(SaveKeys.SecondsUntilFreeSpin);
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
            Counters.SetProtected(ShipUpgradeCard.GetOwnedKey(ship), 1);
    }

    internal static void GrantVipBenefits()
    {
        int vip = Counters.GetProtected(SaveKeys.VipLevel);
        GrantLastVipLevelSkin(vip);
        foreach ((int minVip, string card) in VipCards)
        {
            if (vip >= minVip)
                RaiseCardLevel(card, 1);
        }
        GameNumbers.SetMaxCrystalsBonus(vip >= 2 ? 1 : 0);
        GrantDroneTimePackCard();
    }

    /// <summary>
    /// The skin is part of the gift for the last VIP level. Players who have claimed that gift must own it.
    /// </summary>
    static void GrantLastVipLevelSkin(int vip)
    {
        const string Skin = "84"; // Skin 4 of ship 8
        bool hasClaimedGift = vip >= VipGifts.LastLevel && !VipGifts.CanClaim(VipGifts.LastLevel);
        if (hasClaimedGift && Counters.GetProtected(SaveKeys.ShipSkinOwned + Skin) == 0)
            Inventory.SetSkinUnlocked(Skin, 1, SkinUnlockType.CollectVip, SessionRunner.SystemToken);
    }

    /// <summary>Players who have bought the drone time pack own its card.</summary>
    static void GrantDroneTimePackCard()
    {
        const string HasBoughtPackKey = "PackEventeventJ12000";
        if (Counters.GetPlain(HasBoughtPackKey) == 1)
            RaiseCardLevel(SaveKeys.CardDroneTime, 3);
    }

    static void RaiseCardLevel(string card, int minLevel)
    {
        if (Counters.GetProtected(card) < minLevel)
            Counters.SetProtected(card, minLevel);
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

    public static DateTime GetNextMidnight() => TrustedTime.Instance.Now.Date.AddDays(1);
}
