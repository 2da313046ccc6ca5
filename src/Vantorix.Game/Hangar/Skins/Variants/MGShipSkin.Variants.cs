namespace Vantorix.Game;

public partial class MGShipSkin
{
    (SpriteRenderer Picture, Sprite Own)[]? built;

    /// <summary>Its pictures as they were before the first variant.</summary>
    (SpriteRenderer Picture, Sprite Own)[] Built => built ??=
        [.. GameObject.GetAllInChildren<SpriteRenderer>(inactive: true).Where(static picture => picture.Sprite?.Name.StartsWith("ships/", StringComparison.Ordinal) == true).Select(static picture => (picture, picture.Sprite!))];

    /// <summary>The drawings that it is made of, each a part that is dressed by itself.</summary>
    public string[] Parts => [.. Built.Select(static part => part.Own.Name).Distinct()];

    /// <param name="number">A digit for each part, the units for the first: which of the sets it wears.</param>
    public void WearVariant(ulong number, IReadOnlyList<SkinSet> sets)
    {
        string[] parts = Parts;
        foreach ((SpriteRenderer picture, Sprite own) in Built)
            picture.Sprite = sets[number.GetValueAt(Array.IndexOf(parts, own.Name))].Of(own.Name);
    }

    public void TakeVariantOff()
    {
        foreach ((SpriteRenderer picture, Sprite own) in Built)
            picture.Sprite = own;
    }
}
