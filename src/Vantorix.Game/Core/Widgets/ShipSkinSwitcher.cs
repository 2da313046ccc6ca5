namespace Vantorix.Game;

/// <summary>Shows the skins of a ship: one sprite for each skin, or the whole ship.</summary>
[AvailableForTemplates]
public class ShipSkinSwitcher : SpriteSwitcher
{
    /// <summary>The whole ship, which changes its skin. Null if the sprites show the skins.</summary>
    public ShipSkinController? ShipSkin;

    /// <summary>
    /// Whether to show the selected skin of ship <see cref="ShipNumber"/> whenever the object is enabled.
    /// </summary>
    public bool ShouldShowSelectedSkin;

    public int ShipNumber;

    /// <summary>Whether renderers in the world show the sprites, instead of images of the UI.</summary>
    public bool IsInWorld;
    public Text? SkinNameText;

    /// <summary>Names of the skins by index.</summary>
    public string[] SkinNames = [];

    protected override void OnEnable()
    {
        if (ShouldShowSelectedSkin)
            ShowSelectedSkin(ShipNumber);
    }

    public void ShowSelectedSkin(int shipNumber)
    {
        int skin = BattleSkins.GetSkin(shipNumber);
        if (skin < 0)
            return;
        ShowInAll(skin, IsInWorld);
        if (SkinNameText != null && skin < SkinNames.Length)
            SkinNameText.Value = SkinNames[skin];
    }

    public override void ShowInAll(int index, bool isInWorld)
    {
        if (ShipSkin != null)
            ShipSkin.ChangeSkin(index);
        else
            base.ShowInAll(index, isInWorld);
    }
}
