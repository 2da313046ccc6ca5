namespace Vantorix.Game;

/// <summary>Puts an owned costume on a ship, or takes it off.</summary>
public sealed class CostumePopup : SingletonPopup<CostumePopup>
{
    // Each of these has one entry per costume, starting with costume 1.
    public Button[] CostumeButtons = [];
    public Image[] ShipImages = [];
    public GameObject[] SelectionMarks = [];
    public GameObject[] LockIcons = [];

    int currentShip;

    public void Show(int ship)
    {
        currentShip = ship;
        for (int i = 0; i < CostumeButtons.Length; i++)
        {
            int costume = i + 1;
            CostumeButtons[i].GameObject.SetActive(Costumes.Exists(ship, costume));
            CostumeButtons[i].Clicked.SetOnlyListener(() => ClickCostume(costume));
            ShipImages[i].Sprite = Sprite.Load(ShipLooks.GetSpriteName(ship), Costumes.GetPalette(costume));
            ShipImages[i].Effects.Grey = Costumes.IsOwned(ship, costume) ? 0 : 0.85f;
        }
        Refresh();
        Show();
    }

    void Refresh()
    {
        for (int i = 0; i < CostumeButtons.Length; i++)
        {
            int costume = i + 1;
            bool isWorn = Costumes.GetEquippedCostume(currentShip) == costume;
            SelectionMarks[i].SetActive(isWorn);
            // The first half of a double click puts the costume on. The second half would take it off again, but
            // buttons ignore it if their subject has changed in between.
            CostumeButtons[i].Subject = isWorn ? "take off" : "";
            LockIcons[i].SetActive(!Costumes.IsOwned(currentShip, costume));
        }
    }

    /// <summary>Puts the costume on, or takes it off if the ship wears it.</summary>
    public void ClickCostume(int costume)
    {
        SoundManager.PlayClick();
        if (!Costumes.IsOwned(currentShip, costume))
        {
            ToastManager.Instance.Show(Localize("costume_locked"));
            return;
        }
        Costumes.ToggleCostume(currentShip, costume);
        Refresh();
        HangarScreen.Instance?.Stage.RefreshCostume();
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
