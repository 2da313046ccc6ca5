namespace Vantorix.Game;

/// <summary>Shows the mission track of the week.</summary>
public sealed class MissionTrackPopup : SingletonPopup<MissionTrackPopup>
{
    const string PassProductId = "weeklymission";

    /// <summary>Where each kind of quest is played.</summary>
    static readonly QuestPlace[] PlacesByKind =
    [
        QuestPlace.Campaign,
        QuestPlace.Endless,
        QuestPlace.Boss,
        QuestPlace.Pvp,
    ];

    public HangarTab[] KindTabs = [];
    public TaskList QuestList = null!;
    public StageCell[] GiftCells = [];
    public Text TimeLeftText = null!;
    public Text ClaimedQuestsText = null!;
    public Text PassPriceText = null!;
    public GameObject BuyPassButton = null!;
    public GameObject PassBoughtMark = null!;

    int selectedKind;
    TimeSpan shownTimeLeft = TimeSpan.MaxValue;

    public void Show()
    {
        ShowTime();
        for (int i = 0; i < KindTabs.Length; i++)
        {
            int kind = i;
            KindTabs[i].Button.Clicked.SetOnlyListener(() => ClickKindTab(kind));
        }
        PlainPrice.Show(PassPriceText, ProductStore.GetProduct(PassProductId));
        selectedKind = ChooseInitialKind();
        Refresh();
        ShowOnTop();
    }

    /// <summary>Returns the last kind with a finished quest, or else the first one.</summary>
    static int ChooseInitialKind()
    {
        int kind = MissionTrack.KindCount - 1;
        while (kind > 0 && !MissionTrack.IsCurrentQuestDone(kind))
            kind--;
        return kind;
    }

    protected override void Update() => ShowTime();

    /// <summary>Shows the time left. Reading it starts a new week if necessary.</summary>
    void ShowTime()
    {
        int claimedBefore = MissionTrack.ClaimedQuestCount;
        TimeSpan previousLeft = shownTimeLeft;
        shownTimeLeft = MissionTrack.TimeLeft;
        string text = Localize("txt_end_in", EventTime.FormatTimeLeft(shownTimeLeft));
        if (TimeLeftText.Value != text)
            TimeLeftText.Value = text;
        // The home screen reads the time, too, and may have started the new week first.
        bool hasNewWeekStarted = shownTimeLeft > previousLeft || claimedBefore != MissionTrack.ClaimedQuestCount;
        if (hasNewWeekStarted)
            Refresh();
    }

    void ClickKindTab(int kind)
    {
        SoundManager.PlayClick();
        selectedKind = kind;
        Refresh();
    }

    void Refresh()
    {
        bool isBought = MissionTrack.IsPassBought();
        BuyPassButton.SetActive(!isBought);
        PassBoughtMark.SetActive(isBought);
        ClaimedQuestsText.Value = Localize(
            "mission_total",
            MissionTrack.ClaimedQuestCount,
            MissionTrack.KindCount * MissionTrack.QuestsPerKind
        );
        for (int i = 0; i < KindTabs.Length; i++)
        {
            bool hasClaim = Enumerable
                .Range(0, MissionTrack.QuestsPerKind)
                .Any(index => MissionTrack.CanClaim(i, index));
            KindTabs[i].SetOpen(i == selectedKind);
            KindTabs[i].RedDot.SetActive(hasClaim);
        }
        QuestList.ShowTasks(
            Enumerable.Range(0, MissionTrack.QuestsPerKind).Select(index => CreateQuestEntry(selectedKind, index)),
            isSorted: false
        );
        for (int i = 0; i < GiftCells.Length; i++)
            ShowGift(i, isBought);
    }

    TaskEntry CreateQuestEntry(int kind, int index)
    {
        MissionTrackQuest quest = MissionTrack.GetQuest(kind, index);
        TaskState state = GetQuestState(kind, index);
        // Free rewards of an earlier quest are already claimed, but its pass rewards may still be open.
        bool isEarlierQuest = index < MissionTrack.GetCurrentQuestIndex(kind);
        Prize[] freePrizes = isEarlierQuest ? [] : MissionTrack.GetQuestPrizes(kind, index, isPaid: false);
        Prize passPrize = MissionTrack.GetQuestPrizes(kind, index, isPaid: true)[0];
        bool isPassBought = MissionTrack.IsPassBought();
        TaskEntry entry = new(
            Localize(quest.Name, quest.Target, 1),
            MissionTrack.GetProgress(kind),
            quest.Target,
            state,
            isPassBought ? [.. freePrizes, passPrize] : freePrizes,
            FindQuestAction(kind, index, state)
        )
        {
            PassPrize = isPassBought ? null : passPrize,
        };
        return QuestDestinations.LockIfNeeded(entry, PlacesByKind[kind]);
    }

    static TaskState GetQuestState(int kind, int index)
    {
        if (MissionTrack.CanClaim(kind, index))
            return TaskState.Claimable;
        int current = MissionTrack.GetCurrentQuestIndex(kind);
        if (index == current)
            return TaskState.Open;
        return index < current ? TaskState.Claimed : TaskState.Locked;
    }

    /// <summary>Returns what a press on the quest does: claim it, or go where it is played.</summary>
    Action? FindQuestAction(int kind, int index, TaskState state)
    {
        if (state == TaskState.Claimable)
            return () => Claim(kind, index);
        if (state == TaskState.Open && QuestDestinations.FindAction(PlacesByKind[kind]) is { } openPlace)
            return () => GoToQuest(kind, openPlace);
        return null;
    }

    /// <summary>Opens the place for a quest. The boss screen then selects a boss that still counts this week.</summary>
    void GoToQuest(int kind, Action openPlace)
    {
        if (kind == (int)MissionTrackKind.BossQuest)
            NextScreen.BossInMenu = MissionTrack.FindUncountedBoss();
        HideAndOpen(openPlace);
    }

    void HideAndOpen(Action openPlace)
    {
        int kind = selectedKind;
        HideUntilReturn(
            openPlace,
            () =>
            {
                Instance.Show();
                Instance.selectedKind = kind;
                Instance.Refresh();
            }
        );
    }

    void Claim(int kind, int index) => ShowRewards(MissionTrack.Claim(kind, index));

    void ShowGift(int index, bool isPassBought)
    {
        TaskState state = GetGiftState(index, isPassBought);
        int neededQuests = MissionTrack.GiftsForCompletion[index].NeededQuests;
        GiftCells[index]
            .Show(
                MissionTrack.GetGiftPrize(index),
                state,
                () => ClaimOrExplainGift(index, state, neededQuests),
                $"{neededQuests}"
            );
    }

    static TaskState GetGiftState(int index, bool isPassBought)
    {
        if (MissionTrack.IsGiftClaimed(index))
            return TaskState.Claimed;
        if (MissionTrack.CanClaimGift(index))
            return TaskState.Claimable;
        bool needsPass = MissionTrack.GiftsForCompletion[index].IsPaid && !isPassBought;
        return needsPass ? TaskState.Locked : TaskState.Open;
    }

    void ClaimOrExplainGift(int index, TaskState state, int neededQuests)
    {
        if (state == TaskState.Claimable)
            ShowRewards(MissionTrack.ClaimGift(index));
        else if (state == TaskState.Locked)
            ClickBuyPass();
        else
            ToastManager.Instance.Show(Localize("mission_gift_at", neededQuests));
    }

    void ShowRewards(RewardList? rewards) => RewardPopup.SaveAndShow(rewards, this, Refresh);

    public void ClickBuyPass() => ProductStore.Buy(PassProductId, _ => Refresh());

    /// <summary>Opens the matrix, where players use the tickets and pieces from the mission track.</summary>
    public void ClickOpenMatrix()
    {
        SoundManager.PlayClick();
        HideAndOpen(static () => GachaPopup.Show(GachaPopup.Page.Matrix));
    }
}
