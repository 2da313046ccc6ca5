using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Vantorix.Engine;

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
            Left = (byte)Math.Clamp(bounds.Min.X - Physics.GridLeft, 0, Columns - 1);
            Bottom = (byte)Math.Clamp(bounds.Min.Y - Physics.GridBottom, 0, Rows - 1);
            Right = (byte)Math.Clamp(bounds.Max.X - Physics.GridLeft, 0, Columns - 1);
            Top = (byte)Math.Clamp(bounds.Max.Y - Physics.GridBottom, 0, Rows - 1);
        }
    }

    /// <summary>Bounds stored in such a way that one vector comparison tells whether two of them overlap.</summary>
    readonly struct PackedBounds(in Bounds bounds)
    {
        readonly Vector128<float> low = Vector128.Create(bounds.Min.X, bounds.Min.Y, -bounds.Max.X, -bounds.Max.Y);
        readonly Vector128<float> high = Vector128.Create(bounds.Max.X, bounds.Max.Y, -bounds.Min.X, -bounds.Min.Y);

        public bool Overlaps(in PackedBounds other) => Vector128.LessThanOrEqualAll(low, other.high);
    }

    /// <summary>A collider in one of its cells. Those of a cell form a linked list.</summary>
    struct Node
    {
        public Collider Collider;
        public PackedBounds Bounds;
        public CellRange Cells;

        /// <summary>Index of the next node in the same cell, or -1.</summary>
        public int Next;
        public int Layer;
    }

    /// <summary>A mask of the layers in each cell.</summary>
    static readonly int[] LayersInCell = new int[Columns * Rows];

    /// <summary>Index of the first node in each cell. Only valid where the cell has layers.</summary>
    static readonly int[] FirstNodeInCell = new int[Columns * Rows];
    static readonly List<Node> Nodes = [];

    /// <summary>The indices of the colliders in each layer.</summary>
    static readonly List<int>[] CollidersByLayer =
    [
        .. Enumerable.Range(0, CollisionLayers.MaxCount).Select(static _ => new List<int>()),
    ];

    /// <summary>All layers, those with the fewest colliders first.</summary>
    static readonly int[] LayersByCount = [.. Enumerable.Range(0, CollisionLayers.MaxCount)];
    static readonly Comparison<int> ByCount = static (a, b) =>
        CollidersByLayer[a].Count != CollidersByLayer[b].Count
            ? CollidersByLayer[a].Count.CompareTo(CollidersByLayer[b].Count)
            : a.CompareTo(b);

    /// <summary>
    /// Layers with few colliders are added to the grid first, and the largest ones only query it. Most of the hundreds
    /// of bullets thus check a single cell, which is usually empty.
    /// </summary>
    static void FindContacts()
    {
        Array.Clear(LayersInCell);
        Nodes.Clear();
        int remainingLayers = SortByLayer();
        int gridLayers = 0;
        foreach (int layer in LayersByCount)
        {
            if (CollidersByLayer[layer].Count == 0)
                continue;
            int collisionMask = CollisionMasks[layer];
            bool touchesOwnLayer = CollisionLayers.IsInMask(layer, collisionMask);
            remainingLayers &= ~(1 << layer);
            bool addsToGrid = touchesOwnLayer || (collisionMask & remainingLayers) != 0;
            bool searchesGrid = touchesOwnLayer || (collisionMask & gridLayers) != 0;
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
                gridLayers |= 1 << layer;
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
            if (Colliders[i] is not { Started: true } collider)
                continue;
            int layer = CollisionLayers.ToIndex(collider.GameObject.Layer);
            CollidersByLayer[layer].Add(i);
            usedLayers |= 1 << layer;
        }
        LayersByCount.AsSpan().Sort(ByCount);
        return usedLayers;
    }

    static void AddToGrid(Collider collider, in PackedBounds bounds, in CellRange cells, int layer)
    {
        for (int y = cells.Bottom; y <= cells.Top; y++)
        {
            for (int x = cells.Left; x <= cells.Right; x++)
            {
                int cell = y * Columns + x;
                bool isFirst = LayersInCell[cell] == 0;
                Nodes.Add(
                    new Node
                    {
                        Collider = collider,
                        Bounds = bounds,
                        Cells = cells,
                        Layer = layer,
                        Next = isFirst ? -1 : FirstNodeInCell[cell],
                    }
                );
                FirstNodeInCell[cell] = Nodes.Count - 1;
                LayersInCell[cell] |= 1 << layer;
            }
        }
    }

    static void SearchGrid(Collider collider, in PackedBounds bounds, in CellRange cells, int collisionMask)
    {
        for (int y = cells.Bottom; y <= cells.Top; y++)
        {
            for (int x = cells.Left; x <= cells.Right; x++)
            {
                int cell = y * Columns + x;
                if ((LayersInCell[cell] & collisionMask) != 0)
                    SearchCell(collider, bounds, cells, collisionMask, cell, x, y);
            }
        }
    }

    static void SearchCell(
        Collider collider,
        in PackedBounds bounds,
        in CellRange cells,
        int collisionMask,
        int cell,
        int x,
        int y
    )
    {
        Span<Node> nodes = CollectionsMarshal.AsSpan(Nodes);
        for (int index = FirstNodeInCell[cell]; index >= 0; index = nodes[index].Next)
        {
            ref readonly Node node = ref nodes[index];
            if (!CollisionLayers.IsInMask(node.Layer, collisionMask) || !bounds.Overlaps(node.Bounds))
                continue;
            // Two colliders that share several cells are compared in the first of them only.
            bool isFirstSharedCell =
                x == Math.Max(cells.Left, node.Cells.Left) && y == Math.Max(cells.Bottom, node.Cells.Bottom);
            if (!isFirstSharedCell)
                continue;
            if (
                node.Collider.GameObject != collider.GameObject
                && Shape.Touch(collider.CurrentShape, node.Collider.CurrentShape)
            )
                RecordContact(collider, node.Collider);
        }
    }
}
