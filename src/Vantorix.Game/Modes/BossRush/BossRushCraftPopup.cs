namespace Vantorix.Game;

/// <summary>Selects the ship for the boss rush, or the drone for one of the two slots. Both are called craft.</summary>
public sealed class BossRushCraftPopup : SingletonPopup<BossRushCraftPopup>
{
    static readonly Color NotOwnedColor = Color.FromHex("#101830");

    public Transform CellList = null!;
    public Text TitleText = null!;
    public Button CloseButton = null!;

    /// <summary>0 for the ship, 1 and 2 for the drones.</summary>
    int slot;

    bool IsForShip => slot == 0;
    int OtherDroneSlot => slot == 1 ? 2 : 1;

    /// <summary>The number of the ship or drone that is in the slot now.</summary>
    int ChosenCraft => IsForShip ? BossRushState.ShipNumber : BossRushState.GetDrone(slot);

    public void Show(int slot)
    {
        this.slot = slot;
        CloseButton.Clicked.SetOnlyListener(Hide);
        TitleText.Key = IsForShip ? "boss_rush_choose_ship" : "boss_rush_choose_drone";
        CellList.DestroyChildren();
        if (IsForShip)
            AddShips();
        else
            AddDrones();
        ShowOnTop();
    }

    void AddShips()
    {
        for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
        {
            Sprite picture = Sprite.Load(
                ShipLooks.GetSpriteName(ship),
                ShipLooks.GetPalette(BattleSkins.GetSkin(ship))
            );
            AddCell(ship, picture, Ships.IsAvailable(ship));
        }
    }

    void AddDrones()
    {
        // Drone 0 leaves the slot empty.
        AddCell(0, Sprite.Load("icons/close"), isOwned: true);
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
            AddCell(drone, BossRushLobbyPopup.GetDronePicture(drone), Drones.IsOwned(drone));
    }

    void AddCell(int craft, Sprite? picture, bool isOwned)
    {
        // All cells can be clicked, because those of missing craft say what is missing.
        ChoiceCell cell = ChoiceCell.Add(CellList, picture, "", canChoose: true, () => Choose(craft, isOwned));
        cell.Picture.Color = isOwned ? Color.White : NotOwnedColor;
        cell.SelectionFrame.SetActive(craft == ChosenCraft);
    }

    void Choose(int craft, bool isOwned)
    {
        SoundManager.PlayClick();
        bool isInOtherSlot = !IsForShip && craft > 0 && BossRushState.GetDrone(OtherDroneSlot) == craft;
        if (isInOtherSlot)
        {
            ToastManager.Instance.Show(Localize("boss_rush_drone_taken"));
            return;
        }
        if (!isOwned)
        {
            ToastManager.Instance.Show(Localize(IsForShip ? "reward_needs_ship" : "reward_needs_drone"));
            return;
        }
        if (IsForShip)
            BossRushState.ShipNumber = craft;
        else
            BossRushState.SetDrone(slot, craft);
        SaveData.Save();
        if (BossRushLobbyPopup.HasInstance)
            BossRushLobbyPopup.Instance.Refresh();
        Hide();
    }
}
