/*
 * Fills one card from the saved state of a ship. Show sets each part for both outcomes, so the
 * same card can be shown again for another ship or selection without leftovers.
 */
namespace Vantorix.Game;

/// <summary>A ship in the hangar's strip.</summary>
public class ShipCard : Component
{
    static readonly Color Locked = Color.Hex("#7F8FB8");

    public Button button = null!;
    public Image frame = null!, picture = null!;
    public Text power = null!;
    public GameObject selected = null!, locked = null!, notice = null!;

    public UIRect Rect => Get<UIRect>()!;

    public void Show(int ship, bool isSelected)
    {
        bool owned = Ships.IsOwned(ship);
        // A negative skin number counts as 0, so -1 gives the palette of skin 0.
        int skin = Math.Max(0, ItemManager.SkinOf(ship));
        picture.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship), ShipLooks.PaletteOf(skin));
        picture.Color = owned ? Color.White : Locked;
        picture.Effects.Grey = owned ? 0 : 0.6f;
        power.Value = owned ? LocalizationManager.Instance.GetLocalizedValue("hangar_lv", Ships.Power(ship)) : "";
        selected.SetActive(isSelected);
        frame.Sprite = Sprite.Load(isSelected ? "ui/panel-card-selected" : "ui/panel-card");
        locked.SetActive(!owned);
        // The selected card gets no notice, even if its ship is worth a look.
        notice.SetActive(!isSelected && CheckNotiUpgrade.WorthALook(ship));
    }
}
