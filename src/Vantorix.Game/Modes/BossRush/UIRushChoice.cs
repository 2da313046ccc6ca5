/*
 * Fills a popup with one cell per ship or drone and stores the tapped one in RushState. Show sets
 * the seat first, because the title, the cells and each later tap depend on it. A cell keeps the
 * craft number and ownership it was built with. Choose either refuses with a toast and leaves the
 * popup open, or stores and saves the choice, refreshes UIBossRush if there is one, and hides.
 */
namespace Vantorix.Game;

/// <summary>Selects the ship for the boss rush, or the drone for one of the two slots.</summary>
public sealed class UIRushChoice : SingletonPopup<UIRushChoice>
{
    public Transform items = null!;
    public Text title = null!;
    public Button btnClose = null!;

    /// <summary>0 for the ship, 1 and 2 for the drones.</summary>
    int seat;

    public void Show(int seat)
    {
        this.seat = seat;
        btnClose.OnClick.Set(Hide);
        title.Key = seat == 0 ? "rush_choose_ship" : "rush_choose_drone";
        if (seat == 0)
            AddShips();
        else
            AddDrones();
        ShowOnTop();
    }

    void AddShips()
    {
        for (int ship = 1; ship <= GameNumbers.MAX_SHIP; ship++)
        {
            Sprite picture = Sprite.Load(ShipLooks.SpriteOf(ship), ShipLooks.PaletteOf(ItemManager.SkinOf(ship)));
            Add(ship, picture, Ships.IsAvailable(ship));
        }
    }

    void AddDrones()
    {
        // Craft 0 leaves the slot empty. It counts as owned and is exempt from the check for a
        // taken drone, so both slots can be empty at once.
        Add(0, Sprite.Load("icons/close"), isOwned: true);
        for (int drone = 1; drone <= GameNumbers.MAX_DRONE; drone++)
            Add(drone, UIBossRush.DronePicture(drone), Drones.IsOwned(drone));
    }

    int Chosen => seat == 0 ? RushState.BossRushShip : RushState.GetBossRushDrone(seat - 1);

    void Add(int craft, Sprite? picture, bool isOwned)
    {
        ChoiceCell cell = ChoiceCell.Add(items, picture, "", isOwned: false, () => Choose(craft, isOwned));
        cell.picture.Color = isOwned ? Color.White : Color.Hex("#101830");
        cell.select.SetActive(craft == Chosen);
    }

    void Choose(int craft, bool isOwned)
    {
        SoundManager.PlayClick();
        // Seats 1 and 2 are drone slots 0 and 1, so this is the slot of the other drone.
        int otherSlot = 2 - seat;
        // For example, in seat 1 drone 3 is refused while slot 1 holds 3. Seat 0 must be ruled out
        // first, as its otherSlot would be 2.
        bool isTaken = seat > 0 && craft > 0 && RushState.GetBossRushDrone(otherSlot) == craft;
        if (!isOwned || isTaken)
        {
            string notOwnedKey = seat == 0 ? "rush_ship_not_owned" : "rush_drone_not_owned";
            ToastManager.instance.Show(Localize(isTaken ? "rush_drone_taken" : notOwnedKey));
            return;
        }
        if (seat == 0)
            RushState.BossRushShip = craft;
        else
            RushState.SetBossRushDrone(seat - 1, craft);
        MGEncryptedData.Save(false);
        if (UIBossRush.hasInstance)
            UIBossRush.Instance.Refresh();
        Hide();
    }
}
