using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The page with the matrix (<see cref="MatrixBoard"/>). A light hops over the slots and stops at the one that has
/// already been drawn.
/// </summary>
public sealed class MatrixPage : Component
{
    // The light of a single turn slows down. That of several turns at once is shorter and even.
    const int SingleTurnHops = 9;
    const float FirstHopSeconds = 0.07f;
    const float LastHopSeconds = 0.24f;
    const float SingleTurnResultSeconds = 0.45f;
    const int MultiTurnHops = 3;
    const float MultiTurnHopSeconds = 0.07f;
    const float MultiTurnResultSeconds = 0.32f;

    /// <summary>Distance of a button from the middle if there is another one beside it.</summary>
    const float PairedButtonOffset = 156;

    // The kinds of turns in the profile log.
    const int FreeTurnKind = 0;
    const int PaidTurnKind = 1;

    public MatrixSlotView[] SlotViews = [];
    public Button FreeTurnButton = null!;
    public Button OneTurnButton = null!;
    public Button AllTurnsButton = null!;
    public Button ItemListButton = null!;
    public Text FreeTurnsText = null!;
    public Text PaidTurnsText = null!;
    public Text OneTurnPriceText = null!;
    public Text AllTurnsPriceText = null!;
    public Text AllTurnsUsualPriceText = null!;
    public Text RenewalTimeText = null!;

    /// <summary>
    /// Receives true when the light starts and false when it stops. The player cannot leave the page in between.
    /// </summary>
    public Action<bool>? RunningChanged;

    int highlightedSlot;
    bool isRunning;
    bool isSkipping;

    protected override void Start()
    {
        FreeTurnButton.Clicked.SetOnlyListener(ClickFreeTurn);
        OneTurnButton.Clicked.SetOnlyListener(() => ClickBuyTurns(1));
        AllTurnsButton.Clicked.SetOnlyListener(() => ClickBuyTurns(MatrixBoard.PaidTurns));
        ItemListButton.Clicked.SetOnlyListener(static () =>
        {
            SoundManager.PlayClick();
            MatrixItemsPopup.Instance.Show();
        });
        for (int slot = 0; slot < SlotViews.Length; slot++)
        {
            int number = slot;
            SlotViews[slot].Button.Clicked.SetOnlyListener(() => ClickSlot(number));
        }
    }

    /// <summary>Explains the item in the slot. While the light is moving, skips the animation instead.</summary>
    void ClickSlot(int slot)
    {
        if (isRunning)
            isSkipping = true;
        else if (MatrixBoard.FindItem(slot) is { } item)
            ItemInfoPopup.Show(item);
        else
            ItemInfoPopup.Show(RewardType.RandomEvolveStone);
    }

    protected override void OnEnable()
    {
        MatrixBoard.RenewIfDue();
        Refresh();
    }

    protected override void Update()
    {
        TimeSpan timeLeft = MatrixBoard.TimeUntilRenewal;
        if (timeLeft < TimeSpan.Zero)
            timeLeft = TimeSpan.Zero;
        RenewalTimeText.Value = Localize("matrix_renews", timeLeft.ToString(@"mm\:ss", CultureInfo.InvariantCulture));
        if (!isRunning && MatrixBoard.RenewIfDue())
            Refresh();
    }

    void Refresh()
    {
        for (int slot = 0; slot < SlotViews.Length; slot++)
            SlotViews[slot].Show(MatrixBoard.GetRank(slot), MatrixBoard.FindItem(slot));
        RefreshTurnButtons();
    }

    void RefreshTurnButtons()
    {
        int free = MatrixBoard.FreeTurns;
        int paid = MatrixBoard.PaidTurns;
        FreeTurnButton.GameObject.SetActive(free > 0);
        OneTurnButton.GameObject.SetActive(free == 0);
        AllTurnsButton.GameObject.SetActive(free == 0 && paid > 1);
        UIRect turnButton = OneTurnButton.GameObject.Get<UIRect>()!;
        turnButton.AnchoredPosition = turnButton.AnchoredPosition with { X = paid > 1 ? -PairedButtonOffset : 0 };
        FreeTurnsText.Value = Localize("matrix_free", free);
        PaidTurnsText.Value = Localize("matrix_left", paid, MatrixBoard.PaidTurnsPerDay);
        PlainPrice.Show(OneTurnPriceText, RewardType.Crystal, MatrixBoard.TurnCrystals, isOpen: paid > 0);
        PlainPrice.Show(AllTurnsPriceText, RewardType.Crystal, MatrixBoard.GetPrice(paid));
        AllTurnsUsualPriceText.Value = Localize("matrix_instead", paid, paid * MatrixBoard.TurnCrystals);
        FreeTurnButton.Interactable = OneTurnButton.Interactable = AllTurnsButton.Interactable = !isRunning;
    }

    void ClickFreeTurn()
    {
        SoundManager.PlayClick();
        if (isRunning || MatrixBoard.FreeTurns < 1)
            return;
        MatrixBoard.FreeTurns--;
        TakeTurns(1, isFree: true, BindingTokens.Create());
        ProgressSync.RequestSave(canWait: true, isForced: true, SaveUploadReason.MatrixFree);
    }

    void ClickBuyTurns(int turns)
    {
        SoundManager.PlayClick();
        if (isRunning)
            return;
        if (MatrixBoard.PaidTurns < 1)
        {
            ToastManager.Instance.Show(Localize("msg_out_of_turn"));
            return;
        }
        Price price = new(Crystals: MatrixBoard.GetPrice(turns));
        PaymentPurpose purpose = turns == 1 ? PaymentPurpose.MatrixTurn : PaymentPurpose.MatrixTurns;
        if (Purchase.TryPay(price, purpose) is not { } token)
            return;
        MatrixBoard.PaidTurns -= turns;
        TakeTurns(turns, isFree: false, token);
    }

    void TakeTurns(int turns, bool isFree, string token)
    {
        string turnKind = "Free";
        if (!isFree)
            turnKind = turns == 1 ? "Paid" : "PaidMulti";
        MatrixStock.CountTurn(turnKind);
        AnalyticsManager.Instance.ReportMatrixTurn(turnKind);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogMatrixTurns(isFree ? FreeTurnKind : PaidTurnKind, turns, token);
        List<MatrixPrize> prizes = MatrixBoard.TakeTurns(turns, token);
        SaveData.Save();
        StartRoutine(RunLight(prizes));
    }

    /// <summary>Moves the light to each prize in turn, and then shows all prizes in a list.</summary>
    IEnumerator RunLight(List<MatrixPrize> prizes)
    {
        isRunning = true;
        isSkipping = false;
        RunningChanged?.Invoke(true);
        RefreshTurnButtons();
        bool isSingle = prizes.Count == 1;
        foreach (MatrixPrize prize in prizes)
        {
            yield return MoveLightTo(prize.Slot, isSingle);
            if (isSkipping)
                break;
            SlotViews[prize.Slot].Bounce();
            yield return Wait.RealSeconds(isSingle ? SingleTurnResultSeconds : MultiTurnResultSeconds);
        }
        isRunning = false;
        RunningChanged?.Invoke(false);
        Refresh();
        ShowPrizes(prizes);
    }

    /// <summary>Lets the light hop to random slots, and in the end to this one, unless the player skips it.</summary>
    IEnumerator MoveLightTo(int slot, bool isSingleTurn)
    {
        int hops = isSingleTurn ? SingleTurnHops : MultiTurnHops;
        for (int hop = 0; hop < hops && !isSkipping; hop++)
        {
            bool isLastHop = hop == hops - 1;
            HighlightSlot(isLastHop ? slot : PickOtherSlot());
            float progress = (float)hop / (hops - 1);
            float slowingHop = FirstHopSeconds + (LastHopSeconds - FirstHopSeconds) * progress * progress;
            yield return Wait.RealSeconds(isSingleTurn ? slowingHop : MultiTurnHopSeconds);
        }
    }

    int PickOtherSlot() => (highlightedSlot + GameRandom.Range(1, MatrixBoard.SlotCount)) % MatrixBoard.SlotCount;

    void HighlightSlot(int slot)
    {
        SlotViews[highlightedSlot].SelectionMark.SetActive(false);
        highlightedSlot = slot;
        SlotViews[slot].Highlight();
        SoundManager.SharedInstance.PlayInterfaceSound(Sounds.DroneFlight);
    }

    static void ShowPrizes(List<MatrixPrize> prizes)
    {
        RewardList rewards = new();
        foreach (var group in prizes.GroupBy(static prize => (prize.Reward, prize.PieceOf)))
        {
            if (group.Key.PieceOf is { } item)
                rewards.AddGrantedPieces(item, group.Count());
            else
                rewards.AddGranted(group.Key.Reward, group.Count());
        }
        IEnumerable<RewardType> allGifts = prizes
            .Select(static prize => prize.BonusBooster)
            .Where(static gift => gift != RewardType.None);
        foreach (IGrouping<RewardType, RewardType> gifts in allGifts.GroupBy(static gift => gift))
            rewards.AddGrantedGift(gifts.Key, gifts.Count());
        RewardPopup.Instance.Show(rewards);
    }
}

/// <summary>One slot of the board.</summary>
public sealed class MatrixSlotView : Component
{
    public Button Button = null!;
    public Image Frame = null!;
    public Image Icon = null!;
    public Text CountText = null!;
    public GameObject SelectionMark = null!;
    public GameObject OwnedMark = null!;
    public GameObject PieceMark = null!;

    static readonly Dictionary<MatrixRank, string> FrameSprites = new()
    {
        [MatrixRank.C] = "common",
        [MatrixRank.B] = "rare",
        [MatrixRank.A] = "epic",
        [MatrixRank.S] = "legend",
        [MatrixRank.ExpertItem] = "mythic",
    };

    /// <summary>Shows the item, or a random stone if it is null.</summary>
    public void Show(MatrixRank rank, MatrixItem? item)
    {
        bool isInPieces = item is { IsInPieces: true };
        bool isDone = isInPieces && item!.IsOwned;
        Frame.Sprite = Sprite.Load("ui/frame-" + FrameSprites[item == null ? MatrixRank.C : rank]);
        Icon.Sprite = item == null ? Sprite.Load("icons/random-stone") : Rewards.FindIcon(item.Reward);
        if (isDone)
            CountText.Value = "";
        else
            CountText.Value = isInPieces ? $"{item!.CollectedPieces}/{item.NeededPieces}" : "x1";
        PieceMark.SetActive(isInPieces && !isDone);
        OwnedMark.SetActive(isDone);
        Icon.Color = Color.White.WithAlpha(isDone ? 0.45f : 1);
    }

    public void Highlight()
    {
        SelectionMark.SetActive(true);
        Transform.LocalScale = Vector2.One;
        Transform.BounceScale(new Vector2(0.14f), 0.22f, 1).RunWhilePaused();
    }

    public void Bounce() => Transform.BounceScale(new Vector2(0.25f), 0.4f, 2).RunWhilePaused();
}
