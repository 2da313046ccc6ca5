/*
 * Runs a second wheel on the same wheel face as the lucky one. OpenEventWheel sets isEvent and
 * zeroes both counters; ClickSpinEvent or ClickSpinTicket takes the payment and calls
 * SpinEventNow, which grants the prize and hands RunWheel a callback that shows it and counts the
 * turn. After the third turn, or on LeaveEventWheel, isEvent is cleared and the lucky wheel
 * returns. The quest panel works apart from this: its rows claim tickets through SpinEvent and
 * then call SetInfoEventDetail to refresh.
 */
namespace Vantorix.Game;

// The seasonal wheel event. Winning a ship item on the lucky wheel opens a second wheel for three turns, paid with
// crystals or with tickets from seven energy quests.
public sealed partial class SpinController
{
    const int EventTurns = 3;
    const int PriceStep = 10;

    public Button btnEventDetail = null!;
    public Button btnCloseDetail = null!;
    public Button btnEventCrystal = null!;
    public Button btnEventTicket = null!;
    public GameObject eventDetail = null!;
    public GameObject notiEvent = null!;
    public GameObject eventMark = null!;
    public Text txtTimeEvent = null!;
    public Text txtEventPrice = null!;
    public Text txtEventTickets = null!;
    public List<UISpinEventDetail> spinQuestDetail = [];

    /// <summary>
    /// True while the event's wheel is on show; the lucky wheel's buttons, texts and odds depend on
    /// it as well.
    /// </summary>
    bool isEvent;
    int eventTurnsTaken;
    int eventTurnsPaid;

    /// <summary>
    /// Rises by 10 with each turn paid in crystals: 10, 20, then 30. Ticket turns leave it alone,
    /// and opening the wheel resets it.
    /// </summary>
    int EventPrice => PriceStep * (eventTurnsPaid + 1);

    void StartEvent()
    {
        btnEventDetail.GameObject.SetActive(ItemManager.isSpinEvent);
        btnEventDetail.OnClick.Set(OpenEventDetail);
        btnCloseDetail.OnClick.Set(CloseEventDetail);
        btnEventCrystal.OnClick.Set(ClickSpinEvent);
        btnEventTicket.OnClick.Set(ClickSpinTicket);
        CheckEventButtons();
        if (!ItemManager.isSpinEvent)
            return;
        SetInfoEventDetail();
        // Opens the panel unasked the first time only; the stored flag prevents it later.
        if (ItemManager.GetFirstSpinDetail() != 0)
            return;
        ItemManager.SetFirstSpinDetail(1);
        OpenEventDetail();
    }

    void OpenEventWheel()
    {
        isEvent = true;
        eventTurnsTaken = 0;
        eventTurnsPaid = 0;
        wheel.Show(WheelTable.Event, "wheel-event");
        wheel.Transform.PunchScale(new Vector2(0.12f), 0.5f, 2).Unscaled();
    }

    void CloseEventWheel()
    {
        isEvent = false;
        ShowLuckyWheel();
    }

    /// <summary>Returns to the lucky wheel. Unused turns are lost.</summary>
    void LeaveEventWheel()
    {
        SoundManager.PlayClick();
        CloseEventWheel();
        CheckShowButton();
        CheckEventButtons();
    }

    void CheckEventButtons()
    {
        eventMark.SetActive(ItemManager.isSpinEvent && !isEvent);
        btnEventCrystal.GameObject.SetActive(isEvent && !IsTurning);
        btnEventTicket.GameObject.SetActive(isEvent && !IsTurning);
        PlainPrice.Show(txtEventPrice, TypeRewardAll.CRYSTAL, EventPrice);
        txtEventTickets.Value = "x" + ItemManager.GetNumSpinEvent();
    }

    void ClickSpinEvent()
    {
        // Read once, because the price goes up as soon as eventTurnsPaid does. The token ties
        // together the payment, the rewards and the profile log entry.
        int price = EventPrice;
        string token = MGUtils.NewId_FromRandomLong();
        if (IsTurning)
            return;
        if (!Wallet.TryPay(price, SpendCrystal.Spin, token, TransactionSource.Spin))
        {
            UIDialogBuyItem.ShowNotEnoughCrystal(price);
            return;
        }
        eventTurnsPaid++;
        SpinEventNow(SpinType.Crystal, token);
    }

    void ClickSpinTicket()
    {
        if (IsTurning)
            return;
        if (ItemManager.GetNumSpinEvent() < 1)
        {
            OpenEventDetail();
            return;
        }
        ItemManager.AddNumSpinEvent(-1);
        SpinEventNow(SpinType.Ticket, MGUtils.NewId_FromRandomLong());
    }

    void SpinEventNow(SpinType type, string token)
    {
        SoundManager.PlayClick();
        // While the flag is 0, the turn goes to slot 0 without a draw; setting it makes later
        // turns random.
        int slot = MGEncryptedData.GetInt(SaveKeys.FIRST_SPIN_EVENT) == 0 ? 0 : WheelTable.Event.Draw();
        MGEncryptedData.SetInt(SaveKeys.FIRST_SPIN_EVENT, 1);
        RewardList gift = new(token);
        WheelTable.Event.Slots[slot].Good.Grant(gift, TransactionSource.Spin);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnSpin((int)type, token);
        RunWheel(
            slot,
            () =>
            {
                UIRewardAll.instance.Show(gift);
                // Counted when the wheel stops, so the number of turns left does not change while
                // it moves. RunWheel refreshes the buttons after this callback, so they already
                // follow a closed event wheel.
                if (++eventTurnsTaken == EventTurns)
                    CloseEventWheel();
            }
        );
    }

    /// <summary>
    /// Updates the quests. Each of them gives a ticket for using an amount of energy during the event.
    /// </summary>
    public void SetInfoEventDetail()
    {
        // Quests are numbered from 1. The rows have to be shown before CanClaim is read below, as
        // a row without a number reports false.
        for (int i = 0; i < spinQuestDetail.Count; i++)
            spinQuestDetail[i].Show(i + 1, this);
        notiEvent.SetActive(spinQuestDetail.Exists(static quest => quest.CanClaim));
        txtEventTickets.Value = "x" + ItemManager.GetNumSpinEvent();
    }

    void OpenEventDetail()
    {
        if (IsTurning)
            return;
        SoundManager.PlayClick();
        SetInfoEventDetail();
        ShowEventTime();
        eventDetail.SetActive(true);
    }

    void ShowEventTime()
    {
        int left = ItemManager.timeSpinEvent;
        string text =
            left > 0 ? Localize("txt_end_in", EventTime.Text(TimeSpan.FromSeconds(left))) : Localize("event_over");
        // Skips the assignment while the text is the same, so the method can be called often.
        if (txtTimeEvent.Value != text)
            txtTimeEvent.Value = text;
    }

    void CloseEventDetail()
    {
        SoundManager.PlayClick();
        eventDetail.SetActive(false);
        SetInfoEventDetail();
    }
}

/// <summary>One of the event's energy quests.</summary>
public sealed class UISpinEventDetail : Component
{
    public Text txtContent = null!;
    public Text txtProgress = null!;
    public Button btnClaim = null!;
    public GameObject doneObj = null!;

    /// <summary>
    /// Counted from 1 and set by Show. Until then it is 0, where Needed would index at -1 and
    /// CanClaim answers false.
    /// </summary>
    int quest;

    int Needed => SpinEvent.RequiredEnergy[quest - 1];

    public bool CanClaim => quest > 0 && SpinEvent.CanClaim(quest);

    public void Show(int number, SpinController popup)
    {
        quest = number;
        int used = ItemManager.GetConsumeEnergySpin();
        txtContent.Value = Localize("txt_consume_energy", Number(Needed));
        txtProgress.Value = $"{Number(Math.Min(used, Needed))}/{Number(Needed)}";
        txtProgress.GameObject.SetActive(used < Needed);
        btnClaim.GameObject.SetActive(CanClaim);
        doneObj.SetActive(ItemManager.GetClaimSpinQuest(quest) != 0);
        btnClaim.OnClick.Set(() => Claim(popup));
    }

    void Claim(SpinController popup)
    {
        // Null means that nothing was claimed. Otherwise the refresh at the end redraws the rows,
        // the notification mark and the ticket count.
        if (SpinEvent.Claim(quest) is not { } ticket)
            return;
        SoundManager.PlayClick();
        UIRewardAll.instance.Show(ticket);
        popup.SetInfoEventDetail();
    }
}
