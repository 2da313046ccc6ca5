using System.Globalization;
using System.Text;

namespace Vantorix.Engine;

/// <summary>What can be typed into a field.</summary>
public enum ContentType
{
    Any,
    Integer,
    Decimal,

    /// <summary>Letters and digits of any language.</summary>
    Letters,

    /// <summary>Anything, shown as dots.</summary>
    Password,
}

/// <summary>
/// A line of text with a caret that moves by whole visible characters, even if these consist of several code points.
/// </summary>
public sealed class TextEditor
{
    public string Value { get; private set; } = "";

    /// <summary>Index of the character before which the caret stands. It is also one end of the selection.</summary>
    public int Caret { get; private set; }

    /// <summary>The other end of the selection. Without one, it is the same as the caret.</summary>
    public int SelectionAnchor { get; private set; }

    public ContentType ContentType { get; set; }

    /// <summary>In visible characters; 0 for no limit.</summary>
    public int MaxLength { get; set; }

    /// <summary>
    /// Whether the last typed character did not fit. An accent or vowel mark typed after it is dropped, too: it would
    /// join the wrong character.
    /// </summary>
    bool isFull;

    public int SelectionStart => Math.Min(Caret, SelectionAnchor);
    public int SelectionEnd => Math.Max(Caret, SelectionAnchor);
    public bool HasSelection => Caret != SelectionAnchor;
    public string SelectedText => Value[SelectionStart..SelectionEnd];

    /// <summary>Sets the value, filtered and shortened as if it had been typed.</summary>
    public void Set(string value)
    {
        Value = "";
        Caret = SelectionAnchor = 0;
        Insert(value);
    }

    public void Select(int anchor, int caret)
    {
        SelectionAnchor = Math.Clamp(anchor, 0, Value.Length);
        Caret = Math.Clamp(caret, 0, Value.Length);
        isFull = false;
    }

    public void SelectAll() => Select(0, Value.Length);

    /// <summary>Moves the caret. While selecting, the other end of the selection stays where it is.</summary>
    public void MoveTo(int caret, bool selecting) => Select(selecting ? SelectionAnchor : caret, caret);

    /// <summary>
    /// Moves the caret by a character or a word. The direction is -1 towards the start of the text, 1 towards its end.
    /// </summary>
    public void MoveCaret(int direction, bool selecting, bool word)
    {
        if (HasSelection && !selecting)
            MoveTo(direction < 0 ? SelectionStart : SelectionEnd, selecting: false);
        else
            MoveTo(FindNextCaretPosition(direction, word), selecting);
    }

    /// <summary>Returns the position that is a character or a word away from the caret.</summary>
    int FindNextCaretPosition(int direction, bool word)
    {
        int index = direction < 0 ? GetPreviousIndex(Caret) : GetNextIndex(Caret);
        while (word && index > 0 && index < Value.Length && !IsWordStart(index))
            index = direction < 0 ? GetPreviousIndex(index) : GetNextIndex(index);
        return index;
    }

    bool IsWordStart(int index) => char.IsWhiteSpace(Value[index - 1]) && !char.IsWhiteSpace(Value[index]);

    int GetNextIndex(int index) =>
        index >= Value.Length ? Value.Length : index + StringInfo.GetNextTextElementLength(Value, index);

    int GetPreviousIndex(int index)
    {
        int start = 0;
        for (int i = 0; i < index; i = GetNextIndex(i))
            start = i;
        return start;
    }

    /// <summary>Replaces the selection by typed or pasted text, as far as it is allowed and fits.</summary>
    public void Insert(string typed)
    {
        // Joins pasted lines into one.
        typed = typed.Trim('\r', '\n').ReplaceLineEndings(" ");
        if (isFull && StartsWithMark(typed))
            return;
        isFull = false;
        int start = SelectionStart;
        string rest = Value.Remove(start, SelectionEnd - start);
        StringBuilder accepted = new();
        TextElementEnumerator elements = StringInfo.GetTextElementEnumerator(typed);
        while (!isFull && elements.MoveNext())
        {
            string element = elements.GetTextElement();
            if (!Allows(rest, start + accepted.Length, accepted, element))
                continue;
            // Measure the whole text, because a vowel or tone mark can join the character before it and then does not
            // make the text longer.
            isFull = MaxLength > 0 && CountCharacters(rest.Insert(start, accepted + element)) > MaxLength;
            if (!isFull)
                accepted.Append(element);
        }
        if (accepted.Length == 0 && !HasSelection)
            return;
        Value = rest.Insert(start, accepted.ToString());
        Caret = SelectionAnchor = start + accepted.Length;
    }

    /// <summary>Returns the number of visible characters.</summary>
    static int CountCharacters(string text) => new StringInfo(text).LengthInTextElements;

    /// <summary>Whether the text begins with a mark that joins the character before it.</summary>
    static bool StartsWithMark(string typed) => StringInfo.GetNextTextElementLength("x" + typed) > 1;

    /// <summary>Whether a typed character is allowed in this place.</summary>
    /// <param name="rest">The text of the field without the selection.</param>
    /// <param name="accepted">The characters that were typed or pasted just before this one.</param>
    bool Allows(string rest, int index, StringBuilder accepted, string element)
    {
        char c = element[0];
        if (char.IsControl(c))
            return false;
        bool isBeforeMinus = index == 0 && rest.StartsWith('-');
        bool isLeadingMinus = c == '-' && index == 0;
        bool isFirstPoint = c == '.' && !rest.Contains('.') && !accepted.ToString().Contains('.');
        return ContentType switch
        {
            ContentType.Integer => !isBeforeMinus && (char.IsAsciiDigit(c) || isLeadingMinus),
            ContentType.Decimal => !isBeforeMinus && (char.IsAsciiDigit(c) || isLeadingMinus || isFirstPoint),
            ContentType.Letters => char.IsLetterOrDigit(c) || char.IsSurrogate(c) || UnicodeScript.IsMark(c),
            _ => true,
        };
    }

    /// <summary>Deletes the selection, or else the character or word beside the caret.</summary>
    /// <param name="direction">-1 for the one before the caret, 1 for the one after it.</param>
    public void Erase(int direction, bool word)
    {
        if (!HasSelection)
            SelectionAnchor = FindNextCaretPosition(direction, word);
        int start = SelectionStart;
        Value = Value.Remove(start, SelectionEnd - start);
        Caret = SelectionAnchor = start;
        isFull = false;
    }
}
