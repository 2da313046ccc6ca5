/*
 * Fills one cell for a golden ship part entirely from the values passed to Show. The cell
 * remembers none of them, so a changed count or selection appears only after another call.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>One part of a golden ship, and how many of it the player has.</summary>
public sealed class UIHextechPart : Component
{
    static readonly Color Missing = Color.Hex("#39456E");

    public Button button = null!;
    public Image imgBg = null!;
    public Image imgItem = null!;
    public Text txtName = null!;
    public Text txtValue = null!;
    public GameObject selected = null!;

    public void Show(int ship, int part, int quantity, bool isSelected)
    {
        imgItem.Sprite = Sprite.Load("icons/golden-part");
        imgItem.Color = quantity > 0 ? Color.White : Missing;
        imgBg.Sprite = Sprite.Load(quantity > 0 ? "ui/frame-legend" : "ui/frame-common");
        // The part indexes Numerals directly, so it counts from 0 and must stay within that array.
        txtName.Value = ItemRewardAll.Numerals[part];
        txtValue.Value = quantity > 0 ? "x" + quantity.ToString(CultureInfo.InvariantCulture) : "";
        selected.SetActive(isSelected);
    }
}
