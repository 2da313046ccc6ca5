namespace Vantorix.Game;

/// <summary>Fits texts in the world, which have no layout box, into a given width.</summary>
static class FittedWords
{
    /// <summary>Scales the text down if it is wider than <paramref name="width"/>.</summary>
    public static void Fit(this TextMesh text, string words, float width)
    {
        text.Value = words;
        text.Transform.LocalScale = Vector2.One;
        // The bounds are twice as wide as the text, to cover either alignment.
        float own = text.Bounds.Size.X / 2 / Math.Abs(text.Transform.WorldScale.X);
        text.Transform.LocalScale = new Vector2(Math.Min(1, width / Math.Max(0.01f, own)));
    }
}
