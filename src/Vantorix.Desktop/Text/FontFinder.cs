using SkiaSharp;

namespace Vantorix.Desktop;

/// <summary>Finds the system's fonts for each script when a text first needs them.</summary>
sealed class FontFinder
{
    enum WritingSystem
    {
        General,
        Thai,
        Arabic,
        Chinese,
        Japanese,
        Korean,
    }

    /// <summary>Fonts for each writing system. The first one that is installed is used.</summary>
    static readonly Dictionary<WritingSystem, string[]> Families = new()
    {
        [WritingSystem.General] = ["Noto Sans", "Segoe UI", "Helvetica Neue", "DejaVu Sans", "Arial"],
        [WritingSystem.Thai] = ["Noto Sans Thai", "Leelawadee UI", "Thonburi"],
        [WritingSystem.Arabic] = ["Noto Sans Arabic", "Segoe UI", "Geeza Pro", "DejaVu Sans"],
        [WritingSystem.Chinese] = ["Noto Sans CJK SC", "Microsoft YaHei", "PingFang SC"],
        [WritingSystem.Japanese] = ["Noto Sans CJK JP", "Yu Gothic", "Hiragino Sans"],
        [WritingSystem.Korean] = ["Noto Sans CJK KR", "Malgun Gothic", "Apple SD Gothic Neo"],
    };

    /// <summary>
    /// Takes the place of a font's index if no font has the character. <see cref="CoinSymbol.Font"/> is another such
    /// number.
    /// </summary>
    public const int None = -2;

    readonly List<FontFace> faces = [];

    // The indices of the fonts found so far.
    readonly Dictionary<(WritingSystem Writing, bool Bold), int> fontsByWritingSystem = [];
    readonly Dictionary<(int Codepoint, bool Bold, bool IsJapanese), int> fontsByCodepoint = [];

    public FontFace this[int index] => faces[index];

    /// <summary>
    /// Returns the index of the font for a character, or <see cref="None"/>. Chinese characters look different in
    /// Japanese texts, which are recognised by their kana.
    /// </summary>
    public int Find(int codepoint, bool bold, bool isJapanese)
    {
        if (fontsByCodepoint.TryGetValue((codepoint, bold, isJapanese), out int cached))
            return cached;
        int defaultFont = FindDefaultFont(GetWritingSystem(codepoint, isJapanese), bold);
        int font = faces[defaultFont].Has(codepoint) ? defaultFont : SearchSystem(codepoint, bold);
        fontsByCodepoint[(codepoint, bold, isJapanese)] = font;
        return font;
    }

    static WritingSystem GetWritingSystem(int codepoint, bool isJapanese)
    {
        const int FirstArabic = 0x0600;
        const int FirstRareChinese = 0x20000;
        if (codepoint < FirstArabic)
            return WritingSystem.General;
        // The checks below only know characters that fit into a char. Beyond them are emojis and rare Chinese ones.
        if (codepoint > char.MaxValue)
            return codepoint >= FirstRareChinese ? WritingSystem.Chinese : WritingSystem.General;
        char c = (char)codepoint;
        if (UnicodeScript.IsThai(c))
            return WritingSystem.Thai;
        bool isArabicDigit = c is >= '\u0660' and <= '\u06F9';
        if (isArabicDigit || UnicodeScript.IsRightToLeft(c))
            return WritingSystem.Arabic;
        if (UnicodeScript.IsHangul(c))
            return WritingSystem.Korean;
        if (!UnicodeScript.IsWide(c))
            return WritingSystem.General;
        return isJapanese ? WritingSystem.Japanese : WritingSystem.Chinese;
    }

    int FindDefaultFont(WritingSystem writing, bool bold)
    {
        if (fontsByWritingSystem.TryGetValue((writing, bold), out int cached))
            return cached;
        int font = SearchFamilies(writing, bold);
        fontsByWritingSystem[(writing, bold)] = font;
        return font;
    }

    int SearchFamilies(WritingSystem writing, bool bold)
    {
        foreach (string family in Families[writing])
        {
            // If the family is not installed, the system may answer with another one.
            SKTypeface? typeface = SKFontManager.Default.MatchFamily(family, GetStyle(bold));
            if (typeface != null && typeface.FamilyName.StartsWith(family, StringComparison.OrdinalIgnoreCase))
                return Add(typeface);
        }
        if (writing != WritingSystem.General)
            return FindDefaultFont(WritingSystem.General, bold);
        Log.Warning("None of the fonts that the game knows is installed. It uses the system's default font.");
        return Add(SKTypeface.Default);
    }

    /// <summary>Returns any font of the system that has the character.</summary>
    int SearchSystem(int codepoint, bool bold)
    {
        SKTypeface? typeface = SKFontManager.Default.MatchCharacter(null, GetStyle(bold), null, codepoint);
        if (typeface == null)
            return None;
        int index = faces.FindIndex(f =>
            f.Typeface.FamilyName == typeface.FamilyName && f.Typeface.FontStyle.Weight == typeface.FontStyle.Weight
        );
        return index >= 0 ? index : Add(typeface);
    }

    int Add(SKTypeface typeface)
    {
        faces.Add(new FontFace(typeface));
        return faces.Count - 1;
    }

    static SKFontStyle GetStyle(bool bold) => bold ? SKFontStyle.Bold : SKFontStyle.Normal;
}
