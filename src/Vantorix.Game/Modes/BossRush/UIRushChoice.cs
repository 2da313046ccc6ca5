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
        if (seat > 0)
            Add(0, Sprite.Load("icons/close"), isOwned: true);
        for (int craft = 1; craft <= (seat == 0 ? GameNumbers.MAX_SHIP : GameNumbers.MAX_DRONE); craft++)
        {
            if (seat == 0)
                Add(
                    craft,
                    Sprite.Load(ShipLooks.SpriteOf(craft), ShipLooks.PaletteOf(ItemManager.SkinOf(craft))),
                    Ships.IsAvailable(craft)
                );
            else
                Add(craft, UIBossRush.DronePicture(craft), Drones.IsOwned(craft));
        }
        Show(null, true, null);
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
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        bool isTaken = seat > 0 && craft > 0 && RushState.GetBossRushDrone(2 - seat) == craft;
        if (!isOwned || isTaken)
        {
            ToastManager.instance.Show(
                Localize(
                    isTaken ? "rush_drone_taken"
                    : seat == 0 ? "rush_ship_not_owned"
                    : "rush_drone_not_owned"
                )
            );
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
