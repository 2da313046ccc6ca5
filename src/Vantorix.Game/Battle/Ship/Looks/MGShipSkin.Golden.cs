namespace Vantorix.Game;

public partial class MGShipSkin
{
    /// <summary>Shows the hull in gold, or in its usual colours.</summary>
    public void SetGolden(bool isGolden) => ApplyPalette(isGolden ? "golden" : OwnPalette);

    /// <summary>The costume of another player's ship; null for the player's own.</summary>
    int? othersCostume;

    /// <summary>Creates a ship for display on a menu screen.</summary>
    /// <param name="othersCostume">Costume of the other player whose ship is shown; null for the player's own.</param>
    public static MGShipSkin ForMenu(int ship, int skin, Transform parent, int? othersCostume = null)
    {
        GameObject thing = Templates.Create(
            $"{MGShipSkinController.SKIN_PATH}{ship}/{skin}",
            parent: parent,
            active: false
        );
        MGShipSkin look = thing.Get<MGShipSkin>()!;
        look.isUI = true;
        look.shipIndex = ship - 1;
        look.skinIndex = skin;
        look.othersCostume = othersCostume;
        thing.SetActive(true);
        return look;
    }

    string? OwnPalette => Costumes.PaletteOf(othersCostume ?? Costumes.EquippedCostume(shipIndex + 1), skinIndex);

    /// <summary>Applies the costume's colours. The tab for choosing skins shows the skin's colours instead.</summary>
    public void SetCostume() =>
        ApplyPalette(
            isUI && UIUpgradeShip.instance is { ShowsSkins: true } ? ShipLooks.PaletteOf(skinIndex) : OwnPalette
        );

    void ApplyPalette(string? palette)
    {
        foreach (Renderer part in hull)
        {
            if (
                part is SpriteRenderer { Sprite: { } drawing } picture
                && drawing.Name.StartsWith("ships/", StringComparison.Ordinal)
            )
                picture.Sprite = Sprite.Load(drawing.Name, palette);
        }
    }
}
