namespace Vantorix.Game;

/// <summary>Lets the player assign ships to the three places of the fleet.</summary>
public sealed class FleetPicker : Component
{
    const float FlightSeconds = 0.3f;

    public Button[] SlotButtons = [];
    public Button[] ShipButtons = [];

    /// <summary>The selected ship while it flies from the list to its place.</summary>
    public Image FlyingShipImage = null!;

    int[] shipIndexBySlot = [];
    int selectedSlot;
    bool isBusy;
    Action onChanged = static () => { };

    internal void Show(Action onChanged)
    {
        this.onChanged = onChanged;
        shipIndexBySlot = PlanetFleet.LoadOrChooseBest();
        FlyingShipImage.GameObject.SetActive(false);
        for (int i = 0; i < SlotButtons.Length; i++)
        {
            int slot = i;
            SlotButtons[i].Clicked.SetOnlyListener(() => ClickSlot(slot));
        }
        for (int i = 0; i < ShipButtons.Length; i++)
        {
            int shipIndex = i;
            ShipButtons[i].GameObject.SetActive(PlanetFleet.IsOwned(shipIndex));
            GetPicture(ShipButtons[i]).Sprite = Sprite.Load(ShipLooks.GetSpriteName(shipIndex + 1));
            ShipButtons[i].Clicked.SetOnlyListener(() => ClickShip(shipIndex));
        }
        Refresh();
    }

    static Image GetPicture(Button button) => button.Transform.Find("Icon")!.GameObject.Get<Image>()!;

    void Refresh()
    {
        for (int slot = 0; slot < SlotButtons.Length; slot++)
        {
            GetPicture(SlotButtons[slot]).Sprite = Sprite.Load(ShipLooks.GetSpriteName(shipIndexBySlot[slot] + 1));
            SetSelected(SlotButtons[slot], slot == selectedSlot);
        }
        for (int shipIndex = 0; shipIndex < ShipButtons.Length; shipIndex++)
            SetSelected(ShipButtons[shipIndex], shipIndexBySlot.Contains(shipIndex));
    }

    static void SetSelected(Button button, bool isSelected) =>
        button.GameObject.Get<Image>()!.Sprite = Sprite.Load(isSelected ? "ui/panel-card-selected" : "ui/panel-card");

    void ClickSlot(int slot)
    {
        SoundManager.PlayClick();
        selectedSlot = slot;
        Refresh();
    }

    void ClickShip(int shipIndex)
    {
        if (isBusy || shipIndexBySlot[selectedSlot] == shipIndex)
            return;
        SoundManager.PlayClick();
        isBusy = true;
        FlyingShipImage.Sprite = Sprite.Load(ShipLooks.GetSpriteName(shipIndex + 1));
        FlyingShipImage.GameObject.SetActive(true);
        FlyingShipImage.Transform.Position = ShipButtons[shipIndex].Transform.Position;
        FlyingShipImage
            .Transform.TweenPosition(SlotButtons[selectedSlot].Transform.Position, FlightSeconds)
            .RunWhilePaused()
            .OnComplete(() => AssignShip(shipIndex));
    }

    void AssignShip(int shipIndex)
    {
        // A ship that already has a place swaps with the one in the selected place.
        int previousSlot = Array.IndexOf(shipIndexBySlot, shipIndex);
        if (previousSlot >= 0)
            shipIndexBySlot[previousSlot] = shipIndexBySlot[selectedSlot];
        shipIndexBySlot[selectedSlot] = shipIndex;
        isBusy = false;
        FlyingShipImage.GameObject.SetActive(false);
        SlotButtons[selectedSlot].Transform.BounceScale(new Vector2(0.12f), 0.25f, 2).RunWhilePaused();
        PlanetFleet.Save(shipIndexBySlot);
        Refresh();
        onChanged();
    }
}
