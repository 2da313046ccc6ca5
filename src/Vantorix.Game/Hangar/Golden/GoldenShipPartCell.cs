/*
 * Shows a part in one of two looks, owned or missing, and sets each element on every call, so a
 * cell can be filled again for another part.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>One part of a golden ship, and how many of it the player has.</summary>
public sealed class GoldenShipPartCell : Component
{
    static readonly Color MissingColor = Color.FromHex("#39456E");

    public Button Button = null!;
    public Image Background = null!;
    public Image PartImage = null!;
    public Text PartNumberText = null!;
    public Text QuantityText = null!;
    public GameObject SelectionMark = null!;

    public void Show(int part, int quantity, bool isSelected)
    {
        // The icon is the same for all parts, so only the Roman number tells them apart; a missing
        // part is tinted.
        PartImage.Sprite = Sprite.Load("icons/golden-part");
        PartImage.Color = quantity > 0 ? Color.White : MissingColor;
        Background.Sprite = Sprite.Load(quantity > 0 ? "ui/frame-legend" : "ui/frame-common");
        PartNumberText.Value = part.ToRoman();
        QuantityText.Value = quantity > 0 ? "x" + quantity.ToString(CultureInfo.InvariantCulture) : "";
        SelectionMark.SetActive(isSelected);
    }
}
