namespace Vantorix.Game;

// Prepares the player's progress when the app starts: migrations, compensations and timers.
public partial class PlayerState
{
    /// <summary>Cards granted to every player whose VIP level is above the given one.</summary>
    static readonly (int AboveVip, string Card)[] VipCards =
    [
        (6, SaveKeys.CardSlowBullet),
        (0, SaveKeys.CardShieldTime),
    ];

    /// <summary>Returns the VIP level that grants the card, or null.</summary>
    public static int? VipLevelOfCard(string card)
    {
        foreach ((int aboveVip, string grantedCard) in VipCards)
        {
            if (grantedCard == card)
                return aboveVip + 1;
        }
        return null;
    }

    /// <summary>Runs once per app start, as soon as the save is loaded and before any screen reads it.</summary>
    public static void PrepareSession()
    {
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
        if (SavedValues.GetInt("FirstRaidLeague2") == 0)
        {
            RushShop.Renew();
            SavedValues.SetInt("FirstRaidLeague2", 1);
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
        RecalculateCombatPower(false, false);
        foreach (
            Action<bool> load in new[]
            {
                LoadOrSaveBombs,
                LoadOrSaveExtraLives,
                LoadOrSavePowerBoosters,
                LoadOrSaveSuperBoosters,
                LoadOrSaveShields,
                LoadOrSaveSlowMotions,
            }
        )
            load(true);
        SecondsUntilFreeSpin = GetStored(SaveKeys.SecondsUntilFreeSpin);
        StarterPack.ConvertOldRecord();
        Wallet.Reload();
    }

    static void GrantVipBenefits()
    {
        int level = GetProtected(SaveKeys.VipLevel);
        if (level > 11 && GetProtected(SaveKeys.ShipSkinOwned + "84") == 0 && !VipGifts.CanClaim(VipGifts.LastLevel))
            Inventory.SetSkinUnlocked("84", 1, SkinUnlockType.CollectVip, SystemToken);
        foreach ((int _, string card) in VipCards.Where(gift => level > gift.AboveVip && GetProtected(gift.Card) < 1))
            SetProtected(card, 1);
        GameNumbers.RaiseCrystalCaps(level >= 2 ? 1 : 0);
        if (GetStored("PackEventeventJ12000") == 1 && GetProtected(SaveKeys.CardDroneTime) <= 2)
            SetProtected(SaveKeys.CardDroneTime, 3);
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
