namespace Vantorix.Game;

/// <summary>A string that is kept in memory as shuffled fragments.</summary>
public sealed class FragmentedString
{
    string[] fragments = [""];

    /// <summary>For each part of the text, its index in <see cref="fragments"/>.</summary>
    int[] fragmentOrder = [0];

    public FragmentedString(string? text, int fragmentCount) => SetString(text, fragmentCount);

    public void SetString(string? text, int fragmentCount)
    {
        fragments = [""];
        fragmentOrder = [0];
        if (string.IsNullOrEmpty(text))
            return;
        int count = Math.Clamp(fragmentCount, 1, text.Length);
        int length = (text.Length + count - 1) / count;
        fragmentOrder = [.. Enumerable.Range(0, count)];
        fragmentOrder.Shuffle();
        fragments = new string[count];
        for (int i = 0; i < count; i++)
        {
            int from = Math.Min(i * length, text.Length);
            fragments[fragmentOrder[i]] = text[from..Math.Min(from + length, text.Length)];
        }
    }

    public string GetString() => string.Concat(fragmentOrder.Select(order => fragments[order]));
}
