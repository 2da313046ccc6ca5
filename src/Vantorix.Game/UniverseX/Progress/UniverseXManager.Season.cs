namespace Vantorix.Game;

// Seasons. A new one starts from scratch, and the remaining sapphires are exchanged for crystals.
public sealed partial class UniverseXManager
{
    public const int MaxEnergy = 5;
    const int SapphiresPerCrystal = 10;
    const string NewsKey = "UniverseX_NewSeason";
    const string SeasonBackup = "Roguelite";

    /// <summary>Whether the player has bought the pass, which unlocks the second half of all rewards.</summary>
    public static bool XMapRewardIAP => MGEncryptedData.GetInt(SaveKeys.X_MAP_REWARD_IAP) == 1;

    public event Action? OnMapRewardIAPChange;

    public void SetXMapRewardIAP(bool on)
    {
        MGEncryptedData.SetInt(SaveKeys.X_MAP_REWARD_IAP, on ? 1 : 0);
        foreach (ChapterDataSO chapter in chapterData)
        {
            chapter.SetIsPaid(on);
            SaveRewardStates(chapter);
        }
        OnMapRewardIAPChange?.Invoke();
    }

    /// <summary>End of the current season in UTC. A season lasts for a calendar month.</summary>
    public static DateTime EndOfSeason
    {
        get
        {
            DateTime now = TrustedTime.Instance.UtcNow;
            return new DateTime(now.Year, now.Month, 1, 0, 0, 0, DateTimeKind.Utc).AddMonths(1);
        }
    }

    static int CurrentSeason => EndOfSeason.Year * 12 + EndOfSeason.Month;

    /// <summary>
    /// Whether the stored progress belongs to an earlier season, because the hub was open when that ended. Anything
    /// bought before the reset would be lost.
    /// </summary>
    internal static bool IsSeasonOver => DecodeData.Get(SaveKeys.X_CURRENT_SEASON) < CurrentSeason;

    /// <summary>
    /// Returns the end of a season in the player's local time; the earliest possible date if he has not played any.
    /// </summary>
    static DateTime LocalEndOfSeason(int season) =>
        season is > 12 and < 100_000
            ? new DateTime((season - 1) / 12, (season - 1) % 12 + 1, 1)
                + (TrustedTime.Instance.Now - TrustedTime.Instance.UtcNow)
            : DateTime.MinValue;

    /// <summary>Refills the energy to five runs, and renews the daily offers of the shop. Called every day.</summary>
    public static void RenewDailyOffers()
    {
        DecodeData.Set(SaveKeys.X_WATCH_X_ENERGY_REMAIN, UIWatchAds.EnergyGiftsPerDay);
        DecodeData.Set(SaveKeys.X_BUY_DAILY_SAPPHIRE, UIWatchAds.SapphirePacksPerDay);
        DecodeData.Set(SaveKeys.X_WATCH_X_COIN_REMAIN, UIWatchAds.CoinGiftsPerDay);
        DecodeData.Set(SaveKeys.X_WATCH_X_SAPPHIRE_REMAIN, UIWatchAds.SapphireGiftsPerDay);
        if (XEnergy < MaxEnergy)
            AddXEnergy(MaxEnergy - XEnergy, TransactionSource.Unix_Reset_Daily, null);
    }

    /// <summary>Starts a new season if the last one is over. Called before the hub opens.</summary>
    public void CheckingCurrentSeason()
    {
        // Load them again, because the developers' panel may have created this object before the save was open.
        LoadRecords();
        bool isOtherPeriodRestored = PeriodBackup.ActivateCurrentPeriod(
            SeasonBackup,
            () => GrantUnclaimedRewards(TypeRewardAll.X_COIN)
        );
        if (isOtherPeriodRestored)
        {
            LoadRecords();
            UniverseXTalent.InvokeTalent();
        }
        int storedSeason = DecodeData.Get(SaveKeys.X_CURRENT_SEASON);
        if (!GameCalendar.HasNewPeriodStarted(SaveKeys.X_CURRENT_SEASON, storedSeason, CurrentSeason))
            return;
        if (isOtherPeriodRestored)
        {
            DecodeData.Set(SaveKeys.X_CURRENT_SEASON, CurrentSeason);
            return;
        }
        GrantUnclaimedRewards(TypeRewardAll.X_SAPPHIRE, TypeRewardAll.X_COIN);
        string token = MGUtils.NewId_FromRandomLong();
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnUnixChangeSeason(storedSeason, CurrentSeason, token);
        DecodeData.Set(SaveKeys.X_CURRENT_SEASON, CurrentSeason);
        // Do this after the chapter rewards, because they include sapphires.
        UnclaimedRewards.Add(
            new RewardList(token).Grant(
                TypeRewardAll.CRYSTAL,
                XSapphire / SapphiresPerCrystal,
                TransactionSource.UniX_Reset_Season
            )
        );
        DecodeData.Set(NewsKey, storedSeason > 0 ? 1 : 0);
        RenewDailyOffers();
        AddXSapphire(-XSapphire, TransactionSource.UniX_Reset_Season, token);
        PeriodBackup.StartNewPeriod(
            SeasonBackup,
            LocalEndOfSeason(storedSeason),
            () =>
            {
                AddXCoin(-XCoin, TransactionSource.UniX_Reset_Season, token);
                SetXMapRewardIAP(false);
                ResetChapters();
                UniverseXTalent.ResetTalentData();
            }
        );
        GetNotiMapHelp = false;
        GetNotiWeaponHelp = false;
        SyncGameManager.SaveBatchData(false, false, SendSaveReason.UnixReset);
    }

    void GrantUnclaimedRewards(params ReadOnlySpan<TypeRewardAll> takenBack)
    {
        foreach (ChapterDataSO chapter in chapterData)
        {
            for (int reward = 0; reward < chapter.rewards.Count; reward++)
                UnclaimedRewards.Add(Claim(chapter.Id, reward), takenBack);
        }
    }

    /// <summary>
    /// Ends an old season for players who do not open the hub, so that the badge on the home screen refers to the
    /// current one.
    /// </summary>
    internal static void EndSeason()
    {
        if (DecodeData.Get(SaveKeys.X_CURRENT_SEASON) > 0)
            Instance.CheckingCurrentSeason();
    }

    /// <summary>Tells the player once that a new season has started, because his talents are gone.</summary>
    public static void AnnounceNewSeason()
    {
        if (DecodeData.Get(NewsKey) == 0)
            return;
        DecodeData.Set(NewsKey, 0);
        DialogConfirm.Instance.Show(Localize("unix_new_season"));
    }

    // Whether the player has read the help of the map, and that of the ship.

    public static bool GetNotiMapHelp
    {
        get => MGEncryptedData.GetInt(SaveKeys.X_MAP_NOTI) == 1;
        set => MGEncryptedData.SetInt(SaveKeys.X_MAP_NOTI, value ? 1 : 0);
    }

    public static bool GetNotiWeaponHelp
    {
        get => MGEncryptedData.GetInt(SaveKeys.X_WEAPON_NOTI) == 1;
        set => MGEncryptedData.SetInt(SaveKeys.X_WEAPON_NOTI, value ? 1 : 0);
    }
}
