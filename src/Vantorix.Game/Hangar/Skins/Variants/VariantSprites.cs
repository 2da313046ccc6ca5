namespace Vantorix.Game;

/// <summary>Replaces the sprites of a ship one by one, to show a variant of its skin.</summary>
public sealed class VariantSprites(ShipSkin skin)
{
    (SpriteRenderer Renderer, Sprite Original)[]? originalSprites;

    /// <summary>The ship's renderers, each with the sprite that it had before the first variant.</summary>
    (SpriteRenderer Renderer, Sprite Original)[] OriginalSprites =>
        originalSprites ??= [
            .. skin
                .GameObject.GetAllInChildren<SpriteRenderer>(inactive: true)
                .Where(static renderer => renderer.Sprite?.Name.StartsWith("ships/", StringComparison.Ordinal) == true)
                .Select(static renderer => (renderer, renderer.Sprite!)),
        ];

    /// <summary>
    /// The parts of the ship, by the names of their sprites. Each part can use another set of sprites.
    /// </summary>
    public string[] Parts => [.. OriginalSprites.Select(static part => part.Original.Name).Distinct()];

    /// <param name="number">
    /// A number with one decimal digit for each part. The last digit belongs to the first part. Each digit is the index
    /// of the set that the part uses.
    /// </param>
    public void Apply(ulong number, IReadOnlyList<SkinVariantSet> sets)
    {
        string[] parts = Parts;
        foreach ((SpriteRenderer renderer, Sprite original) in OriginalSprites)
        {
            int partIndex = Array.IndexOf(parts, original.Name);
            int setIndex = number.GetDigitAt(partIndex);
            renderer.Sprite = sets[setIndex].LoadSprite(original.Name);
        }
    }

    public void Remove()
    {
        foreach ((SpriteRenderer renderer, Sprite original) in OriginalSprites)
            renderer.Sprite = original;
    }
}
