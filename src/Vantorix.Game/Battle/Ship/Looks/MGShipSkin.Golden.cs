namespace Vantorix.Game;

public partial class MGShipSkin
{
    /// <summary>All of the hull in gold, or as it is dressed otherwise.</summary>
    public void WearGold(bool isGolden) => Paint(isGolden ? "golden" : OwnPalette);

    string? OwnPalette => Costumes.Worn(shipIndex + 1) is > 0 and var costume ? Costumes.PaletteOf(costume) : ShipLooks.PaletteOf(skinIndex);

    /// <summary>A costume hides the skin, except where skins are chosen.</summary>
    public void SetCostume() => Paint(isUI && UIUpgradeShip.instance is { ShowsSkins: true } ? ShipLooks.PaletteOf(skinIndex) : OwnPalette);

    void Paint(string? palette)
    {
        foreach (Renderer part in hull)
        {
            if (part is SpriteRenderer { Sprite: { } drawing } picture && drawing.Name.StartsWith("ships/", StringComparison.Ordinal))
                picture.Sprite = Sprite.Load(drawing.Name, palette);
        }
    }
}
