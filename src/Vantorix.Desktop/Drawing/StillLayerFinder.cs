using System.Numerics;
using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>
/// Finds the quads that have not changed for a while and lie below everything that moves, so that they can be cached as
/// one layer. A menu at rest is mostly that, and without a graphics card every layer saved counts.
/// </summary>
public sealed class StillLayerFinder
{
    public enum LayerAction
    {
        /// <summary>There is no cached layer.</summary>
        Nothing,

        /// <summary>The cached layer is up to date.</summary>
        TakeOld,

        /// <summary>The cached layer must be drawn.</summary>
        MakeNew,
    }

    const ulong HashFactor = 0x9E3779B97F4A7C15;

    /// <summary>
    /// Frames between two checks, and checks until a quad counts as still: longer than the second between two changes
    /// of a clock.
    /// </summary>
    const int FramesBetweenChecks = 15;
    const int ChecksUntilStill = 6;

    /// <summary>Checks until the places where something moved are forgotten.</summary>
    const int MemoryChecks = 40;

    /// <summary>
    /// A layer that lasts less than this many frames costs more than it saves, so the pause before the next one
    /// doubles, up to this many checks.
    /// </summary>
    const int MinLayerFrames = 60;
    const int MaxPauseChecks = 16;

    /// <summary>Only battles have more quads, and nothing in them is still.</summary>
    const int MaxQuads = 5000;

    /// <summary>
    /// Screens of drawing that a layer must save beyond the one it costs, and the area of a screen in square view
    /// units.
    /// </summary>
    const float MinGain = 0.25f;
    const float ScreenArea = 7.2f * 12.8f;

    /// <summary>Room in view units for how far something may move until the next check.</summary>
    const float Margin = 0.2f;

    const uint DissolveMask = 0x00FF0000;

    /// <summary>Whether a quad with this hash is in the layer, or has been unchanged for long enough.</summary>
    readonly Func<ulong, bool> isInLayer;
    readonly Func<ulong, bool> isOldEnough;
    readonly HashSet<ulong> layerHashes = [];

    /// <summary>For how many checks each quad has been unchanged, by its hash: now, and at the last check.</summary>
    Dictionary<ulong, int> unchangedChecks = [];
    Dictionary<ulong, int> previousUnchangedChecks = [];

    /// <summary>Where something moves in this frame, and where something has moved recently.</summary>
    readonly OccupancyGrid moving = new();
    OccupancyGrid moved = new();
    OccupancyGrid movedBefore = new();

    /// <summary>For each quad of the frame.</summary>
    ulong[] quadHashes = new ulong[1024];
    bool[] isStill = new bool[1024];

    /// <summary>Hashes of all still quads in their order: those of this frame, and those of the layer.</summary>
    ulong stillQuadsHash;
    ulong layerQuadsHash;
    bool hasLayer;
    bool hasHadLayer;
    int frameCount;

    /// <summary>Frames since the layer was made.</summary>
    int layerAge;

    /// <summary>Checks between the end of a layer and the next one, and how many of them are left.</summary>
    int pauseChecks = 1;
    int remainingPauseChecks = 1;

    public StillLayerFinder()
    {
        isInLayer = layerHashes.Contains;
        isOldEnough = hash => unchangedChecks[hash] >= ChecksUntilStill;
    }

    /// <summary>Whether the quad belongs to the cached layer. Valid after <see cref="Update"/>.</summary>
    public bool this[int quad] => isStill[quad];

    /// <summary>Starts afresh, for a new screen or when the same quads look different.</summary>
    public void Reset()
    {
        hasLayer = hasHadLayer = false;
        unchangedChecks.Clear();
        moved.Clear();
        movedBefore.Clear();
        pauseChecks = remainingPauseChecks = 1;
    }

    /// <summary>Must be called for each frame. After MakeNew the caller must draw the new layer at once.</summary>
    public LayerAction Update(ReadOnlySpan<Quad> quads, ReadOnlySpan<int> pages)
    {
        frameCount++;
        bool isCheck = frameCount % FramesBetweenChecks == 0 && quads.Length <= MaxQuads;
        if (!hasLayer && !isCheck)
            return LayerAction.Nothing;
        HashQuads(quads, pages);
        if (isCheck)
            CountUnchanged(quads);
        if (hasLayer && IsUpToDate(quads))
            return LayerAction.TakeOld;
        if (!isCheck)
            return LayerAction.Nothing;
        remainingPauseChecks--;
        if (remainingPauseChecks > 0)
            return LayerAction.Nothing;
        float stillArea = MarkLayerQuads(quads, isOldEnough, isNew: true);
        if (stillArea < (1 + MinGain) * ScreenArea)
            return LayerAction.Nothing;
        layerHashes.Clear();
        for (int i = 0; i < quads.Length; i++)
        {
            if (isStill[i])
                layerHashes.Add(quadHashes[i]);
        }
        layerQuadsHash = stillQuadsHash;
        layerAge = 0;
        hasLayer = true;
        hasHadLayer = true;
        return LayerAction.MakeNew;
    }

    /// <summary>Whether the layer still matches this frame. If not, drops it.</summary>
    bool IsUpToDate(ReadOnlySpan<Quad> quads)
    {
        layerAge++;
        MarkLayerQuads(quads, isInLayer, isNew: false);
        if (stillQuadsHash == layerQuadsHash)
            return true;
        pauseChecks = layerAge < MinLayerFrames ? Math.Min(2 * pauseChecks, MaxPauseChecks) : 1;
        remainingPauseChecks = pauseChecks;
        hasLayer = false;
        return false;
    }

    void HashQuads(ReadOnlySpan<Quad> quads, ReadOnlySpan<int> pages)
    {
        if (quadHashes.Length < quads.Length)
        {
            quadHashes = new ulong[quads.Length * 2];
            isStill = new bool[quads.Length * 2];
        }
        for (int i = 0; i < quads.Length; i++)
            quadHashes[i] = HashOf(quads.Slice(i, 1), pages[i]);
    }

    static ulong HashOf(ReadOnlySpan<Quad> quad, int page)
    {
        ulong hash = (ulong)page;
        foreach (ulong part in MemoryMarshal.Cast<Quad, ulong>(quad))
        {
            hash = (hash ^ part) * HashFactor;
            hash ^= hash >> 32;
        }
        return hash;
    }

    /// <summary>
    /// Counts for how many checks each quad has been unchanged, and records where things move: where one shot passed,
    /// more will follow. The opening animation of a screen does not count.
    /// </summary>
    void CountUnchanged(ReadOnlySpan<Quad> quads)
    {
        (previousUnchangedChecks, unchangedChecks) = (unchangedChecks, previousUnchangedChecks);
        unchangedChecks.Clear();
        if (frameCount % (FramesBetweenChecks * MemoryChecks) == 0)
        {
            (moved, movedBefore) = (movedBefore, moved);
            moved.Clear();
        }
        for (int i = 0; i < quads.Length; i++)
        {
            int checks = previousUnchangedChecks.GetValueOrDefault(quadHashes[i]) + 1;
            unchangedChecks[quadHashes[i]] = checks;
            if (hasHadLayer && checks == 1)
                moved.Add(BoxOf(quads[i]), Margin);
        }
    }

    static Vector4 BoxOf(in Quad quad) =>
        HiddenQuadFinder.Intersection(HiddenQuadFinder.BoundsWithOutline(quad), quad.Clip);

    /// <summary>
    /// Marks the still quads that can be drawn before all others, because they overlap nothing that moves below them.
    /// Returns their area. A new layer keeps clear of all places where something may move soon.
    /// </summary>
    float MarkLayerQuads(ReadOnlySpan<Quad> quads, Func<ulong, bool> isKnown, bool isNew)
    {
        moving.Clear();
        stillQuadsHash = 0;
        float area = 0;
        bool isAnyMoving = false;
        for (int i = 0; i < quads.Length; i++)
        {
            ref readonly Quad quad = ref quads[i];
            Vector4 box = BoxOf(quad);
            bool rests = quad.Motion == default && (quad.Effects & DissolveMask) == 0 && isKnown(quadHashes[i]);
            isStill[i] = rests && !moving.Overlaps(box);
            if (isStill[i])
            {
                stillQuadsHash = (stillQuadsHash ^ quadHashes[i]) * HashFactor;
                area += OccupancyGrid.VisibleArea(box);
                continue;
            }
            moving.Add(box, isNew && !rests ? Margin : 0);
            if (isNew && !isAnyMoving)
            {
                moving.Add(moved);
                moving.Add(movedBefore);
            }
            isAnyMoving = true;
        }
        return area;
    }
}

/// <summary>A grid of cells of 0.2 view units that marks which parts of the view are occupied.</summary>
sealed class OccupancyGrid
{
    const float CellSize = 0.2f;
    const float HalfWidth = Camera.ViewHalfWidth;
    const float HalfHeight = Camera.ViewHalfHeight;
    const int Columns = 36;
    const int Rows = 64;

    /// <summary>One bit for each cell of a row.</summary>
    readonly ulong[] rows = new ulong[Rows];

    public void Clear() => Array.Clear(rows);

    public void Add(Vector4 box, float margin)
    {
        Vector4 grown = new(box.X - margin, box.Y - margin, box.Z + margin, box.W + margin);
        (int firstRow, int lastRow, ulong columns) = Cells(grown);
        for (int row = firstRow; row <= lastRow; row++)
            rows[row] |= columns;
    }

    public void Add(OccupancyGrid other)
    {
        for (int row = 0; row < Rows; row++)
            rows[row] |= other.rows[row];
    }

    public bool Overlaps(Vector4 box)
    {
        (int firstRow, int lastRow, ulong columns) = Cells(box);
        for (int row = firstRow; row <= lastRow; row++)
        {
            if ((rows[row] & columns) != 0)
                return true;
        }
        return false;
    }

    public static float VisibleArea(Vector4 box) =>
        Math.Max(0, Math.Min(box.Z, HalfWidth) - Math.Max(box.X, -HalfWidth))
        * Math.Max(0, Math.Min(box.W, HalfHeight) - Math.Max(box.Y, -HalfHeight));

    /// <summary>
    /// Returns the first and the last row, and the columns as bits. Outside the view there is no row.
    /// </summary>
    static (int FirstRow, int LastRow, ulong Columns) Cells(Vector4 box)
    {
        int left = (int)Math.Clamp(MathF.Floor((box.X + HalfWidth) / CellSize), 0, Columns);
        int right = (int)Math.Clamp(MathF.Floor((box.Z + HalfWidth) / CellSize), -1, Columns - 1);
        int bottom = (int)Math.Clamp(MathF.Floor((box.Y + HalfHeight) / CellSize), 0, Rows);
        int top = (int)Math.Clamp(MathF.Floor((box.W + HalfHeight) / CellSize), -1, Rows - 1);
        if (right < left)
            return (0, -1, 0);
        ulong columns = ((1UL << (right - left + 1)) - 1) << left;
        return (bottom, top, columns);
    }
}
