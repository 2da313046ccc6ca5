namespace Vantorix.Game;

// Seasons. A new one starts from scratch, and the remaining sapphires are exchanged for crystals.
public sealed partial class UniverseXManager
{
    public const int MaxEnergy = 5;
    const int SapphiresPerCrystal = 10;
    const string NewSeasonKey = "UniverseX_NewSeason";
    const string SeasonBackupName = "Roguelite";

    /// <summary>Whether the player has bought the pass, which unlocks the second half of all rewards.</summary>
    public static bool HasPass => SaveData.GetInt(SaveKeys.UniverseMapRewardsBought) == 1;

    public event Action? OnPassChanged;

    public void SetHasPass(bool on)
    {
        SaveData.SetInt(SaveKeys.UniverseMapRewardsBought, on ? 1 : 0);
        foreach (UniverseXChapter chapter in Chapters)
        {
            chapter.ApplyPass(on);
            SaveRewardStates(chapter);
        }
        OnPassChanged?.Invoke();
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
    internal static bool IsSeasonOver => ProtectedData.Get(SaveKeys.UniverseSeason) < CurrentSeason;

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
        ProtectedData.Set(SaveKeys.UniverseEnergyGiftsLeft, UniverseXShopPanel.EnergyGiftsPerDay);
        ProtectedData.Set(SaveKeys.UniverseSapphirePurchasesLeft, UniverseXShopPanel.SapphirePacksPerDay);
        ProtectedData.Set(SaveKeys.UniverseCoinGiftsLeft, UniverseXShopPanel.CoinGiftsPerDay);
        ProtectedData.Set(SaveKeys.UniverseSapphireGiftsLeft, UniverseXShopPanel.SapphireGiftsPerDay);
        if (Energy < MaxEnergy)
            AddEnergy(MaxEnergy - Energy, TransactionSource.Unix_Reset_Daily, null);
    }

    /// <summary>Starts a new season if the last one is over. Called before the hub opens.</summary>
    public void StartNewSeasonIfDue()
    {
        // Load them again, because the developers' panel may have created this object before the save was open.
        LoadRecords();
        bool isOtherPeriodRestored = PeriodBackup.ActivateCurrentPeriod(
            SeasonBackupName,
            () => GrantUnclaimedRewards(RewardType.X_COIN)
        );
        if (isOtherPeriodRestored)
        {
            LoadRecords();
            UniverseXTalentTree.ApplyBoughtTalents();
        }
        int storedSeason = ProtectedData.Get(SaveKeys.UniverseSeason);
        if (!GameCalendar.HasNewPeriodStarted(SaveKeys.UniverseSeason, storedSeason, CurrentSeason))
            return;
        if (isOtherPeriodRestored)
        {
            ProtectedData.Set(SaveKeys.UniverseSeason, CurrentSeason);
            return;
        }
        GrantUnclaimedRewards(RewardType.X_SAPPHIRE, RewardType.X_COIN);
        string token = GameUtilities.NewActionToken();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogUniverseSeasonChange(storedSeason, CurrentSeason, token);
        ProtectedData.Set(SaveKeys.UniverseSeason, CurrentSeason);
        // Do this after the chapter rewards, because they include sapphires.
        UnclaimedRewards.Add(
            new RewardList(token).Grant(
                RewardType.CRYSTAL,
                Sapphires / SapphiresPerCrystal,
                TransactionSource.UniX_Reset_Season
            )
        );
        ProtectedData.Set(NewSeasonKey, storedSeason > 0 ? 1 : 0);
        RenewDailyOffers();
        AddSapphires(-Sapphires, TransactionSource.UniX_Reset_Season, token);
        PeriodBackup.StartNewPeriod(
            SeasonBackupName,
            LocalEndOfSeason(storedSeason),
            () =>
            {
                AddCoins(-Coins, TransactionSource.UniX_Reset_Season, token);
                SetHasPass(false);
                ResetChapters();
                UniverseXTalentTree.ResetTree();
            }
        );
        HasReadMapHelp = false;
        HasReadShipHelp = false;
        ProgressSync.RequestSaveOfChanges(false, false, SaveUploadReason.UnixReset);
    }

    void GrantUnclaimedRewards(params ReadOnlySpan<RewardType> takenBack)
    {
        foreach (UniverseXChapter chapter in Chapters)
        {
            for (int reward = 0; reward < chapter.Rewards.Count; reward++)
                UnclaimedRewards.Add(ClaimReward(chapter.Id, reward), takenBack);
        }
    }

    /// <summary>
    /// Ends an old season for players who do not open the hub, so that the badge on the home screen refers to the
    /// current one.
    /// </summary>
    internal static void EndOldSeason()
    {
        if (ProtectedData.Get(SaveKeys.UniverseSeason) > 0)
            Instance.StartNewSeasonIfDue();
    }

    /// <summary>Tells the player once that a new season has started, because his talents are gone.</summary>
    public static void AnnounceNewSeason()
    {
        if (ProtectedData.Get(NewSeasonKey) == 0)
            return;
        ProtectedData.Set(NewSeasonKey, 0);
        ConfirmPopup.Instance.Show(Localize("unix_new_season"));
    }

    // Whether the player has read the help of the map, and that of the ship.

    public static bool HasReadMapHelp
    {
        get => SaveData.GetInt(SaveKeys.UniverseMapRedDot) == 1;
        set => SaveData.SetInt(SaveKeys.UniverseMapRedDot, value ? 1 : 0);
    }

    public static bool HasReadShipHelp
    {
        get => SaveData.GetInt(SaveKeys.UniverseWeaponRedDot) == 1;
        set => SaveData.SetInt(SaveKeys.UniverseWeaponRedDot, value ? 1 : 0);
    }
}
