namespace Vantorix.Game;

public partial class MGShipSkin
{
    /// <summary>All of the hull in gold, or as it is dressed otherwise.</summary>
    public void WearGold(bool isGolden) => Paint(isGolden ? "golden" : OwnPalette);

    /// <summary>What somebody else's ship wears; none for the player's own.</summary>
    int? othersCostume;

    /// <summary>Hovers on a menu screen.</summary>
    /// <param name="othersCostume">Dresses it as another player has it.</param>
    public static MGShipSkin ForMenu(int ship, int skin, Transform parent, int? othersCostume = null)
    {
        GameObject thing = Templates.Create($"{MGShipSkinController.SKIN_PATH}{ship}/{skin}", parent: parent, active: false);
        MGShipSkin look = thing.Get<MGShipSkin>()!;
        (look.isUI, look.shipIndex, look.skinIndex, look.othersCostume) = (true, ship - 1, skin, othersCostume);
        thing.SetActive(true);
        return look;
    }

    string? OwnPalette => Costumes.PaletteOf(othersCostume ?? Costumes.Worn(shipIndex + 1), skinIndex);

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
