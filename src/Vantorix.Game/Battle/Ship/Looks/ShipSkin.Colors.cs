namespace Vantorix.Game;

/// <summary>
/// The colours of the hull. Usually they are those of the skin, but a costume replaces them, and the golden form
/// replaces both.
/// </summary>
public partial class ShipSkin
{
    /// <summary>The costume of the ship if it belongs to another player; null for the player's own ship.</summary>
    int? otherPlayersCostume;

    int Costume => otherPlayersCostume ?? Costumes.GetEquippedCostume(Ship);

    /// <summary>The palette of the costume or, without one, that of the skin.</summary>
    string? UsualPalette => Costumes.GetPalette(Costume, SkinIndex);

    /// <summary>Shows the hull in gold, or in its usual colours.</summary>
    public void SetGolden(bool isGolden) => ApplyPalette(isGolden ? "golden" : UsualPalette);

    /// <summary>Applies the costume's colours. The tab for choosing skins shows the skin's colours instead.</summary>
    public void ApplyCostume()
    {
        bool isOnSkinTab = IsInMenu && HangarDetailsPanel.Instance is { ShowsSkins: true };
        ApplyPalette(isOnSkinTab ? ShipLooks.GetPalette(SkinIndex) : UsualPalette);
    }

    void ApplyPalette(string? palette)
    {
        foreach (Renderer part in hull)
        {
            if (part is not SpriteRenderer { Sprite: { } sprite } renderer)
                continue;
            // Missiles and debris keep their colours.
            bool hasShipColors = sprite.Name.StartsWith("ships/", StringComparison.Ordinal);
            if (hasShipColors)
                renderer.Sprite = Sprite.Load(sprite.Name, palette);
        }
    }
}
