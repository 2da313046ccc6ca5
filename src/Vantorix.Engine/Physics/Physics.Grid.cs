using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Vantorix.Engine;

// Finds the colliders that touch, with the help of a grid: only colliders that share a cell are compared.
//
// The layers take turns, those with the fewest colliders first. Each collider searches the grid for colliders that were
// added before, and is then added itself, so that the following layers can find it. The bullets are the most numerous
// and come last. Nothing has to find them any more, so they only search: most of them look into a single cell, which is
// usually empty.
public static partial class Physics
{
    // The grid has cells of one world unit, and reaches beyond the view on all sides.
    const int Columns = 14;
    const int Rows = 20;
    const float GridLeft = -7;
    const float GridBottom = -10;

    /// <summary>
    /// The grid cells that a shape covers. Whatever lies outside the grid counts as being in its outermost cells.
    /// </summary>
    readonly struct CellRange
    {
        public readonly byte Left;
        public readonly byte Bottom;
        public readonly byte Right;
        public readonly byte Top;

        public CellRange(in Bounds bounds)
        {
            Left = (byte)Math.Clamp(bounds.Min.X - GridLeft, 0, Columns - 1);
            Bottom = (byte)Math.Clamp(bounds.Min.Y - GridBottom, 0, Rows - 1);
            Right = (byte)Math.Clamp(bounds.Max.X - GridLeft, 0, Columns - 1);
            Top = (byte)Math.Clamp(bounds.Max.Y - GridBottom, 0, Rows - 1);
        }

        /// <summary>Whether this cell is the lower left one of those that two overlapping ranges share.</summary>
        public bool IsFirstSharedCell(in CellRange other, int column, int row) =>
            column == Math.Max(Left, other.Left) && row == Math.Max(Bottom, other.Bottom);
    }

    /// <summary>Bounds stored in such a way that one vector comparison tells whether two of them overlap.</summary>
    readonly struct PackedBounds(in Bounds bounds)
    {
        readonly Vector128<float> low = Vector128.Create(bounds.Min.X, bounds.Min.Y, -bounds.Max.X, -bounds.Max.Y);
        readonly Vector128<float> high = Vector128.Create(bounds.Max.X, bounds.Max.Y, -bounds.Min.X, -bounds.Min.Y);

        public bool Overlaps(in PackedBounds other) => Vector128.LessThanOrEqualAll(low, other.high);
    }

    /// <summary>A collider in one of its cells. All nodes of a cell form a linked list.</summary>
    struct Node
    {
        public Collider Collider;
        public PackedBounds Bounds;

        /// <summary>All cells that the collider covers.</summary>
        public CellRange Cells;

        /// <summary>Index of the next node in the same cell, or -1.</summary>
        public int Next;
        public int Layer;
    }

    /// <summary>For each cell, a mask of the layers that have colliders in it.</summary>
    static readonly int[] LayersInCell = new int[Columns * Rows];

    /// <summary>Index of the first node in each cell. Only valid where the cell has layers.</summary>
    static readonly int[] FirstNodeInCell = new int[Columns * Rows];
    static readonly List<Node> Nodes = [];

    /// <summary>For each layer, the indices of its colliders in the list of all colliders.</summary>
    static readonly List<int>[] CollidersByLayer =
    [
        .. Enumerable.Range(0, CollisionLayers.MaxCount).Select(static _ => new List<int>()),
    ];

    /// <summary>All layers, those with the fewest colliders first.</summary>
    static readonly int[] SortedLayers = [.. Enumerable.Range(0, CollisionLayers.MaxCount)];
    static readonly Comparison<int> CompareColliderCounts = static (a, b) =>
        CollidersByLayer[a].Count != CollidersByLayer[b].Count
            ? CollidersByLayer[a].Count.CompareTo(CollidersByLayer[b].Count)
            : a.CompareTo(b);

    static void FindContacts()
    {
        Array.Clear(LayersInCell);
        Nodes.Clear();
        // Masks of the layers that have not had their turn, and of those that were added to the grid.
        int remainingLayers = SortByLayer();
        int layersInGrid = 0;
        foreach (int layer in SortedLayers)
        {
            if (CollidersByLayer[layer].Count == 0)
                continue;
            remainingLayers &= ~(1 << layer);
            // A layer is only added if a remaining one can touch it, and only searches for layers that it can touch.
            int collisionMask = CollisionMasks[layer];
            bool touchesOwnLayer = CollisionLayers.IsInMask(layer, collisionMask);
            bool addsToGrid = touchesOwnLayer || (collisionMask & remainingLayers) != 0;
            bool searchesGrid = touchesOwnLayer || (collisionMask & layersInGrid) != 0;
            if (!addsToGrid && !searchesGrid)
                continue;
            foreach (int index in CollidersByLayer[layer])
            {
                Collider collider = Colliders[index]!;
                Bounds bounds = collider.RoughBounds;
                CellRange cells = new(bounds);
                PackedBounds packedBounds = new(bounds);
                if (searchesGrid)
                    SearchGrid(collider, packedBounds, cells, collisionMask);
                if (addsToGrid)
                    AddToGrid(collider, packedBounds, cells, layer);
            }
            if (addsToGrid)
                layersInGrid |= 1 << layer;
        }
    }

    /// <summary>Sorts all colliders into their layers. Returns a mask of the layers that have any.</summary>
    static int SortByLayer()
    {
        foreach (List<int> list in CollidersByLayer)
            list.Clear();
        int usedLayers = 0;
        for (int i = 0; i < Colliders.Count; i++)
        {
            if (Colliders[i] is not { HasStarted: true } collider)
                continue;
            int layer = CollisionLayers.ToIndex(collider.GameObject.Layer);
            CollidersByLayer[layer].Add(i);
            usedLayers |= 1 << layer;
        }
        SortedLayers.AsSpan().Sort(CompareColliderCounts);
        return usedLayers;
    }

    /// <summary>Adds a collider to all cells that it covers.</summary>
    static void AddToGrid(Collider collider, in PackedBounds bounds, in CellRange cells, int layer)
    {
        for (int row = cells.Bottom; row <= cells.Top; row++)
        {
            for (int column = cells.Left; column <= cells.Right; column++)
            {
                int cell = row * Columns + column;
                bool isEmpty = LayersInCell[cell] == 0;
                Nodes.Add(
                    new Node
                    {
                        Collider = collider,
                        Bounds = bounds,
                        Cells = cells,
                        Layer = layer,
                        Next = isEmpty ? -1 : FirstNodeInCell[cell],
                    }
                );
                FirstNodeInCell[cell] = Nodes.Count - 1;
                LayersInCell[cell] |= 1 << layer;
            }
        }
    }

    /// <summary>Records the contacts of a collider with those in the grid whose layer is in the mask.</summary>
    static void SearchGrid(Collider collider, in PackedBounds bounds, in CellRange cells, int collisionMask)
    {
        for (int row = cells.Bottom; row <= cells.Top; row++)
        {
            for (int column = cells.Left; column <= cells.Right; column++)
            {
                if ((LayersInCell[row * Columns + column] & collisionMask) != 0)
                    SearchCell(collider, bounds, cells, collisionMask, column, row);
            }
        }
    }

    static void SearchCell(
        Collider collider,
        in PackedBounds bounds,
        in CellRange cells,
        int collisionMask,
        int column,
        int row
    )
    {
        Span<Node> nodes = CollectionsMarshal.AsSpan(Nodes);
        for (int index = FirstNodeInCell[row * Columns + column]; index >= 0; index = nodes[index].Next)
        {
            ref readonly Node node = ref nodes[index];
            if (!CollisionLayers.IsInMask(node.Layer, collisionMask) || !bounds.Overlaps(node.Bounds))
                continue;
            // Two colliders that share several cells are compared only once.
            if (!cells.IsFirstSharedCell(node.Cells, column, row))
                continue;
            if (
                node.Collider.GameObject != collider.GameObject
                && Shape.AreTouching(collider.CurrentShape, node.Collider.CurrentShape)
            )
                RecordContact(collider, node.Collider);
        }
    }
}
