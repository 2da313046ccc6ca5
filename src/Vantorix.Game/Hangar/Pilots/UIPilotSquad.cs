/*
 * Lets the player fill a captain's seat and two co-pilot seats, buy locked seats, and seat a whole
 * squad at once. The assignments live in PilotManager; the popup itself holds just the selected
 * seat, the cards and the squad rows. Clicks on seats and pilots go through AssignPilot, are
 * saved, and end in SetInfo, which redraws everything from the stored state. Start must have built
 * the cards and rows before SetInfo has any to refresh. Other popups enter through ShowWith, and
 * squad rows through Equip.
 */
namespace Vantorix.Game;

/// <summary>The pilots' seats, and the squads that three pilots can form.</summary>
public sealed class UIPilotSquad : SingletonPopup<UIPilotSquad>
{
    /// <summary>
    /// Index of the captain's seat in the seats array. Indexes 0 and 1 are the co-pilots, which
    /// PilotManager numbers 1 and 2; this is why seat + 1 appears in the calls below.
    /// </summary>
    const int Captain = 2;
    /// <summary>
    /// Needed because 0 is a real seat, so it can't mean that no seat was found.
    /// </summary>
    const int None = -1;

    /// <summary>
    /// Price in crystals of one co-pilot seat. The captain's seat is always open, so
    /// PriceOfLockedSeats is 500, 250 or 0.
    /// </summary>
    public const int costUnlockCoPilot = 250;

    /// <summary>
    /// The energy that a pilot needs for a battle: for a match if the player comes from the match hub, otherwise for
    /// the campaign.
    /// </summary>
    internal static int EnergyPerBattle =>
        Scenes.Active == MatchHub.Scene ? ItemManager.costEnergyPVP : ItemManager.costEnergyCampaign;

    /// <summary>In screen order: co-pilot 1, co-pilot 2, captain.</summary>
    public PilotSeat[] seats = [];

    public Text txtSquadName = null!;
    public Text txtSquadSkill = null!;
    public Text txtSquadBuff = null!;
    public Text txtEnergyItem = null!;
    public GameObject fxSquadActive = null!;
    public GameObject btnChargeEnergy = null!;
    public GameObject mySquad = null!;
    public GameObject squadList = null!;
    public GameObject nobody = null!;
    public Image imgMySquad = null!;
    public Image imgSquadList = null!;
    public Transform pilots = null!;
    public Transform squads = null!;

    readonly List<UIPilotItem> cards = [];
    readonly List<UIPilotSquadItem> rows = [];

    /// <summary>The seat that the next chosen pilot takes.</summary>
    public int pilotSelect { get; private set; } = Captain;

    protected override void Start()
    {
        for (int seat = 0; seat < seats.Length; seat++)
        {
            // The handlers need their own copy: the loop variable is shared by all closures and
            // would equal seats.Length when a click arrives.
            int number = seat;
            seats[seat].button.OnClick.Set(() => ClickTopPilot(number));
            seats[seat].btnDetail.OnClick.Set(() => ClickShowDetailPilot(number));
        }
        for (int pilot = 1; pilot <= GameNumbers.MAX_PILOT; pilot++)
        {
            // Cards are made here alone, for the pilots owned at this moment. SetInfo refreshes
            // them but doesn't add any.
            if (PilotManager.GetPilotUnlock(pilot) == 1)
                cards.Add(UIPilotItem.Create(pilot, pilots, ClickSelectPilot));
        }
        nobody.SetActive(cards.Count == 0);
        foreach (PilotBook.Squad squad in PilotBook.Squads)
            rows.Add(UIPilotSquadItem.Create(squad, squads));
        // Each owned row moves to the front in turn, so owned squads end up in reverse order: if A
        // and B are owned, B comes before A.
        foreach (UIPilotSquadItem row in rows.Where(static row => row.IsOwned))
            row.Transform.SiblingIndex = 0;
        ShowTab(isList: false);
        SetInfo();
    }

    /// <summary>
    /// Returns the pilot's id, or 0 for an empty seat.
    /// </summary>
    static int PilotIn(int seat) =>
        seat == Captain ? PilotManager.GetPilotUsing() : PilotManager.GetCoPilotUsing(seat + 1);

    static bool IsOpen(int seat) => seat == Captain || PilotManager.GetCoPilotUnlock(seat + 1) == 1;

    /// <summary>The price of the seats that are still locked, in crystals.</summary>
    internal static int PriceOfLockedSeats => costUnlockCoPilot * new[] { 0, 1 }.Count(static seat => !IsOpen(seat));

    /// <summary>Whether all of the player's pilots have a seat, so that another one would stay empty.</summary>
    static bool HasNoSparePilot => PilotManager.GetTotalPilotOwned() <= new[] { Captain, 0, 1 }.Count(IsOpen);

    /// <summary>
    /// Searches the captain's seat first, then co-pilot 1 and co-pilot 2, and skips locked ones. It
    /// reads the stored seats on each access, so its result changes as soon as a pilot is assigned.
    /// </summary>
    static int FreeSeat =>
        new[] { Captain, 0, 1 }.FirstOrDefault(static seat => IsOpen(seat) && PilotIn(seat) == 0, None);

    /// <summary>The next free seat, or the selected one if none is free.</summary>
    int NextSeat => FreeSeat == None ? pilotSelect : FreeSeat;

    /// <summary>Whether the pilot can take a free seat.</summary>
    public static bool HasRoomFor(int pilot) => FreeSeat != None && !PilotManager.IsSeated(pilot);

    public static void ShowWith(int pilot)
    {
        UIPilotSquad squad = Instance;
        if (HasRoomFor(pilot))
        {
            // FreeSeat must be read before the assignment, which fills that seat. NextSeat then
            // moves the selection to another free seat, or leaves it here if there is none.
            squad.pilotSelect = FreeSeat;
            AssignPilot(squad.pilotSelect, pilot);
            MGEncryptedData.Save(false);
            squad.pilotSelect = squad.NextSeat;
        }
        squad.Show();
    }

    static void AssignPilot(int seat, int pilot)
    {
        if (seat == Captain)
            PilotManager.SetPilotUsing(pilot);
        else
            PilotManager.SetCoPilotUsing(seat + 1, pilot);
    }

    public void SetInfo()
    {
        for (int seat = 0; seat < seats.Length; seat++)
        {
            seats[seat].Show(PilotIn(seat), IsOpen(seat), seat == pilotSelect, EnergyPerBattle);
            // Prevents the second half of a double click from emptying the seat that the first half has selected…
            seats[seat].button.Subject = seat == pilotSelect && PilotIn(seat) > 0 ? "empty" : "";
        }
        foreach (UIPilotItem card in cards)
        {
            card.SetInfo();
            // …and from reporting that the pilot seated by the first half is already seated.
            card.button.Subject = $"seat {pilotSelect}";
        }
        rows.ForEach(static row => row.SetInfo());
        txtEnergyItem.Value = "x" + PilotManager.GetItemRecharge();
        // Offers a recharge only if someone sits in the selected seat and lacks the energy for one
        // battle, even if the pilot could hold more.
        btnChargeEnergy.SetActive(
            PilotIn(pilotSelect) > 0 && PilotManager.GetPilotEnergy(PilotIn(pilotSelect)) < EnergyPerBattle
        );
        ShowSquad();
    }

    void ShowSquad()
    {
        // 0 or less means that the seated pilots form no squad; the texts for that case are used
        // then.
        int squad = PilotManager.GetActiveSquad();
        int buff = PilotManager.GetPerBuffCaptain();
        LocalizationManager texts = LocalizationManager.Instance;
        fxSquadActive.SetActive(squad > 0);
        txtSquadName.Value = texts.GetLocalizedValue(squad > 0 ? "squad_" + squad : "squad_none");
        txtSquadSkill.Value = texts.GetLocalizedValue(squad > 0 ? $"squad_{squad}_about" : "squad_none_about");
        txtSquadBuff.Value = buff > 0 ? texts.GetLocalizedValue("pilot_captain_buff", buff) : "";
    }

    /// <summary>The first click selects a seat, the next one empties it.</summary>
    public void ClickTopPilot(int seat)
    {
        SoundManager.PlayClick();
        if (!IsOpen(seat))
            AskForSeat(seat);
        else if (seat == pilotSelect && PilotIn(seat) > 0)
            ChangePilot(seat, 0);
        else
            SelectSeat(seat);
    }

    void SelectSeat(int seat)
    {
        pilotSelect = seat;
        SetInfo();
    }

    public void ClickSelectPilot(int pilot)
    {
        // A seated pilot can't be chosen again, which keeps one pilot from taking two seats. The
        // message appears only if that seat isn't the selected one.
        if (PilotManager.IsSeated(pilot))
        {
            if (PilotIn(pilotSelect) != pilot)
                ToastManager.instance.Show(Localize("pilot_sits_elsewhere", PilotBook.Of(pilot).Name));
            return;
        }
        // Replaces whoever sits in the selected seat. NextSeat must be read afterwards: with the
        // captain just seated and co-pilot 1 open and empty, it gives 0, but before the change it
        // would still give the captain's seat.
        ChangePilot(pilotSelect, pilot);
        SelectSeat(NextSeat);
    }

    /// <summary>
    /// Passing 0 as the pilot empties the seat.
    /// </summary>
    void ChangePilot(int seat, int pilot)
    {
        AssignPilot(seat, pilot);
        MGEncryptedData.Save(false);
        SetInfo();
    }

    /// <summary>
    /// Reached for co-pilot seats only, since the captain's is never locked. The question gets an
    /// extra note if the owned pilots don't outnumber the open seats: with one pilot and one open
    /// seat, the new one would have nobody to fill it.
    /// </summary>
    void AskForSeat(int seat) =>
        Purchase.ConfirmAndPay(
            new(Crystals: costUnlockCoPilot),
            PaymentPurpose.Pilot,
            Localize("pilot_buy_seat", costUnlockCoPilot)
                + (HasNoSparePilot ? "\n\n" + Localize("pilot_seat_nobody") : ""),
            () => IsOpen(seat),
            _ => UnlockSeat(seat)
        );

    void UnlockSeat(int seat)
    {
        PilotManager.SetCoPilotUnlock(seat + 1, 1);
        MGEncryptedData.Save(false);
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_UPGRADE);
        // Selects the new seat, so that the next pilot clicked takes it, and redraws the popup.
        SelectSeat(seat);
    }

    /// <summary>Seats the squad's members, as far as the seats are unlocked.</summary>
    internal void Equip(PilotBook.Squad squad)
    {
        // Maps members to seats: the first becomes co-pilot 1, the second the captain and the
        // third co-pilot 2.
        int[] seatOrder = [0, Captain, 1];
        // Empties all seats before filling any, so that a member who already sits elsewhere isn't
        // in two seats. It also clears pilots who don't belong to the squad.
        foreach (int seat in seatOrder)
            AssignPilot(seat, 0);
        for (int member = 0; member < seatOrder.Length; member++)
        {
            // The member meant for a locked seat is left out. With co-pilot 2 locked, the first
            // two members are seated and the third is not.
            if (IsOpen(seatOrder[member]))
                AssignPilot(seatOrder[member], squad.Members[member]);
        }
        MGEncryptedData.Save(false);
        ShowTab(isList: false);
        SetInfo();
    }

    public void ClickShowDetailPilot(int seat)
    {
        SoundManager.PlayClick();
        UIPilotInfo.Instance.Show(PilotIn(seat));
    }

    public void ClickFullEnergy()
    {
        SoundManager.PlayClick();
        // A successful recharge refreshes this popup too, because RefreshAll calls its SetInfo. If
        // the recharge fails, the store opens.
        if (PilotManager.TryRecharge(PilotIn(pilotSelect)))
            UIPilotForce.RefreshAll();
        else
            UIPilotBuyEnergy.Instance.Show();
    }

    /// <summary>
    /// Switches both panels and both tab pictures together, so that exactly one tab is active.
    /// </summary>
    void ShowTab(bool isList)
    {
        mySquad.SetActive(!isList);
        squadList.SetActive(isList);
        imgMySquad.SetTabSprite(!isList);
        imgSquadList.SetTabSprite(isList);
    }

    public void ClickMySquad()
    {
        SoundManager.PlayClick();
        ShowTab(isList: false);
    }

    public void ClickSquadList()
    {
        SoundManager.PlayClick();
        ShowTab(isList: true);
    }

    public void ClickShopEnergy()
    {
        SoundManager.PlayClick();
        UIPilotBuyEnergy.Instance.Show();
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
