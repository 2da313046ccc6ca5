namespace Vantorix.Game;

public partial class MGShipSkin
{
    (SpriteRenderer Picture, Sprite Own)[]? originalSprites;

    /// <summary>
    /// The ship's renderers with their original sprites, as they were before the first variant was applied.
    /// </summary>
    (SpriteRenderer Picture, Sprite Own)[] OriginalSprites =>
        originalSprites ??= [
            .. GameObject
                .GetAllInChildren<SpriteRenderer>(inactive: true)
                .Where(static picture => picture.Sprite?.Name.StartsWith("ships/", StringComparison.Ordinal) == true)
                .Select(static picture => (picture, picture.Sprite!)),
        ];

    /// <summary>Names of the sprites that make up the ship. Each is a part that can use a different variant.</summary>
    public string[] Parts => [.. OriginalSprites.Select(static part => part.Own.Name).Distinct()];

    /// <param name="number">
    /// One decimal digit per part, the last digit for the first part: the index of the set to use.
    /// </param>
    public void ApplyVariant(ulong number, IReadOnlyList<SkinSet> sets)
    {
        string[] parts = Parts;
        foreach ((SpriteRenderer picture, Sprite own) in OriginalSprites)
            picture.Sprite = sets[number.GetValueAt(Array.IndexOf(parts, own.Name))].Of(own.Name);
    }

    public void RemoveVariant()
    {
        foreach ((SpriteRenderer picture, Sprite own) in OriginalSprites)
            picture.Sprite = own;
    }
}
