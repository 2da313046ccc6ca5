/*
 * Shows one pilot as a card in a list, dimmed and locked if the player does not own it. Create
 * builds the card from a template, connects its button to the caller's action and fills it through
 * Refresh. Call Refresh again whenever ownership, seat, level or energy changes, because the card
 * does not watch for changes.
 */
namespace Vantorix.Game;

/// <summary>The card of a pilot, with level and energy.</summary>
public sealed class PilotCard : Component
{
    static readonly Color UnownedColor = Color.FromHex("#2C3A5E");

    public Button Button = null!;
    public Image PortraitImage = null!;
    public Image EnergyBar = null!;
    public Text NameText = null!;
    public Text LevelText = null!;
    public Text EnergyText = null!;
    public GameObject LevelPanel = null!;
    public GameObject EnergyPanel = null!;
    public GameObject LockIcon = null!;
    public GameObject SeatedMark = null!;

    public int PilotId { get; private set; }

    /// <summary>
    /// The pilot's number counts from 1, as PilotBook.GetPilot requires. It has to be stored before
    /// Refresh runs, since Refresh looks everything up by PilotId.
    /// </summary>
    public static PilotCard Create(int pilot, Transform parent, Action<int> onClick)
    {
        PilotCard card = Templates.Create("UI/PilotCard", parent: parent).Get<PilotCard>()!;
        card.GameObject.Name = "Pilot" + pilot;
        card.PilotId = pilot;
        card.Button.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            onClick(pilot);
        });
        card.Refresh();
        return card;
    }

    public void Refresh()
    {
        bool isOwned = PilotManager.IsOwned(PilotId);
        PortraitImage.Sprite = PilotBook.LoadPortrait(PilotId);
        PortraitImage.Color = isOwned ? Color.White : UnownedColor;
        NameText.Value = PilotBook.GetPilot(PilotId).Name;
        LevelPanel.SetActive(isOwned);
        EnergyPanel.SetActive(isOwned);
        LockIcon.SetActive(!isOwned);
        SeatedMark.SetActive(PilotManager.IsSeated(PilotId));
        // The level and energy panels are hidden by now, so their old contents do not show.
        if (!isOwned)
            return;
        LevelText.Value = $"{PilotManager.GetLevel(PilotId)}";
        int energy = PilotManager.GetEnergy(PilotId);
        int maxEnergy = PilotManager.MaxEnergy;
        EnergyText.Value = $"{energy}/{maxEnergy}";
        EnergyBar.Fill = (float)energy / maxEnergy;
    }
}
