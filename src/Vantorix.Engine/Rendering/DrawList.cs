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
    /// <summary>Centre, and vectors from there to the right and to the upper edge.</summary>
    public Vector2 Center;
    public Vector2 AxisX;
    public Vector2 AxisY;

    /// <summary>
    /// Movement since the last update, used to draw positions in between on displays with a higher refresh rate.
    /// </summary>
    public Vector2 Motion;

    public Vector4 Texture;

    /// <summary>Clip rectangle: left, bottom, right, top.</summary>
    public Vector4 Clip;

    public uint Tint;
    public uint FlashColor;
    public uint OutlineColor;

    /// <summary>One byte each, from the lowest: flash, greyscale, dissolve, hue.</summary>
    public uint Effects;

    /// <summary>
    /// One byte each, from the lowest: the bits below, outline width, roundness of the clip rectangle, softness of the
    /// outline.
    /// </summary>
    public uint Flags;

    /// <summary>
    /// Offset of the upper right and lower left corners. The other two move the opposite way, which allows any
    /// quadrilateral.
    /// </summary>
    public Vector2 CornerOffset;

    /// <summary>Tint at the upper edge or visible share of a slice, depending on the flags.</summary>
    public uint TopTintOrSectorShare;

    public const uint Additive = 1;
    public const uint Gradient = 2;
    public const uint Sector = 4;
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
    Quad[] quads = new Quad[4096];
    int[] pages = new int[4096];
    ulong[] keys = new ulong[4096];
    int[] order = new int[4096];
    int[] sortBuffer = new int[4096];

    public int Count { get; private set; }

    public ReadOnlySpan<Quad> Quads => quads.AsSpan(0, Count);

    public void Clear() => Count = 0;

    /// <summary>Adds a quad, to be filled in by the caller.</summary>
    public ref Quad Add(ulong key, int page)
    {
        if (Count == quads.Length)
            Grow();
        keys[Count] = key;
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

    /// <summary>Restricts the clip rectangles of all quads from the given index on.</summary>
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
    /// sort: it sorts by each byte of the keys, from the lowest to the highest.
    /// </summary>
    public ReadOnlySpan<int> Sort()
    {
        for (int i = 0; i < Count; i++)
            order[i] = i;
        Span<int> places = stackalloc int[256];
        for (int shift = 0; shift < 64; shift += 8)
        {
            places.Clear();
            for (int i = 0; i < Count; i++)
                places[(byte)(keys[i] >> shift)]++;
            bool isByteEqual = Count > 0 && places[(byte)(keys[0] >> shift)] == Count;
            if (isByteEqual)
                continue;
            // Turn the number of quads with each byte into the place of the first one.
            int next = 0;
            for (int i = 0; i < places.Length; i++)
            {
                int count = places[i];
                places[i] = next;
                next += count;
            }
            for (int i = 0; i < Count; i++)
                sortBuffer[places[(byte)(keys[order[i]] >> shift)]++] = order[i];
            (order, sortBuffer) = (sortBuffer, order);
        }
        return order.AsSpan(0, Count);
    }

    void Grow()
    {
        int size = quads.Length * 2;
        Array.Resize(ref quads, size);
        Array.Resize(ref pages, size);
        Array.Resize(ref keys, size);
        order = new int[size];
        sortBuffer = new int[size];
    }
}
