/*
 * Cuts a text into equal pieces and stores them at shuffled positions. SetString records in orders
 * where each piece went, and GetString follows that list to join them again, so both arrays must
 * change together.
 */
namespace Vantorix.Game;

/// <summary>A string that is kept in memory as shuffled fragments.</summary>
public sealed class MGFragmentedString
{
    string[] fragments = [""];
    int[] orders = [0];

    public MGFragmentedString(string? fullStr, int fragCount) => SetString(fullStr, fragCount);

    public void SetString(string? fullStr, int fragCount)
    {
        fragments = [""];
        orders = [0];
        if (string.IsNullOrEmpty(fullStr))
            return;
        int count = Math.Clamp(fragCount, 1, fullStr.Length);
        int length = (fullStr.Length + count - 1) / count;
        orders = [.. Enumerable.Range(0, count)];
        orders.Shuffle();
        fragments = new string[count];
        for (int i = 0; i < count; i++)
        {
            // With 5 characters and 4 fragments, length is 2 and the last start would be 6; the
            // limit makes that piece empty.
            int from = Math.Min(i * length, fullStr.Length);
            fragments[orders[i]] = fullStr[from..Math.Min(from + length, fullStr.Length)];
        }
    }

    public string GetString() => string.Concat(orders.Select(order => fragments[order]));
}
