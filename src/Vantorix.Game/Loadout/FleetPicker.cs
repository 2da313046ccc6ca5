namespace Vantorix.Game;

/// <summary>
/// Assigns the player's ships to three places. A ship that already has a place swaps with the one it replaces.
/// </summary>
public sealed class FleetPicker : Component
{
    const float FlightTime = 0.3f;

    public Button[] slots = [];
    public Button[] choices = [];

    /// <summary>The selected ship while it flies from the list to its place.</summary>
    public Image flying = null!;

    int[] ships = [];
    int selectedSlot;
    bool isBusy;
    Action changed = static () => { };

    internal void Show(Action changed)
    {
        this.changed = changed;
        ships = HeroFleet.Load();
        flying.GameObject.SetActive(false);
        for (int i = 0; i < slots.Length; i++)
        {
            int slot = i;
            slots[i].OnClick.Set(() => Edit(slot));
        }
        for (int i = 0; i < choices.Length; i++)
        {
            int type = i;
            choices[i].GameObject.SetActive(HeroFleet.IsOwned(type));
            Picture(choices[i]).Sprite = Sprite.Load(ShipLooks.SpriteOf(type + 1));
            choices[i].OnClick.Set(() => Choose(type));
        }
        Refresh();
    }

    static Image Picture(Button button) => button.Transform.Find("Icon")!.GameObject.Get<Image>()!;

    void Refresh()
    {
        for (int slot = 0; slot < slots.Length; slot++)
        {
            Picture(slots[slot]).Sprite = Sprite.Load(ShipLooks.SpriteOf(ships[slot] + 1));
            slots[slot].GameObject.Get<Image>()!.Sprite = Sprite.Load(
                slot == selectedSlot ? "ui/panel-card-selected" : "ui/panel-card"
            );
        }
        for (int type = 0; type < choices.Length; type++)
            choices[type].GameObject.Get<Image>()!.Sprite = Sprite.Load(
                ships.Contains(type) ? "ui/panel-card-selected" : "ui/panel-card"
            );
    }

    void Edit(int slot)
    {
        SoundManager.PlayClick();
        selectedSlot = slot;
        Refresh();
    }

    void Choose(int type)
    {
        if (isBusy || ships[selectedSlot] == type)
            return;
        SoundManager.PlayClick();
        isBusy = true;
        flying.Sprite = Sprite.Load(ShipLooks.SpriteOf(type + 1));
        flying.GameObject.SetActive(true);
        flying.Transform.Position = choices[type].Transform.Position;
        flying
            .Transform.TweenPosition(slots[selectedSlot].Transform.Position, FlightTime)
            .Unscaled()
            .OnComplete(() => AssignShip(type));
    }

    void AssignShip(int type)
    {
        int previousSlot = Array.IndexOf(ships, type);
        if (previousSlot >= 0)
            ships[previousSlot] = ships[selectedSlot];
        ships[selectedSlot] = type;
        isBusy = false;
        flying.GameObject.SetActive(false);
        slots[selectedSlot].Transform.PunchScale(new Vector2(0.12f), 0.25f, 2).Unscaled();
        HeroFleet.Save(ships);
        Refresh();
        changed();
    }
}
