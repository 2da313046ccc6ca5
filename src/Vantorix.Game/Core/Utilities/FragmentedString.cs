namespace Vantorix.Game;

/// <summary>A string that is kept in memory as shuffled fragments.</summary>
public sealed class FragmentedString
{
    string[] fragments = [""];
    int[] fragmentOrder = [0];

    public FragmentedString(string? fullStr, int fragCount) => SetString(fullStr, fragCount);

    public void SetString(string? fullStr, int fragCount)
    {
        fragments = [""];
        fragmentOrder = [0];
        if (string.IsNullOrEmpty(fullStr))
            return;
        int count = Math.Clamp(fragCount, 1, fullStr.Length);
        int length = (fullStr.Length + count - 1) / count;
        fragmentOrder = [.. Enumerable.Range(0, count)];
        fragmentOrder.Shuffle();
        fragments = new string[count];
        for (int i = 0; i < count; i++)
        {
            int from = Math.Min(i * length, fullStr.Length);
            fragments[fragmentOrder[i]] = fullStr[from..Math.Min(from + length, fullStr.Length)];
        }
    }

    public string GetString() => string.Concat(fragmentOrder.Select(order => fragments[order]));
}
