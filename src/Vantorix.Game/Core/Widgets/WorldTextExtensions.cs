namespace Vantorix.Game;

/// <summary>Fits texts in the world, which have no layout box, into a given width.</summary>
static class WorldTextExtensions
{
    /// <summary>Scales the text down if it is wider than <paramref name="width"/>.</summary>
    public static void Fit(this WorldText label, string text, float width)
    {
        label.Value = text;
        label.Transform.LocalScale = Vector2.One;
        // The bounds are twice as wide as the text, to cover either alignment.
        float textWidth = label.Bounds.Size.X / 2 / Math.Abs(label.Transform.WorldScale.X);
        label.Transform.LocalScale = new Vector2(Math.Min(1, width / Math.Max(0.01f, textWidth)));
    }
}
