namespace Vantorix.Game;

/// <summary>Shows the mission track of the week.</summary>
public sealed class MissionTrackPopup : SingletonPopup<MissionTrackPopup>
{
    const string PassProductId = "weeklymission";

    /// <summary>Where each kind of quest is played.</summary>
    static readonly QuestPlace[] PlacesByKind =
    [
        QuestPlace.Campain,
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
            KindTabs[i].Button.OnClick.SetOnlyListener(() => ClickKindTab(kind));
        }
        PlainPrice.Show(PassPriceText, ProductStore.GetProduct(PassProductId));
        selectedKind = Math.Max(
            0,
            Enumerable.Range(0, MissionTrack.KindCount).ToList().FindLastIndex(MissionTrack.IsCurrentQuestDone)
        );
        Refresh();
        ShowOnTop();
    }

    protected override void Update() => ShowTime();

    /// <summary>Shows the time left. Reading it starts a new week if necessary.</summary>
    void ShowTime()
    {
        int total = MissionTrack.ClaimedQuestCount;
        TimeSpan previousLeft = shownTimeLeft;
        shownTimeLeft = MissionTrack.TimeLeft;
        string text = Localize("txt_end_in", EventTime.FormatTimeLeft(shownTimeLeft));
        if (TimeLeftText.Value != text)
            TimeLeftText.Value = text;
        // The home screen reads the time, too, and may have started the new week first.
        if (shownTimeLeft > previousLeft || total != MissionTrack.ClaimedQuestCount)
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
        bool isBought = MissionTrack.GetPassBought() == 1;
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
                .Any(quest => MissionTrack.CanClaim(i, quest));
            KindTabs[i].Show(i == selectedKind);
            KindTabs[i].RedDot.SetActive(hasClaim);
        }
        QuestList.ShowTasks(
            Enumerable.Range(0, MissionTrack.QuestsPerKind).Select(quest => QuestEntry(selectedKind, quest)),
            isSorted: false
        );
        for (int i = 0; i < GiftCells.Length; i++)
            ShowGift(i, isBought);
    }

    TaskEntry QuestEntry(int kind, int quest)
    {
        MissionTrackQuest row = MissionTrack.QuestOf(kind, quest);
        int current = MissionTrack.GetCurrentQuestIndex(kind);
        bool canClaim = MissionTrack.CanClaim(kind, quest);
        bool isBought = MissionTrack.GetPassBought() == 1;
        TaskState state =
            canClaim ? TaskState.Claimable
            : quest < current ? TaskState.Claimed
            : quest == current ? TaskState.Open
            : TaskState.Locked;
        IEnumerable<Prize> free = quest < current ? [] : MissionTrack.PrizesOfQuest(kind, quest, false);
        Action? press =
            canClaim ? () => Claim(kind, quest)
            : quest == current && QuestDestinations.ActionFor(PlacesByKind[kind]) is { } go ? () => GoToQuest(kind, go)
            : null;
        Prize passPrize = MissionTrack.PrizesOfQuest(kind, quest, true)[0];
        TaskEntry entry = new(
            Localize(row.Name, row.Target, 1),
            MissionTrack.GetProgress(kind),
            row.Target,
            state,
            isBought ? [.. free, passPrize] : [.. free],
            press
        )
        {
            PassPrize = isBought ? null : passPrize,
        };
        return QuestDestinations.LockIfNeeded(entry, PlacesByKind[kind]);
    }

    /// <summary>Opens the place for a quest. The boss screen then selects a boss that still counts this week.</summary>
    void GoToQuest(int kind, Action go)
    {
        if (kind == (int)BattlePassQuestKind.BossQuest)
            PlayerState.QuestBoss = MissionTrack.FindUncountedBoss();
        HideAndOpen(go);
    }

    void HideAndOpen(Action go)
    {
        int kind = selectedKind;
        HideUntilReturn(
            go,
            () =>
            {
                Instance.Show();
                Instance.selectedKind = kind;
                Instance.Refresh();
            }
        );
    }

    void Claim(int kind, int quest) => ShowRewards(MissionTrack.Claim(kind, quest));

    void ShowGift(int index, bool isBought)
    {
        (int gift, _, bool isPaid, _) = MissionTrack.GiftsForCompletion[index];
        int needs = MissionTrack.QuestsForGift(index);
        TaskState state =
            MissionTrack.IsGiftClaimed(gift) ? TaskState.Claimed
            : MissionTrack.CanClaimGift(index) ? TaskState.Claimable
            : isPaid && !isBought ? TaskState.Locked
            : TaskState.Open;
        GiftCells[index]
            .Show(MissionTrack.PrizeOfGift(index), state, () => ClaimOrExplainGift(index, state, needs), $"{needs}");
    }

    void ClaimOrExplainGift(int index, TaskState state, int needs)
    {
        if (state == TaskState.Claimable)
            ShowRewards(MissionTrack.ClaimGift(index));
        else if (state == TaskState.Locked)
            ClickBuyPass();
        else
            ToastManager.Instance.Show(Localize("mission_gift_at", needs));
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
