/*
 * Lays the event wheel over the lucky wheel as a state of the same popup, held in isEventWheelOpen
 * and two counters that OpenEventWheel resets. A click handler takes the crystals or the ticket,
 * then SpinEventWheel grants the prize at once and shows it when the wheel stops; the third stop
 * leads back to the lucky wheel. SpinWheelTo holds IsMoving during a spin and refreshes the
 * buttons of both wheels before and after it. The quest rows claim tickets on their own and then
 * ask the popup to refresh.
 */
namespace Vantorix.Game;

// The seasonal wheel event. Winning a ship item on the lucky wheel opens a second wheel for three spins, paid with
// crystals or with tickets from seven energy quests.
public sealed partial class GachaPopup
{
    const int EventSpinCount = 3;
    const int EventPriceStep = 10;

    public Button EventQuestsButton = null!;
    public Button CloseEventQuestsButton = null!;
    public Button EventCrystalSpinButton = null!;
    public Button EventTicketSpinButton = null!;
    public GameObject EventQuestsPanel = null!;
    public GameObject EventRedDot = null!;
    public GameObject EventBadge = null!;
    public Text EventCountdownText = null!;
    public Text EventPriceText = null!;
    public Text EventTicketCountText = null!;
    public List<WheelEventQuestRow> EventQuestRows = [];

    bool isEventWheelOpen;
    /// <summary>
    /// Counts crystal and ticket spins alike, and rises only when the wheel has stopped.
    /// </summary>
    int eventSpinsTaken;
    /// <summary>
    /// Counts crystal spins only, so a ticket spin does not raise the price.
    /// </summary>
    int eventSpinsBought;

    /// <summary>
    /// The price is 10, then 20, then 30 crystals. With a ticket used for the second spin, the
    /// third costs 20.
    /// </summary>
    int EventSpinPrice => EventPriceStep * (eventSpinsBought + 1);

    void InitializeEvent()
    {
        EventQuestsButton.GameObject.SetActive(WheelEvent.IsRunning);
        EventQuestsButton.Clicked.SetOnlyListener(OpenEventQuests);
        CloseEventQuestsButton.Clicked.SetOnlyListener(CloseEventQuests);
        EventCrystalSpinButton.Clicked.SetOnlyListener(ClickEventCrystalSpin);
        EventTicketSpinButton.Clicked.SetOnlyListener(ClickEventTicketSpin);
        UpdateEventButtons();
        if (!WheelEvent.IsRunning)
            return;
        // Needed even when the quests are not opened below, as it sets the red dot on their
        // button.
        RefreshEventQuests();
        if (WheelEvent.IsExplained)
            return;
        WheelEvent.IsExplained = true;
        OpenEventQuests();
    }

    /// <summary>
    /// Runs when the lucky wheel stops. It leaves the buttons alone because SpinWheelTo refreshes
    /// them right after this callback.
    /// </summary>
    void OpenEventWheel()
    {
        isEventWheelOpen = true;
        eventSpinsTaken = 0;
        eventSpinsBought = 0;
        Wheel.Show(WheelTable.Event, "wheel-event");
        Wheel.Transform.BounceScale(new Vector2(0.12f), 0.5f, 2).RunWhilePaused();
    }

    /// <summary>
    /// Does not refresh the buttons: after the last spin SpinWheelTo does so, and GiveUpEventSpins
    /// does it itself.
    /// </summary>
    void ReturnToLuckyWheel()
    {
        isEventWheelOpen = false;
        ShowLuckyWheel();
    }

    /// <summary>Leaves the event wheel before all its spins are used. The others are lost.</summary>
    void GiveUpEventSpins()
    {
        SoundManager.PlayClick();
        ReturnToLuckyWheel();
        UpdateSpinButtons();
        UpdateEventButtons();
    }

    void UpdateEventButtons()
    {
        EventBadge.SetActive(WheelEvent.IsRunning && !isEventWheelOpen);
        EventCrystalSpinButton.GameObject.SetActive(isEventWheelOpen && !IsMoving);
        EventTicketSpinButton.GameObject.SetActive(isEventWheelOpen && !IsMoving);
        PlainPrice.Show(EventPriceText, RewardType.Crystal, EventSpinPrice);
        EventTicketCountText.Value = "x" + WheelEvent.Tickets;
    }

    void ClickEventCrystalSpin()
    {
        if (IsMoving)
            return;
        int price = EventSpinPrice;
        // The same token goes to the payment, the reward list and the profile log, which ties the
        // three together.
        string token = BindingTokens.Create();
        if (!Wallet.TryPay(price, CrystalUse.Spin, token, TransactionSource.Spin))
        {
            PurchasePopup.OfferMissingCrystals(price);
            return;
        }
        // Raised only once the payment has succeeded, and before the spin, whose button refresh
        // then shows the next price.
        eventSpinsBought++;
        SpinEventWheel(SpinKind.Crystal, token);
    }

    void ClickEventTicketSpin()
    {
        if (IsMoving)
            return;
        if (WheelEvent.Tickets < 1)
        {
            OpenEventQuests();
            return;
        }
        WheelEvent.AddTickets(-1);
        SpinEventWheel(SpinKind.Ticket, BindingTokens.Create());
    }

    /// <summary>Spins the event wheel. A player's very first one wins the first slot.</summary>
    void SpinEventWheel(SpinKind kind, string token)
    {
        SoundManager.PlayClick();
        // The flag is in SaveData and is not tied to one visit to the wheel, so reopening the
        // wheel does not bring the sure win back.
        bool isFirstSpin = SaveData.GetInt(SaveKeys.HasSpunEventWheel) == 0;
        int slot = isFirstSpin ? 0 : WheelTable.Event.PickSlot();
        SaveData.SetInt(SaveKeys.HasSpunEventWheel, 1);
        RewardList rewards = new(token);
        // Granted before the wheel moves, so the prize does not depend on the animation reaching
        // its end.
        WheelTable.Event.Slots[slot].Item.Grant(rewards, TransactionSource.Spin);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogWheelSpin((int)kind, token);
        SpinWheelTo(
            slot,
            () =>
            {
                RewardPopup.Instance.Show(rewards);
                eventSpinsTaken++;
                // IsMoving is already false here, and the refresh that follows sees the closed
                // event wheel, so the lucky wheel's buttons return.
                if (eventSpinsTaken == EventSpinCount)
                    ReturnToLuckyWheel();
            }
        );
    }

    /// <summary>
    /// Shows how far the quests are, with their red dot and the player's tickets. Each quest gives a ticket for using
    /// an amount of energy during the event.
    /// </summary>
    public void RefreshEventQuests()
    {
        for (int i = 0; i < EventQuestRows.Count; i++)
            EventQuestRows[i].Show(i + 1, this);
        // Must follow the loop, because a row cannot be claimed until Show has given it a number.
        EventRedDot.SetActive(EventQuestRows.Exists(static quest => quest.CanClaim));
        EventTicketCountText.Value = "x" + WheelEvent.Tickets;
    }

    void OpenEventQuests()
    {
        if (IsMoving)
            return;
        SoundManager.PlayClick();
        RefreshEventQuests();
        ShowEventCountdown();
        EventQuestsPanel.SetActive(true);
    }

    void ShowEventCountdown()
    {
        int secondsLeft = WheelEvent.SecondsLeft;
        string text =
            secondsLeft > 0
                ? Localize("time_ends_in", EventTime.FormatTimeLeft(TimeSpan.FromSeconds(secondsLeft)))
                : Localize("event_over");
        // Writes the text only when it differs, so repeated calls with the same time left change
        // nothing.
        if (EventCountdownText.Value != text)
            EventCountdownText.Value = text;
    }

    void CloseEventQuests()
    {
        SoundManager.PlayClick();
        EventQuestsPanel.SetActive(false);
        RefreshEventQuests();
    }
}

/// <summary>One of the event's energy quests.</summary>
public sealed class WheelEventQuestRow : Component
{
    public Text GoalText = null!;
    public Text ProgressText = null!;
    public Button ClaimButton = null!;
    public GameObject DoneMark = null!;

    /// <summary>
    /// Counts from 1; 0 means that Show has not run yet. CanClaim tests for this, whereas
    /// RequiredEnergy would look up index -1.
    /// </summary>
    int questNumber;

    int RequiredEnergy => WheelEvent.RequiredEnergy[questNumber - 1];

    public bool CanClaim => questNumber > 0 && WheelEvent.CanClaim(questNumber);

    public void Show(int number, GachaPopup popup)
    {
        questNumber = number;
        int usedEnergy = WheelEvent.UsedEnergy;
        GoalText.Value = Localize("spin_event_use_energy", FormatNumber(RequiredEnergy));
        ProgressText.Value = $"{FormatNumber(Math.Min(usedEnergy, RequiredEnergy))}/{FormatNumber(RequiredEnergy)}";
        // Progress is visible only below the goal: with 500 required, 499 used shows it and 500
        // hides it, leaving the place to the claim button or the done mark.
        ProgressText.GameObject.SetActive(usedEnergy < RequiredEnergy);
        ClaimButton.GameObject.SetActive(CanClaim);
        DoneMark.SetActive(WheelEvent.IsClaimed(questNumber));
        // Replaces the earlier listener, so refreshing a row many times still gives one claim per
        // click.
        ClaimButton.Clicked.SetOnlyListener(() => Claim(popup));
    }

    void Claim(GachaPopup popup)
    {
        if (WheelEvent.Claim(questNumber) is not { } ticket)
            return;
        SoundManager.PlayClick();
        RewardPopup.Instance.Show(ticket);
        // Refreshes the whole panel and not just this row, since the claim also changes the ticket
        // count and perhaps the red dot.
        popup.RefreshEventQuests();
    }
}
