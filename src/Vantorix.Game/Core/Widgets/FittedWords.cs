namespace Vantorix.Game;

/// <summary>Texts in the world know no box.</summary>
static class FittedWords
{
    /// <summary>Smaller where it would be wider.</summary>
    public static void Fit(this TextMesh text, string words, float width)
    {
        text.Value = words;
        text.Transform.LocalScale = Vector2.One;
        // The bounds leave room for a text at either side of its place.
        float own = text.Bounds.Size.X / 2 / Math.Abs(text.Transform.WorldScale.X);
        text.Transform.LocalScale = new Vector2(Math.Min(1, width / Math.Max(0.01f, own)));
    }
}
