using System.Numerics;
using System.Runtime.InteropServices;

namespace Vantorix.Engine;

/// <summary>
/// One picture on its way to the screen: a shape of four corners in view units (middle 0,0, half height 6.4), as the
/// graphics card reads it. Everything that could break a batch is data here.
/// </summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
public struct Quad
{
    /// <summary>Its middle, and half its width and height as directions.</summary>
    public Vector2 Center, AxisX, AxisY;

    /// <summary>How far it moved since the last update: faster screens draw it in between.</summary>
    public Vector2 Motion;

    public Vector4 Texture;

    /// <summary>Nothing outside is drawn: left, bottom, right, top.</summary>
    public Vector4 Clip;

    public uint Tint;
    public uint FlashColor;
    public uint OutlineColor;

    /// <summary>A byte each: flash, grey, dissolve, hue.</summary>
    public uint Effects;

    /// <summary>A byte each: the bits below, outline width, roundness of the clip, softness of the outline.</summary>
    public uint Flags;

    /// <summary>How far opposite corners lean outwards, which makes it any shape of four corners.</summary>
    public Vector2 Bend;

    /// <summary>The tint at its upper edge, or how much of a slice is left, by the flags.</summary>
    public uint End;

    public const uint Additive = 1, Gradient = 2, Slice = 4, SliceBackwards = 8;

    /// <summary>It goes on beside the view, where a wide window has room, as its own mirror image.</summary>
    public const uint GoesOn = 16;

    /// <summary>What of it lies beside the view is seen there.</summary>
    public const uint ReachesOut = 32;

    public static readonly Vector4 Everywhere = new(-1000, -1000, 1000, 1000);
}

/// <summary>All quads of a frame. Reused, so that a warm frame allocates nothing.</summary>
public sealed class DrawList
{
    Quad[] quads = new Quad[4096];
    int[] pages = new int[4096];
    ulong[] keys = new ulong[4096];
    int[] order = new int[4096];
    int[] swap = new int[4096];

    public int Count { get; private set; }

    public ReadOnlySpan<Quad> Quads => quads.AsSpan(0, Count);

    public void Clear() => Count = 0;

    /// <summary>The place for one more quad, to be filled by the caller.</summary>
    public ref Quad Add(ulong key, int page)
    {
        if (Count == quads.Length)
            Grow();
        keys[Count] = key;
        pages[Count] = page;
        ref Quad quad = ref quads[Count++];
        quad.Clip = Quad.Everywhere;
        quad.Motion = quad.Bend = default;
        quad.End = quad.Effects = quad.Flags = quad.FlashColor = quad.OutlineColor = 0;
        return ref quad;
    }

    public ref Quad Last => ref quads[Count - 1];

    /// <summary>Sets on all quads from that one on what their renderer knows only as a whole.</summary>
    public void Finish(int first, Vector2? motion, Vector4 clip, uint flags)
    {
        for (int i = first; i < Count; i++)
        {
            ref Quad quad = ref quads[i];
            quad.Motion = motion ?? quad.Motion;
            quad.Clip = clip;
            quad.Flags |= flags;
        }
    }

    /// <summary>Cuts all quads from that one on by one more box.</summary>
    public void Narrow(int first, Vector4 clip, uint flags)
    {
        for (int i = first; i < Count; i++)
        {
            Vector4 own = quads[i].Clip;
            quads[i].Clip = new Vector4(Math.Max(own.X, clip.X), Math.Max(own.Y, clip.Y), Math.Min(own.Z, clip.Z), Math.Min(own.W, clip.W));
            quads[i].Flags |= flags;
        }
    }

    public int PageOf(int quad) => pages[quad];

    /// <summary>Back to front; what has equal keys keeps its order.</summary>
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
            if (Count > 0 && places[(byte)(keys[0] >> shift)] == Count)
                continue;
            int sum = 0;
            for (int i = 0; i < 256; i++)
                (places[i], sum) = (sum, sum + places[i]);
            for (int i = 0; i < Count; i++)
                swap[places[(byte)(keys[order[i]] >> shift)]++] = order[i];
            (order, swap) = (swap, order);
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
        swap = new int[size];
    }
}
