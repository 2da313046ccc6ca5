/*
 * Draws one seat from the values that PilotSquadPopup passes to Show each time it refreshes. The
 * popup also attaches the click handlers of both buttons, so this component only displays.
 */
namespace Vantorix.Game;

/// <summary>A seat on the squad page, with its pilot.</summary>
public sealed class PilotSeat : Component
{
    public Button Button = null!;
    public Button DetailsButton = null!;
    public Image PortraitImage = null!;
    public Image EnergyBar = null!;
    public Text NameText = null!;
    public Text LevelText = null!;
    public Text EnergyText = null!;
    public Text UnlockPriceText = null!;
    public GameObject SelectionMark = null!;
    public GameObject LockIcon = null!;
    public GameObject EnergyPanel = null!;
    public GameObject EmptyMark = null!;

    public void Show(int pilot, bool isOpen, bool isChosen, int energyPerBattle)
    {
        SelectionMark.SetActive(isChosen);
        LockIcon.SetActive(!isOpen);
        PlainPrice.Show(UnlockPriceText, RewardType.Crystal, isOpen ? 0 : PilotSquadPopup.CoPilotSeatCrystals);
        // An empty seat gets this mark only once it is unlocked. Before that, the lock stands in
        // for it.
        EmptyMark.SetActive(isOpen && pilot == 0);
        PortraitImage.GameObject.SetActive(pilot > 0);
        DetailsButton.GameObject.SetActive(pilot > 0);
        EnergyPanel.SetActive(pilot > 0);
        NameText.Value = pilot > 0 ? PilotBook.GetPilot(pilot).Name : "";
        LevelText.Value = pilot > 0 ? Localize("level_number", PilotManager.GetLevel(pilot)) : "";
        // The portrait and the energy panel are hidden by now, so their old values may stay.
        if (pilot == 0)
            return;
        PortraitImage.Sprite = PilotBook.LoadPortrait(pilot);
        int energy = PilotManager.GetEnergy(pilot);
        int maxEnergy = PilotManager.MaxEnergy;
        // Without the cast, integer division would turn 30 of 50 into 0 instead of 0.6.
        EnergyBar.Fill = (float)energy / maxEnergy;
        EnergyText.Value = $"{energy}/{maxEnergy}";
        EnergyText.Color = energy < energyPerBattle ? PriceTag.UnaffordableColor : Color.White;
    }
}
