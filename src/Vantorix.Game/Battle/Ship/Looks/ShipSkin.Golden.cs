namespace Vantorix.Game;

/// <summary>
/// The colours of the hull. Usually they are those of the skin, but a costume replaces them, and the golden form
/// replaces both.
/// </summary>
public partial class ShipSkin
{
    /// <summary>The costume of the ship if it belongs to another player; null for the player's own ship.</summary>
    int? otherPlayersCostume;

    /// <summary>Creates a ship for display on a menu screen.</summary>
    /// <param name="otherPlayersCostume">
    /// The costume of the ship if it belongs to another player; null for the player's own ship.
    /// </param>
    public static ShipSkin CreateForMenu(int ship, int skin, Transform parent, int? otherPlayersCostume = null)
    {
        GameObject shipObject = Templates.Create(
            $"{ShipSkinController.SkinTemplateFolder}{ship}/{skin}",
            parent: parent,
            active: false
        );
        ShipSkin shipSkin = shipObject.Get<ShipSkin>()!;
        shipSkin.IsInMenu = true;
        shipSkin.Ship = ship;
        shipSkin.SkinIndex = skin;
        shipSkin.otherPlayersCostume = otherPlayersCostume;
        shipObject.SetActive(true);
        return shipSkin;
    }

    int Costume => otherPlayersCostume ?? Costumes.GetEquippedCostume(Ship);

    string? OwnPalette => Costumes.GetPalette(Costume, SkinIndex);

    /// <summary>Shows the hull in gold, or in its usual colours.</summary>
    public void SetGolden(bool isGolden) => ApplyPalette(isGolden ? "golden" : OwnPalette);

    /// <summary>Applies the costume's colours. The tab for choosing skins shows the skin's colours instead.</summary>
    public void ApplyCostume()
    {
        bool isOnSkinTab = IsInMenu && ShipDetailsPanel.Instance is { ShowsSkins: true };
        ApplyPalette(isOnSkinTab ? ShipLooks.GetPalette(SkinIndex) : OwnPalette);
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
