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
        for (int number = 0; number < sorted.Length; number++)
        {
            if (numberOf(sorted[number]) != number)
                throw new FormatException(
                    $"{table}: number {number} {(number > 0 && numberOf(sorted[number]) < number ? "appears twice" : "is missing")}"
                );
        }
        return sorted;
    }
}
