/*
 * Draws one card of the strip for either a ship or a drone, without remembering which. ShowShip
 * and ShowDrone load the picture and gather the state, then both hand over to ShowState, which
 * sets the tint, level, frame, lock and red dot.
 */
namespace Vantorix.Game;

/// <summary>A ship or a drone in the hangar's strip.</summary>
public class HangarCard : Component
{
    static readonly Color LockedColor = Color.FromHex("#7F8FB8");

    public Button Button = null!;
    public Image Frame = null!;
    public Image Picture = null!;
    public Text LevelText = null!;
    public GameObject SelectionMark = null!;
    public GameObject LockMark = null!;
    public GameObject RedDot = null!;

    public UIRect Rect => Get<UIRect>()!;

    public void ShowShip(int ship, bool isSelected)
    {
        // A negative skin counts as 0, the ship itself, before the palette is looked up.
        Picture.Sprite = Sprite.Load(
            ShipLooks.GetSpriteName(ship),
            ShipLooks.GetPalette(Math.Max(0, BattleSkins.GetSkin(ship)))
        );
        // Availability decides here, not ownership, so a borrowed ship is not drawn as locked.
        ShowState(
            Ships.IsAvailable(ship),
            Ships.GetBattlePowerLevel(ship),
            isSelected,
            "Ship" + ship,
            HangarNews.HasShipNews(ship)
        );
    }

    public void ShowDrone(int drone, bool isSelected)
    {
        Picture.Sprite = Sprite.Load(
            $"drones/drone-{drone:00}",
            ShipLooks.GetPalette(EquippedLooks.GetDroneSkin(drone))
        );
        ShowState(
            Drones.IsOwned(drone),
            Drones.GetLevel(drone, 0),
            isSelected,
            "Drone" + drone,
            Drones.HasRedDot(drone)
        );
    }

    /// <param name="name">
    /// Names the ship or drone in <see cref="SeenNews"/>, which hides the red dot once the player has looked at it.
    /// </param>
    void ShowState(bool isOwned, int level, bool isSelected, string name, bool hasNews)
    {
        int newsCount = hasNews ? 1 : 0;
        // This must come before UpdateRedDot below, so that the news of a selected card already
        // counts as seen when the dot is decided.
        if (isSelected)
            SeenNews.MarkSeen(name, newsCount);
        Picture.Color = isOwned ? Color.White : LockedColor;
        Picture.Effects.Grey = isOwned ? 0 : 0.6f;
        LevelText.Value = isOwned ? Localize("level_number_short", level) : "";
        SelectionMark.SetActive(isSelected);
        Frame.Sprite = Sprite.Load(isSelected ? "ui/panel-card-selected" : "ui/panel-card");
        LockMark.SetActive(!isOwned);
        RedDot.SetActive(SeenNews.UpdateRedDot(name, newsCount));
    }
}
