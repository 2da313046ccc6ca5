using System.Numerics;

namespace Vantorix.Engine;

/// <summary>All quads of a frame. Its arrays are reused, so that a frame usually allocates nothing.</summary>
public sealed class DrawList
{
    const int InitialCapacity = 4096;

    Quad[] quads = new Quad[InitialCapacity];

    /// <summary>The texture page of each quad.</summary>
    int[] pages = new int[InitialCapacity];

    /// <summary>The sort key of each quad.</summary>
    ulong[] sortKeys = new ulong[InitialCapacity];

    /// <summary>Indices of the quads in the order found by the last <see cref="Sort"/>.</summary>
    int[] order = new int[InitialCapacity];
    int[] sortBuffer = new int[InitialCapacity];

    public int Count { get; private set; }

    public ReadOnlySpan<Quad> Quads => quads.AsSpan(0, Count);

    public void Clear() => Count = 0;

    /// <summary>
    /// Adds a quad without any effects. The caller must set its centre, its axes, its texture area and its tint.
    /// </summary>
    public ref Quad Add(ulong key, int page)
    {
        if (Count == quads.Length)
            Grow();
        sortKeys[Count] = key;
        pages[Count] = page;
        ref Quad quad = ref quads[Count++];
        quad.Clip = Quad.Unclipped;
        quad.Motion = quad.CornerOffset = default;
        quad.TopTintOrSectorShare = quad.Effects = quad.Flags = quad.FlashColor = quad.OutlineColor = 0;
        return ref quad;
    }

    public ref Quad Last => ref quads[Count - 1];

    /// <summary>
    /// Sets what all quads of a renderer have in common, from the given index on. If the motion is null, each quad
    /// keeps its own.
    /// </summary>
    public void SetCommonFields(int first, Vector2? motion, Vector4 clip, uint flags)
    {
        for (int i = first; i < Count; i++)
        {
            ref Quad quad = ref quads[i];
            quad.Motion = motion ?? quad.Motion;
            quad.Clip = clip;
            quad.Flags |= flags;
        }
    }

    /// <summary>
    /// Restricts the clip rectangles of all quads from the given index on, and adds the flags to those they have.
    /// </summary>
    public void NarrowClip(int first, Vector4 clip, uint flags)
    {
        for (int i = first; i < Count; i++)
        {
            Vector4 own = quads[i].Clip;
            quads[i].Clip = new Vector4(
                Math.Max(own.Left, clip.Left),
                Math.Max(own.Bottom, clip.Bottom),
                Math.Min(own.Right, clip.Right),
                Math.Min(own.Top, clip.Top)
            );
            quads[i].Flags |= flags;
        }
    }

    public int GetPage(int quad) => pages[quad];

    /// <summary>
    /// Returns the indices of the quads from back to front. Quads with equal keys keep their order. This is a radix
    /// sort: the quads are sorted eight times, by one byte of their keys each time, from the lowest to the highest.
    /// </summary>
    public ReadOnlySpan<int> Sort()
    {
        for (int i = 0; i < Count; i++)
            order[i] = i;
        // For each value of the byte: how many quads have it, and the place of the next such quad.
        Span<int> counts = stackalloc int[256];
        Span<int> nextPlaces = stackalloc int[256];
        for (int shift = 0; shift < 64; shift += 8)
        {
            counts.Clear();
            for (int i = 0; i < Count; i++)
                counts[(byte)(sortKeys[i] >> shift)]++;
            bool isSameInAll = Count > 0 && counts[(byte)(sortKeys[0] >> shift)] == Count;
            if (isSameInAll)
                continue;
            int place = 0;
            for (int value = 0; value < counts.Length; value++)
            {
                nextPlaces[value] = place;
                place += counts[value];
            }
            for (int i = 0; i < Count; i++)
            {
                int quad = order[i];
                sortBuffer[nextPlaces[(byte)(sortKeys[quad] >> shift)]++] = quad;
            }
            (order, sortBuffer) = (sortBuffer, order);
        }
        return order.AsSpan(0, Count);
    }

    void Grow()
    {
        int capacity = quads.Length * 2;
        Array.Resize(ref quads, capacity);
        Array.Resize(ref pages, capacity);
        Array.Resize(ref sortKeys, capacity);
        order = new int[capacity];
        sortBuffer = new int[capacity];
    }
}
