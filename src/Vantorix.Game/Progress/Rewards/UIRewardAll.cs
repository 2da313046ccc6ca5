using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Shows new rewards: first a reveal of their icons, then a list with the amounts. It only displays them; callers have
/// already granted everything. Whatever comes next, such as the next spin of a wheel, continues after the claim.
/// </summary>
public partial class UIRewardAll : Component, IBackStep
{
    const string Template = "UI/RewardPopup";
    const float RevealSeconds = 1.2f;
    const float BriefSeconds = 1;

    static UIRewardAll? _instance;

    /// <summary>Created on first use. It persists across all scenes and popups while the app runs.</summary>
    public static UIRewardAll instance => _instance.IsAlive() ? _instance : Create();

    public static bool hasInstance => _instance.IsAlive();

    static UIRewardAll Create()
    {
        GameObject popup = Templates.Create(Template, active: false);
        popup.Name = $"[{nameof(UIRewardAll)}]";
        popup.Persist();
        popup.SetActive(true);
        return _instance = popup.Get<UIRewardAll>()!;
    }

    public GameObject uiReward = null!;
    public GameObject uiRewardResult = null!;
    public GameObject uiRewardResultTotal = null!;
    public GameObject backdrop = null!;
    public GameObject fullScreenButton = null!;

    /// <summary>Reward i uses slot i in the reveal and card i in the list.</summary>
    public List<Image> imgItem = [];
    public List<ItemRewardAll> itemReward = [];
    public List<ItemRewardAll> itemRewardTotal = [];

    public RewardFlight flight = null!;
    public Button btnClaim = null!;
    public Button btnClaimTotal = null!;
    public Button btnSkip = null!;
    public Button btnGoEvent = null!;

    // Set by callers, and reset once the next list is shown.
    public bool isShowPiece;
    public int needMorePieces;
    public readonly int[] itemShowPiece = new int[12];

    public bool isShowEvent;
    public bool isWinstreak;
    public bool isGoEvent;

    /// <summary>Whether the daily reward of a subscription may follow.</summary>
    public bool isAllowShowSub;

    /// <summary>Shows another list, with its own heading, once this one is claimed.</summary>
    public Action? Next { private get; set; }

    public bool isAnimRunning { get; private set; }

    bool isAllowSkip;
    bool isBrief;

    protected override void Wake()
    {
        _instance = this;
        btnClaim.OnClick.Set(ClickClaim);
        btnClaimTotal.OnClick.Set(ClickClaim);
        btnSkip.OnClick.Set(ClickSkipAnim);
        btnGoEvent.OnClick.Set(ClickGoEvent);
        fullScreenButton.Get<Button>()!.OnClick.Set(ClickClaim);
        PopupManager.ClosingAll += ClaimOpenRewards;
        HideAll();
    }

    protected override void OnDestroy() => PopupManager.ClosingAll -= ClaimOpenRewards;

    void HideAll()
    {
        DisableAll();
        foreach (
            GameObject panel in new[]
            {
                uiReward,
                uiRewardResult,
                uiRewardResultTotal,
                eventObj,
                btnGoEvent.GameObject,
                achievementNoti,
                backdrop,
            }
        )
            panel.SetActive(false);
    }

    /// <summary>
    /// Whether the top bar must still show the old totals, because the rewards are unclaimed or on their way.
    /// </summary>
    public bool HasPendingRewards => IsOpen || flight.IsFlying;

    public bool IsOpen => uiReward.ActiveSelf || uiRewardResult.ActiveSelf || uiRewardResultTotal.ActiveSelf;

    public int BackOrder => IBackStep.AlwaysActiveOrder + 50;

    /// <summary>The back key skips the reveal, then claims.</summary>
    public bool GoBack()
    {
        if (uiReward.ActiveSelf)
            ClickSkipAnim();
        else if (IsOpen)
            ClickClaim();
        else
            return false;
        return true;
    }

    void ClaimOpenRewards()
    {
        if (uiRewardResult.ActiveSelf || uiRewardResultTotal.ActiveSelf)
            ClickClaim();
    }

    public void ShowGold(int value, bool isOnlyAnim = false) => ShowOne(TypeRewardAll.GOLD, value, isOnlyAnim);

    public void ShowCrystal(int value, bool isOnlyAnim = false) => ShowOne(TypeRewardAll.CRYSTAL, value, isOnlyAnim);

    void ShowOne(TypeRewardAll id, int value, bool isOnlyAnim)
    {
        Begin(canSkip: true);
        FillCard(0, id, value, "0");
        Reveal(isOnlyAnim);
    }

    /// <summary>
    /// Saves and shows what a screen has claimed or bought, and refreshes the screen if it still exists. Does nothing
    /// for null.
    /// </summary>
    public static void ShowPaid(RewardList? rewards, Component screen, Action refresh)
    {
        if (rewards == null)
            return;
        MGEncryptedData.Save(false);
        instance.Show(rewards);
        if (screen.IsAlive())
            refresh();
    }

    public void Show(RewardList rewards, string titleHeader = "")
    {
        foreach (int index in rewards.Pieces.Where(index => index < itemShowPiece.Length))
            itemShowPiece[index] = 1;
        list = rewards;
        ShowItem(rewards.Ids, rewards.Amounts, titleHeader: titleHeader);
        if (rewards.Title != "")
            SetHeader(rewards.Title, Localize("gift_title"));
        // With pieces of several items, it would be unclear which one the text refers to.
        if (rewards.Pieces.Count != 1)
            return;
        if (rewards.MissingPieces > 0)
            ShowNote(Localize("txt_get_more_piece_unlock", rewards.MissingPieces));
        if (rewards.Pieces.Single() is var pieceIndex && pieceIndex < shown)
            ShowSkins(itemReward[pieceIndex]);
    }

    void Begin(bool canSkip)
    {
        StopAllRoutines();
        isAnimRunning = false;
        isAllowSkip = canSkip;
        isBrief = false;
        fullScreenButton.SetActive(false);
        DisableAll();
        uiRewardResult.SetActive(false);
        uiRewardResultTotal.SetActive(false);
    }

    void Reveal(bool isOnlyAnim) => StartRoutine(isBrief ? ShowBriefly() : WaitShowReward(isOnlyAnim));

    /// <summary>
    /// Points and rewards of single quests need no confirmation: the list closes on any click, or by itself.
    /// </summary>
    IEnumerator ShowBriefly()
    {
        uiReward.SetActive(false);
        ShowResult();
        fullScreenButton.SetActive(true);
        yield return Wait.RealSeconds(BriefSeconds);
        if (isBrief)
            ClickClaim();
    }

    IEnumerator WaitShowReward(bool isOnlyAnim)
    {
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_DAILYTASK_START);
        ShowReveal();
        eventObj.SetActive(isShowEvent && !isWinstreak);
        eventObj.Get<Text>()!.Value = Localize(
            TimeEvent.status == TimeEvent.Upcoming ? "event_soon_coins" : "txt_event_runs",
            EventTime.Text(TimeEvent.Left)
        );
        btnGoEvent.GameObject.SetActive(isShowEvent && !isWinstreak);
        yield return Wait.RealSeconds(RevealSeconds);
        if (!isOnlyAnim)
            ShowResult();
        uiReward.SetActive(false);
        backdrop.SetActive(!isOnlyAnim);
    }

    public void ClickSkipAnim()
    {
        if (!isAllowSkip || !uiReward.ActiveSelf)
            return;
        SoundManager.PlayClick();
        StopAllRoutines();
        uiReward.SetActive(false);
        ShowResult();
    }
}
