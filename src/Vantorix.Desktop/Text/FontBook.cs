/*
 * Maps a character and a weight to the index of a font face, which callers pass to the indexer.
 * Find first tries the default font of the character's writing system, then asks the system for
 * another font that has the character. Both answers are indices into one shared list of faces,
 * which is filled on demand and only grows, so cached indices stay valid.
 */
using SkiaSharp;

namespace Vantorix.Desktop;

/// <summary>Finds the system's fonts for each script when a text first needs them.</summary>
sealed class FontBook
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

    /// <summary>The first one that is installed is used.</summary>
    static readonly Dictionary<WritingSystem, string[]> Families = new()
    {
        [WritingSystem.General] = ["Noto Sans", "Segoe UI", "Helvetica Neue", "DejaVu Sans", "Arial"],
        [WritingSystem.Thai] = ["Noto Sans Thai", "Leelawadee UI", "Thonburi"],
        [WritingSystem.Arabic] = ["Noto Sans Arabic", "Segoe UI", "Geeza Pro", "DejaVu Sans"],
        [WritingSystem.Chinese] = ["Noto Sans CJK SC", "Microsoft YaHei", "PingFang SC"],
        [WritingSystem.Japanese] = ["Noto Sans CJK JP", "Yu Gothic", "Hiragino Sans"],
        [WritingSystem.Korean] = ["Noto Sans CJK KR", "Malgun Gothic", "Apple SD Gothic Neo"],
    };

    /// <summary>Used in place of a font index for characters that no font has.</summary>
    public const int None = -2;

    readonly List<FontFace> faces = [];
    /// <summary>
    /// Keyed by writing system and boldness. Several keys may share an index, because a script
    /// without an installed family takes over the general font.
    /// </summary>
    readonly Dictionary<(WritingSystem, bool), int> byWriting = [];
    /// <summary>
    /// Keyed by codepoint, boldness and whether the text is Japanese. It also holds None, so a
    /// character that no font has is searched for only once.
    /// </summary>
    readonly Dictionary<(int, bool, bool), int> byCodepoint = [];

    public FontFace this[int number] => faces[number];

    /// <summary>
    /// Returns the font for a character. Chinese characters look different in Japanese texts, which are recognised by
    /// their kana.
    /// </summary>
    public int Find(int codepoint, bool bold, bool isJapanese)
    {
        if (!byCodepoint.TryGetValue((codepoint, bold, isJapanese), out int found))
        {
            int usual = DefaultFontFor(WritingOf(codepoint, isJapanese), bold);
            // The default font is always a real index, but it may lack this character, and the
            // search can then return None.
            found = faces[usual].Has(codepoint) ? usual : Search(codepoint, bold);
            byCodepoint[(codepoint, bold, isJapanese)] = found;
        }
        return found;
    }

    static WritingSystem WritingOf(int codepoint, bool isJapanese)
    {
        if (codepoint < 0x0600)
            return WritingSystem.General;
        // Must come before the cast to char, which would cut off the higher bits. For example,
        // 0x1F600 gives General and 0x20000 gives Chinese, even in a Japanese text.
        if (codepoint > 0xFFFF)
            return codepoint < 0x1F000 ? WritingSystem.General
                : codepoint >= 0x20000 ? WritingSystem.Chinese
                : WritingSystem.General;
        char c = (char)codepoint;
        return Script.IsThai(c) ? WritingSystem.Thai
            : Script.IsRightToLeft(c) || c is >= '\u0660' and <= '\u06F9' ? WritingSystem.Arabic
            : Script.IsHangul(c) ? WritingSystem.Korean
            : Script.IsWide(c)
                ? isJapanese ? WritingSystem.Japanese
                    : WritingSystem.Chinese
            : WritingSystem.General;
    }

    int DefaultFontFor(WritingSystem writing, bool bold)
    {
        if (byWriting.TryGetValue((writing, bold), out int known))
            return known;
        foreach (string family in Families[writing])
        {
            SKTypeface? typeface = SKFontManager.Default.MatchFamily(family, StyleOf(bold));
            // The system may answer with a different family when the wanted one is missing, so the
            // name is compared. A longer name with the same beginning also passes.
            if (typeface != null && typeface.FamilyName.StartsWith(family, StringComparison.OrdinalIgnoreCase))
                return byWriting[(writing, bold)] = Add(typeface);
        }
        // The recursion goes only one level deep, since General ends in the system's default font.
        if (writing != WritingSystem.General)
            return byWriting[(writing, bold)] = DefaultFontFor(WritingSystem.General, bold);
        Log.Warning("None of the fonts that the game knows is installed. It uses the system's default font.");
        return byWriting[(writing, bold)] = Add(SKTypeface.Default);
    }

    int Search(int codepoint, bool bold)
    {
        SKTypeface? typeface = SKFontManager.Default.MatchCharacter(null, StyleOf(bold), null, codepoint);
        if (typeface == null)
            return None;
        // Reuses a loaded face of the same family and weight, so that many characters found in one
        // font don't each add a copy.
        int known = faces.FindIndex(f =>
            f.Typeface.FamilyName == typeface.FamilyName && f.Typeface.FontStyle.Weight == typeface.FontStyle.Weight
        );
        return known >= 0 ? known : Add(typeface);
    }

    int Add(SKTypeface typeface)
    {
        faces.Add(new FontFace(typeface));
        return faces.Count - 1;
    }

    static SKFontStyle StyleOf(bool bold) => bold ? SKFontStyle.Bold : SKFontStyle.Normal;
}
