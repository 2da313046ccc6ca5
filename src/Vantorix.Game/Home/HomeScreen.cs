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
        // End what only the last battle needed, and bring the player's state up to date.
        CurrentTrial.End();
        ReportVipPoints();
        EquippedLooks.EquipForBattle(isPvp: false);
        VipStatus.GrantFirstLevel();
        RetryOfferPopup.MovePrizeToStock();
        RetryGift.Drone = 0;
        RetryGift.Ship = 0;
        RetryGift.Skin = 0;
        if (SessionNotices.HomeVisitCount == 0)
            BeginSession();
        PlayerHangar.LoadEvolveStages();
        OperatorSettings.ReadRemoteSettings();
        OperatorSettings.ShipRecommendationPercent = 100;
        LastBattle.HasPassedLevel = false;
        OpenScreens.IsHomeOpen = true;
        MapModes.LedToLastScene = false;

        // The screen itself.
        SoundManager.Instance.PlayMenuMusic();
        BindButtons();
        CreateEntryButtons();
        GameObject.Add<ServerNewsChecks>();
        ShowPlayer();
        // Creating an account in a popup, for example, gives the player a name.
        GameObject.Add<RefreshWhenUncovered>().Refresh = ShowPlayer;
        SetAvatarVisible(true);

        // What opens by itself, and the answers of the server.
        SessionNotices.HomeVisitCount++;
        if (SessionNotices.HomeVisitCount > 1)
            StartupRequests.SendProfileIfChanged();
        if (SessionNotices.HomeVisitCount > 1 && !PendingHomeActions.IsWaiting && !SceneHistory.IsReopening)
            AnnounceNews();
        HomeShopActions.RunOnHomeScreen(this);
        GiftLink.Claim(this);
        VersionCheck.CheckOnce();
        NewsCardManager.Instance.LoadIfOutdated();
        StartRoutine(WatchDays());
        LoadingOverlay.Close();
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
            AvatarView.ShowAvatar(AvatarImage, PlayerSession.PlayerId, 0);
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
