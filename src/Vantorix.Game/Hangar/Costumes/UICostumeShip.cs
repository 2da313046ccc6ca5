namespace Vantorix.Game;

/// <summary>Puts an owned costume on a ship, or takes it off.</summary>
public sealed class UICostumeShip : SingletonPopup<UICostumeShip>
{
    /// <summary>One button per costume, with an image, a selection mark and a padlock for each.</summary>
    public Button[] costumeObj = [];
    public Image[] imgShip = [];
    public GameObject[] selectCostume = [];
    public GameObject[] padlock = [];

    int currentShip;

    public void Show(int ship)
    {
        currentShip = ship;
        for (int i = 0; i < costumeObj.Length; i++)
        {
            int costume = i + 1;
            costumeObj[i].GameObject.SetActive(Costumes.Exists(ship, costume));
            costumeObj[i].OnClick.Set(() => ClickSelect(costume));
            imgShip[i].Sprite = Sprite.Load(ShipLooks.SpriteOf(ship), Costumes.PaletteOf(costume));
            imgShip[i].Effects.Grey = Costumes.IsOwned(ship, costume) ? 0 : 0.85f;
        }
        Refresh();
        Show();
    }

    void Refresh()
    {
        for (int i = 0; i < costumeObj.Length; i++)
        {
            bool isWorn = Costumes.EquippedCostume(currentShip) == i + 1;
            selectCostume[i].SetActive(isWorn);
            // Prevents the second half of a double click from taking off what the first half has put on.
            costumeObj[i].Subject = isWorn ? "take off" : "";
            padlock[i].SetActive(!Costumes.IsOwned(currentShip, i + 1));
        }
    }

    public void ClickSelect(int costume)
    {
        SoundManager.PlayClick();
        if (!Costumes.IsOwned(currentShip, costume))
        {
            ToastManager.instance.Show(Localize("costume_locked"));
            return;
        }
        Costumes.Toggle(currentShip, costume);
        Refresh();
        HangarScreen.instance?.stage.RefreshCostume();
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
