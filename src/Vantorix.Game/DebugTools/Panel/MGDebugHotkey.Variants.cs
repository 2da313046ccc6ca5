/*
 * Builds the rows for skin variants and handles their input. A drawn number and a typed one both
 * pass through ShowVariant as text, which asks the download manager for sprite sets and applies
 * them in its callback. Only then is the variant field set, from which the text fields read.
 */
using System.Globalization;

namespace Vantorix.Game;

// Controls for mixed skin variants. They apply to the ship that was shown last, in the hangar or in a battle.
public partial class MGDebugHotkey
{
    SkinVariantData? variant;

    DevControl[] VariantControls() =>
        [
            DevControl.Buttons(
                ("Next", NextVariant),
                ("Original look", RemoveVariant),
                ("Show all", static () => Scenes.Load(nameof(VariantGallery)))
            ),
            DevControl.TextField("Number", () => $"#{variant?.Number}", ShowVariant, TypedContent.Any),
            DevControl.TextField("Bonuses", () => variant?.Bonuses ?? "", static _ => { }),
            DevControl.Buttons(("Unload", OnClickUnloadAB), ("Clear cache", ClearAssetBundle)),
        ];

    /// <summary>
    /// Draws a number for this ship's count of parts. It is formatted with the invariant culture
    /// because ShowVariant parses it back the same way.
    /// </summary>
    void NextVariant()
    {
        if (MGShipSkin.instance is { } skin)
            ShowVariant(SkinVariantData.Draw(skin.Parts.Length).ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>
    /// The field shows its number with a leading "#", so that sign is dropped before parsing. Text
    /// that is not a ulong changes nothing.
    /// </summary>
    void ShowVariant(string text)
    {
        if (
            MGShipSkin.instance is not { } skin
            || !ulong.TryParse(text.Replace("#", ""), CultureInfo.InvariantCulture, out ulong number)
        )
            return;
        MGDownloadManager.Instance.LoadShipSpriteBundles(
            skin.shipIndex + 1,
            skin.skinIndex,
            sets =>
            {
                if (sets == null)
                {
                    ToastManager.instance.Show("The server has no variants, or does not answer");
                    return;
                }
                // The ship may have been destroyed while the sets were loading.
                if (!skin.IsAlive())
                    return;
                skin.ApplyVariant(number, sets);
                skin.PlayIntro(true, 0, null);
                variant = SkinVariantData.Of(number, skin.Parts.Length);
            }
        );
    }

    void RemoveVariant()
    {
        MGShipSkin.instance?.RemoveVariant();
        variant = null;
    }

    public void ClearAssetBundle() => MGDownloadManager.ClearCache();

    public void OnClickUnloadAB() => MGDownloadManager.Unload();
}
