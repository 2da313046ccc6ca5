using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A text with its settings, laid out for a box. Used for texts both in the UI and in the world.</summary>
sealed class TextBlock
{
    public float Size = 28;
    public float MinSize = 10;
    public float Spacing = 1;
    public bool Shrinks;
    public bool Wraps = true;
    public bool Rich = true;
    public FontWeight Weight;
    public TextAnchor Anchor = TextAnchor.MiddleCenter;

    readonly RichText rich = new();
    string? shaped;
    ITextBackend? shapedBy;
    (string? Text, float Width, float Result) height,
        width;

    public TextLayout Layout { get; } = new();

    public IReadOnlyList<TextSpan> Spans => rich.Spans;

    /// <summary>Font size after shrinking the text to fit the box.</summary>
    public float ShownSize { get; private set; }

    /// <summary>Offset from the upper left corner of the box to that of the text.</summary>
    public Vector2 Offset { get; private set; }

    public bool IsCurrent(ITextBackend fonts) => shapedBy == fonts;

    public void Invalidate() => (shaped, height, width) = (null, default, default);

    /// <summary>Changes one of the settings above. Returns whether the text must be laid out again.</summary>
    public bool Change<T>(ref T setting, T to)
    {
        if (EqualityComparer<T>.Default.Equals(setting, to))
            return false;
        setting = to;
        Invalidate();
        return true;
    }

    void Shape(string text, ITextBackend fonts)
    {
        if (ReferenceEquals(shaped, text) && shapedBy == fonts)
            return;
        if (Rich)
            rich.Read(text, Size, Weight == FontWeight.Bold);
        else
            rich.ReadPlain(text, Size, Weight == FontWeight.Bold);
        Layout.Shape(rich, fonts);
        shaped = text;
        shapedBy = fonts;
    }

    public void LayOut(string text, Vector2 box, ITextBackend fonts)
    {
        Shape(text, fonts);
        float scale = 1;
        Wrap(box.X, scale);
        if (Shrinks && !Fits(box, wholeWords: true))
            scale = Shrink(box);
        ShownSize = Size * scale;
        Layout.Place(box.X, (int)Anchor % 3 / 2f, scale);
        NeedsLayout = false;
        Offset = new Vector2(0, -(box.Y - Layout.Height) * ((int)Anchor / 3 / 2f));
    }

    void Wrap(float boxWidth, float scale) => Layout.Wrap(Wraps ? boxWidth : 0, scale, Spacing, Size);

    bool Fits(Vector2 box, bool wholeWords) =>
        Layout.Width <= box.X + 0.5f && Layout.Height <= box.Y + 0.5f && !(wholeWords && Layout.BreaksWords);

    /// <summary>
    /// Returns the scale at which the text fits. Smaller letters are preferred to a broken word, unless even the
    /// smallest ones would break it.
    /// </summary>
    float Shrink(Vector2 box)
    {
        float low = Math.Min(1, MinSize / Size);
        float high = 1;
        Wrap(box.X, low);
        bool wholeWords = !Layout.BreaksWords;
        Wrap(box.X, 1);
        if (Fits(box, wholeWords))
            return 1;
        for (int i = 0; i < 7; i++)
        {
            float middle = (low + high) / 2;
            Wrap(box.X, middle);
            if (Fits(box, wholeWords))
                low = middle;
            else
                high = middle;
        }
        Wrap(box.X, low);
        return low;
    }

    public float HeightFor(string text, float boxWidth, ITextBackend fonts)
    {
        if (!ReferenceEquals(height.Text, text) || height.Width != boxWidth || shapedBy != fonts)
        {
            Shape(text, fonts);
            Wrap(boxWidth, 1);
            height = (text, boxWidth, Layout.Height);
            NeedsLayout = true;
        }
        return height.Result;
    }

    public float WidthFor(string text, ITextBackend fonts)
    {
        if (!ReferenceEquals(width.Text, text) || shapedBy != fonts)
        {
            Shape(text, fonts);
            Layout.Wrap(0, 1, Spacing, Size);
            width = (text, 0, Layout.Width);
            NeedsLayout = true;
        }
        return width.Result;
    }

    /// <summary>Whether the text must be laid out again, because measuring it has replaced its lines.</summary>
    public bool NeedsLayout { get; set; }
}
