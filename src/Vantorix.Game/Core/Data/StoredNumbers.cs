namespace Vantorix.Game;

/// <summary>
/// Rows whose number is part of what players have stored. It stands in the row, so that a row put between two others moves nobody's
/// progress; a gap, or a number that comes twice, is an error in the table.
/// </summary>
static class StoredNumbers
{
    public static T[] InOrder<T>(IEnumerable<T> rows, Func<T, int> numberOf, string table)
    {
        T[] sorted = [.. rows.OrderBy(numberOf)];
        for (int number = 0; number < sorted.Length; number++)
        {
            if (numberOf(sorted[number]) != number)
                throw new FormatException($"{table}: number {number} {(number > 0 && numberOf(sorted[number]) < number ? "comes twice" : "is missing")}");
        }
        return sorted;
    }
}
