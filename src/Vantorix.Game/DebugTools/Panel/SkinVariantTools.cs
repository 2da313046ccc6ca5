/*
 * Builds the rows for skin variants and handles their input. Random and typed numbers meet in
 * ShowVariant, which has the downloader load the sprite sets and applies them in a callback. The
 * callback then sets shownVariant, from which both text fields take their content.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The controls for skin variants, in which each part of a ship has the colours of another set (<see
/// cref="SkinVariant"/>). They apply to the ship that was shown last, in the hangar or in a battle.
/// </summary>
public sealed class SkinVariantTools
{
    SkinVariant? shownVariant;

    internal DevRow[] CreateRows() =>
        [
            DevRow.CreateButtons(
                ("Another one", ShowRandomVariant),
                ("Original look", RemoveVariant),
                ("Show all", static () => Scenes.Load(nameof(VariantGallery)))
            ),
            DevRow.CreateTextField("Number", () => $"#{shownVariant?.Number}", ShowTypedVariant, ContentType.Any),
            DevRow.CreateTextField("Bonuses", () => shownVariant?.BonusText ?? "", static _ => { }),
            DevRow.CreateButtons(("Unload", UnloadSprites), ("Clear cache", ClearSpriteCache)),
        ];

    void ShowRandomVariant()
    {
        if (ShipSkin.LastActivated is { } skin)
            ShowVariant(skin, SkinVariant.PickNumber(skin.VariantSprites.Parts.Length));
    }

    /// <summary>
    /// Accepts the number with or without the "#" that the field itself displays. Without a valid
    /// ulong or a ship, nothing changes.
    /// </summary>
    void ShowTypedVariant(string text)
    {
        bool isNumber = ulong.TryParse(text.Replace("#", ""), CultureInfo.InvariantCulture, out ulong number);
        if (isNumber && ShipSkin.LastActivated is { } skin)
            ShowVariant(skin, number);
    }

    /// <summary>
    /// The callback keeps the ship for which loading began, so the result goes there even if
    /// another ship has been activated since.
    /// </summary>
    void ShowVariant(ShipSkin skin, ulong number) =>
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
                // The ship may have been destroyed while the sets were loading.
                if (!skin.Exists())
                    return;
                skin.VariantSprites.Apply(number, sets);
                // Set only after the sprites are applied, so the fields keep the previous variant
                // while loading and after a failure.
                shownVariant = SkinVariant.Of(number, skin.VariantSprites.Parts.Length);
            }
        );

    /// <summary>
    /// Clears the fields even if there is no ship to restore.
    /// </summary>
    void RemoveVariant()
    {
        ShipSkin.LastActivated?.VariantSprites.Remove();
        shownVariant = null;
    }

    public void ClearSpriteCache() => SkinVariantDownloader.ClearCache();

    public void UnloadSprites() => SkinVariantDownloader.ClearMemory();
}
