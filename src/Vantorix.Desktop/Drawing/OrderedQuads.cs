namespace Vantorix.Desktop;

/// <summary>
/// Quads from back to front, each with the atlas page of its texture. Lists are reused, so that a frame usually
/// allocates nothing.
/// </summary>
sealed class OrderedQuads(int capacity)
{
    Quad[] quads = new Quad[capacity];
    int[] pages = new int[capacity];

    public int Count { get; private set; }

    /// <summary>The number of quads for which there is room without allocating.</summary>
    public int Capacity => quads.Length;

    public ReadOnlySpan<Quad> Quads => quads.AsSpan(0, Count);

    /// <summary>The page of each quad.</summary>
    public ReadOnlySpan<int> Pages => pages.AsSpan(0, Count);

    public void Clear() => Count = 0;

    public void Add(in Quad quad, int page)
    {
        if (Count == quads.Length)
        {
            Array.Resize(ref quads, Count * 2);
            Array.Resize(ref pages, Count * 2);
        }
        pages[Count] = page;
        quads[Count++] = quad;
    }
}
