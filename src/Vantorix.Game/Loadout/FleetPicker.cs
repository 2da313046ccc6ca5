namespace Vantorix.Game;

/// <summary>
/// Assigns the player's ships to three places. A ship that already has a place swaps with the one it replaces.
/// </summary>
public sealed class FleetPicker : Component
{
    const float FlightSeconds = 0.3f;

    public Button[] SlotButtons = [];
    public Button[] ShipButtons = [];

    /// <summary>The selected ship while it flies from the list to its place.</summary>
    public Image FlyingShipImage = null!;

    int[] shipTypesBySlot = [];
    int selectedSlot;
    bool isBusy;
    Action onChanged = static () => { };

    internal void Show(Action changed)
    {
        this.onChanged = changed;
        shipTypesBySlot = HeroFleet.LoadOrChooseBest();
        FlyingShipImage.GameObject.SetActive(false);
        for (int i = 0; i < SlotButtons.Length; i++)
        {
            int slot = i;
            SlotButtons[i].OnClick.SetOnlyListener(() => ClickSlot(slot));
        }
        for (int i = 0; i < ShipButtons.Length; i++)
        {
            int type = i;
            ShipButtons[i].GameObject.SetActive(HeroFleet.IsOwned(type));
            Picture(ShipButtons[i]).Sprite = Sprite.Load(ShipLooks.SpriteOf(type + 1));
            ShipButtons[i].OnClick.SetOnlyListener(() => ClickShip(type));
        }
        Refresh();
    }

    static Image Picture(Button button) => button.Transform.Find("Icon")!.GameObject.Get<Image>()!;

    void Refresh()
    {
        for (int slot = 0; slot < SlotButtons.Length; slot++)
        {
            Picture(SlotButtons[slot]).Sprite = Sprite.Load(ShipLooks.SpriteOf(shipTypesBySlot[slot] + 1));
            SlotButtons[slot].GameObject.Get<Image>()!.Sprite = Sprite.Load(
                slot == selectedSlot ? "ui/panel-card-selected" : "ui/panel-card"
            );
        }
        for (int type = 0; type < ShipButtons.Length; type++)
            ShipButtons[type].GameObject.Get<Image>()!.Sprite = Sprite.Load(
                shipTypesBySlot.Contains(type) ? "ui/panel-card-selected" : "ui/panel-card"
            );
    }

    void ClickSlot(int slot)
    {
        SoundManager.PlayClick();
        selectedSlot = slot;
        Refresh();
    }

    void ClickShip(int type)
    {
        if (isBusy || shipTypesBySlot[selectedSlot] == type)
            return;
        SoundManager.PlayClick();
        isBusy = true;
        FlyingShipImage.Sprite = Sprite.Load(ShipLooks.SpriteOf(type + 1));
        FlyingShipImage.GameObject.SetActive(true);
        FlyingShipImage.Transform.Position = ShipButtons[type].Transform.Position;
        FlyingShipImage
            .Transform.TweenPosition(SlotButtons[selectedSlot].Transform.Position, FlightSeconds)
            .RunWhilePaused()
            .OnComplete(() => AssignShip(type));
    }

    void AssignShip(int type)
    {
        int previousSlot = Array.IndexOf(shipTypesBySlot, type);
        if (previousSlot >= 0)
            shipTypesBySlot[previousSlot] = shipTypesBySlot[selectedSlot];
        shipTypesBySlot[selectedSlot] = type;
        isBusy = false;
        FlyingShipImage.GameObject.SetActive(false);
        SlotButtons[selectedSlot].Transform.BounceScale(new Vector2(0.12f), 0.25f, 2).RunWhilePaused();
        HeroFleet.Save(shipTypesBySlot);
        Refresh();
        onChanged();
    }
}
