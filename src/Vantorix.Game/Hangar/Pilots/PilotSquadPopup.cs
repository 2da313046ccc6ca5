namespace Vantorix.Game;

/// <summary>
/// Seats the pilots: a captain and two co-pilots. If the three form a squad that the player has bought, they also have
/// its special skill. A second page lists all squads.
/// </summary>
public sealed class PilotSquadPopup : SingletonPopup<PilotSquadPopup>
{
    const int CaptainSeat = 0;
    const int NoSeat = -1;

    /// <summary>All seats, in the order in which they are filled. 1 and 2 are those of the co-pilots.</summary>
    static readonly int[] SeatOrder = [CaptainSeat, 1, 2];

    /// <summary>The price of a co-pilot's seat.</summary>
    public const int CoPilotSeatCrystals = 250;

    /// <summary>
    /// The energy that a pilot needs for a battle: for a match if the player comes from the match hub, otherwise for
    /// the campaign.
    /// </summary>
    internal static int EnergyPerBattle =>
        Scenes.ActiveName == MatchHub.Scene ? PlayerEnergy.PvpCost : PlayerEnergy.CampaignCost;

    /// <summary>In order: captain, co-pilot 1, co-pilot 2.</summary>
    public PilotSeat[] Seats = [];

    public Text SquadNameText = null!;
    public Text SquadSkillText = null!;
    public Text CaptainBonusText = null!;
    public Text RechargeCountText = null!;
    public GameObject ActiveSquadEffect = null!;
    public GameObject RechargeButton = null!;
    public GameObject MySquadPage = null!;
    public GameObject SquadListPage = null!;
    public GameObject NoPilotsText = null!;
    public Image MySquadTabImage = null!;
    public Image SquadListTabImage = null!;
    public Transform PilotContainer = null!;
    public Transform SquadContainer = null!;

    readonly List<PilotCard> pilotCards = [];
    readonly List<PilotSquadRow> squadRows = [];

    /// <summary>The seat that the next chosen pilot takes.</summary>
    public int SelectedSeat { get; private set; } = CaptainSeat;

    protected override void Start()
    {
        for (int i = 0; i < Seats.Length; i++)
        {
            int seat = i;
            Seats[i].Button.Clicked.SetOnlyListener(() => ClickSeat(seat));
            Seats[i].DetailsButton.Clicked.SetOnlyListener(() => ClickPilotDetails(seat));
        }
        for (int pilot = 1; pilot <= GameNumbers.PilotCount; pilot++)
        {
            if (PilotManager.IsOwned(pilot))
                pilotCards.Add(PilotCard.Create(pilot, PilotContainer, ClickPilotCard));
        }
        NoPilotsText.SetActive(pilotCards.Count == 0);
        foreach (PilotBook.Squad squad in PilotBook.Squads)
            squadRows.Add(PilotSquadRow.Create(squad, SquadContainer));
        // Move the player's own squads to the top.
        foreach (PilotSquadRow row in squadRows.Where(static row => row.IsOwned))
            row.Transform.SiblingIndex = 0;
        ShowTab(isList: false);
        Refresh();
    }

    static int GetSeatedPilot(int seat) =>
        seat == CaptainSeat ? PilotManager.GetCaptain() : PilotManager.GetCoPilot(seat);

    static bool IsSeatUnlocked(int seat) => seat == CaptainSeat || PilotManager.IsCoPilotSeatUnlocked(seat);

    /// <summary>The price of the seats that are still locked, in crystals.</summary>
    internal static int LockedSeatsPrice => CoPilotSeatCrystals * SeatOrder.Count(static seat => !IsSeatUnlocked(seat));

    /// <summary>Whether the seats are enough for all of the player's pilots. Another seat would stay empty.</summary>
    static bool HasNoSparePilot => PilotManager.CountOwned() <= SeatOrder.Count(IsSeatUnlocked);

    static int FreeSeat =>
        SeatOrder.FirstOrDefault(static seat => IsSeatUnlocked(seat) && GetSeatedPilot(seat) == 0, NoSeat);

    /// <summary>The next free seat, or the selected one if none is free.</summary>
    int NextSeat => FreeSeat == NoSeat ? SelectedSeat : FreeSeat;

    /// <summary>Whether the pilot can take a free seat.</summary>
    public static bool HasRoomFor(int pilot) => FreeSeat != NoSeat && !PilotManager.IsSeated(pilot);

    /// <summary>Opens the popup, and first puts the pilot into a free seat if there is one.</summary>
    public static void SeatPilotAndShow(int pilot)
    {
        PilotSquadPopup popup = Instance;
        if (HasRoomFor(pilot))
        {
            popup.SelectedSeat = FreeSeat;
            AssignPilot(popup.SelectedSeat, pilot);
            SaveData.Save();
            popup.SelectedSeat = popup.NextSeat;
        }
        popup.Show();
    }

    static void AssignPilot(int seat, int pilot)
    {
        if (seat == CaptainSeat)
            PilotManager.SetCaptain(pilot);
        else
            PilotManager.SetCoPilot(seat, pilot);
    }

    public void Refresh()
    {
        for (int seat = 0; seat < Seats.Length; seat++)
        {
            Seats[seat].Show(GetSeatedPilot(seat), IsSeatUnlocked(seat), seat == SelectedSeat, EnergyPerBattle);
            // The first half of a double click selects the seat. The second half would empty it, but buttons ignore it
            // if their subject has changed in between.
            Seats[seat].Button.Subject = seat == SelectedSeat && GetSeatedPilot(seat) > 0 ? "empty" : "";
        }
        foreach (PilotCard card in pilotCards)
        {
            card.Refresh();
            // The same for the pilots: the second half would only report that the pilot already has a seat.
            card.Button.Subject = $"seat {SelectedSeat}";
        }
        squadRows.ForEach(static row => row.Refresh());
        RechargeCountText.Value = "x" + PilotManager.GetRechargeCount();
        int selectedPilot = GetSeatedPilot(SelectedSeat);
        RechargeButton.SetActive(selectedPilot > 0 && PilotManager.GetEnergy(selectedPilot) < EnergyPerBattle);
        ShowSquad();
    }

    void ShowSquad()
    {
        int squad = PilotManager.GetActiveSquad();
        int captainBonus = PilotManager.GetCaptainBonusPercent();
        LocalizationManager texts = LocalizationManager.Instance;
        ActiveSquadEffect.SetActive(squad > 0);
        SquadNameText.Value = texts.GetText(squad > 0 ? "pilot_squad_" + squad : "pilot_squad_none");
        SquadSkillText.Value = texts.GetText(squad > 0 ? $"pilot_squad_{squad}_about" : "pilot_squad_none_about");
        CaptainBonusText.Value = captainBonus > 0 ? texts.GetText("pilot_captain_bonus", captainBonus) : "";
    }

    /// <summary>The first click selects a seat, the next one empties it.</summary>
    public void ClickSeat(int seat)
    {
        SoundManager.PlayClick();
        if (!IsSeatUnlocked(seat))
            AskToBuySeat(seat);
        else if (seat == SelectedSeat && GetSeatedPilot(seat) > 0)
            AssignAndSave(seat, 0);
        else
            SelectSeat(seat);
    }

    void SelectSeat(int seat)
    {
        SelectedSeat = seat;
        Refresh();
    }

    public void ClickPilotCard(int pilot)
    {
        if (PilotManager.IsSeated(pilot))
        {
            if (GetSeatedPilot(SelectedSeat) != pilot)
                ToastManager.Instance.Show(Localize("pilot_seat_elsewhere", PilotBook.GetPilot(pilot).Name));
            return;
        }
        AssignAndSave(SelectedSeat, pilot);
        SelectSeat(NextSeat);
    }

    void AssignAndSave(int seat, int pilot)
    {
        AssignPilot(seat, pilot);
        SaveData.Save();
        Refresh();
    }

    void AskToBuySeat(int seat) =>
        Purchase.ConfirmAndPay(
            new(Crystals: CoPilotSeatCrystals),
            PaymentPurpose.Pilot,
            Localize("pilot_seat_buy_ask", CoPilotSeatCrystals)
                + (HasNoSparePilot ? "\n\n" + Localize("pilot_seat_nobody") : ""),
            () => IsSeatUnlocked(seat),
            _ => UnlockSeat(seat)
        );

    void UnlockSeat(int seat)
    {
        PilotManager.SetCoPilotSeatUnlocked(seat, true);
        SaveData.Save();
        SoundManager.Instance.PlayInterfaceSound(Sounds.Upgrade);
        SelectSeat(seat);
    }

    /// <summary>Seats the squad's members, as far as the seats are unlocked.</summary>
    internal void SeatSquad(PilotBook.Squad squad)
    {
        // The seats of the three members. The second one in the table is the captain, who appears in the middle.
        int[] memberSeats = [1, CaptainSeat, 2];
        foreach (int seat in memberSeats)
            AssignPilot(seat, 0);
        for (int member = 0; member < memberSeats.Length; member++)
        {
            if (IsSeatUnlocked(memberSeats[member]))
                AssignPilot(memberSeats[member], squad.Members[member]);
        }
        SaveData.Save();
        ShowTab(isList: false);
        Refresh();
    }

    public void ClickPilotDetails(int seat)
    {
        SoundManager.PlayClick();
        PilotDetailsPopup.Instance.Show(GetSeatedPilot(seat));
    }

    public void ClickRecharge()
    {
        SoundManager.PlayClick();
        if (PilotManager.TryRecharge(GetSeatedPilot(SelectedSeat)))
            PilotPopups.Refresh();
        else
            PilotRechargePopup.Instance.Show();
    }

    void ShowTab(bool isList)
    {
        MySquadPage.SetActive(!isList);
        SquadListPage.SetActive(isList);
        MySquadTabImage.SetTabSprite(!isList);
        SquadListTabImage.SetTabSprite(isList);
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

    public void ClickGetRecharges()
    {
        SoundManager.PlayClick();
        PilotRechargePopup.Instance.Show();
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
