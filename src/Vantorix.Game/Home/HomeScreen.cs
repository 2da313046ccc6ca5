using System.Globalization;

namespace Vantorix.Game;

/// <summary>The home screen, from which every mode and feature is reached.</summary>
public partial class HomeScreen : SceneSingleton<HomeScreen>
{
    public NewFeatureAnnouncement? Announcement;
    public GameObject? AvatarFrame;
    public GameObject? AvatarSubstitute;
    public Image? AvatarImage;
    public Image? AvatarFrameImage;
    public Text? NameText;
    public Text? CombatPowerText;
    public Text? StarsText;
    public Text? PvpPointsText;
    public Text? NextLevelText;
    public Text? SavingGoalText;

    protected override void Start()
    {
        UpdatePlayer();
        SetUpScreen();
        OpenWhatIsDue();
        LoadingOverlay.Close();
    }

    /// <summary>Ends what only the last battle needed, and brings the player's state up to date.</summary>
    static void UpdatePlayer()
    {
        CurrentTrial.End();
        ReportVipPoints();
        EquippedLooks.EquipForBattle(isPvp: false);
        VipStatus.GrantFirstLevel();
        // A player who was losing may have got help for another try. A booster stays, but a lent ship goes back.
        RetryOfferPopup.MovePrizeToStock();
        RetryGift.Ship = 0;
        RetryGift.Skin = 0;
        if (SessionNotices.HomeVisitCount == 0)
            BeginSession();
        PlayerHangar.LoadEvolveStages();
        OperatorSettings.ReadRemoteSettings();
        // Beginners play their first levels before they come here, and should not be told to buy a ship there.
        OperatorSettings.ShipRecommendationPercent = 100;
        LastBattle.HasPassedLevel = false;
        OpenScreens.IsHomeOpen = true;
        // From now on, the way back from a mode leads here instead of to the level map.
        MapModeList.HasOpenedCurrentMode = false;
    }

    void SetUpScreen()
    {
        SoundManager.Instance.PlayMenuMusic();
        BindButtons();
        CreateEntryButtons();
        GameObject.Add<ServerNewsChecks>();
        ShowPlayer();
        // Creating an account in a popup, for example, gives the player a name.
        GameObject.Add<RefreshWhenUncovered>().Refresh = ShowPlayer;
        SetAvatarVisible(true);
    }

    /// <summary>Starts everything that may open by itself, now or when the server has answered.</summary>
    void OpenWhatIsDue()
    {
        SessionNotices.HomeVisitCount++;
        bool isFirstVisit = SessionNotices.HomeVisitCount == 1;
        if (!isFirstVisit)
            StartupRequests.SendProfileIfChanged();
        if (!isFirstVisit && !PendingHomeActions.IsWaiting && !SceneHistory.IsReopening)
            AnnounceNews();
        HomeShopActions.RunOnHomeScreen(this);
        GiftLink.Claim(this);
        VersionCheck.CheckOnce();
        NewsCardManager.Instance.LoadIfOutdated();
        StartRoutine(WatchDays());
        StartRoutine(ShowLateRewards());
    }

    void AnnounceNews()
    {
        if (Announcement is { } features && features.HasSomethingToAnnounce())
            features.AnnounceNext();
        else
            ModeInvitationPopup.InviteIfIdle(this);
    }

    protected override void OnDestroy() => OpenScreens.IsHomeOpen = false;

    /// <summary>
    /// Runs once per session: resets reminders, updates the tech cores, and starts notifications and statistics.
    /// </summary>
    static void BeginSession()
    {
        string[] reminders =
        [
            SaveKeys.FreeGoldReminderTime,
            SaveKeys.SpinReminderTime,
            SaveKeys.DailyQuestReminderTime,
            SaveKeys.AchievementReminderTime,
            SaveKeys.DailyFreeRewardReminderTime,
            SaveKeys.LastReminderTime,
        ];
        foreach (string key in reminders)
            SaveData.SetFloat(key, 0);
        TechProgress.RecalculateCoresAndStrengths();
        AnalyticsManager.Instance.ReportSessionStart();
        _ = NotificationManager.Instance;
        _ = PlayStatistics.Instance;
        PlayerReports.Instance.ReportFirstOpen();
        PlayerReports.Instance.StartSessionInMenu();
    }

    /// <summary>Reports each milestone of VIP points once.</summary>
    static void ReportVipPoints()
    {
        int points = ProtectedData.Get(SaveKeys.VipPoints);
        (int Threshold, Action Report)[] milestones =
        [
            (50, AnalyticsManager.Instance.ReportFiftyVipPoints),
            (100, AnalyticsManager.Instance.ReportHundredVipPoints),
        ];
        foreach ((int threshold, Action report) in milestones)
        {
            string reportedKey = "VipPoint" + threshold;
            if (points < threshold || SavedValues.GetInt(reportedKey) != 0)
                continue;
            report();
            SavedValues.SetInt(reportedKey, 1);
        }
    }

    public void ShowPlayer()
    {
        int level = HomeEntries.HighestOpenLevel;
        SetText(NameText, ProgressStore.GetPlayerName(Localize(LocalizationKey.title_player)));
        // Ships, wings and pilots can be won outside the hangar, too.
        CombatPowerCalculator.Recalculate(saveToCloud: false);
        SetText(CombatPowerText, FormatNumber(PlayerSession.CombatPower));
        SetText(StarsText, CampaignRecords.CountAllStars().ToString(CultureInfo.InvariantCulture));
        ShowSavingGoal();
        SetText(PvpPointsText, FormatNumber(ProtectedData.Get(SaveKeys.PvpPoints)));
        PvpPointsText?.Transform.Parent!.GameObject.SetActive(level >= GameRelease.PvpUnlockLevel);
        int starLevel = NextStarLevel;
        int shownLevel = Math.Clamp(level, 1, GameNumbers.CampaignLevelCount);
        SetText(
            NextLevelText,
            starLevel > 0
                ? Localize("home_next_star", starLevel)
                : Localize(LocalizationKey.title_level_with_value, shownLevel)
        );
        if (AvatarFrameImage != null)
            AvatarFrameImage.Sprite = Avatars.GetFrame(Inventory.GetProfileLevel());
        if (AvatarImage != null)
            Avatars.ShowAvatar(AvatarImage, PlayerSession.PlayerId, 0);
    }

    /// <summary>After the end of the campaign, the level where the player should win more stars. Otherwise 0.</summary>
    static int NextStarLevel => CampaignEnd.IsReached ? CampaignEnd.NextLevelWithMissingStars : 0;

    /// <summary>Shows what the player is saving for. Call this whenever the crystals in the top bar change.</summary>
    public void ShowSavingGoal()
    {
        bool isMentioned = HomeEntries.HighestOpenLevel >= SavingsGoal.MinPlayerLevel;
        SetText(SavingGoalText, isMentioned ? SavingsGoal.ProgressText ?? "" : "");
    }

    static void SetText(Text? text, string value)
    {
        if (text != null)
            text.Value = value;
    }

    /// <summary>Shows or hides the player's avatar. Popups over the home screen hide it while they are open.</summary>
    public void SetAvatarVisible(bool isVisible)
    {
        AvatarFrame?.SetActive(isVisible);
        AvatarSubstitute?.SetActive(!isVisible);
    }
}
