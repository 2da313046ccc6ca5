namespace Vantorix.Game;

public partial class ShipSkin
{
    (SpriteRenderer Renderer, Sprite Original)[]? originalSprites;

    /// <summary>
    /// The ship's renderers with their original sprites, as they were before the first variant was applied.
    /// </summary>
    (SpriteRenderer Renderer, Sprite Original)[] OriginalSprites =>
        originalSprites ??= [
            .. GameObject
                .GetAllInChildren<SpriteRenderer>(inactive: true)
                .Where(static renderer => renderer.Sprite?.Name.StartsWith("ships/", StringComparison.Ordinal) == true)
                .Select(static renderer => (renderer, renderer.Sprite!)),
        ];

    /// <summary>Names of the sprites that make up the ship. Each is a part that can use a different variant.</summary>
    public string[] Parts => [.. OriginalSprites.Select(static part => part.Original.Name).Distinct()];

    /// <param name="number">
    /// One decimal digit per part, the last digit for the first part: the index of the set to use.
    /// </param>
    public void ApplyVariant(ulong number, IReadOnlyList<SkinVariantSet> sets)
    {
        string[] parts = Parts;
        foreach ((SpriteRenderer renderer, Sprite original) in OriginalSprites)
        {
            int set = number.GetDigitAt(Array.IndexOf(parts, original.Name));
            renderer.Sprite = sets[set].SpriteOf(original.Name);
        }
    }

    public void RemoveVariant()
    {
        foreach ((SpriteRenderer renderer, Sprite original) in OriginalSprites)
            renderer.Sprite = original;
    }
}
