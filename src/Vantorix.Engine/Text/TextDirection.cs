namespace Vantorix.Engine;

/// <summary>
/// Determines the writing direction of each character: even levels run to the right, odd ones to the left. Numbers and
/// Latin words keep their own direction within Arabic text.
/// </summary>
static class TextDirection
{
    enum Kind : byte
    {
        Neutral,
        Left,
        Right,
        Number,
    }

    /// <summary>
    /// Whether the player's language is written from right to left. Its sentences keep that direction even if they
    /// begin with a foreign name.
    /// </summary>
    public static bool IsLanguageRightToLeft { get; set; }

    /// <summary>
    /// Adds the level of each character in a paragraph to the list, and returns the level of the paragraph itself.
    /// </summary>
    public static byte Resolve(string text, int start, int end, List<byte> levels)
    {
        bool mixed = false;
        for (int i = start; i < end && !mixed; i++)
            mixed = Script.IsRightToLeft(text[i]);
        bool runsToLeft = IsLanguageRightToLeft
            ? mixed || IsCountdown(text, start, end)
            : mixed && BeginsRightToLeft(text, start, end);
        byte own = (byte)(runsToLeft ? 1 : 0);
        for (int i = start; i < end; i++)
            levels.Add(0);
        if (!mixed && !runsToLeft)
            return 0;

        Kind outer = own == 1 ? Kind.Right : Kind.Left;
        Kind previous = outer;
        for (int i = start; i < end; )
        {
            Kind kind = KindOf(text, i, start, end);
            if (kind != Kind.Neutral)
            {
                levels[i++] = LevelOf(kind, previous, own);
                if (kind != Kind.Number)
                    previous = kind;
                continue;
            }
            int next = i;
            while (next < end && KindOf(text, next, start, end) == Kind.Neutral)
                next++;
            // Between a word and a number, neutral characters take the direction of the word.
            Kind after = next < end ? KindOf(text, next, start, end) : outer;
            byte level = previous == after || after == Kind.Number ? LevelOf(previous, previous, own) : own;
            for (; i < next; i++)
                levels[i] = level;
        }
        return own;
    }

    /// <summary>
    /// Whether the text is a countdown with hours, such as "07:58:33". It appears in places that otherwise say "two
    /// days", so it is aligned like words. Times without hours are ordinary values.
    /// </summary>
    static bool IsCountdown(string text, int start, int end)
    {
        int colons = 0;
        for (int i = start; i < end; i++)
        {
            if (!char.IsDigit(text[i]) && text[i] != ':')
                return false;
            colons += text[i] == ':' ? 1 : 0;
        }
        return colons == 2;
    }

    static bool BeginsRightToLeft(string text, int start, int end)
    {
        int first = start;
        while (first < end && KindOf(text[first]) is not (Kind.Left or Kind.Right))
            first++;
        return first < end && KindOf(text[first]) == Kind.Right;
    }

    static byte LevelOf(Kind kind, Kind previous, byte own) =>
        kind switch
        {
            Kind.Right => 1,
            Kind.Number when previous == Kind.Right => 2,
            _ => (byte)(own == 1 ? 2 : 0),
        };

    /// <summary>
    /// A separator between two digits belongs to the number, and so does a sign directly before or after it.
    /// </summary>
    static Kind KindOf(string text, int at, int start, int end)
    {
        Kind kind = KindOf(text[at]);
        if (kind != Kind.Neutral)
            return kind;
        bool digitBefore = at > start && KindOf(text[at - 1]) == Kind.Number;
        bool digitAfter = at + 1 < end && KindOf(text[at + 1]) == Kind.Number;
        return text[at] switch
        {
            '.' or ',' or ':' or '/' when digitBefore && digitAfter => Kind.Number,
            '+' or '-' or '−' or '$' when digitAfter => Kind.Number,
            '%' when digitBefore => Kind.Number,
            _ => Kind.Neutral,
        };
    }

    static Kind KindOf(char c) =>
        Script.IsRightToLeft(c) ? Kind.Right
        : char.IsDigit(c) ? Kind.Number
        : char.IsLetter(c) || char.IsSurrogate(c) ? Kind.Left
        : Kind.Neutral;
}
