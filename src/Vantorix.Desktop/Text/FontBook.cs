using SkiaSharp;

namespace Vantorix.Desktop;

/// <summary>Finds the system's fonts for each script when a text first needs them.</summary>
sealed class FontBook
{
    enum Writing { General, Thai, Arabic, Chinese, Japanese, Korean }

    /// <summary>The first one that is installed is used.</summary>
    static readonly Dictionary<Writing, string[]> Families = new()
    {
        [Writing.General] = ["Noto Sans", "Segoe UI", "Helvetica Neue", "DejaVu Sans", "Arial"],
        [Writing.Thai] = ["Noto Sans Thai", "Leelawadee UI", "Thonburi"],
        [Writing.Arabic] = ["Noto Sans Arabic", "Segoe UI", "Geeza Pro", "DejaVu Sans"],
        [Writing.Chinese] = ["Noto Sans CJK SC", "Microsoft YaHei", "PingFang SC"],
        [Writing.Japanese] = ["Noto Sans CJK JP", "Yu Gothic", "Hiragino Sans"],
        [Writing.Korean] = ["Noto Sans CJK KR", "Malgun Gothic", "Apple SD Gothic Neo"],
    };

    /// <summary>Used in place of a font index for characters that no font has.</summary>
    public const int None = -2;

    readonly List<FontFace> faces = [];
    readonly Dictionary<(Writing, bool), int> byWriting = [];
    readonly Dictionary<(int, bool, bool), int> byCodepoint = [];

    public FontFace this[int number] => faces[number];

    /// <summary>Returns the font for a character. Chinese characters look different in Japanese texts, which are recognised by their kana.</summary>
    public int Find(int codepoint, bool bold, bool isJapanese)
    {
        if (!byCodepoint.TryGetValue((codepoint, bold, isJapanese), out int found))
        {
            int usual = Usual(WritingOf(codepoint, isJapanese), bold);
            found = faces[usual].Has(codepoint) ? usual : Search(codepoint, bold);
            byCodepoint[(codepoint, bold, isJapanese)] = found;
        }
        return found;
    }

    static Writing WritingOf(int codepoint, bool isJapanese)
    {
        if (codepoint < 0x0600)
            return Writing.General;
        if (codepoint > 0xFFFF)
            return codepoint < 0x1F000 ? Writing.General : codepoint >= 0x20000 ? Writing.Chinese : Writing.General;
        char c = (char)codepoint;
        return Script.IsThai(c) ? Writing.Thai
            : Script.IsRightToLeft(c) || c is >= '\u0660' and <= '\u06F9' ? Writing.Arabic
            : Script.IsHangul(c) ? Writing.Korean
            : Script.IsWide(c) ? isJapanese ? Writing.Japanese : Writing.Chinese
            : Writing.General;
    }

    int Usual(Writing writing, bool bold)
    {
        if (byWriting.TryGetValue((writing, bold), out int known))
            return known;
        foreach (string family in Families[writing])
        {
            SKTypeface? typeface = SKFontManager.Default.MatchFamily(family, StyleOf(bold));
            if (typeface != null && typeface.FamilyName.StartsWith(family, StringComparison.OrdinalIgnoreCase))
                return byWriting[(writing, bold)] = Add(typeface);
        }
        if (writing != Writing.General)
            return byWriting[(writing, bold)] = Usual(Writing.General, bold);
        Log.Warning("None of the usual fonts is installed: the system's own is taken");
        return byWriting[(writing, bold)] = Add(SKTypeface.Default);
    }

    int Search(int codepoint, bool bold)
    {
        SKTypeface? typeface = SKFontManager.Default.MatchCharacter(null, StyleOf(bold), null, codepoint);
        if (typeface == null)
            return None;
        int known = faces.FindIndex(f => f.Typeface.FamilyName == typeface.FamilyName && f.Typeface.FontStyle.Weight == typeface.FontStyle.Weight);
        return known >= 0 ? known : Add(typeface);
    }

    int Add(SKTypeface typeface)
    {
        faces.Add(new FontFace(typeface));
        return faces.Count - 1;
    }

    static SKFontStyle StyleOf(bool bold) => bold ? SKFontStyle.Bold : SKFontStyle.Normal;
}
