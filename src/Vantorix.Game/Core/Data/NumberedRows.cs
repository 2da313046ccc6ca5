namespace Vantorix.Game;

/// <summary>
/// Sorts rows whose number is part of players' saves. The number is written in the row, so that inserting another row
/// changes nobody's progress. A gap or a duplicate is an error in the table.
/// </summary>
static class NumberedRows
{
    public static T[] InOrder<T>(IEnumerable<T> rows, Func<T, int> numberOf, string table)
    {
        T[] sorted = [.. rows.OrderBy(numberOf)];
        for (int expected = 0; expected < sorted.Length; expected++)
        {
            int number = numberOf(sorted[expected]);
            if (number == expected)
                continue;
            string problem = expected > 0 && number < expected ? $"{number} appears twice" : $"{expected} is missing";
            throw new FormatException($"{table}: number {problem}");
        }
        return sorted;
    }
}
