namespace Vantorix.Game;

/// <summary>The captain's portrait, shown before a battle. A tap opens the pilots.</summary>
public sealed class PilotBadge : Component
{
    public const int FirstLevel = 22;

    public Image portrait = null!;
    public Image barEnergy = null!;
    public Text txtLevel = null!;
    public Text txtEnergy = null!;
    public GameObject nobody = null!;
    public GameObject level = null!;
    public GameObject energy = null!;

    protected override void Start()
    {
        Get<Button>()!.OnClick.Set(static () => HomeEntries.Pilots.Go());
        GameObject.SetActive(HomeEntries.Pilots.IsOpen);
        // The player can change the seats in a popup above this one.
        GameObject.Add<RefreshWhenUncovered>().Look = Show;
        Show();
    }

    void Show()
    {
        int pilot = PilotManager.GetPilotUsing();
        portrait.GameObject.SetActive(pilot > 0);
        nobody.SetActive(pilot == 0);
        level.SetActive(pilot > 0);
        energy.SetActive(pilot > 0);
        if (pilot == 0)
            return;
        PilotManager.UpdatePilotEnergy(pilot);
        portrait.Sprite = PilotBook.Portrait(pilot);
        txtLevel.Value = $"{PilotManager.GetPilotLevel(pilot)}";
        int pilotEnergy = PilotManager.GetPilotEnergy(pilot);
        txtEnergy.Value = $"{pilotEnergy}/{PilotManager.MaxEnergy}";
        barEnergy.Fill = (float)pilotEnergy / PilotManager.MaxEnergy;
        barEnergy.Sprite = Sprite.Load(
            pilotEnergy < UIPilotSquad.EnergyPerBattle ? "ui/bar-fill-red" : "ui/bar-fill-green"
        );
    }
}
