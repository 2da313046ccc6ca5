namespace Vantorix.Game;

/// <summary>
/// Sorts rows whose number is part of players' saves. The number is written in the row, so that inserting another row
/// changes nobody's progress. A gap or a duplicate is an error in the table.
/// </summary>
static class NumberedRows
{
    public static T[] Sort<T>(IEnumerable<T> rows, Func<T, int> getNumber, string table)
    {
        T[] sorted = [.. rows.OrderBy(getNumber)];
        for (int expected = 0; expected < sorted.Length; expected++)
        {
            int number = getNumber(sorted[expected]);
            if (number == expected)
                continue;
            string problem = expected > 0 && number < expected ? $"{number} appears twice" : $"{expected} is missing";
            throw new FormatException($"{table}: number {problem}");
        }
        return sorted;
    }
}
