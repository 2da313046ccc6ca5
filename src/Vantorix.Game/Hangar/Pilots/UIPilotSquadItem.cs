/*
 * Builds one row of the squad list and handles its two buttons. Create makes the row from a
 * template and binds its squad; SetInfo must run after that, because it fills the texts,
 * portraits, buttons and price from the squad. Ownership is not cached here but read from
 * PilotManager each time, so a row shows a change only once SetInfo runs again.
 */
namespace Vantorix.Game;

/// <summary>A squad in the list: its members, its skill and its price.</summary>
public sealed class UIPilotSquadItem : Component
{
    static readonly Color Missing = Color.Hex("#2C3A5E");

    public Text txtSquadName = null!;
    public Text txtSquadSkill = null!;
    public Image[] imgPilot = [];
    public Button btnUnlock = null!;
    public Button btnEquip = null!;
    public PriceTag price = null!;

    PilotBook.Squad squad = null!;

    int Id => (int)squad.Id;

    public bool IsOwned => PilotManager.GetSquadUnlock(Id) != 0;

    /// <summary>
    /// One locked member is enough to make this false.
    /// </summary>
    bool HasPilots => squad.Members.All(static pilot => PilotManager.GetPilotUnlock(pilot) == 1);

    internal static UIPilotSquadItem Create(PilotBook.Squad squad, Transform list)
    {
        UIPilotSquadItem row = Templates.Create("UI/SquadRow", parent: list).Get<UIPilotSquadItem>()!;
        row.GameObject.Name = squad.Id.ToString();
        // Id, SetInfo and both click handlers read this field, so the row is unusable until it is
        // set.
        row.squad = squad;
        row.btnUnlock.OnClick.Set(row.ClickUnlock);
        row.btnEquip.OnClick.Set(row.ClickEquip);
        return row;
    }

    public void SetInfo()
    {
        txtSquadName.Value = Localize("squad_" + Id);
        txtSquadSkill.Value = Localize($"squad_{Id}_about");
        // The images set the count, so the squad needs at least as many members: three images read
        // members 0 to 2.
        for (int i = 0; i < imgPilot.Length; i++)
        {
            imgPilot[i].Sprite = PilotBook.Portrait(squad.Members[i]);
            imgPilot[i].Color = PilotManager.GetPilotUnlock(squad.Members[i]) == 1 ? Color.White : Missing;
        }
        btnUnlock.GameObject.SetActive(!IsOwned);
        btnEquip.GameObject.SetActive(IsOwned);
        price.Show(new(Crystals: squad.Price), HasPilots);
    }

    /// <summary>Mentions the price of seats that are still locked, because a squad needs all three.</summary>
    static string SeatPriceText =>
        UIPilotSquad.PriceOfLockedSeats is > 0 and var cost ? "\n\n" + Localize("squad_needs_seats", cost) : "";

    void ClickUnlock()
    {
        SoundManager.PlayClick();
        if (!HasPilots)
            ToastManager.instance.Show(Localize("squad_needs_pilots"));
        else
            Purchase.ConfirmAndPay(
                new(Crystals: squad.Price),
                PaymentPurpose.Pilot,
                Localize("clan_buy_ask", txtSquadName.Value, new Price(Crystals: squad.Price).Text) + SeatPriceText,
                () => IsOwned,
                _ => UnlockSquad()
            );
    }

    void UnlockSquad()
    {
        // Stored first, because the save and the refresh after it must find the squad unlocked.
        PilotManager.SetSquadUnlock(Id, 1);
        MGEncryptedData.Save(false);
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_UPGRADE);
        UIPilotForce.RefreshAll();
    }

    void ClickEquip()
    {
        SoundManager.PlayClick();
        UIPilotSquad.Instance.Equip(squad);
    }
}
