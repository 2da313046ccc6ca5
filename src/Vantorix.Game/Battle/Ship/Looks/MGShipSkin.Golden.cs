namespace Vantorix.Game;

public partial class MGShipSkin
{
    /// <summary>All of the hull in gold, or in the skin's own colours again.</summary>
    public void WearGold(bool isGolden)
    {
        string? palette = isGolden ? "golden" : ShipLooks.PaletteOf(skinIndex);
        foreach (Renderer part in hull)
        {
            if (part is SpriteRenderer { Sprite: { } drawing } picture && drawing.Name.StartsWith("ships/", StringComparison.Ordinal))
                picture.Sprite = Sprite.Load(drawing.Name, palette);
        }
    }
}
