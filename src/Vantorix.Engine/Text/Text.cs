using System.Numerics;

namespace Vantorix.Engine;

public enum FontWeight
{
    Regular,
    Bold,
}

/// <summary>A place in a box, listed row by row.</summary>
public enum Alignment
{
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight,
}

static class Alignments
{
    /// <summary>
    /// Returns the place as a fraction of the box: 0,0 is the upper left corner, 1,1 the lower right.
    /// </summary>
    public static Vector2 ToFractions(this Alignment anchor)
    {
        int row = (int)anchor / 3;
        int column = (int)anchor % 3;
        return new Vector2(column / 2f, row / 2f);
    }
}

/// <summary>
/// Text in a box, in any of the game's languages. Tags: &lt;color=#RRGGBBAA&gt;, &lt;color=yellow&gt;, &lt;size=30&gt;,
/// &lt;b&gt;.
/// </summary>
public sealed class Text : UIGraphic
{
    static readonly IFontProvider DefaultFonts = new EstimatedFonts();

    readonly TextBlock block = new();
    string value = "";
    string? key;

    /// <summary>Size of the box for which the text was last laid out.</summary>
    Vector2 laidOutSize;

    /// <summary>Whether the text must be laid out again.</summary>
    bool mustLayOut = true;

    /// <summary>A number for the current language. Each change of language raises it by one.</summary>
    static int currentLanguage;

    /// <summary>The current language at the time when this text was last set.</summary>
    int languageWhenSet = currentLanguage;

    static Text()
    {
        World.OnReset(static () =>
        {
            Translate = null;
            IsLanguageRightToLeft = false;
        });
    }

    /// <summary>Returns the translation of a key into the player's language. Set by the game.</summary>
    public static Func<string, string>? Translate { get; set; }

    /// <summary>Whether the player's language is written from right to left. Set by the game.</summary>
    public static bool IsLanguageRightToLeft
    {
        get => TextDirection.IsLanguageRightToLeft;
        set => TextDirection.IsLanguageRightToLeft = value;
    }

    /// <summary>
    /// Returns the number in a form that is aligned like words in a right-to-left language. For places that sometimes
    /// show a number and sometimes words.
    /// </summary>
    public static string AlignLikeWords(string number) =>
        IsLanguageRightToLeft ? UnicodeScript.RightToLeftMark + number : number;

    /// <summary>Provides the fonts. Without one, texts are only measured.</summary>
    public static IFontProvider Fonts { get; set; } = DefaultFonts;

    /// <summary>Escapes tags in text written by players.</summary>
    public static string Escape(string text) => RichText.Escape(text);

    /// <summary>
    /// Translates all visible texts with a key again after a change of language. Hidden ones follow when they are
    /// shown.
    /// </summary>
    public static void Retranslate()
    {
        currentLanguage++;
        foreach (Text text in GameObject.FindAll<Text>())
            text.TranslateKey();
    }

    /// <summary>Translation key. Setting it also sets the value.</summary>
    public string? Key
    {
        get => key;
        set
        {
            key = value;
            TranslateKey();
        }
    }

    protected internal override void OnEnable()
    {
        base.OnEnable();
        if (languageWhenSet != currentLanguage)
            TranslateKey();
    }

    public string Value
    {
        get => value;
        set
        {
            value ??= "";
            languageWhenSet = currentLanguage;
            if (this.value == value)
                return;
            this.value = value;
            mustLayOut = true;
        }
    }

    public float FontSize
    {
        get => block.Size;
        set => mustLayOut |= block.Change(ref block.Size, value);
    }

    /// <summary>Factor for the distance between the lines.</summary>
    public float LineSpacing
    {
        get => block.LineSpacing;
        set => mustLayOut |= block.Change(ref block.LineSpacing, value);
    }

    /// <summary>Whether the font size is reduced, down to MinSize, until the whole text fits.</summary>
    public bool AutoSize
    {
        get => block.AutoSize;
        set => mustLayOut |= block.Change(ref block.AutoSize, value);
    }
    public float MinSize
    {
        get => block.MinSize;
        set => mustLayOut |= block.Change(ref block.MinSize, value);
    }
    public FontWeight FontWeight
    {
        get => block.Weight;
        set => mustLayOut |= block.Change(ref block.Weight, value);
    }
    public Alignment Alignment
    {
        get => block.Alignment;
        set => mustLayOut |= block.Change(ref block.Alignment, value);
    }

    /// <summary>Whether lines wrap. If not, they end only at line feeds.</summary>
    public bool Wraps
    {
        get => block.Wraps;
        set => mustLayOut |= block.Change(ref block.Wraps, value);
    }

    /// <summary>Whether tags are interpreted. If not, they are shown as written.</summary>
    public bool ReadsTags
    {
        get => block.ReadsTags;
        set => mustLayOut |= block.Change(ref block.ReadsTags, value);
    }

    /// <summary>Colour of the outline, which keeps text readable over a battle.</summary>
    public Color? Outline { get; set; }
    public float OutlineWidth { get; set; } = 2.5f;

    public Color? Shadow { get; set; }
    public Vector2 ShadowOffset { get; set; } = new(0, -3);
    public float ShadowBlur { get; set; } = 1.5f;

    /// <summary>Colour at the bottom of the letters. They blend into it from their own colour at the top.</summary>
    public Color? BottomColor { get; set; }

    /// <summary>Free space at the sides, and at the top and bottom.</summary>
    public Vector2 Margin
    {
        get;
        set
        {
            mustLayOut |= field != value;
            field = value;
        }
    }

    /// <summary>Height that the text needs at the width of its box. Up to date as soon as the text is set.</summary>
    public float PreferredHeight => block.MeasureHeight(value, Rect.Width - 2 * Margin.X, Fonts) + 2 * Margin.Y;

    /// <summary>Width that the text needs without wrapping.</summary>
    public float PreferredWidth => block.MeasureWidth(value, Fonts) + 2 * Margin.X;

    /// <summary>Number of lines at the current size of the box.</summary>
    public int LineCount
    {
        get
        {
            LayOut();
            return block.Layout.Lines.Count;
        }
    }

    /// <summary>Font size after any shrinking to fit.</summary>
    public float ShownSize
    {
        get
        {
            LayOut();
            return block.ShownSize;
        }
    }

    public TextLayout Layout
    {
        get
        {
            LayOut();
            return block.Layout;
        }
    }

    void TranslateKey()
    {
        if (key != null)
            Value = Translate?.Invoke(key) ?? key;
    }

    void LayOut()
    {
        Vector2 size = Rect.Size - 2 * Margin;
        if (!mustLayOut && !block.NeedsLayout && size == laidOutSize && block.IsLaidOutWith(Fonts))
            return;
        block.LayOut(value, size, Fonts);
        laidOutSize = size;
        mustLayOut = false;
    }

    /// <summary>
    /// Whether no part of the text can be seen, as with most texts of a long list. A text may be larger than its box,
    /// so this allows for that.
    /// </summary>
    bool IsOutside(in UIDrawState state)
    {
        float excess = Math.Max(block.Layout.Width - Rect.Width, block.Layout.Height - Rect.Height);
        float margin = Math.Max(0, excess) + FontSize;
        // The margin is in units of the text, which may be enlarged, and the bounds are in world units.
        float enlargement = Math.Max(1, Transform.WorldScale.X * Camera.PixelsPerUnit);
        return !IsVisible(state, Rect.WorldBounds.Expand(margin / Camera.PixelsPerUnit * enlargement));
    }

    protected override void AddQuads(in UIDrawState state, Color tint)
    {
        if (value.Length == 0)
            return;
        LayOut();
        if (IsOutside(state))
            return;
        Vector2 corner = new(Rect.LowerLeft.X + Margin.X, Rect.UpperRight.Y - Margin.Y);
        TextPainter painter = new(state, Transform.Matrix, corner + block.Offset, block, Fonts);
        if (Shadow is { } shadow)
        {
            float outlineWidth = Outline == null ? 0 : OutlineWidth;
            painter.DrawInOneColor(shadow.WithAlpha(shadow.A * tint.A), outlineWidth, ShadowBlur, ShadowOffset);
        }
        if (Outline is { } outline)
            painter.DrawInOneColor(outline.WithAlpha(outline.A * tint.A), OutlineWidth);
        painter.DrawLetters(tint, BottomColor is { } bottom ? bottom * state.Tint : null);
    }
}
