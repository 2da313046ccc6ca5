/*
 * Runs the matrix page, where the player spends free or paid turns and watches a light move over
 * the board. A click uses up the turns, then Run has MatrixBoard draw and grant all prizes and
 * saves them before the Show coroutine starts. The animation therefore only replays a result that
 * is already settled, and cutting it short changes no prize. While isRunning is set, clicks start
 * no new turns and Update leaves the board alone. When the light stops, the slots are redrawn and
 * the prizes are listed. UIItemMatrix draws a single slot.
 */
using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The matrix page. A light hops over the board and stops at the slot that has already been drawn.</summary>
public sealed class MatrixController : Component
{
    /// <summary>
    /// A single turn: the number of hops, the seconds of the first and the last one, and the pause on the result.
    /// </summary>
    const int Hops = 9;
    const float FirstHop = 0.07f;
    const float LastHop = 0.24f;
    const float ShownSingle = 0.45f;

    /// <summary>Each of several turns at once: the number of hops, the seconds of each, and the pause.</summary>
    const int HopsInRun = 3;
    const float HopInRun = 0.07f;
    const float ShownInRun = 0.32f;

    /// <summary>
    /// Moves the single-turn button left of the centre to make room for the button that buys all
    /// remaining turns.
    /// </summary>
    const float PairedButtonOffset = 156;

    /// <summary>
    /// The index is the slot number on the board, so the order must match and there must be an
    /// entry for each slot that can be drawn.
    /// </summary>
    public UIItemMatrix[] listItem = [];
    public Button btnFree = null!;
    public Button btnTurn1 = null!;
    public Button btnTurn10 = null!;
    public Button btnAll = null!;
    public Text txtTurnFree = null!;
    public Text txtTurns = null!;
    public Text txtCost1 = null!;
    public Text txtCost10 = null!;
    public Text txtCost10_Old = null!;
    public Text txtTimeMatrix = null!;

    /// <summary>
    /// Receives true when the light starts and false when it stops. The player cannot leave the page in between.
    /// </summary>
    public Action<bool>? RunningChanged;

    /// <summary>
    /// The slot lit last. It is kept between runs, so the next run starts hopping from there.
    /// </summary>
    int slotCurrent;
    bool isRunning;
    /// <summary>
    /// Set by a click on a slot during the animation and cleared when the next one starts. It ends
    /// the whole run, not only the current prize.
    /// </summary>
    bool skips;

    protected override void Start()
    {
        btnFree.OnClick.Set(ClickFree);
        btnTurn1.OnClick.Set(() => ClickPaid(1));
        // Reads the remaining turns at the time of the click, since the number changes after the
        // page has started.
        btnTurn10.OnClick.Set(() => ClickPaid(MatrixBoard.PaidTurns));
        btnAll.OnClick.Set(static () =>
        {
            SoundManager.PlayClick();
            UIListMatrix.Instance.Show();
        });
        for (int slot = 0; slot < listItem.Length; slot++)
        {
            // Each handler needs its own copy. The loop variable is shared, so capturing it would
            // pass listItem.Length to ClickSlot for every slot.
            int number = slot;
            listItem[slot].button.OnClick.Set(() => ClickSlot(number));
        }
    }

    /// <summary>Explains the item in the slot. While the light is moving, skips the animation instead.</summary>
    void ClickSlot(int slot)
    {
        if (isRunning)
            skips = true;
        else if (MatrixBoard.ItemOf(slot) is { } item)
            UIItemInfo.Show(item);
        else
            UIItemInfo.Show(TypeRewardAll.RANDOM_EVOLVE_STONE);
    }

    protected override void OnEnable()
    {
        MatrixBoard.RenewIfDue();
        Refresh();
    }

    protected override void Update()
    {
        // The custom format drops the minus sign, so an overdue time is raised to zero rather than
        // shown as a positive one.
        TimeSpan left = MatrixBoard.Left;
        txtTimeMatrix.Value = Localize(
            "matrix_renews",
            (left > TimeSpan.Zero ? left : TimeSpan.Zero).ToString(@"mm\:ss", CultureInfo.InvariantCulture)
        );
        // A renewal that falls due during the animation waits until the light stops, so that the
        // slots still match the prizes drawn from them.
        if (!isRunning && MatrixBoard.RenewIfDue())
            Refresh();
    }

    void Refresh()
    {
        for (int slot = 0; slot < listItem.Length; slot++)
            listItem[slot].Show(MatrixBoard.RankOf(slot), MatrixBoard.ItemOf(slot));
        ShowTurns();
    }

    void ShowTurns()
    {
        int free = MatrixBoard.FreeTurns;
        int paid = MatrixBoard.PaidTurns;
        btnFree.GameObject.SetActive(free > 0);
        btnTurn1.GameObject.SetActive(free == 0);
        // With one paid turn left, this button would sell the same as the single one, so it is
        // hidden and the other moves to the centre.
        btnTurn10.GameObject.SetActive(free == 0 && paid > 1);
        UIRect turnButton = btnTurn1.GameObject.Get<UIRect>()!;
        turnButton.AnchoredPosition = turnButton.AnchoredPosition with { X = paid > 1 ? -PairedButtonOffset : 0 };
        txtTurnFree.Value = Localize("matrix_free", free);
        txtTurns.Value = Localize("matrix_left", paid, MatrixBoard.TurnsPerDay);
        PlainPrice.Show(txtCost1, TypeRewardAll.CRYSTAL, MatrixBoard.TurnPrice, isOpen: paid > 0);
        PlainPrice.Show(txtCost10, TypeRewardAll.CRYSTAL, MatrixBoard.PriceOf(paid));
        // The price without the discount: ten turns would cost 10 * 20 = 200 crystals one by one,
        // against 180 together.
        txtCost10_Old.Value = Localize("matrix_instead", paid, paid * MatrixBoard.TurnPrice);
        btnFree.Interactable = btnTurn1.Interactable = btnTurn10.Interactable = !isRunning;
    }

    void ClickFree()
    {
        SoundManager.PlayClick();
        if (isRunning || MatrixBoard.FreeTurns < 1)
            return;
        // The turn is used up before Run, so that the save in Run covers both the turn and its
        // prize.
        MatrixBoard.FreeTurns--;
        Run(1, 0, "Free", MGUtils.NewId_FromRandomLong());
        SyncGameManager.SaveBatchData(true, true, SendSaveReason.MatrixFree);
    }

    void ClickPaid(int turns)
    {
        SoundManager.PlayClick();
        if (isRunning)
            return;
        // Must come before the payment, because the single-turn button stays visible with no paid
        // turns left.
        if (MatrixBoard.PaidTurns < 1)
        {
            ToastManager.instance.Show(Localize("msg_out_of_turn"));
            return;
        }
        Price price = new(Crystals: MatrixBoard.PriceOf(turns));
        PaymentPurpose purpose = turns == 1 ? PaymentPurpose.Matrix : PaymentPurpose.MatrixRun;
        // Without a token nothing was bought, so no turns are taken. Otherwise the token links the
        // payment to the prizes.
        if (Purchase.TryPay(price, purpose) is not { } token)
            return;
        MatrixBoard.PaidTurns -= turns;
        Run(turns, 1, turns == 1 ? "Paid" : "PaidMulti", token);
    }

    void Run(int turns, int kind, string name, string token)
    {
        ItemManager.CountOpenMatrix(name);
        AnalyticsManager.Instance.OpenMatrix(name);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnRunMatrix(kind, turns, token);
        List<MatrixPrize> prizes = MatrixBoard.TakeTurns(turns, token);
        MGEncryptedData.Save(false);
        StartRoutine(Show(prizes));
    }

    IEnumerator Show(List<MatrixPrize> prizes)
    {
        isRunning = true;
        skips = false;
        RunningChanged?.Invoke(true);
        ShowTurns();
        bool isSingle = prizes.Count == 1;
        int hops = isSingle ? Hops : HopsInRun;
        foreach (MatrixPrize prize in prizes)
        {
            for (int hop = 0; hop < hops && !skips; hop++)
            {
                int slot = prize.Slot;
                // All hops but the last go to a random other slot: a step of 1 to 8 from slot 7,
                // such as 4, gives 11 % 9 = 2. The last hop lands on the prize.
                if (hop < hops - 1)
                    slot = (slotCurrent + Rng.Range(1, MatrixBoard.Slots)) % MatrixBoard.Slots;
                HighlightSlot(slot);
                float progress = (float)hop / (hops - 1);
                // Squaring the progress keeps the early hops quick and slows the last ones. Of
                // nine hops, the first takes 0.07 s, the fifth 0.07 + 0.17 * 0.25 = 0.1125 s and
                // the last 0.24 s.
                float slowingHop = FirstHop + (LastHop - FirstHop) * progress * progress;
                yield return Wait.RealSeconds(isSingle ? slowingHop : HopInRun);
            }
            if (skips)
                break;
            listItem[prize.Slot].Bounce();
            yield return Wait.RealSeconds(isSingle ? ShownSingle : ShownInRun);
        }
        // Cleared before Refresh, which would otherwise leave the turn buttons disabled.
        isRunning = false;
        RunningChanged?.Invoke(false);
        Refresh();
        ShowPrizes(prizes);
    }

    void HighlightSlot(int slot)
    {
        listItem[slotCurrent].select.SetActive(false);
        slotCurrent = slot;
        listItem[slot].Highlight();
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_MINI_FLY);
    }

    static void ShowPrizes(List<MatrixPrize> prizes)
    {
        RewardList rewards = new();
        // Equal prizes share one entry, so three pieces of the same item appear once with a count
        // of 3.
        foreach (var group in prizes.GroupBy(static prize => (prize.Reward, prize.PieceOf)))
        {
            if (group.Key.PieceOf is { } item)
                rewards.ShowPieces(item, group.Count());
            else
                rewards.Show(group.Key.Reward, group.Count());
        }
        // Boosters are grouped on their own, as the same one can come with different items.
        foreach (
            var gifts in prizes
                .Where(static prize => prize.Gift != TypeRewardAll.NONE)
                .GroupBy(static prize => prize.Gift)
        )
            rewards.ShowGift(gifts.Key, gifts.Count());
        UIRewardAll.instance.Show(rewards);
    }
}

/// <summary>One slot of the board.</summary>
public sealed class UIItemMatrix : Component
{
    public Button button = null!;
    public Image frame = null!;
    public Image icon = null!;
    public Text count = null!;
    public GameObject select = null!;
    public GameObject owned = null!;
    public GameObject piece = null!;

    static readonly Dictionary<MatrixRank, string> Frames = new()
    {
        [MatrixRank.RANK_C] = "common",
        [MatrixRank.RANK_B] = "rare",
        [MatrixRank.RANK_A] = "epic",
        [MatrixRank.RANK_S] = "legend",
        [MatrixRank.EXPERT_ITEM] = "mythic",
    };

    /// <summary>Shows the item, or a random stone if it is null.</summary>
    public void Show(MatrixRank rank, MatrixItem? item)
    {
        bool isInPieces = item is { IsInPieces: true };
        // Only items in pieces can be done. Those granted whole keep showing "x1".
        bool isDone = isInPieces && item!.IsOwned;
        // A random stone takes the common frame, whatever the rank of its slot.
        frame.Sprite = Sprite.Load("ui/frame-" + Frames[item == null ? MatrixRank.RANK_C : rank]);
        icon.Sprite = item == null ? Sprite.Load("icons/random-stone") : Rewards.Icon(item.Reward);
        if (isDone)
            count.Value = "";
        else
            count.Value = isInPieces ? $"{item!.Collected}/{item.Needed}" : "x1";
        piece.SetActive(isInPieces && !isDone);
        owned.SetActive(isDone);
        icon.Color = Color.White.WithAlpha(isDone ? 0.45f : 1);
    }

    public void Highlight()
    {
        select.SetActive(true);
        // Restores the size first, since the light can return before the previous punch of 0.22 s
        // has ended.
        Transform.LocalScale = Vector2.One;
        Transform.PunchScale(new Vector2(0.14f), 0.22f, 1).Unscaled();
    }

    public void Bounce() => Transform.PunchScale(new Vector2(0.25f), 0.4f, 2).Unscaled();
}
