namespace Vantorix.Game;

// Prepares the player's progress when the app starts: migrations, compensations and timers.
public partial class ItemManager
{
    /// <summary>Cards granted to every player whose VIP level is above the given one.</summary>
    static readonly (int AboveVip, string Card)[] VipCards =
    [
        (6, SaveKeys.CARD_SLOW_BULLET),
        (0, SaveKeys.CARD_SHIELD_TIME),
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
    public static void StartSession()
    {
        MGEffectManager.Init();
        MGEncryptedData.SetString("buildVersion", AppVersion.Text);
        if (CampaignLevel() > 3)
            UpdateTimeWeeklyQuest();
        GrantVipBenefits();
        if (GetDayTotalPlay() > 3)
            DailyGifts.HasPassedFirstDays = true;
        MigrateLevels();
        UpdateData();
        CheckVipForUpdateOnly();
        if (Prefs.GetInt("FirstRaidLeague2") == 0)
        {
            RushShop.Renew();
            Prefs.SetInt("FirstRaidLeague2", 1);
        }
        CountSessionOnDay();
        ConvertNewUpgrade();
        CountSessionPlay();
        StartTimers();
        MigratePowers();
        SetMaxEnergy();
    }

    /// <summary>
    /// Refreshes the values cached from the save. Also called when the server has replaced or corrected the save.
    /// </summary>
    public static void UpdateData()
    {
        if (GetSuperWingUsing() == 0)
            SetSuperWingUsing(1);
        SetSuperWing(1, 1);
        for (int ship = 1; ship <= 3; ship++)
            SetEncoded(UpgradeWP.GetSpaceShipPrefsNew(ship), 1);
        UpdateValue();
        UpdateSkin();
        if (FavouriteShip.Chosen > 0)
            FavouriteShip.Choose(FavouriteShip.Chosen);
        UpdatePowerSkin();
        UpdateEvolve();
        indexSuperWing = GetSuperWingUsing();
        UpdateDroneSkin();
        UpdateCP(false, false);
        foreach (
            Action<bool> load in new[]
            {
                UpdateNumBoom,
                UpdateNumLife,
                UpdateNumPower,
                UpdateNumSuper,
                UpdateNumShield,
                UpdateNumSlowMotion,
            }
        )
            load(true);
        secFreeSpin = GetStored(SaveKeys.FREE_SPIN_SECONDS);
        StarterPack.ConvertOldRecord();
        Wallet.Reload();
    }

    static void GrantVipBenefits()
    {
        int level = GetEncoded(SaveKeys.VIP);
        if (level > 11 && GetEncoded(SaveKeys.SKIN + "84") == 0 && !VipLevels.CanClaim(VipLevels.Last))
            Inventory.SetUnlockShipSkin("84", 1, SkinUnlockType.CollectVip, SystemToken);
        foreach ((int _, string card) in VipCards.Where(gift => level > gift.AboveVip && GetEncoded(gift.Card) < 1))
            SetEncoded(card, 1);
        GameNumbers.RaiseCrystalCaps(level >= 2 ? 1 : 0);
        if (GetStored("PackEventeventJ12000") == 1 && GetEncoded(SaveKeys.CARD_DRONE_TIME) <= 2)
            SetEncoded(SaveKeys.CARD_DRONE_TIME, 3);
    }

    static void StartTimers()
    {
        DateTime now = TrustedTime.Instance.Now;
        WriteTimestamp(SaveKeys.COUNT_DOWN_SPINENDLESS, now.AddSeconds(timeCappingEndless));
        RunOnce("FirstCheckDailySale", () => SetDaySaleNew(GetDayTotalPlay()));
        if (GetDayTotalPlay() == 0)
            SetStored(SaveKeys.DAY_RECEIVE_BESTSALE, now.DayOfYear);
        RunOnce("FirstSetGoldOff", () => WriteTimestamp(SaveKeys.TIME_OFFLINE_GOLD, now));
    }

    public static DateTime NextMidnight() => TrustedTime.Instance.Now.Date.AddDays(1);
}
