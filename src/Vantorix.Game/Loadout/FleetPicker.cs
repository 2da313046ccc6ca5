/*
 * Shows the fleet as a row of places above a list of owned ships, and saves each change at once.
 * Show loads the fleet and wires the buttons; a click on a place selects it, and a click on a ship
 * starts a flight whose end calls AssignShip. That method updates shipBySlot, saves it, redraws
 * through Refresh and then notifies the caller.
 */
namespace Vantorix.Game;

/// <summary>Lets the player assign ships to the three places of the fleet.</summary>
public sealed class FleetPicker : Component
{
    const float FlightSeconds = 0.3f;

    public Button[] SlotButtons = [];
    public Button[] ShipButtons = [];

    /// <summary>The selected ship while it flies from the list to its place.</summary>
    public Image FlyingShipImage = null!;

    /// <summary>
    /// Indexed by place from 0, but holds ship numbers from 1, so ship 3 belongs to ShipButtons[2].
    /// </summary>
    int[] shipBySlot = [];
    int selectedSlot;
    /// <summary>
    /// True while a ship flies. Further ship clicks are ignored until then, since all flights share
    /// one image and one callback.
    /// </summary>
    bool isBusy;
    Action onChanged = static () => { };

    internal void Show(Action onChanged)
    {
        this.onChanged = onChanged;
        shipBySlot = PlanetFleet.LoadOrChooseBest();
        FlyingShipImage.GameObject.SetActive(false);
        for (int i = 0; i < SlotButtons.Length; i++)
        {
            // The listener needs its own copy, because a for loop has a single i, which equals
            // SlotButtons.Length by the time of a click.
            int slot = i;
            SlotButtons[i].Clicked.SetOnlyListener(() => ClickSlot(slot));
        }
        for (int i = 0; i < ShipButtons.Length; i++)
        {
            int ship = i + 1;
            ShipButtons[i].GameObject.SetActive(PlanetFleet.IsOwned(ship));
            GetPicture(ShipButtons[i]).Sprite = Sprite.Load(ShipLooks.GetSpriteName(ship));
            ShipButtons[i].Clicked.SetOnlyListener(() => ClickShip(ship));
        }
        Refresh();
    }

    static Image GetPicture(Button button) => button.Transform.Find("Icon")!.GameObject.Get<Image>()!;

    void Refresh()
    {
        for (int slot = 0; slot < SlotButtons.Length; slot++)
        {
            GetPicture(SlotButtons[slot]).Sprite = Sprite.Load(ShipLooks.GetSpriteName(shipBySlot[slot]));
            SetSelected(SlotButtons[slot], slot == selectedSlot);
        }
        for (int i = 0; i < ShipButtons.Length; i++)
            SetSelected(ShipButtons[i], shipBySlot.Contains(i + 1));
    }

    static void SetSelected(Button button, bool isSelected) =>
        button.GameObject.Get<Image>()!.Sprite = Sprite.Load(isSelected ? "ui/panel-card-selected" : "ui/panel-card");

    void ClickSlot(int slot)
    {
        SoundManager.PlayClick();
        selectedSlot = slot;
        Refresh();
    }

    void ClickShip(int ship)
    {
        if (isBusy || shipBySlot[selectedSlot] == ship)
            return;
        SoundManager.PlayClick();
        isBusy = true;
        FlyingShipImage.Sprite = Sprite.Load(ShipLooks.GetSpriteName(ship));
        FlyingShipImage.GameObject.SetActive(true);
        FlyingShipImage.Transform.Position = ShipButtons[ship - 1].Transform.Position;
        FlyingShipImage
            .Transform.TweenPosition(SlotButtons[selectedSlot].Transform.Position, FlightSeconds)
            .RunWhilePaused()
            .OnComplete(() => AssignShip(ship));
    }

    void AssignShip(int ship)
    {
        // A ship that already has a place swaps with the one in the selected place.
        int previousSlot = Array.IndexOf(shipBySlot, ship);
        // The displaced ship must be moved before its place is overwritten. With ships 4, 7, 2 and
        // the first place selected, choosing 2 gives 2, 7, 4. A ship without a place has index -1
        // and simply replaces the selected one.
        if (previousSlot >= 0)
            shipBySlot[previousSlot] = shipBySlot[selectedSlot];
        shipBySlot[selectedSlot] = ship;
        isBusy = false;
        FlyingShipImage.GameObject.SetActive(false);
        SlotButtons[selectedSlot].Transform.BounceScale(new Vector2(0.12f), 0.25f, 2).RunWhilePaused();
        // Saved before onChanged runs, so the callback can already load the new fleet.
        PlanetFleet.Save(shipBySlot);
        Refresh();
        onChanged();
    }
}
