using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>
/// Finds the quads that have not changed for a while and lie below everything that moves, so that they can be cached as
/// one layer. A menu at rest consists mostly of such quads, and without a graphics card drawing them takes long.
/// <para>
/// Every 15 frames, a check counts for how long each quad has been unchanged. Once enough of them have been so for more
/// than a second, they form a layer. It lasts until one of them changes, or something moves below them. Quads have no
/// identity, so they are recognised by a hash of all their fields.
/// </para>
/// </summary>
public sealed class StillLayerFinder
{
    public enum LayerAction
    {
        /// <summary>There is no cached layer.</summary>
        ShowNoLayer,

        /// <summary>The cached layer is up to date.</summary>
        ShowLayer,

        /// <summary>The cached layer must be drawn.</summary>
        DrawNewLayer,
    }

    const int FramesBetweenChecks = 15;

    /// <summary>
    /// Checks for which a quad must stay unchanged until it can be in a new layer. They take longer than the second
    /// between two changes of a clock.
    /// </summary>
    const int MinUnchangedChecks = 6;

    /// <summary>
    /// Checks in a period. Places where something moved are forgotten at the end of the period after that.
    /// </summary>
    const int ChecksPerPeriod = 40;

    /// <summary>A layer that lasts for fewer frames costs more than it saves.</summary>
    const int MinLayerFrames = 60;

    /// <summary>
    /// After each layer that was too short, the pause before the next one doubles, up to so many checks.
    /// </summary>
    const int MaxPauseChecks = 16;

    /// <summary>Only battles have more quads, and everything in them moves.</summary>
    const int MaxQuads = 5000;

    /// <summary>How much drawing a layer must save beyond what it costs, in screens.</summary>
    const float MinGain = 0.25f;

    /// <summary>In square view units.</summary>
    const float ScreenArea = 7.2f * 12.8f;

    /// <summary>Room in view units for how far something may move until the next check.</summary>
    const float MovementMargin = 0.2f;

    /// <summary>The bits of a quad's effects that dissolve it. This effect moves by itself.</summary>
    const uint DissolveBits = 0x00FF0000;

    /// <summary>Spreads the bits of a hash. It is 2 to the power of 64, divided by the golden ratio.</summary>
    const ulong HashFactor = 0x9E3779B97F4A7C15;

    /// <summary>The hashes of the quads in the layer.</summary>
    readonly HashSet<ulong> layerHashes = [];

    /// <summary>For how many checks each quad has been unchanged, by its hash.</summary>
    Dictionary<ulong, int> unchangedChecks = [];

    /// <summary>The same numbers at the last check.</summary>
    Dictionary<ulong, int> previousUnchangedChecks = [];

    /// <summary>
    /// Where something moves below the quad that is being looked at. For a new layer, also where it may move soon.
    /// </summary>
    readonly OccupancyGrid movingBelow = new();

    /// <summary>Where something has moved in this period.</summary>
    OccupancyGrid movedThisPeriod = new();

    /// <summary>Where something moved in the period before.</summary>
    OccupancyGrid movedLastPeriod = new();

    /// <summary>The hash of each quad of the frame.</summary>
    ulong[] quadHashes = new ulong[1024];

    /// <summary>Whether each quad of the frame belongs to the layer.</summary>
    bool[] isInLayer = new bool[1024];

    /// <summary>A hash of the quads of this frame that belong to the layer, in their order.</summary>
    ulong currentLayerHash;

    /// <summary>The same hash at the time when the layer was drawn.</summary>
    ulong drawnLayerHash;

    bool hasLayer;

    /// <summary>Whether this screen has had a layer. Before that, its opening animation may still be running.</summary>
    bool hasHadLayer;

    int frameCount;

    /// <summary>Frames since the layer was made.</summary>
    int layerAge;

    /// <summary>Checks between the end of a layer and the next one.</summary>
    int pauseChecks = 1;

    /// <summary>How many checks of the pause are left.</summary>
    int remainingPauseChecks = 1;

    /// <summary>Whether the quad belongs to the cached layer. Valid after <see cref="Update"/>.</summary>
    public bool this[int quad] => isInLayer[quad];

    /// <summary>Starts afresh, for a new screen or when the same quads look different.</summary>
    public void Reset()
    {
        hasLayer = hasHadLayer = false;
        unchangedChecks.Clear();
        movedThisPeriod.Clear();
        movedLastPeriod.Clear();
        pauseChecks = remainingPauseChecks = 1;
    }

    /// <summary>
    /// Must be called for each frame. After <see cref="LayerAction.DrawNewLayer"/> the new layer must be drawn at once.
    /// </summary>
    public LayerAction Update(ReadOnlySpan<Quad> quads, ReadOnlySpan<int> pages)
    {
        frameCount++;
        bool isCheck = frameCount % FramesBetweenChecks == 0 && quads.Length <= MaxQuads;
        if (!hasLayer && !isCheck)
            return LayerAction.ShowNoLayer;
        HashQuads(quads, pages);
        if (isCheck)
            CountUnchanged(quads);
        if (hasLayer)
        {
            layerAge++;
            FindLayerQuads(quads);
            bool isUpToDate = currentLayerHash == drawnLayerHash;
            if (isUpToDate)
                return LayerAction.ShowLayer;
            DropLayer();
        }
        return isCheck && TryBeginLayer(quads) ? LayerAction.DrawNewLayer : LayerAction.ShowNoLayer;
    }

    /// <summary>Returns false during the pause after the last layer, or if a new one would save too little.</summary>
    bool TryBeginLayer(ReadOnlySpan<Quad> quads)
    {
        remainingPauseChecks--;
        if (remainingPauseChecks > 0)
            return false;
        float layerArea = ChooseLayerQuads(quads);
        bool isWorthwhile = layerArea >= (1 + MinGain) * ScreenArea;
        if (isWorthwhile)
            BeginLayer(quads.Length);
        return isWorthwhile;
    }

    void BeginLayer(int quadCount)
    {
        layerHashes.Clear();
        for (int i = 0; i < quadCount; i++)
        {
            if (isInLayer[i])
                layerHashes.Add(quadHashes[i]);
        }
        drawnLayerHash = currentLayerHash;
        layerAge = 0;
        hasLayer = true;
        hasHadLayer = true;
    }

    void DropLayer()
    {
        pauseChecks = layerAge < MinLayerFrames ? Math.Min(2 * pauseChecks, MaxPauseChecks) : 1;
        remainingPauseChecks = pauseChecks;
        hasLayer = false;
    }

    void HashQuads(ReadOnlySpan<Quad> quads, ReadOnlySpan<int> pages)
    {
        if (quadHashes.Length < quads.Length)
        {
            quadHashes = new ulong[quads.Length * 2];
            isInLayer = new bool[quads.Length * 2];
        }
        for (int i = 0; i < quads.Length; i++)
            quadHashes[i] = ComputeHash(quads.Slice(i, 1), pages[i]);
    }

    static ulong ComputeHash(ReadOnlySpan<Quad> quad, int page)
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
        bool isNewPeriod = frameCount % (FramesBetweenChecks * ChecksPerPeriod) == 0;
        if (isNewPeriod)
        {
            (movedThisPeriod, movedLastPeriod) = (movedLastPeriod, movedThisPeriod);
            movedThisPeriod.Clear();
        }
        for (int i = 0; i < quads.Length; i++)
        {
            int checks = previousUnchangedChecks.GetValueOrDefault(quadHashes[i]) + 1;
            unchangedChecks[quadHashes[i]] = checks;
            bool hasChanged = checks == 1;
            if (hasChanged && hasHadLayer)
                movedThisPeriod.Add(GetBox(quads[i]), MovementMargin);
        }
    }

    static Bounds GetBox(in Quad quad) => QuadBounds.GetBoundsWhileTurning(quad).Intersect(QuadBounds.GetClip(quad));

    /// <summary>
    /// Finds out which quads of the layer still belong to it, because they are unchanged and nothing moves below them.
    /// </summary>
    void FindLayerQuads(ReadOnlySpan<Quad> quads)
    {
        movingBelow.Clear();
        currentLayerHash = 0;
        for (int i = 0; i < quads.Length; i++)
        {
            Bounds box = GetBox(quads[i]);
            bool isUnchanged = !IsMoving(quads[i]) && layerHashes.Contains(quadHashes[i]);
            if (!TryAddToLayer(i, isUnchanged, box))
                movingBelow.Add(box, margin: 0);
        }
    }

    /// <summary>
    /// Chooses the quads for a new layer: those that have been unchanged for long enough. They keep clear of all places
    /// where something may soon move below them. Returns their area.
    /// </summary>
    float ChooseLayerQuads(ReadOnlySpan<Quad> quads)
    {
        movingBelow.Clear();
        currentLayerHash = 0;
        float area = 0;
        bool isFirstOutside = true;
        for (int i = 0; i < quads.Length; i++)
        {
            Bounds box = GetBox(quads[i]);
            bool isUnchanged = !IsMoving(quads[i]) && unchangedChecks[quadHashes[i]] >= MinUnchangedChecks;
            if (TryAddToLayer(i, isUnchanged, box))
            {
                area += OccupancyGrid.GetVisibleArea(box);
                continue;
            }
            movingBelow.Add(box, isUnchanged ? 0 : MovementMargin);
            // Whatever is in front of the first quad outside the layer may soon have something moving behind it.
            if (isFirstOutside)
            {
                movingBelow.Add(movedThisPeriod);
                movingBelow.Add(movedLastPeriod);
            }
            isFirstOutside = false;
        }
        return area;
    }

    static bool IsMoving(in Quad quad) => quad.Motion != default || (quad.Effects & DissolveBits) != 0;

    /// <summary>
    /// Adds a quad to the layer if it is unchanged. The layer is drawn before all other quads, so returns false if one
    /// of these is below the quad.
    /// </summary>
    bool TryAddToLayer(int quad, bool isUnchanged, Bounds box)
    {
        isInLayer[quad] = isUnchanged && !movingBelow.Overlaps(box);
        if (isInLayer[quad])
            currentLayerHash = (currentLayerHash ^ quadHashes[quad]) * HashFactor;
        return isInLayer[quad];
    }
}
