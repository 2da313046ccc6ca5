/*
 * Shows one pilot as a clickable card in a list. Create makes the card, binds the pilot and the
 * caller's click action, and fills it once; after that, the owner of the list calls SetInfo
 * whenever level, energy, ownership or seats may have changed.
 */
namespace Vantorix.Game;

/// <summary>The card of a pilot, with level and energy.</summary>
public sealed class UIPilotItem : Component
{
    static readonly Color Unknown = Color.Hex("#2C3A5E");

    public Button button = null!;
    public Image imgPilot = null!;
    public Image barEnergy = null!;
    public Text txtName = null!;
    public Text txtLevel = null!;
    public Text txtEnergy = null!;
    public GameObject levelObj = null!;
    public GameObject battery = null!;
    public GameObject lockObj = null!;
    public GameObject selected = null!;

    public int idPilot { get; private set; }

    public static UIPilotItem Create(int pilot, Transform list, Action<int> onClick)
    {
        UIPilotItem card = Templates.Create("UI/PilotCard", parent: list).Get<UIPilotItem>()!;
        card.GameObject.Name = "Pilot" + pilot;
        // Must be set before SetInfo, which looks up everything by this id.
        card.idPilot = pilot;
        card.button.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            onClick(pilot);
        });
        card.SetInfo();
        return card;
    }

    public void SetInfo()
    {
        bool isOwned = PilotManager.GetPilotUnlock(idPilot) == 1;
        imgPilot.Sprite = PilotBook.Portrait(idPilot);
        imgPilot.Color = isOwned ? Color.White : Unknown;
        txtName.Value = PilotBook.Of(idPilot).Name;
        levelObj.SetActive(isOwned);
        battery.SetActive(isOwned);
        lockObj.SetActive(!isOwned);
        selected.SetActive(PilotManager.IsSeated(idPilot));
        // A pilot who isn't owned keeps the old level and energy texts, but their objects have
        // just been switched off.
        if (!isOwned)
            return;
        txtLevel.Value = $"{PilotManager.GetPilotLevel(idPilot)}";
        int energy = PilotManager.GetPilotEnergy(idPilot);
        int maxEnergy = PilotManager.MaxEnergy;
        txtEnergy.Value = $"{energy}/{maxEnergy}";
        // Without the cast, the integer division would give 0 for anything below full energy: 3 of
        // 5 must give 0.6.
        barEnergy.Fill = (float)energy / maxEnergy;
    }
}
