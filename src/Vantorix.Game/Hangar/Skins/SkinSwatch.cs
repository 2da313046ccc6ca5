namespace Vantorix.Game;

/// <summary>A button in the row of skins of a ship or drone.</summary>
public class SkinSwatch : Component
{
    static readonly Color Locked = Color.Hex("#A8B0C8");

    public Button button = null!;
    public Image frame = null!;
    public Image picture = null!;
    public GameObject locked = null!;
    public GameObject worn = null!;
    public GameObject notice = null!;

    public void Show(int ship, int skin, bool isShown, bool isWorn)
    {
        GameObject.SetActive(Skins.Exists(ship, skin));
        picture.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship), ShipLooks.PaletteOf(skin));
        string place = $"Skin{ship}-{skin}";
        int waiting = Ships.IsOwned(ship) && (Skins.CanBuy(ship, skin) || Skins.CanUpgrade(ship, skin)) ? 1 : 0;
        if (isShown)
            SeenNews.MarkSeen(place, waiting);
        ShowState(Skins.IsOwned(ship, skin), isShown, isWorn, SeenNews.HasRedDot(place, waiting));
    }

    public void ShowDrone(int drone, int skin, bool isShown, bool isWorn)
    {
        picture.Sprite = Sprite.Load($"drones/drone-{drone:00}", ShipLooks.PaletteOf(skin));
        ShowState(Drones.OwnsSkin(drone, skin), isShown, isWorn, false);
    }

    void ShowState(bool owned, bool isShown, bool isWorn, bool hasNotice)
    {
        picture.Color = owned ? Color.White : Locked;
        frame.Sprite = Sprite.Load(isShown ? "ui/panel-card-selected" : "ui/panel-inset");
        locked.SetActive(!owned);
        worn.SetActive(isWorn);
        notice.SetActive(hasNotice);
    }
}
