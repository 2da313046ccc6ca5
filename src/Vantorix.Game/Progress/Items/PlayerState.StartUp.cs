namespace Vantorix.Game;

// Prepares the player's progress when the app starts: migrations, compensations and timers.
public partial class PlayerState
{
    /// <summary>Cards that every player has from a VIP level on.</summary>
    static readonly (int MinVip, string Card)[] VipCards =
    [
        (7, SaveKeys.CardSlowBullet),
        (1, SaveKeys.CardShieldTime),
    ];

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
        if (CampaignLevel() > 3)
            RenewWeeklyQuestsIfDue();
        GrantVipBenefits();
        if (GetDaysPlayed() > 3)
            DailyGifts.HasReturnedAfterFirstDays = true;
        MigrateLevels();
        RefreshCachedValues();
        MigrateVipLevel();
        if (SavedValues.GetInt(RushShopFlag) == 0)
        {
            RushShop.Renew();
            SavedValues.SetInt(RushShopFlag, 1);
        }
        CountSessionToday();
        MigrateUpgradeLevels();
        CountSessionInTotal();
        StartTimers();
        MigratePowers();
        RefreshMaxEnergy();
    }

    /// <summary>
    /// Refreshes the values cached from the save. Also called when the server has replaced or corrected the save.
    /// </summary>
    public static void RefreshCachedValues()
    {
        if (GetEquippedWing() == 0)
            SetEquippedWing(1);
        SetWingOwned(1, 1);
        for (int ship = 1; ship <= 3; ship++)
            SetProtected(ShipUpgradeCard.OwnedKey(ship), 1);
        LoadSteering();
        LoadEquippedSkins();
        if (FavouriteShip.Chosen > 0)
            FavouriteShip.Choose(FavouriteShip.Chosen);
        LoadSkinPowers();
        LoadEvolveStages();
        WingInBattle = GetEquippedWing();
        LoadEquippedDroneSkins();
        RecalculateCombatPower(fromStart: false, save: false);
        SecondsUntilFreeSpin = GetStored(SaveKeys.SecondsUntilFreeSpin);
        StarterPack.ConvertOldRecord();
        Wallet.Reload();
    }

    static void GrantVipBenefits()
    {
        const string SkinOfLastLevel = "84"; // Skin 4 of ship 8
        const string DroneTimePackKey = "PackEventeventJ12000";
        const int CardLevelInPack = 3;

        int vip = GetProtected(SaveKeys.VipLevel);
        // The skin is part of the gift for the last VIP level. Players who have claimed that gift must own it.
        if (
            vip >= VipGifts.LastLevel
            && GetProtected(SaveKeys.ShipSkinOwned + SkinOfLastLevel) == 0
            && !VipGifts.CanClaim(VipGifts.LastLevel)
        )
            Inventory.SetSkinUnlocked(SkinOfLastLevel, 1, SkinUnlockType.CollectVip, SystemToken);
        foreach ((int minVip, string card) in VipCards)
        {
            if (vip >= minVip && GetProtected(card) < 1)
                SetProtected(card, 1);
        }
        GameNumbers.RaiseCrystalCaps(vip >= 2 ? 1 : 0);
        if (GetStored(DroneTimePackKey) == 1 && GetProtected(SaveKeys.CardDroneTime) < CardLevelInPack)
            SetProtected(SaveKeys.CardDroneTime, CardLevelInPack);
    }

    static void StartTimers()
    {
        DateTime now = TrustedTime.Instance.Now;
        WriteTimestamp(SaveKeys.EndlessWheelCooldownEnd, now.AddSeconds(SecondsBetweenEndlessWheels));
        RunOnce("FirstCheckDailySale", () => SetSaleDay(GetDaysPlayed()));
        if (GetDaysPlayed() == 0)
            SetStored(SaveKeys.BestSaleDay, now.DayOfYear);
        RunOnce("FirstSetGoldOff", () => WriteTimestamp(SaveKeys.OfflineGoldStartTime, now));
    }

    public static DateTime NextMidnight() => TrustedTime.Instance.Now.Date.AddDays(1);
}
