namespace Vantorix.Game;

// Seasons. In a new one, players start from scratch. The sapphires that they have left are exchanged for crystals.
public sealed partial class UniverseXManager
{
    const int SapphiresPerCrystal = 10;
    const string NewSeasonKey = "UniverseX_NewSeason";
    const string SeasonBackupName = "Roguelite";

    /// <summary>Whether the player has bought the pass, which unlocks the second half of all rewards.</summary>
    public static bool HasPass => SaveData.GetInt(SaveKeys.UniversePassBought) == 1;

    public event Action? OnPassChanged;

    public void SetHasPass(bool hasPass)
    {
        SaveData.SetInt(SaveKeys.UniversePassBought, hasPass ? 1 : 0);
        foreach (UniverseXChapter chapter in Chapters)
        {
            chapter.ApplyPass(hasPass);
            SaveRewardStates(chapter);
        }
        OnPassChanged?.Invoke();
    }

    /// <summary>Refills the energy and renews the daily offers of the shop. Called every day.</summary>
    public static void RenewDailyOffers()
    {
        ProtectedData.Set(SaveKeys.UniverseEnergyGiftsLeft, UniverseXShopPanel.EnergyGiftsPerDay);
        ProtectedData.Set(SaveKeys.UniverseSapphirePurchasesLeft, UniverseXShopPanel.SapphirePacksPerDay);
        ProtectedData.Set(SaveKeys.UniverseCoinGiftsLeft, UniverseXShopPanel.CoinGiftsPerDay);
        ProtectedData.Set(SaveKeys.UniverseSapphireGiftsLeft, UniverseXShopPanel.SapphireGiftsPerDay);
        if (UniverseXWallet.Energy < UniverseXWallet.MaxEnergy)
            UniverseXWallet.AddEnergy(
                UniverseXWallet.MaxEnergy - UniverseXWallet.Energy,
                TransactionSource.Unix_Reset_Daily,
                bindingToken: null
            );
    }

    /// <summary>Starts a new season if the last one is over. Called before the hub opens.</summary>
    public void StartNewSeasonIfDue()
    {
        // This repeats what Wake has done. If the developers' panel created this object before the save was open, the
        // records were still empty.
        LoadRecords();
        bool isSeasonRestored = TryRestoreSeason();
        int storedSeason = ProtectedData.Get(SaveKeys.UniverseSeason);
        if (!GameCalendar.DetectNewPeriod(SaveKeys.UniverseSeason, storedSeason, UniverseXSeason.Current))
            return;
        // A restored season goes on, so only its number has to be corrected.
        if (isSeasonRestored)
            ProtectedData.Set(SaveKeys.UniverseSeason, UniverseXSeason.Current);
        else
            StartNewSeason(storedSeason);
    }

    /// <summary>
    /// While the clock was wrong, the game may have started another season. If the clock is right again, this brings
    /// back the progress in the current one. Otherwise, it returns false.
    /// </summary>
    bool TryRestoreSeason()
    {
        bool isRestored = PeriodBackup.ActivateCurrentPeriod(
            SeasonBackupName,
            () => GrantUnclaimedRewards(notShown: [RewardType.UniverseXCoin])
        );
        if (isRestored)
        {
            LoadRecords();
            UniverseXTalentTree.ApplyLearnedTalents();
        }
        return isRestored;
    }

    void StartNewSeason(int oldSeason)
    {
        // The player gets crystals for the sapphires among these rewards. The coins are lost, as all others are.
        GrantUnclaimedRewards(notShown: [RewardType.UniverseXSapphire, RewardType.UniverseXCoin]);
        string token = BindingTokens.Create();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogUniverseSeasonChange(oldSeason, UniverseXSeason.Current, token);
        ProtectedData.Set(SaveKeys.UniverseSeason, UniverseXSeason.Current);
        UnclaimedRewards.Add(
            new RewardList(token).Grant(
                RewardType.Crystal,
                UniverseXWallet.Sapphires / SapphiresPerCrystal,
                TransactionSource.UniX_Reset_Season
            )
        );
        ProtectedData.Set(NewSeasonKey, oldSeason > 0 ? 1 : 0);
        RenewDailyOffers();
        UniverseXWallet.AddSapphires(-UniverseXWallet.Sapphires, TransactionSource.UniX_Reset_Season, token);
        PeriodBackup.StartNewPeriod(
            SeasonBackupName,
            UniverseXSeason.GetLocalEnd(oldSeason),
            () =>
            {
                UniverseXWallet.AddCoins(-UniverseXWallet.Coins, TransactionSource.UniX_Reset_Season, token);
                SetHasPass(false);
                ResetChapters();
                UniverseXTalentTree.ResetTree();
            }
        );
        HasReadChapterHelp = false;
        HasReadShipHelp = false;
        ProgressSync.RequestSave(isUrgent: true, SaveUploadReason.UnixReset);
    }

    /// <summary>Claims all rewards that the player has earned in the chapters, and shows them later.</summary>
    /// <param name="notShown">What the player is not told of, because the end of the season takes it away.</param>
    void GrantUnclaimedRewards(ReadOnlySpan<RewardType> notShown)
    {
        foreach (UniverseXChapter chapter in Chapters)
        {
            for (int reward = 0; reward < chapter.Rewards.Count; reward++)
                UnclaimedRewards.Add(ClaimReward(chapter, reward), notShown);
        }
    }

    /// <summary>
    /// Ends an old season even if the player does not open the hub. Otherwise, the mark on the home screen could refer
    /// to rewards of the old season.
    /// </summary>
    internal static void PayPastSeason()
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
        ConfirmPopup.Instance.Show(Localize("universe_x_new_season"));
    }

    public static bool HasReadChapterHelp
    {
        get => SaveData.GetInt(SaveKeys.UniverseChapterHelpRead) == 1;
        set => SaveData.SetInt(SaveKeys.UniverseChapterHelpRead, value ? 1 : 0);
    }

    public static bool HasReadShipHelp
    {
        get => SaveData.GetInt(SaveKeys.UniverseShipHelpRead) == 1;
        set => SaveData.SetInt(SaveKeys.UniverseShipHelpRead, value ? 1 : 0);
    }
}
