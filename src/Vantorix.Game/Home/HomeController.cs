/*
 * Sets up the home screen each time its scene starts and fills in the player's name, power, stars,
 * points and next level. Start runs the steps in a fixed order: session work on the first visit
 * only, then buttons, then player data, and last the routines that may open something by
 * themselves. ItemManager.countGoHome tells the first visit from later ones, so its increment has
 * to stay between the checks that read it. ShowPlayer can be repeated at any time and also runs
 * again after popups close.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The home screen, from which every mode and feature is reached.</summary>
public partial class HomeController : SceneSingleton<HomeController>
{
    /// <summary>
    /// These references may be null. The code checks for that before each use, so a layout without
    /// one of them just shows less.
    /// </summary>
    public UIHomeButton? uiHomeBtn;
    public GameObject? avatarFrame;
    public GameObject? backObj;
    public Image? imgAvatar;
    public Image? imgFrameAvatar;
    public Text? txtName;
    public Text? txtPower;
    public Text? txtStars;
    public Text? txtPvPPoint;
    public Text? txtNextLevel;
    public Text? txtGoal;

    protected override void Start()
    {
        ItemManager.EndTrial();
        ReportVipPoints();
        ItemManager.CheckSkinUsePvP(false);
        ItemManager.CheckSetPaidUser(false);
        UIRetryBooster.MoveToStock();
        ItemManager.retrySkin = ItemManager.retryShip = ItemManager.retryDrone = 0;
        // The counter is still 0 only on the first visit, because it is raised further down.
        if (ItemManager.countGoHome == 0)
            BeginSession();
        ItemManager.UpdateEvolve();
        ItemManager.ApplyRemoteConfig();
        ItemManager.rateRecommendPopup = 100;
        ItemManager.isPassCampaign = false;
        ItemManager.isHome = true;
        MapModes.LedToLastScene = false;
        SoundManager.Instance.PlayMenuMusicBg();
        BindButtons();
        CreateEntryButtons();
        WatchMail();
        ShowPlayer();
        // Creating an account in a popup, for example, gives the player a name.
        GameObject.Add<RefreshWhenUncovered>().Look = ShowPlayer;
        CheckShowAvatar(true);
        // From here on the counter is 1 on the first visit and 2 on the second, so the checks for
        // more than 1 below skip the first. StartDayInBackground also needs it above 0.
        ItemManager.countGoHome++;
        if (ItemManager.countGoHome > 1)
            ServerStartup.SendProfileIfChanged();
        if (ItemManager.countGoHome > 1 && !PendingHomeActions.IsWaiting && !SceneHistory.IsReopening)
            AnnounceNews();
        HomeShopActions.Begin(this);
        // Without a stored code this does nothing. Otherwise it waits a second, and then until the
        // home screen is idle.
        GiftLink.Claim(this);
        CheckVersionUpdate.AskOnce();
        NewsCardManager.Instance.Preload();
        // The routine waits before it handles the daily gift, so the rest of Start is not held up.
        StartRoutine(WatchDays());
        WaitScene.HideLoading();
    }

    void AnnounceNews()
    {
        // The invitation to play only comes when there is no new feature to introduce, so the two
        // do not compete.
        if (uiHomeBtn is { } features && features.IsShowNewFeature())
            features.CheckShowNewFeature();
        else
            UIRecommendPlay.Invite(this);
    }

    protected override void OnDestroy() => ItemManager.isHome = false;

    /// <summary>
    /// Runs once per session: resets reminders, updates the tech cores, and starts notifications and statistics.
    /// </summary>
    static void BeginSession()
    {
        string[] reminders =
        [
            SaveKeys.TIME_NOTI_GOLD_FREE,
            SaveKeys.TIME_NOTI_SPIN,
            SaveKeys.TIME_NOTI_DAILYQUEST,
            SaveKeys.TIME_NOTI_ACHIEVEMENT,
            SaveKeys.TIME_NOTI_FREE_TODAY,
            SaveKeys.TIME_NOTI_SHOWED,
        ];
        foreach (string key in reminders)
            MGEncryptedData.SetFloat(key, 0);
        TechManager.CheckTechPointHaving();
        AnalyticsManager.Instance.SessionStart();
        // The instance is read only for the effect of accessing it; the value is not needed.
        _ = NotificationManager.Instance;
        _ = PlayStatistics.Instance;
        KorvoAnalyticManager.Instance.FirstOpenReport();
        KorvoAnalyticManager.Instance.StartSessionInMenu();
    }

    /// <summary>Reports each milestone of VIP points once.</summary>
    static void ReportVipPoints()
    {
        int points = DecodeData.Get(SaveKeys.VIP_POINT);
        (int Threshold, Action Report)[] milestones =
        [
            (50, AnalyticsManager.Instance.VipPoint50),
            (100, AnalyticsManager.Instance.VipPoint100),
        ];
        foreach ((int threshold, Action report) in milestones)
        {
            // The key holds the threshold, such as VipPoint50, so each milestone has its own flag.
            // With 70 points, 50 is reported once and 100 stays open.
            string reportedKey = "VipPoint" + threshold;
            if (points < threshold || Prefs.GetInt(reportedKey) != 0)
                continue;
            report();
            Prefs.SetInt(reportedKey, 1);
        }
    }

    public void ShowPlayer()
    {
        int level = HomeEntries.Level;
        Show(txtName, SyncDataUtil.GetNameUser(Localize(LocalizationKey.title_player)));
        // Ships, wings and pilots can be won outside the hangar, too.
        ItemManager.UpdateCP(false, false);
        Show(txtPower, Number(ItemManager.combatPower));
        Show(txtStars, ItemManager.GetAllCurrentStar().ToString(CultureInfo.InvariantCulture));
        ShowGoal();
        Show(txtPvPPoint, Number(DecodeData.Get(SaveKeys.PVP_POINT)));
        // Hides the parent, and with it everything around the number, until the level is reached.
        // The text must therefore have a parent.
        txtPvPPoint?.Transform.Parent!.GameObject.SetActive(level >= GAMESTATE.LEVEL_PVP_UNLOCK);
        // Uses the same condition as ClickSingleplayer, so the label names the level that the
        // button will recommend. Otherwise the level is clamped: 0 is shown as 1, and anything
        // above MAX_LEVEL as MAX_LEVEL.
        Show(
            txtNextLevel,
            CampaignEnd.IsReached && CampaignEnd.NextLevelWithMissingStars is > 0 and var starLevel
                ? Localize("home_next_star", starLevel)
                : Localize(LocalizationKey.title_level_with_value, Math.Clamp(level, 1, GameNumbers.MAX_LEVEL))
        );
        if (imgFrameAvatar != null)
            imgFrameAvatar.Sprite = Avatars.Frame(Inventory.GetUserProfileLevel());
        if (imgAvatar != null)
            AvatarDownloader.DownloadAvatar(imgAvatar, GAMESTATE.user_id, 0);
    }

    /// <summary>Shows what the player is saving for. Called whenever the crystals in the top bar change.</summary>
    public void ShowGoal() =>
        Show(txtGoal, HomeEntries.Level >= SavingGoal.FirstLevel ? SavingGoal.ProgressText ?? "" : "");

    static void Show(Text? text, string value)
    {
        if (text != null)
            text.Value = value;
    }

    /// <summary>Shows or hides the player's avatar. Popups over the home screen hide it while they are open.</summary>
    public void CheckShowAvatar(bool isShow)
    {
        avatarFrame?.SetActive(isShow);
        // backObj is always the opposite of the avatar frame, so one of the two is visible.
        backObj?.SetActive(!isShow);
    }
}
