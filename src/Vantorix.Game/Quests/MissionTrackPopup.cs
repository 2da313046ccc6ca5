namespace Vantorix.Game;

/// <summary>
/// Shows the mission track: a tab with four quests for each of the four kinds, the gifts for completing many of them,
/// and the pass, which adds rewards.
/// </summary>
public sealed class MissionTrackPopup : SingletonPopup<MissionTrackPopup>
{
    const string PassProductId = "weeklymission";

    /// <summary>Where each kind of quest is played.</summary>
    static readonly Dictionary<MissionTrackKind, QuestPlace> PlacesByKind = new()
    {
        [MissionTrackKind.Campaign] = QuestPlace.Campaign,
        [MissionTrackKind.Endless] = QuestPlace.Endless,
        [MissionTrackKind.Boss] = QuestPlace.Boss,
        [MissionTrackKind.Match] = QuestPlace.Pvp,
    };

    /// <summary>In the order of <see cref="MissionTrack.Kinds"/>.</summary>
    public HangarTab[] KindTabs = [];
    public TaskList QuestList = null!;
    public StageCell[] GiftCells = [];
    public Text TimeLeftText = null!;
    public Text ClaimedQuestsText = null!;
    public Text PassPriceText = null!;
    public GameObject BuyPassButton = null!;
    public GameObject PassBoughtMark = null!;

    MissionTrackKind selectedKind;
    TimeSpan shownTimeLeft = TimeSpan.MaxValue;

    public void Show() => Show(kind: null);

    /// <param name="kind">The kind of quests to show first. Null for one with something to claim.</param>
    void Show(MissionTrackKind? kind)
    {
        UpdateWeekAndTime();
        for (int i = 0; i < KindTabs.Length; i++)
        {
            MissionTrackKind tabKind = MissionTrack.Kinds[i];
            KindTabs[i].Button.Clicked.SetOnlyListener(() => ClickKindTab(tabKind));
        }
        PlainPrice.Show(PassPriceText, ProductStore.GetProduct(PassProductId));
        selectedKind = kind ?? ChooseInitialKind();
        Refresh();
        ShowOnTop();
    }

    /// <summary>Returns the last kind with a finished quest, or else the first one.</summary>
    static MissionTrackKind ChooseInitialKind() =>
        MissionTrack.Kinds.LastOrDefault(MissionTrack.IsCurrentQuestDone, MissionTrack.Kinds[0]);

    protected override void Update() => UpdateWeekAndTime();

    /// <summary>Shows the time left of the week. If a new week has begun, updates everything.</summary>
    void UpdateWeekAndTime()
    {
        int claimedBefore = MissionTrack.ClaimedQuestCount;
        TimeSpan previousLeft = shownTimeLeft;
        shownTimeLeft = MissionTrack.RenewAndGetTimeLeft();
        string text = Localize("time_ends_in", EventTime.FormatTimeLeft(shownTimeLeft));
        if (TimeLeftText.Value != text)
            TimeLeftText.Value = text;
        // The home screen may have started the new week first. Then only the time tells.
        bool hasNewWeekBegun = shownTimeLeft > previousLeft || claimedBefore != MissionTrack.ClaimedQuestCount;
        if (hasNewWeekBegun)
            Refresh();
    }

    void ClickKindTab(MissionTrackKind kind)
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
            "mission_track_total",
            MissionTrack.ClaimedQuestCount,
            MissionTrack.KindCount * MissionTrack.QuestsPerKind
        );
        for (int i = 0; i < KindTabs.Length; i++)
        {
            MissionTrackKind kind = MissionTrack.Kinds[i];
            bool hasClaim = Enumerable
                .Range(0, MissionTrack.QuestsPerKind)
                .Any(index => MissionTrack.CanClaim(kind, index));
            KindTabs[i].SetOpen(kind == selectedKind);
            KindTabs[i].RedDot.SetActive(hasClaim);
        }
        QuestList.ShowTasks(
            Enumerable.Range(0, MissionTrack.QuestsPerKind).Select(index => CreateQuestEntry(selectedKind, index)),
            isSorted: false
        );
        for (int i = 0; i < GiftCells.Length; i++)
            ShowGift(GiftCells[i], MissionTrackGift.All[i]);
    }

    TaskEntry CreateQuestEntry(MissionTrackKind kind, int index)
    {
        MissionTrackQuest quest = MissionTrack.GetQuest(kind, index);
        TaskState state = GetQuestState(kind, index);
        // Free rewards of an earlier quest are already claimed, but its pass rewards may still be open.
        bool isEarlierQuest = index < MissionTrack.GetCurrentQuestIndex(kind);
        Prize[] freePrizes = isEarlierQuest ? [] : MissionTrack.GetQuestPrizes(kind, index, isPassReward: false);
        Prize passPrize = MissionTrack.GetQuestPrizes(kind, index, isPassReward: true)[0];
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

    static TaskState GetQuestState(MissionTrackKind kind, int index)
    {
        if (MissionTrack.CanClaim(kind, index))
            return TaskState.Claimable;
        int current = MissionTrack.GetCurrentQuestIndex(kind);
        if (index == current)
            return TaskState.Open;
        return index < current ? TaskState.Claimed : TaskState.Locked;
    }

    /// <summary>Returns what a press on the quest does: claim it, or go where it is played.</summary>
    Action? FindQuestAction(MissionTrackKind kind, int index, TaskState state)
    {
        if (state == TaskState.Claimable)
            return () => Claim(kind, index);
        if (state == TaskState.Open && QuestDestinations.FindAction(PlacesByKind[kind]) is { } openPlace)
            return () => GoToQuest(kind, openPlace);
        return null;
    }

    /// <summary>Opens the place for a quest. The boss screen then selects a boss that still counts this week.</summary>
    void GoToQuest(MissionTrackKind kind, Action openPlace)
    {
        if (kind == MissionTrackKind.Boss)
            NextScreen.BossInMenu = MissionTrack.FindUncountedBoss();
        HideAndOpen(openPlace);
    }

    /// <summary>Opens another screen. Going back from there opens this popup again, with the same tab.</summary>
    void HideAndOpen(Action openPlace)
    {
        MissionTrackKind kind = selectedKind;
        HideUntilReturn(openPlace, () => Instance.Show(kind));
    }

    void Claim(MissionTrackKind kind, int index) => ShowRewards(MissionTrack.Claim(kind, index));

    void ShowGift(StageCell cell, MissionTrackGift gift)
    {
        TaskState state = GetGiftState(gift);
        cell.Show(gift.Prize, state, () => ClaimOrExplainGift(gift, state), $"{gift.NeededQuests}");
    }

    static TaskState GetGiftState(MissionTrackGift gift)
    {
        if (gift.IsClaimed)
            return TaskState.Claimed;
        if (gift.CanClaim)
            return TaskState.Claimable;
        return gift.NeedsPass && !MissionTrack.IsPassBought() ? TaskState.Locked : TaskState.Open;
    }

    void ClaimOrExplainGift(MissionTrackGift gift, TaskState state)
    {
        if (state == TaskState.Claimable)
            ShowRewards(gift.Claim());
        else if (state == TaskState.Locked)
            ClickBuyPass();
        else
            ToastManager.Instance.Show(Localize("mission_track_gift_at", gift.NeededQuests));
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
