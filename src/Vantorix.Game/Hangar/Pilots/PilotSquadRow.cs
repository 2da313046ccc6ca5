/*
 * Shows one squad in a list, sells it for crystals, or hands it to PilotSquadPopup to be seated.
 * Create binds the squad and both click handlers but fills in no text or pictures, so Refresh must
 * run before the row shows its data. Ownership is not stored here: it is read from PilotManager
 * each time, and Refresh uses it to decide which of the two buttons is visible.
 */
namespace Vantorix.Game;

/// <summary>A squad in the list: its members, its skill and its price.</summary>
public sealed class PilotSquadRow : Component
{
    static readonly Color MissingPilotColor = Color.FromHex("#2C3A5E");

    public Text NameText = null!;
    public Text SkillText = null!;
    public Image[] PilotImages = [];
    public Button UnlockButton = null!;
    public Button SeatButton = null!;
    public PriceTag Price = null!;

    PilotBook.Squad squad = null!;

    int Number => (int)squad.Id;

    public bool IsOwned => PilotManager.IsSquadUnlocked(Number);

    /// <summary>Whether the player owns all members.</summary>
    bool HasPilots => squad.Members.All(PilotManager.IsOwned);

    internal static PilotSquadRow Create(PilotBook.Squad squad, Transform parent)
    {
        PilotSquadRow row = Templates.Create("UI/PilotSquadRow", parent: parent).Get<PilotSquadRow>()!;
        row.GameObject.Name = squad.Id.ToString();
        row.squad = squad;
        row.UnlockButton.Clicked.SetOnlyListener(row.ClickUnlock);
        row.SeatButton.Clicked.SetOnlyListener(row.ClickSeat);
        return row;
    }

    public void Refresh()
    {
        NameText.Value = Localize("pilot_squad_" + Number);
        SkillText.Value = Localize($"pilot_squad_{Number}_about");
        // The length of PilotImages sets the number of portraits, so the squad needs at least that
        // many members, in the same order as the images.
        for (int i = 0; i < PilotImages.Length; i++)
        {
            PilotImages[i].Sprite = PilotBook.LoadPortrait(squad.Members[i]);
            PilotImages[i].Color = PilotManager.IsOwned(squad.Members[i]) ? Color.White : MissingPilotColor;
        }
        UnlockButton.GameObject.SetActive(!IsOwned);
        SeatButton.GameObject.SetActive(IsOwned);
        Price.Show(new(Crystals: squad.Price), HasPilots);
    }

    void ClickUnlock()
    {
        SoundManager.PlayClick();
        if (!HasPilots)
        {
            ToastManager.Instance.Show(Localize("pilot_squad_needs_pilots"));
            return;
        }
        // The question takes the squad's name from NameText, so Refresh must have filled it before
        // the first click.
        Price price = new(Crystals: squad.Price);
        string question = Localize("shop_buy_ask", NameText.Value, price.Text) + LockedSeatsNote;
        // Ownership is passed as a function, so it can be evaluated later than this click. The
        // unlock itself runs from the payment callback.
        Purchase.ConfirmAndPay(price, PaymentPurpose.Pilot, question, () => IsOwned, _ => UnlockSquad());
    }

    /// <summary>Mentions the price of seats that are still locked, because a squad needs all three.</summary>
    static string LockedSeatsNote
    {
        get
        {
            int seatPrice = PilotSquadPopup.LockedSeatsPrice;
            return seatPrice > 0 ? "\n\n" + Localize("pilot_squad_needs_seats", seatPrice) : "";
        }
    }

    void UnlockSquad()
    {
        PilotManager.SetSquadUnlocked(Number, true);
        SaveData.Save();
        SoundManager.Instance.PlayInterfaceSound(Sounds.Upgrade);
        PilotPopups.Refresh();
    }

    void ClickSeat()
    {
        SoundManager.PlayClick();
        PilotSquadPopup.Instance.SeatSquad(squad);
    }
}
