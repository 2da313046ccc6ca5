using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Shows what the player has just been given: first a reveal of the pictures, then the list with the amounts. It only
/// shows; whoever calls has granted everything already. What comes next, like the next draw of a wheel, goes on when
/// the player has claimed.
/// </summary>
public partial class UIRewardAll : Component, IBackStep
{
    const string Template = "UI/RewardPopup";
    const float RevealSeconds = 1.2f, BriefSeconds = 1;

    static UIRewardAll? _instance;

    /// <summary>Made when first needed; it stays for the whole run, over all scenes and popups.</summary>
    public static UIRewardAll instance => _instance.IsAlive() ? _instance : Make();

    public static bool hasInstance => _instance.IsAlive();

    static UIRewardAll Make()
    {
        GameObject home = Templates.Create(Template, active: false);
        home.Name = $"[{nameof(UIRewardAll)}]";
        home.Persist();
        home.SetActive(true);
        return _instance = home.Get<UIRewardAll>()!;
    }

    public GameObject uiReward = null!, uiRewardResult = null!, uiRewardResultTotal = null!, backdrop = null!, anywhere = null!;

    /// <summary>Reward i has slot i in the reveal and row i in the result.</summary>
    public List<Image> imgItem = [];
    public List<ItemRewardAll> itemReward = [], itemRewardTotal = [];

    public RewardFlight flight = null!;
    public Button btnClaim = null!, btnClaimTotal = null!, btnSkip = null!, btnGoEvent = null!;

    // Set by who calls. The next list shown uses them up.
    public bool isShowPiece;
    public int needMorePieces;
    public readonly int[] itemShowPiece = new int[12];

    public bool isShowEvent, isWinstreak, isGoEvent;

    /// <summary>A subscription's reward of the day may follow.</summary>
    public bool isAllowShowSub;

    /// <summary>Another list, under a heading of its own, that comes with the claim of this one.</summary>
    public Action? Next { private get; set; }

    public bool isAnimRunning { get; private set; }

    bool isAllowSkip, isBrief;

    protected override void Wake()
    {
        _instance = this;
        btnClaim.OnClick.Set(ClickClaim);
        btnClaimTotal.OnClick.Set(ClickClaim);
        btnSkip.OnClick.Set(ClickSkipAnim);
        btnGoEvent.OnClick.Set(ClickGoEvent);
        anywhere.Get<Button>()!.OnClick.Set(ClickClaim);
        PopupManager.ClosingAll += ClaimWhatLiesOpen;
        HideAll();
    }

    protected override void OnDestroy() => PopupManager.ClosingAll -= ClaimWhatLiesOpen;

    void HideAll()
    {
        DisableAll();
        foreach (GameObject panel in new[] { uiReward, uiRewardResult, uiRewardResultTotal, eventObj, btnGoEvent.GameObject, achievementNoti, backdrop })
            panel.SetActive(false);
    }

    /// <summary>Nothing has reached the top bar yet.</summary>
    public bool HoldsTopBar => IsOpen || flight.IsOnTheWay;

    public bool IsOpen => uiReward.ActiveSelf || uiRewardResult.ActiveSelf || uiRewardResultTotal.ActiveSelf;

    public int BackOrder => IBackStep.Always + 50;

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

    void ClaimWhatLiesOpen()
    {
        if (uiRewardResult.ActiveSelf || uiRewardResultTotal.ActiveSelf)
            ClickClaim();
    }

    public void ShowGold(int value, bool isOnlyAnim = false) => ShowOne(TypeRewardAll.GOLD, value, isOnlyAnim);

    public void ShowCrystal(int value, bool isOnlyAnim = false) => ShowOne(TypeRewardAll.CRYSTAL, value, isOnlyAnim);

    void ShowOne(TypeRewardAll id, int value, bool isOnlyAnim)
    {
        Begin(canSkip: true);
        Put(0, id, value, "0");
        Reveal(isOnlyAnim);
    }

    /// <summary>For a screen that has claimed or bought something, which it shows anew if it is still there; nothing when there was nothing.</summary>
    public static void ShowPaid(RewardList? rewards, Component screen, Action refresh)
    {
        if (rewards == null)
            return;
        MGEncryptedData.Save(false);
        instance.Show(rewards);
        if (screen.IsAlive())
            refresh();
    }

    /// <summary>What a list held.</summary>
    public void Show(RewardList rewards, string titleHeader = "")
    {
        foreach (int place in rewards.Pieces.Where(place => place < itemShowPiece.Length))
            itemShowPiece[place] = 1;
        list = rewards;
        ShowItem(rewards.Ids, rewards.Amounts, titleHeader: titleHeader);
        if (rewards.Title != "")
            Head(rewards.Title, Say("gift_title"));
        // With pieces of several things nobody could tell which of them is meant.
        if (rewards.Pieces.Count != 1)
            return;
        if (rewards.Missing > 0)
            Tell(Say("txt_get_more_piece_unlock", rewards.Missing));
        if (rewards.Pieces.Single() is var at && at < shown)
            ShowSkins(itemReward[at]);
    }

    void Begin(bool canSkip)
    {
        StopAllRoutines();
        isAnimRunning = false;
        isAllowSkip = canSkip;
        isBrief = false;
        anywhere.SetActive(false);
        DisableAll();
        uiRewardResult.SetActive(false);
        uiRewardResultTotal.SetActive(false);
    }

    void Reveal(bool isOnlyAnim) => StartRoutine(isBrief ? ShowBriefly() : WaitShowReward(isOnlyAnim));

    /// <summary>Points and what one quest after the other pays need no answer: any press ends it, and it ends by itself.</summary>
    IEnumerator ShowBriefly()
    {
        uiReward.SetActive(false);
        ShowResult();
        anywhere.SetActive(true);
        yield return Wait.RealSeconds(BriefSeconds);
        if (isBrief)
            ClickClaim();
    }

    IEnumerator WaitShowReward(bool isOnlyAnim)
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_DAILYTASK_START);
        ShowReveal();
        eventObj.SetActive(isShowEvent && !isWinstreak);
        eventObj.Get<Text>()!.Value = Say(TimeEvent.status == 1 ? "event_soon_coins" : "txt_event_runs", EventTime.Text(TimeEvent.Left));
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
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        StopAllRoutines();
        uiReward.SetActive(false);
        ShowResult();
    }
}
