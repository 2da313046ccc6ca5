using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Shows new rewards: first a reveal of their icons, then a list with the amounts. It only displays them; callers have
/// already granted everything. "Claiming" means closing the list. Whatever comes next, such as the next spin of a
/// wheel, continues after that.
/// </summary>
public partial class RewardPopup : Component, IBackStep
{
    const string Template = "UI/RewardPopup";
    const float RevealSeconds = 1.2f;
    const float BriefSeconds = 1;
    const float NoticeSeconds = 2;

    static RewardPopup? lastInstance;

    /// <summary>The popup whose rewards are shown as soon as it has closed. It is destroyed then.</summary>
    BasePopup? closingPopup;

    /// <summary>Created on first use. It persists across all scenes and popups while the app runs.</summary>
    public static RewardPopup Instance => lastInstance.Exists() ? lastInstance : Create();

    public static bool HasInstance => lastInstance.Exists();

    static RewardPopup Create()
    {
        GameObject popup = Templates.Create(Template, active: false);
        popup.Name = $"[{nameof(RewardPopup)}]";
        popup.KeepAcrossScenes();
        popup.SetActive(true);
        return lastInstance = popup.Get<RewardPopup>()!;
    }

    public GameObject RevealPanel = null!;
    public GameObject ListPanel = null!;
    public GameObject Backdrop = null!;
    public GameObject FullScreenButton = null!;

    /// <summary>Reward i uses slot i in the reveal and card i in the list.</summary>
    public List<Image> RevealImages = [];
    public List<RewardCard> ListCards = [];

    public RewardFlight Flight = null!;
    public Button ClaimButton = null!;
    public Button SkipButton = null!;
    public Button OpenEventButton = null!;

    /// <summary>
    /// Whether the next list also shows how long the event lasts, with a button that opens it. Reset by the claim.
    /// </summary>
    public bool ShouldShowEventButton;

    /// <summary>
    /// Whether the player has clicked that button outside the home screen, so that the event has to open there.
    /// </summary>
    public bool ShouldOpenEventAtHome;

    /// <summary>Whether the daily reward of a subscription may follow the claim.</summary>
    public bool CanShowSubscriptionReward;

    /// <summary>Shows another list, with its own heading, once this one is claimed.</summary>
    public Action? ShowListAfterClaim { private get; set; }

    /// <summary>Whether a click may skip the reveal.</summary>
    bool canSkip;
    bool shouldCloseByItself;

    protected override void Wake()
    {
        lastInstance = this;
        ClaimButton.Clicked.SetOnlyListener(ClickClaim);
        SkipButton.Clicked.SetOnlyListener(ClickSkipReveal);
        OpenEventButton.Clicked.SetOnlyListener(ClickOpenEvent);
        FullScreenButton.Get<Button>()!.Clicked.SetOnlyListener(ClickClaim);
        PopupManager.ClosingAll += ClaimOpenRewards;
        HideAll();
    }

    protected override void OnDestroy() => PopupManager.ClosingAll -= ClaimOpenRewards;

    void HideAll()
    {
        ClearContent();
        RevealPanel.SetActive(false);
        HideList();
        AchievementNotice.SetActive(false);
    }

    void HideList()
    {
        foreach (GameObject part in new[] { ListPanel, EventText, OpenEventButton.GameObject, Backdrop })
            part.SetActive(false);
    }

    /// <summary>
    /// Whether the top bar must still show the old totals, because the rewards are unclaimed or on their way.
    /// </summary>
    public bool HasPendingRewards => IsOpen || Flight.IsFlying || closingPopup.Exists();

    public bool IsOpen => RevealPanel.IsActiveSelf || ListPanel.IsActiveSelf;

    public int BackOrder => IBackStep.AlwaysActiveOrder + 50;

    /// <summary>The back key skips the reveal, then claims. Returns false if the popup is closed.</summary>
    public bool GoBack()
    {
        if (RevealPanel.IsActiveSelf)
            ClickSkipReveal();
        else if (IsOpen)
            ClickClaim();
        else
            return false;
        return true;
    }

    void ClaimOpenRewards()
    {
        if (ListPanel.IsActiveSelf)
            ClickClaim();
    }

    public void ShowGold(int amount)
    {
        Begin(canSkip: true);
        FillCard(0, new RewardEntry(RewardType.Gold, amount), unlockedText: "0");
        StartReveal();
    }

    /// <summary>
    /// Saves and shows what a screen has claimed or bought, and refreshes the screen if it still exists. Does nothing
    /// for null.
    /// </summary>
    public static void SaveAndShow(RewardList? rewards, Component screen, Action refresh)
    {
        if (rewards == null)
            return;
        SaveData.Save();
        Instance.Show(rewards);
        if (screen.Exists())
            refresh();
    }

    /// <summary>Closes the popup that has brought the rewards, and then shows them.</summary>
    public void ShowAfterClosing(BasePopup popup, RewardList rewards)
    {
        closingPopup = popup;
        popup.Hide(() => Show(rewards));
    }

    /// <summary>Shows rewards that have been granted, with everything that the list says about them.</summary>
    /// <param name="congratulation">What the player is congratulated on. Empty for no header.</param>
    public void Show(RewardList rewards, string congratulation = "")
    {
        Begin(canSkip: true);
        if (rewards.Title != "")
            SetHeader(rewards.Title, Localize("free_gift_title"));
        else if (congratulation != "")
            SetHeader(Localize("title_congratulation"), congratulation);
        FillCards(rewards);
        ShowNotes(rewards);
        shouldCloseByItself = rewards.ShouldCloseByItself || HasOnlyQuestPoints(rewards);
        StartReveal();
    }

    /// <summary>Ends whatever the popup is showing, and clears it for something new.</summary>
    void Begin(bool canSkip)
    {
        StopAllRoutines();
        this.canSkip = canSkip;
        shouldCloseByItself = false;
        FullScreenButton.SetActive(false);
        ClearContent();
        ListPanel.SetActive(false);
    }

    /// <summary>Shows what the cards contain. Usually, only the icons appear at first.</summary>
    void StartReveal() => StartRoutine(shouldCloseByItself ? ShowBriefly() : PlayRevealAndShowList());

    /// <summary>
    /// Points and rewards of single quests need no confirmation: the list closes on any click, or by itself.
    /// </summary>
    IEnumerator ShowBriefly()
    {
        RevealPanel.SetActive(false);
        ShowList();
        FullScreenButton.SetActive(true);
        yield return Wait.RealSeconds(BriefSeconds);
        if (shouldCloseByItself)
            ClickClaim();
    }

    IEnumerator PlayRevealAndShowList()
    {
        SoundManager.Instance.PlayInterfaceSound(Sounds.TaskPopup);
        ShowReveal();
        EventText.SetActive(ShouldShowEventButton);
        EventText.Get<Text>()!.Value = Localize(
            BigEvent.Status == BigEventStatus.Upcoming ? "event_soon_coins" : "reward_event_running",
            EventTime.FormatTimeLeft(BigEvent.TimeUntilStatusChange)
        );
        OpenEventButton.GameObject.SetActive(ShouldShowEventButton);
        yield return Wait.RealSeconds(RevealSeconds);
        ShowList();
        RevealPanel.SetActive(false);
        Backdrop.SetActive(true);
    }

    public void ClickSkipReveal()
    {
        if (!canSkip || !RevealPanel.IsActiveSelf)
            return;
        SoundManager.PlayClick();
        StopAllRoutines();
        RevealPanel.SetActive(false);
        ShowList();
    }

    public void ShowAchievementNotice()
    {
        SoundManager.Instance.PlayInterfaceSound(Sounds.TaskReward);
        AchievementNotice.SetActive(true);
        CancelCalls(nameof(HideAchievementNotice));
        CallLater(nameof(HideAchievementNotice), NoticeSeconds, unscaled: true);
    }

    void HideAchievementNotice() => AchievementNotice.SetActive(false);
}
