/*
 * Shows the captain's portrait, level and energy, or a mark when nobody has the seat. Start sets
 * up the tap, hides the badge while the pilots entry is locked, and registers Refresh to run again
 * once the badge is uncovered. Refresh reads everything anew from PilotManager, where captain 0
 * means nobody.
 */
namespace Vantorix.Game;

/// <summary>The captain's portrait, shown before a battle. A tap opens the pilots.</summary>
public sealed class PilotBadge : Component
{
    public const int RequiredCampaignLevel = 22;

    public Image PortraitImage = null!;
    public Image EnergyBar = null!;
    public Text LevelText = null!;
    public Text EnergyText = null!;
    public GameObject NobodyMark = null!;
    public GameObject LevelPanel = null!;
    public GameObject EnergyPanel = null!;

    protected override void Start()
    {
        Get<Button>()!.Clicked.SetOnlyListener(static () => HomeEntries.Pilots.Open());
        GameObject.SetActive(HomeEntries.Pilots.IsUnlocked);
        // The player can change the seats in a popup above this one.
        GameObject.Add<RefreshWhenUncovered>().Refresh = Refresh;
        Refresh();
    }

    void Refresh()
    {
        int pilot = PilotManager.GetCaptain();
        PortraitImage.GameObject.SetActive(pilot > 0);
        NobodyMark.SetActive(pilot == 0);
        LevelPanel.SetActive(pilot > 0);
        EnergyPanel.SetActive(pilot > 0);
        if (pilot == 0)
            return;
        // Comes before the energy is read, so that the text, the bar and its colour all include
        // what has regenerated.
        PilotManager.RegenerateEnergy(pilot);
        PortraitImage.Sprite = PilotBook.LoadPortrait(pilot);
        LevelText.Value = $"{PilotManager.GetLevel(pilot)}";
        int pilotEnergy = PilotManager.GetEnergy(pilot);
        EnergyText.Value = $"{pilotEnergy}/{PilotManager.MaxEnergy}";
        EnergyBar.Fill = (float)pilotEnergy / PilotManager.MaxEnergy;
        // Exactly enough energy for one battle already counts as green.
        EnergyBar.Sprite = Sprite.Load(
            pilotEnergy < PilotSquadPopup.EnergyPerBattle ? "ui/bar-fill-red" : "ui/bar-fill-green"
        );
    }
}
