using System.Globalization;
using System.Text;

namespace Vantorix.Engine;

public enum TypedContent
{
    Any,
    Integer,
    Decimal,
    Letters,
    Password,
}

/// <summary>
/// A line of text with a caret that moves by whole visible characters, even if these consist of several code points.
/// </summary>
public sealed class TextEditor
{
    public string Value { get; private set; } = "";
    public int Caret { get; private set; }

    /// <summary>The other end of the selection.</summary>
    public int Anchor { get; private set; }
    public TypedContent ContentType { get; set; }

    /// <summary>In visible characters; 0 for no limit.</summary>
    public int MaxLength { get; set; }

    /// <summary>
    /// Whether the last character did not fit. Marks typed after it are then dropped, too, because they belong to it.
    /// </summary>
    bool isFull;

    public int SelectionStart => Math.Min(Caret, Anchor);
    public int SelectionEnd => Math.Max(Caret, Anchor);
    public bool HasSelection => Caret != Anchor;
    public string Selected => Value[SelectionStart..SelectionEnd];

    /// <summary>Sets the value, filtered and shortened as if it had been typed.</summary>
    public void Set(string value)
    {
        Value = "";
        Caret = Anchor = 0;
        Insert(value);
    }

    public void Select(int anchor, int caret) =>
        (Anchor, Caret, isFull) = (Math.Clamp(anchor, 0, Value.Length), Math.Clamp(caret, 0, Value.Length), false);

    public void SelectAll() => Select(0, Value.Length);

    public void MoveTo(int caret, bool selecting) => Select(selecting ? Anchor : caret, caret);

    public void MoveCaret(int way, bool selecting, bool word)
    {
        if (HasSelection && !selecting)
            MoveTo(way < 0 ? SelectionStart : SelectionEnd, false);
        else
            MoveTo(Neighbour(way, word), selecting);
    }

    int Neighbour(int way, bool word)
    {
        int at = way < 0 ? Before(Caret) : After(Caret);
        while (
            word && at > 0 && at < Value.Length && !(char.IsWhiteSpace(Value[at - 1]) && !char.IsWhiteSpace(Value[at]))
        )
            at = way < 0 ? Before(at) : After(at);
        return at;
    }

    int After(int at) => at >= Value.Length ? Value.Length : at + StringInfo.GetNextTextElementLength(Value, at);

    int Before(int at)
    {
        int start = 0;
        for (int i = 0; i < at; i = After(i))
            start = i;
        return start;
    }

    public void Insert(string typed)
    {
        // Joins pasted lines into one.
        typed = typed.Trim('\r', '\n').ReplaceLineEndings(" ");
        if (isFull && Joins(typed))
            return;
        isFull = false;
        string rest = Value.Remove(SelectionStart, SelectionEnd - SelectionStart);
        StringBuilder taken = new();
        TextElementEnumerator elements = StringInfo.GetTextElementEnumerator(typed);
        while (!isFull && elements.MoveNext())
        {
            string element = elements.GetTextElement();
            if (!Allows(rest, SelectionStart + taken.Length, taken, element))
                continue;
            // A vowel or tone mark that is typed separately joins the character before it, and does not count towards
            // the length.
            isFull =
                MaxLength > 0
                && new StringInfo(rest.Insert(SelectionStart, taken + element)).LengthInTextElements > MaxLength;
            if (!isFull)
                taken.Append(element);
        }
        if (taken.Length == 0 && !HasSelection)
            return;
        int at = SelectionStart;
        Value = rest.Insert(at, taken.ToString());
        Caret = Anchor = at + taken.Length;
    }

    /// <summary>Whether the text begins with a mark that joins the character before it.</summary>
    static bool Joins(string typed) => StringInfo.GetNextTextElementLength("x" + typed) > 1;

    bool Allows(string rest, int at, StringBuilder taken, string element)
    {
        char c = element[0];
        if (char.IsControl(c))
            return false;
        return ContentType switch
        {
            TypedContent.Integer => char.IsAsciiDigit(c) || (c == '-' && at == 0 && !rest.StartsWith('-')),
            TypedContent.Decimal => char.IsAsciiDigit(c)
                || (c == '-' && at == 0 && !rest.StartsWith('-'))
                || (c == '.' && !rest.Contains('.') && !taken.ToString().Contains('.')),
            TypedContent.Letters => char.IsLetterOrDigit(c) || char.IsSurrogate(c) || Script.IsMark(c),
            _ => true,
        };
    }

    public void Erase(int way, bool word)
    {
        if (!HasSelection)
            Anchor = Neighbour(way, word);
        int at = SelectionStart;
        Value = Value.Remove(at, SelectionEnd - at);
        Caret = Anchor = at;
        isFull = false;
    }
}
