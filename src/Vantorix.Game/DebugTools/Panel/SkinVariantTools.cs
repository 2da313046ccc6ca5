using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The controls for mixed skin variants. They apply to the ship that was shown last, in the hangar or in a battle.
/// </summary>
public sealed class SkinVariantTools
{
    SkinVariant? shownVariant;

    internal DevControl[] CreateControls() =>
        [
            DevControl.CreateButtons(
                ("Next", ShowRandomVariant),
                ("Original look", RemoveVariant),
                ("Show all", static () => Scenes.Load(nameof(VariantGallery)))
            ),
            DevControl.CreateTextField("Number", () => $"#{shownVariant?.Number}", ShowVariant, ContentType.Any),
            DevControl.CreateTextField("Bonuses", () => shownVariant?.BonusText ?? "", static _ => { }),
            DevControl.CreateButtons(("Unload", UnloadSprites), ("Clear cache", ClearSpriteCache)),
        ];

    void ShowRandomVariant()
    {
        if (ShipSkin.LastActivated is { } skin)
            ShowVariant(
                SkinVariant.PickNumber(skin.VariantSprites.Parts.Length).ToString(CultureInfo.InvariantCulture)
            );
    }

    void ShowVariant(string text)
    {
        if (
            ShipSkin.LastActivated is not { } skin
            || !ulong.TryParse(text.Replace("#", ""), CultureInfo.InvariantCulture, out ulong number)
        )
            return;
        SkinVariantDownloader.Instance.LoadVariants(
            skin.Ship,
            skin.SkinIndex,
            sets =>
            {
                if (sets == null)
                {
                    ToastManager.Instance.Show("The server has no variants, or does not answer");
                    return;
                }
                if (!skin.Exists())
                    return;
                skin.VariantSprites.Apply(number, sets);
                skin.PlayIntro(true, 0, null);
                shownVariant = SkinVariant.Of(number, skin.VariantSprites.Parts.Length);
            }
        );
    }

    void RemoveVariant()
    {
        ShipSkin.LastActivated?.VariantSprites.Remove();
        shownVariant = null;
    }

    public void ClearSpriteCache() => SkinVariantDownloader.ClearCache();

    public void UnloadSprites() => SkinVariantDownloader.ClearMemory();
}
