/*
 * Draws the quests of one selected kind, the gifts for completed quests and the time left, all
 * from OnlineQuestManager. Show reads the time first, chooses a tab and calls Refresh, and Update
 * keeps reading the time so that a new week is drawn when it begins. Presses on quests and gifts
 * lead to a claim, a purchase, a message or another place. HideAndOpen brings the player back to
 * the same tab.
 */
namespace Vantorix.Game;

/// <summary>Shows the mission track of the week.</summary>
public sealed class UIOnlineQuest : SingletonPopup<UIOnlineQuest>
{
    const string Product = "weeklymission";

    /// <summary>Where each kind of quest is played.</summary>
    static readonly GoSceneQuest[] Places =
    [
        GoSceneQuest.Campain,
        GoSceneQuest.Endless,
        GoSceneQuest.Boss,
        GoSceneQuest.PVP,
    ];

    public HangarTab[] tabs = [];
    public TaskList list = null!;
    public StageCell[] gifts = [];
    public Text txtTime = null!;
    public Text txtTotal = null!;
    public Text txtCost = null!;
    public GameObject btnBuyInapp = null!;
    public GameObject usingX = null!;

    int typeQuestSelect;
    /// <summary>
    /// Starting at the maximum keeps the first reading from looking like a new week, since no time
    /// left can be greater.
    /// </summary>
    TimeSpan left = TimeSpan.MaxValue;

    public void Show()
    {
        // Reading the time may begin a new week, so it comes before the tab is chosen from the
        // week's quests.
        ShowTime();
        for (int i = 0; i < tabs.Length; i++)
        {
            int kind = i;
            tabs[i].button.OnClick.Set(() => ClickTabQuest(kind));
        }
        PlainPrice.Show(txtCost, InAppManager.GetProduct(Product));
        // Opens the last kind for which GetNotiQuestDone is true: if 0 and 2 match, tab 2 opens.
        // FindLastIndex gives -1 when none matches, and Max turns that into the first tab.
        typeQuestSelect = Math.Max(
            0,
            Enumerable.Range(0, OnlineQuestManager.Kinds).ToList().FindLastIndex(OnlineQuestManager.GetNotiQuestDone)
        );
        Refresh();
        ShowOnTop();
    }

    protected override void Update() => ShowTime();

    /// <summary>Shows the time left. Reading it starts a new week if necessary.</summary>
    void ShowTime()
    {
        // The total must be read before TimeLeft, which can reset it. Within a week the time left
        // shrinks, so a jump from one minute to several days also reveals a new week, even if it
        // was begun elsewhere and the total stays equal here.
        int total = OnlineQuestManager.TotalComplete;
        TimeSpan previousLeft = left;
        left = OnlineQuestManager.TimeLeft;
        string text = Localize("txt_end_in", EventTime.Text(left));
        if (txtTime.Value != text)
            txtTime.Value = text;
        // The home screen reads the time, too, and may have started the new week first.
        if (left > previousLeft || total != OnlineQuestManager.TotalComplete)
            Refresh();
    }

    void ClickTabQuest(int kind)
    {
        SoundManager.PlayClick();
        typeQuestSelect = kind;
        Refresh();
    }

    void Refresh()
    {
        bool isBought = OnlineQuestManager.GetBattlePassBought() == 1;
        btnBuyInapp.SetActive(!isBought);
        usingX.SetActive(isBought);
        txtTotal.Value = Localize(
            "mission_total",
            OnlineQuestManager.TotalComplete,
            OnlineQuestManager.Kinds * OnlineQuestManager.QuestsEach
        );
        for (int i = 0; i < tabs.Length; i++)
        {
            // Any runs at once inside the loop, so the lambda can use i without a copy.
            bool hasClaim = Enumerable
                .Range(0, OnlineQuestManager.QuestsEach)
                .Any(quest => OnlineQuestManager.CanClaim(i, quest));
            tabs[i].Show(i == typeQuestSelect);
            tabs[i].notice.SetActive(hasClaim);
        }
        list.Fill(
            Enumerable.Range(0, OnlineQuestManager.QuestsEach).Select(quest => Entry(typeQuestSelect, quest)),
            isSorted: false
        );
        for (int i = 0; i < gifts.Length; i++)
            ShowGift(i, isBought);
    }

    TaskEntry Entry(int kind, int quest)
    {
        BattlePass row = OnlineQuestManager.QuestOf(kind, quest);
        int current = OnlineQuestManager.GetCurrentQuest(kind);
        bool canClaim = OnlineQuestManager.CanClaim(kind, quest);
        bool isBought = OnlineQuestManager.GetBattlePassBought() == 1;
        // A claimable quest is Reached whatever its position. Otherwise the position decides: with
        // current at 3, quests 0 to 2 are Done, 3 is Open and 4 is Locked.
        TaskState state =
            canClaim ? TaskState.Reached
            : quest < current ? TaskState.Done
            : quest == current ? TaskState.Open
            : TaskState.Locked;
        // The free prizes disappear from quests already passed, while the prize of the pass stays
        // visible. With the pass it joins the normal prizes, and without it, it is shown apart as
        // PassPrize.
        IEnumerable<Prize> free = quest < current ? [] : OnlineQuestManager.PrizesOf(kind, quest, false);
        // Besides claiming, just the current quest leads anywhere. Places is indexed by kind, so
        // its order must match the kinds of OnlineQuestManager.
        Action? press =
            canClaim ? () => Claim(kind, quest)
            : quest == current && QuestDestinations.To(Places[kind]) is { } go ? () => Go(kind, go)
            : null;
        Prize passPrize = OnlineQuestManager.PrizesOf(kind, quest, true)[0];
        TaskEntry entry = new(
            Localize(row.name, row.require, 1),
            OnlineQuestManager.GetProgress(kind),
            row.require,
            state,
            isBought ? [.. free, passPrize] : [.. free],
            press
        )
        {
            PassPrize = isBought ? null : passPrize,
        };
        return QuestDestinations.Lock(entry, Places[kind]);
    }

    /// <summary>Opens the place for a quest. The boss screen then selects a boss that still counts this week.</summary>
    void Go(int kind, Action go)
    {
        // The boss has to be set before the screen opens.
        if (kind == (int)TypeBattleQuest.BOSS_QUEST)
            ItemManager.levelBossQuest = OnlineQuestManager.GetBossCanPlay();
        HideAndOpen(go);
    }

    void HideAndOpen(Action go)
    {
        // Show chooses a tab by itself, so the kind is remembered here, put back after Show and
        // drawn by another Refresh.
        int kind = typeQuestSelect;
        HideUntilReturn(
            go,
            () =>
            {
                Instance.Show();
                Instance.typeQuestSelect = kind;
                Instance.Refresh();
            }
        );
    }

    void Claim(int kind, int quest) => ShowRewards(OnlineQuestManager.Claim(kind, quest));

    void ShowGift(int index, bool isBought)
    {
        (int gift, _, bool isPaid, _) = OnlineQuestManager.CompletionGifts[index];
        // Two numbers identify a gift: IsGiftClaimed takes the gift value from the table, while
        // the other calls take its index. Mixing them up would check the wrong gift.
        int needs = OnlineQuestManager.RequiredQuestsOf(index);
        TaskState state =
            OnlineQuestManager.IsGiftClaimed(gift) ? TaskState.Done
            : OnlineQuestManager.CanClaimGift(index) ? TaskState.Reached
            : isPaid && !isBought ? TaskState.Locked
            : TaskState.Open;
        gifts[index]
            .Show(OnlineQuestManager.PrizeOfGift(index), state, () => PressGift(index, state, needs), $"{needs}");
    }

    /// <summary>
    /// The state is the one drawn by the last Refresh. Reached claims, Locked offers the purchase,
    /// and both Open and Done show how many quests the gift needs.
    /// </summary>
    void PressGift(int index, TaskState state, int needs)
    {
        if (state == TaskState.Reached)
            ShowRewards(OnlineQuestManager.ClaimGift(index));
        else if (state == TaskState.Locked)
            ClickBuyInapp();
        else
            ToastManager.instance.Show(Localize("mission_gift_at", needs));
    }

    /// <summary>
    /// Refresh is handed over as a callback instead of being called here.
    /// </summary>
    void ShowRewards(RewardList? rewards) => UIRewardAll.ShowPaid(rewards, this, Refresh);

    public void ClickBuyInapp() => InAppManager.Buy(Product, _ => Refresh());

    /// <summary>Opens the matrix, where players use the tickets and pieces from the mission track.</summary>
    public void ClickGoMatrix()
    {
        SoundManager.PlayClick();
        HideAndOpen(static () => SpinController.Show(SpinController.Type.Matrix));
    }
}
