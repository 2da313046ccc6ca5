using System.Globalization;
using System.Text;

namespace Vantorix.Engine;

/// <summary>The style of the text from this index on.</summary>
public readonly record struct TextSpan(int Start, Color? Color, float Size, bool Bold);

/// <summary>
/// Separates a text from its tags. These are color, size, b and i, in upper or lower case; i has no effect. Tags need
/// not be closed, and closing tags without an opening one are ignored. Everything else stays as written.
/// </summary>
public sealed class RichText
{
    /// <summary>Inserted after a "&lt;" so that it does not open a tag. Never displayed.</summary>
    const char TagBlocker = '\u2060';

    static readonly Dictionary<string, string> NamedColors = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = "#FFFFFF",
        ["black"] = "#000000",
        ["red"] = "#FF3B3B",
        ["green"] = "#37D65C",
        ["blue"] = "#3B7BFF",
        ["yellow"] = "#FFE23B",
        ["orange"] = "#FF9A2E",
        ["purple"] = "#A64DFF",
        ["magenta"] = "#FF4DF0",
        ["cyan"] = "#35F0FF",
        ["grey"] = "#9AA0AC",
        ["gray"] = "#9AA0AC",
        ["silver"] = "#C8CCD4",
        ["brown"] = "#A8713D",
        ["lime"] = "#8CFF3B",
        ["teal"] = "#1FA8A0",
        ["navy"] = "#20307A",
        ["lightblue"] = "#9AD8FF",
        ["aqua"] = "#35F0FF",
        ["pink"] = "#FF8FC7",
    };

    readonly StringBuilder plainBuilder = new();
    readonly List<TextSpan> spans = [];

    /// <summary>Colours of the tags that are open at the present position; the innermost one applies.</summary>
    readonly Stack<Color?> colors = [];

    /// <summary>The same for sizes.</summary>
    readonly Stack<float> sizes = [];
    int openBoldTags;

    /// <summary>The text without its tags.</summary>
    public string PlainText { get; private set; } = "";

    public IReadOnlyList<TextSpan> Spans => spans;

    /// <summary>Returns the text with its tags disabled.</summary>
    public static string Escape(string text) => text.Replace("<", "<" + TagBlocker);

    /// <summary>Takes the text as it is, without interpreting tags.</summary>
    public void ReadPlain(string source, float size, bool isBold)
    {
        spans.Clear();
        spans.Add(new TextSpan(0, null, size, isBold));
        PlainText = source;
    }

    public void Read(string source, float size, bool isBold)
    {
        ReadPlain(source, size, isBold);
        if (!source.Contains('<'))
            return;
        plainBuilder.Clear();
        colors.Clear();
        sizes.Clear();
        openBoldTags = 0;
        int position = 0;
        while (position < source.Length)
        {
            char character = source[position];
            int tagEnd = character == '<' ? source.IndexOf('>', position) : -1;
            bool isTag = tagEnd >= 0 && TryReadTag(source.AsSpan(position + 1, tagEnd - position - 1), size);
            if (isTag)
            {
                AddSpan(CreateSpan(size, isBold));
                position = tagEnd + 1;
                continue;
            }
            bool isTagBlocker = character == TagBlocker && position > 0 && source[position - 1] == '<';
            if (!isTagBlocker)
                plainBuilder.Append(character);
            position++;
        }
        PlainText = plainBuilder.ToString();
    }

    /// <summary>Returns a span that begins here, with the style of all open tags.</summary>
    /// <param name="size">The font size outside of any tags.</param>
    /// <param name="isBold">Whether the text is bold even outside of any tags.</param>
    TextSpan CreateSpan(float size, bool isBold)
    {
        Color? spanColor = colors.TryPeek(out Color? color) ? color : null;
        float spanSize = sizes.TryPeek(out float tagSize) ? tagSize : size;
        return new TextSpan(plainBuilder.Length, spanColor, spanSize, isBold || openBoldTags > 0);
    }

    /// <summary>
    /// Adds a span. If the last one has no characters yet, it is replaced. If the style stays the same, nothing is
    /// added.
    /// </summary>
    void AddSpan(TextSpan span)
    {
        if (spans[^1].Start == span.Start)
            spans[^1] = span;
        else if (spans[^1] != span with { Start = spans[^1].Start })
            spans.Add(span);
    }

    /// <summary>Opens or closes a tag. Returns false if there is no such tag.</summary>
    /// <param name="size">The font size outside of any tags.</param>
    bool TryReadTag(ReadOnlySpan<char> tag, float size)
    {
        int equals = tag.IndexOf('=');
        ReadOnlySpan<char> name = (equals < 0 ? tag : tag[..equals]).Trim();
        ReadOnlySpan<char> value = equals < 0 ? default : tag[(equals + 1)..].Trim().Trim('"');
        if (Is(name, "b"))
            openBoldTags++;
        else if (Is(name, "/b"))
            openBoldTags = Math.Max(0, openBoldTags - 1);
        else if (Is(name, "/color"))
            colors.TryPop(out _);
        else if (Is(name, "/size"))
            sizes.TryPop(out _);
        else if (Is(name, "color") && equals > 0)
            colors.Push(ParseColor(value.ToString()));
        else if (Is(name, "size") && equals > 0)
            sizes.Push(ParseSize(value, size));
        else
            return Is(name, "i") || Is(name, "/i");
        return true;
    }

    static bool Is(ReadOnlySpan<char> name, string tag) => name.Equals(tag, StringComparison.OrdinalIgnoreCase);

    static Color? ParseColor(string value)
    {
        if (NamedColors.TryGetValue(value, out string? hex))
            return Color.FromHex(hex);
        return Color.TryParseHex(value, out Color color) ? color : null;
    }

    /// <summary>Reads a font size or a percentage of the normal size. An invalid value is ignored.</summary>
    static float ParseSize(ReadOnlySpan<char> value, float normalSize)
    {
        bool isPercentage = value.EndsWith("%");
        if (!float.TryParse(value.TrimEnd('%'), CultureInfo.InvariantCulture, out float number) || number <= 0)
            return normalSize;
        return isPercentage ? normalSize * number / 100 : number;
    }
}
