/*
 * Lets the player take turns on the matrix and plays the animation for them. A click on a turn
 * button uses up a free turn or pays crystals, then TakeTurns has MatrixBoard draw the prizes and
 * saves. Only after that does RunLight move the light over the slots, so skipping the animation
 * changes nothing about the result. The light state links the parts: while it is not Still, the
 * turn buttons are locked, the board is not renewed from Update, and a click on a slot skips
 * ahead.
 */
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
    /// <summary>
    /// Each prize of several takes 3 × 0.07 + 0.32 = 0.53 seconds, so five prizes take about 2.7
    /// seconds.
    /// </summary>
    const int MultiTurnHops = 3;
    const float MultiTurnHopSeconds = 0.07f;
    const float MultiTurnResultSeconds = 0.32f;

    /// <summary>Distance of a button from the middle if there is another one beside it.</summary>
    const float PairedButtonOffset = 156;

    /// <param name="Name">Its name in the statistics and in the key of its saved counter.</param>
    /// <param name="LogNumber">Its number in the profile log.</param>
    sealed record TurnKind(string Name, int LogNumber);

    static readonly TurnKind FreeTurn = new("Free", LogNumber: 0);
    static readonly TurnKind PaidTurn = new("Paid", LogNumber: 1);
    static readonly TurnKind SeveralPaidTurns = new("PaidMulti", LogNumber: 1);

    /// <summary>
    /// RunLight goes from Still to Moving and back to Still at the end. ClickSlot can set Skipped
    /// in between, which still counts as running.
    /// </summary>
    enum LightState
    {
        Still,
        Moving,

        /// <summary>The player has clicked to see the prizes at once.</summary>
        Skipped,
    }

    /// <summary>
    /// The index is the slot number of MatrixBoard. The light picks numbers below
    /// MatrixBoard.SlotCount, so there must be at least that many views.
    /// </summary>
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
    LightState light;

    bool IsLightRunning => light != LightState.Still;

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
            // The handler needs its own copy. The loop variable is shared by all handlers, and
            // each would see its final value, SlotViews.Length.
            int number = slot;
            SlotViews[slot].Button.Clicked.SetOnlyListener(() => ClickSlot(number));
        }
    }

    /// <summary>Explains the item in the slot. While the light is moving, skips the animation instead.</summary>
    void ClickSlot(int slot)
    {
        // Only sets the state; the coroutine notices it after its current wait and goes on to the
        // prize list.
        if (IsLightRunning)
            light = LightState.Skipped;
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
        // The renewal waits for a running light, so the time can run out. The format drops the
        // minus sign, and five seconds too late would look like 00:05 left.
        if (timeLeft < TimeSpan.Zero)
            timeLeft = TimeSpan.Zero;
        RenewalTimeText.Value = Localize("matrix_renews", timeLeft.ToString(@"mm\:ss", CultureInfo.InvariantCulture));
        // A renewal during the animation could replace the items under the light before their
        // prizes are shown.
        if (!IsLightRunning && MatrixBoard.RenewIfDue())
            Refresh();
    }

    void Refresh()
    {
        for (int slot = 0; slot < SlotViews.Length; slot++)
            SlotViews[slot].Show(MatrixBoard.GetRank(slot), MatrixBoard.FindItem(slot));
        RefreshTurnButtons();
    }

    /// <summary>
    /// Paid turns are offered only when no free ones are left. With two or more, both paid buttons
    /// stand side by side; with one or none, the single-turn button is alone in the middle. It
    /// stays visible at 0, where a click explains that no turns are left.
    /// </summary>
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
        // Depends on the light state, so RunLight calls this after setting Moving to lock the
        // buttons, and again through Refresh to unlock them.
        FreeTurnButton.Interactable = OneTurnButton.Interactable = AllTurnsButton.Interactable = !IsLightRunning;
    }

    void ClickFreeTurn()
    {
        SoundManager.PlayClick();
        if (IsLightRunning || MatrixBoard.FreeTurns < 1)
            return;
        // Counted down before TakeTurns, which saves the game. No payment supplies a token here,
        // so a new one is created.
        MatrixBoard.FreeTurns--;
        TakeTurns(1, FreeTurn, BindingTokens.Create());
        ProgressSync.RequestSave(isUrgent: true, SaveUploadReason.MatrixFree);
    }

    void ClickBuyTurns(int turns)
    {
        SoundManager.PlayClick();
        if (IsLightRunning)
            return;
        // Checked before the price is worked out, because the button for all turns passes the
        // number that is left, which may be 0.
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
        TakeTurns(turns, turns == 1 ? PaidTurn : SeveralPaidTurns, token);
    }

    void TakeTurns(int turns, TurnKind kind, string token)
    {
        // Counts clicks and not turns: five turns bought at once add 1 to the PaidMulti counter.
        string counterKey = SaveKeys.MatrixTurnCount + kind.Name;
        PlayerValues.SetProtected(counterKey, PlayerValues.GetProtected(counterKey) + 1);
        AnalyticsManager.Instance.ReportMatrixTurn(kind.Name);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogMatrixTurns(kind.LogNumber, turns, token);
        List<MatrixPrize> prizes = MatrixBoard.TakeTurns(turns, token);
        SaveData.Save();
        StartRoutine(RunLight(prizes));
    }

    /// <summary>Moves the light to each prize in turn, and then shows all prizes in a list.</summary>
    IEnumerator RunLight(List<MatrixPrize> prizes)
    {
        light = LightState.Moving;
        RunningChanged?.Invoke(true);
        RefreshTurnButtons();
        bool isSingle = prizes.Count == 1;
        foreach (MatrixPrize prize in prizes)
        {
            yield return MoveLightTo(prize.Slot, isSingle);
            // A skip during the wait after a prize also ends here, because MoveLightTo then
            // returns without a hop.
            if (light == LightState.Skipped)
                break;
            SlotViews[prize.Slot].Bounce();
            yield return Wait.RealSeconds(isSingle ? SingleTurnResultSeconds : MultiTurnResultSeconds);
        }
        // Must come before Refresh, or the turn buttons would stay locked. Refresh also brings the
        // piece counts in the slots up to date, which were left alone during the animation.
        light = LightState.Still;
        RunningChanged?.Invoke(false);
        Refresh();
        ShowPrizes(prizes);
    }

    /// <summary>Lets the light hop to random slots, and in the end to this one, unless the player skips it.</summary>
    IEnumerator MoveLightTo(int slot, bool isSingleTurn)
    {
        int hops = isSingleTurn ? SingleTurnHops : MultiTurnHops;
        for (int hop = 0; hop < hops && light != LightState.Skipped; hop++)
        {
            bool isLastHop = hop == hops - 1;
            HighlightSlot(isLastHop ? slot : PickOtherSlot());
            // Runs from 0 to 1, so there must be at least two hops. Its square makes the light
            // slow down mostly near the end: of nine hops, the first lasts 0.07 seconds, the fifth
            // 0.1125 and the last 0.24.
            float progress = (float)hop / (hops - 1);
            float slowingHop = FirstHopSeconds + (LastHopSeconds - FirstHopSeconds) * progress * progress;
            yield return Wait.RealSeconds(isSingleTurn ? slowingHop : MultiTurnHopSeconds);
        }
    }

    /// <summary>
    /// Adding 1 to SlotCount - 1 and wrapping around reaches every slot but the current one. With
    /// 10 slots, 7 plus 5 would give 2.
    /// </summary>
    int PickOtherSlot() => (highlightedSlot + GameRandom.Range(1, MatrixBoard.SlotCount)) % MatrixBoard.SlotCount;

    void HighlightSlot(int slot)
    {
        // The old mark goes off first, so that a slot hit twice in a row ends up lit.
        SlotViews[highlightedSlot].SelectionMark.SetActive(false);
        highlightedSlot = slot;
        SlotViews[slot].Highlight();
        SoundManager.Instance.PlayInterfaceSound(Sounds.DroneFlight);
    }

    static void ShowPrizes(List<MatrixPrize> prizes)
    {
        RewardList rewards = new();
        // Equal prizes become one entry with a count. Items are records and compare by value, so
        // pieces of one item are grouped even if they hold separate objects.
        foreach (var group in prizes.GroupBy(static prize => (prize.Reward, prize.PieceOf)))
        {
            if (group.Key.PieceOf is { } item)
                rewards.AddGrantedPieces(item, group.Count());
            else
                rewards.AddGranted(group.Key.Reward, group.Count());
        }
        // Boosters are grouped across all prizes, so the same booster from different items is
        // listed once.
        IEnumerable<RewardType> allGifts = prizes
            .Select(static prize => prize.BonusBooster)
            .Where(static gift => gift != RewardType.None);
        foreach (IGrouping<RewardType, RewardType> gifts in allGifts.GroupBy(static gift => gift))
            rewards.AddGrantedGift(gifts.Key, gifts.Count());
        RewardPopup.Instance.Show(rewards);
    }
}
