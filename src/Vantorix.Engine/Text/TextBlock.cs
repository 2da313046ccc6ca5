using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A text with its settings, laid out for a box. Used for texts both in the UI and in the world.</summary>
sealed class TextBlock
{
    /// <summary>By how much a text may exceed its box, in UI units.</summary>
    const float Tolerance = 0.5f;

    /// <summary>How often the range of possible scales is halved when a text is shrunk to fit its box.</summary>
    const int ShrinkSteps = 7;

    // The settings. Use Change to set one of them.
    public float Size = 28;
    public float MinSize = 10;
    public float LineSpacing = 1;
    public bool AutoSize;
    public bool Wraps = true;
    public bool ReadsTags = true;
    public FontWeight Weight;
    public Alignment Alignment = Alignment.MiddleCenter;

    readonly RichText rich = new();

    /// <summary>The text whose glyphs are in the layout.</summary>
    string? preparedText;

    /// <summary>The fonts that provided these glyphs.</summary>
    IFontProvider? preparedFonts;

    /// <summary>The last result of <see cref="MeasureHeight"/>.</summary>
    (string? Text, float BoxWidth, float Result) lastHeight;

    /// <summary>The last result of <see cref="MeasureWidth"/>.</summary>
    (string? Text, float Result) lastWidth;

    public TextLayout Layout { get; } = new();

    public IReadOnlyList<TextSpan> Spans => rich.Spans;

    /// <summary>Font size after shrinking the text to fit the box.</summary>
    public float ShownSize { get; private set; }

    /// <summary>Offset from the upper left corner of the box to that of the text.</summary>
    public Vector2 Offset { get; private set; }

    /// <summary>Whether the text must be laid out again, because measuring it has replaced its lines.</summary>
    public bool NeedsLayout { get; set; }

    /// <summary>Whether the text was last laid out with these fonts.</summary>
    public bool IsLaidOutWith(IFontProvider fonts) => preparedFonts == fonts;

    /// <summary>Forgets all results, because a setting has changed.</summary>
    public void Invalidate()
    {
        preparedText = null;
        lastHeight = default;
        lastWidth = default;
    }

    /// <summary>Changes one of the settings above. Returns whether the text must be laid out again.</summary>
    public bool Change<T>(ref T setting, T value)
    {
        if (EqualityComparer<T>.Default.Equals(setting, value))
            return false;
        setting = value;
        Invalidate();
        return true;
    }

    /// <summary>Shapes the text, unless this has been done already.</summary>
    void PrepareGlyphs(string text, IFontProvider fonts)
    {
        if (ReferenceEquals(preparedText, text) && preparedFonts == fonts)
            return;
        if (preparedFonts != fonts)
        {
            lastHeight = default;
            lastWidth = default;
        }
        if (ReadsTags)
            rich.Read(text, Size, Weight == FontWeight.Bold);
        else
            rich.ReadPlain(text, Size, Weight == FontWeight.Bold);
        Layout.PrepareGlyphs(rich, fonts);
        preparedText = text;
        preparedFonts = fonts;
    }

    /// <summary>Shapes the text, shrinks it to the box if AutoSize is set, and places its glyphs.</summary>
    public void LayOut(string text, Vector2 box, IFontProvider fonts)
    {
        PrepareGlyphs(text, fonts);
        float scale = 1;
        Wrap(box.X, scale);
        if (AutoSize && !Fits(box, wholeWords: true))
            scale = FindFittingScale(box);
        ShownSize = Size * scale;
        Vector2 alignment = Alignment.ToFractions();
        Layout.PlaceGlyphs(box.X, alignment.X, scale);
        NeedsLayout = false;
        Offset = new Vector2(0, -(box.Y - Layout.Height) * alignment.Y);
    }

    void Wrap(float boxWidth, float scale) => Layout.Wrap(Wraps ? boxWidth : 0, scale, LineSpacing, Size);

    /// <summary>Whether the text, as it is wrapped now, fits the box.</summary>
    /// <param name="wholeWords">Whether a text with a broken word does not count as fitting.</param>
    bool Fits(Vector2 box, bool wholeWords)
    {
        if (wholeWords && Layout.BreaksWords)
            return false;
        return Layout.Width <= box.X + Tolerance && Layout.Height <= box.Y + Tolerance;
    }

    /// <summary>
    /// Returns the largest scale at which the text fits, and wraps it at this scale. Smaller letters are preferred to a
    /// broken word, unless the word would be broken even with the smallest letters.
    /// </summary>
    float FindFittingScale(Vector2 box)
    {
        float low = Math.Min(1, MinSize / Size);
        float high = 1;
        Wrap(box.X, low);
        bool wholeWords = !Layout.BreaksWords;
        Wrap(box.X, high);
        if (Fits(box, wholeWords))
            return 1;
        for (int i = 0; i < ShrinkSteps; i++)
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

    public float MeasureHeight(string text, float boxWidth, IFontProvider fonts)
    {
        if (!ReferenceEquals(lastHeight.Text, text) || lastHeight.BoxWidth != boxWidth || preparedFonts != fonts)
        {
            PrepareGlyphs(text, fonts);
            Wrap(boxWidth, 1);
            lastHeight = (text, boxWidth, Layout.Height);
            NeedsLayout = true;
        }
        return lastHeight.Result;
    }

    /// <summary>Returns the width that a text needs without wrapping.</summary>
    public float MeasureWidth(string text, IFontProvider fonts)
    {
        if (!ReferenceEquals(lastWidth.Text, text) || preparedFonts != fonts)
        {
            PrepareGlyphs(text, fonts);
            Layout.Wrap(width: 0, scale: 1, LineSpacing, Size);
            lastWidth = (text, Layout.Width);
            NeedsLayout = true;
        }
        return lastWidth.Result;
    }
}
