using System.Globalization;

namespace Vantorix.Game;

// Controls for mixed skin variants. They apply to the ship that was shown last, in the hangar or in a battle.
public partial class MGDebugHotkey
{
    SkinVariantData? variant;

    DevControl[] VariantControls() =>
    [
        DevControl.Press(("Another", NextVariant), ("Own look", TakeVariantOff), ("All at once", static () => Scenes.Load(nameof(VariantGallery)))),
        DevControl.Type("Number", () => $"#{variant?.Number}", ShowVariant, TypedContent.Any),
        DevControl.Type("Would bring", () => variant?.Bonuses ?? "", static _ => { }),
        DevControl.Press(("Forget loaded", OnClickUnloadAB), ("Fetch anew", ClearAssetBundle)),
    ];

    void NextVariant()
    {
        if (MGShipSkin.instance is { } skin)
            ShowVariant(SkinVariantData.Draw(skin.Parts.Length).ToString(CultureInfo.InvariantCulture));
    }

    void ShowVariant(string typed)
    {
        if (MGShipSkin.instance is not { } skin || !ulong.TryParse(typed.Replace("#", ""), CultureInfo.InvariantCulture, out ulong number))
            return;
        MGDownloadManager.Instance.LoadShipSpriteBundles(skin.shipIndex + 1, skin.skinIndex, sets =>
        {
            if (sets == null)
                ToastManager.instance.Show("The server has no variants, or does not answer");
            if (sets == null || !skin.IsAlive())
                return;
            skin.WearVariant(number, sets);
            skin.PlayIntro(true, 0, null);
            variant = SkinVariantData.Of(number, skin.Parts.Length);
        });
    }

    void TakeVariantOff()
    {
        MGShipSkin.instance?.TakeVariantOff();
        variant = null;
    }

    public void ClearAssetBundle() => MGDownloadManager.ClearCache();

    public void OnClickUnloadAB() => MGDownloadManager.Unload();
}
