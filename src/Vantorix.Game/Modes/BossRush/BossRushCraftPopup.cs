namespace Vantorix.Game;

/// <summary>Selects the ship for the boss rush, or the drone for one of the two slots.</summary>
public sealed class BossRushCraftPopup : SingletonPopup<BossRushCraftPopup>
{
    public Transform CellList = null!;
    public Text TitleText = null!;
    public Button CloseButton = null!;

    /// <summary>0 for the ship, 1 and 2 for the drones.</summary>
    int slotIndex;

    public void Show(int seat)
    {
        this.slotIndex = seat;
        CloseButton.OnClick.SetOnlyListener(Hide);
        TitleText.Key = seat == 0 ? "rush_choose_ship" : "rush_choose_drone";
        if (seat == 0)
            AddShips();
        else
            AddDrones();
        ShowOnTop();
    }

    void AddShips()
    {
        for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
        {
            Sprite picture = Sprite.Load(ShipLooks.SpriteOf(ship), ShipLooks.PaletteOf(PlayerState.SkinOf(ship)));
            AddCell(ship, picture, Ships.IsAvailable(ship));
        }
    }

    void AddDrones()
    {
        AddCell(0, Sprite.Load("icons/close"), isOwned: true);
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
            AddCell(drone, BossRushLobbyPopup.DronePicture(drone), Drones.IsOwned(drone));
    }

    int ChosenCraft => slotIndex == 0 ? RushState.ShipNumber : RushState.GetDrone(slotIndex - 1);

    void AddCell(int craft, Sprite? picture, bool isOwned)
    {
        ChoiceCell cell = ChoiceCell.Add(CellList, picture, "", isOwned: false, () => Choose(craft, isOwned));
        cell.Picture.Color = isOwned ? Color.White : Color.FromHex("#101830");
        cell.SelectionFrame.SetActive(craft == ChosenCraft);
    }

    void Choose(int craft, bool isOwned)
    {
        SoundManager.PlayClick();
        // Seats 1 and 2 are drone slots 0 and 1, so this is the slot of the other drone.
        int otherSlot = 2 - slotIndex;
        bool isTaken = slotIndex > 0 && craft > 0 && RushState.GetDrone(otherSlot) == craft;
        if (!isOwned || isTaken)
        {
            string notOwnedKey = slotIndex == 0 ? "rush_ship_not_owned" : "rush_drone_not_owned";
            ToastManager.Instance.Show(Localize(isTaken ? "rush_drone_taken" : notOwnedKey));
            return;
        }
        if (slotIndex == 0)
            RushState.ShipNumber = craft;
        else
            RushState.SetDrone(slotIndex - 1, craft);
        SaveData.Save(false);
        if (BossRushLobbyPopup.HasInstance)
            BossRushLobbyPopup.Instance.Refresh();
        Hide();
    }
}
