/*
 * Draws one skin as a picture with a frame, a lock, a worn mark and a red dot. Show and ShowDrone
 * work out the state for a ship or a drone, and both pass it to ShowState.
 */
namespace Vantorix.Game;

/// <summary>A button in the row of skins of a ship or drone.</summary>
public class SkinSwatch : Component
{
    static readonly Color LockedColor = Color.FromHex("#A8B0C8");

    public Button Button = null!;
    public Image Frame = null!;
    public Image Picture = null!;
    public GameObject LockMark = null!;
    public GameObject WornMark = null!;
    public GameObject RedDot = null!;

    public void Show(int ship, int skin, bool isShown, bool isWorn)
    {
        GameObject.SetActive(Skins.IsAvailableInGame(ship, skin));
        Picture.Sprite = Sprite.Load(ShipLooks.GetSpriteName(ship), ShipLooks.GetPalette(skin));
        string place = $"Skin{ship}-{skin}";
        // News means something to buy or upgrade, and only on a ship that the player owns.
        bool isWorthALook = Ships.IsOwned(ship) && (Skins.CanBuy(ship, skin) || Skins.CanUpgrade(ship, skin));
        int waitingCount = isWorthALook ? 1 : 0;
        // The previewed skin is marked as seen before the red dot is updated below, so the dot
        // already takes this visit into account.
        if (isShown)
            SeenNews.MarkSeen(place, waitingCount);
        ShowState(Skins.IsOwned(ship, skin), isShown, isWorn, SeenNews.UpdateRedDot(place, waitingCount));
    }

    public void ShowDrone(int drone, int skin, bool isShown, bool isWorn)
    {
        // The number has at least two digits: drone 3 loads "drones/drone-03".
        Picture.Sprite = Sprite.Load($"drones/drone-{drone:00}", ShipLooks.GetPalette(skin));
        ShowState(Drones.HasSkin(drone, skin), isShown, isWorn, hasRedDot: false);
    }

    void ShowState(bool isOwned, bool isShown, bool isWorn, bool hasRedDot)
    {
        Picture.Color = isOwned ? Color.White : LockedColor;
        Frame.Sprite = Sprite.Load(isShown ? "ui/panel-card-selected" : "ui/panel-inset");
        LockMark.SetActive(!isOwned);
        WornMark.SetActive(isWorn);
        RedDot.SetActive(hasRedDot);
    }
}
