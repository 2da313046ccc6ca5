using System.Numerics;
using System.Runtime.InteropServices;

namespace Vantorix.Engine;

/// <summary>
/// A textured quad in view units (centre 0,0, half height 6.4), in the memory layout that the shader reads. Everything
/// that could break a batch is a field here.
/// </summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
public struct Quad
{
    public Vector2 Center;

    /// <summary>Vector from the centre to the middle of the right edge.</summary>
    public Vector2 AxisX;

    /// <summary>Vector from the centre to the middle of the upper edge.</summary>
    public Vector2 AxisY;

    /// <summary>
    /// Movement since the last update, used to draw positions in between on displays with a higher refresh rate.
    /// </summary>
    public Vector2 Motion;

    /// <summary>Its part of the texture: left, bottom, right, top.</summary>
    public Vector4 Texture;

    /// <summary>Clip rectangle: left, bottom, right, top.</summary>
    public Vector4 Clip;

    public uint Tint;
    public uint FlashColor;
    public uint OutlineColor;

    /// <summary>Four values of one byte each, from the lowest: flash, greyscale, dissolve, hue.</summary>
    public uint Effects;

    /// <summary>
    /// Four values of one byte each, from the lowest: the flags defined below, outline width, roundness of the clip
    /// rectangle, softness of the outline.
    /// </summary>
    public uint Flags;

    /// <summary>
    /// Moves the upper right and lower left corners by this much, and the other two the opposite way. With it, a quad
    /// can be any quadrilateral.
    /// </summary>
    public Vector2 CornerOffset;

    /// <summary>The tint at the upper edge of a gradient, or the visible share of a sector.</summary>
    public uint TopTintOrSectorShare;

    /// <summary>The colours are added to what lies behind, like light.</summary>
    public const uint Additive = 1;

    /// <summary>The tint changes from the lower to the upper edge.</summary>
    public const uint Gradient = 2;

    /// <summary>Only a slice is drawn, clockwise from the top, as on a clock face.</summary>
    public const uint Sector = 4;

    /// <summary>The slice goes anticlockwise.</summary>
    public const uint SectorBackwards = 8;

    /// <summary>If the window is wider than the view, the quad is continued there as its own mirror image.</summary>
    public const uint MirroredOutside = 16;

    /// <summary>If the window is wider than the view, the part of the quad outside the view is drawn there.</summary>
    public const uint DrawnOutside = 32;

    public static readonly Vector4 Unclipped = new(-1000, -1000, 1000, 1000);
}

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

    /// <summary>Adds a quad, to be filled in by the caller.</summary>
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
                Math.Max(own.X, clip.X),
                Math.Max(own.Y, clip.Y),
                Math.Min(own.Z, clip.Z),
                Math.Min(own.W, clip.W)
            );
            quads[i].Flags |= flags;
        }
    }

    public int PageOf(int quad) => pages[quad];

    /// <summary>
    /// Returns the indices of the quads from back to front. Quads with equal keys keep their order. This is a radix
    /// sort: it sorts by one byte of the keys after the other, from the lowest to the highest.
    /// </summary>
    public ReadOnlySpan<int> Sort()
    {
        for (int i = 0; i < Count; i++)
            order[i] = i;
        // For each value of the byte: first how many quads have it, and then the place of the next such quad.
        Span<int> places = stackalloc int[256];
        for (int shift = 0; shift < 64; shift += 8)
        {
            places.Clear();
            for (int i = 0; i < Count; i++)
                places[(byte)(sortKeys[i] >> shift)]++;
            bool isSameInAll = Count > 0 && places[(byte)(sortKeys[0] >> shift)] == Count;
            if (isSameInAll)
                continue;
            int nextPlace = 0;
            for (int value = 0; value < places.Length; value++)
            {
                int count = places[value];
                places[value] = nextPlace;
                nextPlace += count;
            }
            for (int i = 0; i < Count; i++)
            {
                int quad = order[i];
                sortBuffer[places[(byte)(sortKeys[quad] >> shift)]++] = quad;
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
