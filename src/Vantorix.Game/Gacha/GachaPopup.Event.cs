namespace Vantorix.Game;

// The seasonal wheel event. Winning a ship item on the lucky wheel opens a second wheel for three spins, paid with
// crystals or with tickets from seven energy quests.
public sealed partial class GachaPopup
{
    const int EventTurnCount = 3;
    const int EventPriceStep = 10;

    public Button EventQuestsButton = null!;
    public Button CloseEventQuestsButton = null!;
    public Button EventCrystalTurnButton = null!;
    public Button EventTicketTurnButton = null!;
    public GameObject EventQuestsPanel = null!;
    public GameObject EventRedDot = null!;
    public GameObject EventBadge = null!;
    public Text EventCountdownText = null!;
    public Text EventPriceText = null!;
    public Text EventTicketCountText = null!;
    public List<WheelEventQuestRow> EventQuestRows = [];

    bool isEventWheelOpen;
    int eventTurnsTaken;
    int eventTurnsBought;

    int EventTurnPrice => EventPriceStep * (eventTurnsBought + 1);

    void InitialiseEvent()
    {
        EventQuestsButton.GameObject.SetActive(GameSession.IsSpinEventRunning);
        EventQuestsButton.OnClick.SetOnlyListener(OpenEventQuests);
        CloseEventQuestsButton.OnClick.SetOnlyListener(CloseEventQuests);
        EventCrystalTurnButton.OnClick.SetOnlyListener(ClickEventCrystalTurn);
        EventTicketTurnButton.OnClick.SetOnlyListener(ClickEventTicketTurn);
        UpdateEventButtons();
        if (!GameSession.IsSpinEventRunning)
            return;
        ShowEventQuests();
        if (SpinCounters.GetEventExplained() != 0)
            return;
        SpinCounters.SetEventExplained(1);
        OpenEventQuests();
    }

    void OpenEventWheel()
    {
        isEventWheelOpen = true;
        eventTurnsTaken = 0;
        eventTurnsBought = 0;
        Wheel.Show(WheelTable.Event, "wheel-event");
        Wheel.Transform.BounceScale(new Vector2(0.12f), 0.5f, 2).RunWhilePaused();
    }

    void CloseEventWheel()
    {
        isEventWheelOpen = false;
        ShowLuckyWheel();
    }

    /// <summary>Returns to the lucky wheel. Unused spins are lost.</summary>
    void LeaveEventWheel()
    {
        SoundManager.PlayClick();
        CloseEventWheel();
        UpdateTurnButtons();
        UpdateEventButtons();
    }

    void UpdateEventButtons()
    {
        EventBadge.SetActive(GameSession.IsSpinEventRunning && !isEventWheelOpen);
        EventCrystalTurnButton.GameObject.SetActive(isEventWheelOpen && !IsTurning);
        EventTicketTurnButton.GameObject.SetActive(isEventWheelOpen && !IsTurning);
        PlainPrice.Show(EventPriceText, RewardType.CRYSTAL, EventTurnPrice);
        EventTicketCountText.Value = "x" + SpinCounters.GetEventTickets();
    }

    void ClickEventCrystalTurn()
    {
        int price = EventTurnPrice;
        string token = GameUtilities.NewActionToken();
        if (IsTurning)
            return;
        if (!Wallet.TryPay(price, CrystalUse.Spin, token, TransactionSource.Spin))
        {
            PurchasePopup.OfferMissingCrystals(price);
            return;
        }
        eventTurnsBought++;
        TakeEventTurn(TurnKind.Crystal, token);
    }

    void ClickEventTicketTurn()
    {
        if (IsTurning)
            return;
        if (SpinCounters.GetEventTickets() < 1)
        {
            OpenEventQuests();
            return;
        }
        SpinCounters.AddEventTickets(-1);
        TakeEventTurn(TurnKind.Ticket, GameUtilities.NewActionToken());
    }

    /// <summary>Spins the event wheel. A player's very first one wins the first slot.</summary>
    void TakeEventTurn(TurnKind kind, string token)
    {
        SoundManager.PlayClick();
        bool isFirstSpin = SaveData.GetInt(SaveKeys.HasSpunEventWheel) == 0;
        int slot = isFirstSpin ? 0 : WheelTable.Event.Draw();
        SaveData.SetInt(SaveKeys.HasSpunEventWheel, 1);
        RewardList rewards = new(token);
        WheelTable.Event.Slots[slot].Good.Grant(rewards, TransactionSource.Spin);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogWheelSpin((int)kind, token);
        TurnWheelTo(
            slot,
            () =>
            {
                RewardPopup.Instance.Show(rewards);
                eventTurnsTaken++;
                if (eventTurnsTaken == EventTurnCount)
                    CloseEventWheel();
            }
        );
    }

    /// <summary>
    /// Updates the quests. Each of them gives a ticket for using an amount of energy during the event.
    /// </summary>
    public void ShowEventQuests()
    {
        for (int i = 0; i < EventQuestRows.Count; i++)
            EventQuestRows[i].Show(i + 1, this);
        EventRedDot.SetActive(EventQuestRows.Exists(static quest => quest.CanClaim));
        EventTicketCountText.Value = "x" + SpinCounters.GetEventTickets();
    }

    void OpenEventQuests()
    {
        if (IsTurning)
            return;
        SoundManager.PlayClick();
        ShowEventQuests();
        ShowEventCountdown();
        EventQuestsPanel.SetActive(true);
    }

    void ShowEventCountdown()
    {
        int secondsLeft = SpinCounters.EventSecondsLeft;
        string text =
            secondsLeft > 0
                ? Localize("txt_end_in", EventTime.FormatTimeLeft(TimeSpan.FromSeconds(secondsLeft)))
                : Localize("event_over");
        if (EventCountdownText.Value != text)
            EventCountdownText.Value = text;
    }

    void CloseEventQuests()
    {
        SoundManager.PlayClick();
        EventQuestsPanel.SetActive(false);
        ShowEventQuests();
    }
}

/// <summary>One of the event's energy quests.</summary>
public sealed class WheelEventQuestRow : Component
{
    public Text GoalText = null!;
    public Text ProgressText = null!;
    public Button ClaimButton = null!;
    public GameObject DoneMark = null!;

    int questNumber;

    int RequiredEnergy => WheelEvent.RequiredEnergy[questNumber - 1];

    public bool CanClaim => questNumber > 0 && WheelEvent.CanClaim(questNumber);

    public void Show(int number, GachaPopup popup)
    {
        questNumber = number;
        int usedEnergy = SpinCounters.GetEventEnergySpent();
        GoalText.Value = Localize("txt_consume_energy", Number(RequiredEnergy));
        ProgressText.Value = $"{Number(Math.Min(usedEnergy, RequiredEnergy))}/{Number(RequiredEnergy)}";
        ProgressText.GameObject.SetActive(usedEnergy < RequiredEnergy);
        ClaimButton.GameObject.SetActive(CanClaim);
        DoneMark.SetActive(SpinCounters.GetEventQuestClaimed(questNumber) != 0);
        ClaimButton.OnClick.SetOnlyListener(() => Claim(popup));
    }

    void Claim(GachaPopup popup)
    {
        if (WheelEvent.Claim(questNumber) is not { } ticket)
            return;
        SoundManager.PlayClick();
        RewardPopup.Instance.Show(ticket);
        popup.ShowEventQuests();
    }
}
