/*
 * Fills one card of the strip for a ship or a drone. Show and ShowDrone load the picture in the
 * palette of the current skin and collect ownership, level and news, and both pass these to
 * ShowState, which sets the look that the two kinds share.
 */
namespace Vantorix.Game;

/// <summary>A ship or a drone in the hangar's strip.</summary>
public class ShipCard : Component
{
    static readonly Color Locked = Color.Hex("#7F8FB8");

    public Button button = null!;
    public Image frame = null!;
    public Image picture = null!;
    public Text power = null!;
    public GameObject selected = null!;
    public GameObject locked = null!;
    public GameObject notice = null!;

    public UIRect Rect => Get<UIRect>()!;

    public void Show(int ship, bool isSelected)
    {
        // A negative skin number is raised to 0 before its palette is looked up.
        picture.Sprite = Sprite.Load(
            ShipLooks.SpriteOf(ship),
            ShipLooks.PaletteOf(Math.Max(0, ItemManager.SkinOf(ship)))
        );
        ShowState(
            Ships.IsAvailable(ship),
            Ships.BattlePower(ship),
            isSelected,
            "Ship" + ship,
            CheckNotiUpgrade.HasRedDot(ship)
        );
    }

    public void ShowDrone(int drone, bool isSelected)
    {
        picture.Sprite = Sprite.Load(
            $"drones/drone-{drone:00}",
            ShipLooks.PaletteOf(ItemManager.GetDroneSkinActive(drone))
        );
        ShowState(Drones.IsOwned(drone), Drones.Level(drone, 0), isSelected, "Drone" + drone, Drones.HasRedDot(drone));
    }

    /// <summary>
    /// The place is the key under which news counts as seen, such as "Ship3" or "Drone3", so equal
    /// numbers do not clash. For ships, the level holds the battle power.
    /// </summary>
    void ShowState(bool owned, int level, bool isSelected, string place, bool isWorthALook)
    {
        int waiting = isWorthALook ? 1 : 0;
        // Marking comes before the red dot query below, so that the query already takes the
        // selection into account.
        if (isSelected)
            SeenNews.MarkSeen(place, waiting);
        picture.Color = owned ? Color.White : Locked;
        picture.Effects.Grey = owned ? 0 : 0.6f;
        power.Value = owned ? Localize("hangar_lv", level) : "";
        selected.SetActive(isSelected);
        frame.Sprite = Sprite.Load(isSelected ? "ui/panel-card-selected" : "ui/panel-card");
        locked.SetActive(!owned);
        notice.SetActive(SeenNews.HasRedDot(place, waiting));
    }
}
