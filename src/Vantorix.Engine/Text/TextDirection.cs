namespace Vantorix.Engine;

/// <summary>
/// Determines the writing direction of each character, as a level. 0 is text written from left to right, such as
/// English. 1 is text written from right to left, such as Arabic. 2 is a number or a foreign word in Arabic text, which
/// is again written from left to right.
/// </summary>
static class TextDirection
{
    enum Kind : byte
    {
        Neutral,

        /// <summary>Written from left to right, such as a Latin letter.</summary>
        LeftToRight,

        /// <summary>Written from right to left, such as an Arabic letter.</summary>
        RightToLeft,
        Number,
    }

    /// <summary>
    /// Whether the player's language is written from right to left. Its sentences keep that direction even if they
    /// begin with a foreign name.
    /// </summary>
    public static bool IsLanguageRightToLeft { get; set; }

    /// <summary>Whether text of this level is written from right to left, as with all odd levels.</summary>
    public static bool IsRightToLeft(byte level) => (level & 1) == 1;

    /// <summary>
    /// Adds the level of each character in a paragraph to the list. Returns whether the paragraph itself begins at the
    /// right.
    /// </summary>
    public static bool AddLevels(string text, int start, int end, List<byte> levels)
    {
        for (int i = start; i < end; i++)
            levels.Add(0);
        bool hasRightToLeft = ContainsRightToLeft(text, start, end);
        bool isRightToLeft = IsLanguageRightToLeft
            ? hasRightToLeft || IsCountdown(text, start, end)
            : hasRightToLeft && BeginsRightToLeft(text, start, end);
        byte paragraphLevel = (byte)(isRightToLeft ? 1 : 0);
        if (hasRightToLeft || isRightToLeft)
            SetLevels(text, start, end, levels, paragraphLevel);
        return isRightToLeft;
    }

    /// <summary>Sets the level of each character in a paragraph that has some text from right to left.</summary>
    static void SetLevels(string text, int start, int end, List<byte> levels, byte paragraphLevel)
    {
        Kind paragraphKind = paragraphLevel == 1 ? Kind.RightToLeft : Kind.LeftToRight;
        Kind previousLetter = paragraphKind;
        int position = start;
        while (position < end)
        {
            Kind kind = GetKind(text, position, start, end);
            if (kind != Kind.Neutral)
            {
                levels[position] = GetLevel(kind, previousLetter, paragraphLevel);
                if (kind != Kind.Number)
                    previousLetter = kind;
                position++;
                continue;
            }
            int neutralEnd = position;
            while (neutralEnd < end && GetKind(text, neutralEnd, start, end) == Kind.Neutral)
                neutralEnd++;
            Kind next = neutralEnd < end ? GetKind(text, neutralEnd, start, end) : paragraphKind;
            byte level = GetNeutralLevel(previousLetter, next, paragraphLevel);
            for (; position < neutralEnd; position++)
                levels[position] = level;
        }
    }

    /// <summary>
    /// Returns the level of neutral characters, such as spaces. They take the direction of the words around them, if it
    /// is the same on both sides. Between a word and a number, they take that of the word.
    /// </summary>
    static byte GetNeutralLevel(Kind previousLetter, Kind next, byte paragraphLevel)
    {
        bool followsPrevious = next == previousLetter || next == Kind.Number;
        return followsPrevious ? GetLevel(previousLetter, previousLetter, paragraphLevel) : paragraphLevel;
    }

    static bool ContainsRightToLeft(string text, int start, int end)
    {
        for (int i = start; i < end; i++)
        {
            if (UnicodeScript.IsRightToLeft(text[i]))
                return true;
        }
        return false;
    }

    /// <summary>
    /// Whether the text is a countdown with hours, such as "07:58:33". It appears in places that otherwise say "two
    /// days", so it is aligned like words. Times without hours are ordinary values.
    /// </summary>
    static bool IsCountdown(string text, int start, int end)
    {
        int colonCount = 0;
        for (int i = start; i < end; i++)
        {
            if (text[i] == ':')
                colonCount++;
            else if (!char.IsDigit(text[i]))
                return false;
        }
        return colonCount == 2;
    }

    /// <summary>Whether the first letter runs from right to left.</summary>
    static bool BeginsRightToLeft(string text, int start, int end)
    {
        int firstLetter = start;
        while (firstLetter < end && GetOwnKind(text[firstLetter]) is not (Kind.LeftToRight or Kind.RightToLeft))
            firstLetter++;
        return firstLetter < end && GetOwnKind(text[firstLetter]) == Kind.RightToLeft;
    }

    /// <summary>Returns the level of a letter or digit.</summary>
    /// <param name="previousLetter">The kind of the last letter before it.</param>
    static byte GetLevel(Kind kind, Kind previousLetter, byte paragraphLevel) =>
        kind switch
        {
            Kind.RightToLeft => 1,
            Kind.Number when previousLetter == Kind.RightToLeft => 2,
            _ => (byte)(paragraphLevel == 1 ? 2 : 0),
        };

    /// <summary>
    /// Returns the kind of a character among its neighbours. A separator between two digits belongs to the number, and
    /// so does a sign directly before or after it.
    /// </summary>
    static Kind GetKind(string text, int index, int start, int end)
    {
        Kind kind = GetOwnKind(text[index]);
        if (kind != Kind.Neutral)
            return kind;
        bool digitBefore = index > start && GetOwnKind(text[index - 1]) == Kind.Number;
        bool digitAfter = index + 1 < end && GetOwnKind(text[index + 1]) == Kind.Number;
        return text[index] switch
        {
            '.' or ',' or ':' or '/' when digitBefore && digitAfter => Kind.Number,
            '+' or '-' or '−' or '$' when digitAfter => Kind.Number,
            '%' when digitBefore => Kind.Number,
            _ => Kind.Neutral,
        };
    }

    /// <summary>Returns the kind of a character without regard to its neighbours.</summary>
    static Kind GetOwnKind(char c)
    {
        if (UnicodeScript.IsRightToLeft(c))
            return Kind.RightToLeft;
        if (char.IsDigit(c))
            return Kind.Number;
        return char.IsLetter(c) || char.IsSurrogate(c) ? Kind.LeftToRight : Kind.Neutral;
    }
}
