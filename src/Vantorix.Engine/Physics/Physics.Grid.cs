using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Vantorix.Engine;

public static partial class Physics
{
    const int Columns = 14;
    const int Rows = 20;
    const float Left = -7;
    const float Bottom = -10;

    /// <summary>
    /// The grid cells that a shape covers. Whatever lies outside the grid counts as being in its outermost cells.
    /// </summary>
    readonly struct Cells
    {
        public readonly byte Left,
            Bottom,
            Right,
            Top;

        public Cells(in Bounds bounds)
        {
            Left = (byte)Math.Clamp(bounds.Min.X - Physics.Left, 0, Columns - 1);
            Bottom = (byte)Math.Clamp(bounds.Min.Y - Physics.Bottom, 0, Rows - 1);
            Right = (byte)Math.Clamp(bounds.Max.X - Physics.Left, 0, Columns - 1);
            Top = (byte)Math.Clamp(bounds.Max.Y - Physics.Bottom, 0, Rows - 1);
        }
    }

    /// <summary>Bounds stored in such a way that one vector comparison tells whether two of them overlap.</summary>
    readonly struct PackedBounds(in Bounds bounds)
    {
        readonly Vector128<float> low = Vector128.Create(bounds.Min.X, bounds.Min.Y, -bounds.Max.X, -bounds.Max.Y);
        readonly Vector128<float> high = Vector128.Create(bounds.Max.X, bounds.Max.Y, -bounds.Min.X, -bounds.Min.Y);

        public bool Overlaps(in PackedBounds other) => Vector128.LessThanOrEqualAll(low, other.high);
    }

    struct Node
    {
        public Collider Collider;
        public PackedBounds Bounds;
        public Cells Cells;
        public int Next;
        public int Layer;
    }

    static readonly int[] LayersIn = new int[Columns * Rows];
    static readonly int[] FirstIn = new int[Columns * Rows];
    static readonly List<Node> Nodes = [];
    static readonly List<int>[] ByLayer = [.. Enumerable.Range(0, 32).Select(static _ => new List<int>())];
    static readonly int[] LayersByCount = [.. Enumerable.Range(0, 32)];
    static readonly Comparison<int> ByCount = static (a, b) =>
        ByLayer[a].Count != ByLayer[b].Count ? ByLayer[a].Count.CompareTo(ByLayer[b].Count) : a.CompareTo(b);

    /// <summary>
    /// Layers with few colliders are added to the grid first, and the largest ones only query it. Most of the hundreds
    /// of bullets thus check a single cell, which is usually empty.
    /// </summary>
    static void FindContacts()
    {
        Array.Clear(LayersIn);
        Nodes.Clear();
        foreach (List<int> list in ByLayer)
            list.Clear();
        for (int i = 0; i < Colliders.Count; i++)
        {
            if (Colliders[i] is { Started: true } collider)
                ByLayer[collider.GameObject.Layer & 31].Add(i);
        }
        LayersByCount.AsSpan().Sort(ByCount);
        int waiting = 0;
        foreach (int layer in LayersByCount)
            waiting |= ByLayer[layer].Count > 0 ? 1 << layer : 0;
        int entered = 0;
        foreach (int layer in LayersByCount)
        {
            if (ByLayer[layer].Count == 0)
                continue;
            int meets = CollisionMasks[layer];
            bool meetsOwn = (meets & 1 << layer) != 0;
            waiting &= ~(1 << layer);
            bool enters = meetsOwn || (meets & waiting) != 0;
            bool looks = meetsOwn || (meets & entered) != 0;
            if (!enters && !looks)
                continue;
            foreach (int at in ByLayer[layer])
            {
                Collider collider = Colliders[at]!;
                Bounds bounds = collider.RoughBounds;
                Cells cells = new(bounds);
                PackedBounds reach = new(bounds);
                if (looks)
                    SearchGrid(collider, reach, cells, meets);
                if (enters)
                    AddToGrid(collider, reach, cells, layer);
            }
            if (enters)
                entered |= 1 << layer;
        }
    }

    static void AddToGrid(Collider collider, in PackedBounds reach, in Cells cells, int layer)
    {
        for (int y = cells.Bottom; y <= cells.Top; y++)
        {
            for (int x = cells.Left; x <= cells.Right; x++)
            {
                int cell = y * Columns + x;
                Nodes.Add(
                    new Node
                    {
                        Collider = collider,
                        Bounds = reach,
                        Cells = cells,
                        Layer = layer,
                        Next = LayersIn[cell] == 0 ? -1 : FirstIn[cell],
                    }
                );
                FirstIn[cell] = Nodes.Count - 1;
                LayersIn[cell] |= 1 << layer;
            }
        }
    }

    static void SearchGrid(Collider collider, in PackedBounds reach, in Cells cells, int meets)
    {
        for (int y = cells.Bottom; y <= cells.Top; y++)
        {
            for (int x = cells.Left; x <= cells.Right; x++)
            {
                int cell = y * Columns + x;
                if ((LayersIn[cell] & meets) != 0)
                    SearchCell(collider, reach, cells, meets, cell, x, y);
            }
        }
    }

    static void SearchCell(Collider collider, in PackedBounds reach, in Cells cells, int meets, int cell, int x, int y)
    {
        Span<Node> nodes = CollectionsMarshal.AsSpan(Nodes);
        for (int at = FirstIn[cell]; at >= 0; at = nodes[at].Next)
        {
            ref readonly Node node = ref nodes[at];
            if ((meets & 1 << node.Layer) == 0 || !reach.Overlaps(node.Bounds))
                continue;
            // Two colliders that share several cells are compared in the first of them only.
            if (x != Math.Max(cells.Left, node.Cells.Left) || y != Math.Max(cells.Bottom, node.Cells.Bottom))
                continue;
            if (
                node.Collider.GameObject != collider.GameObject
                && Shape.Touch(collider.CurrentShape, node.Collider.CurrentShape)
            )
                RecordContact(collider, node.Collider);
        }
    }
}
