namespace Vantorix.Engine;

/// <summary>
/// Base class of components that arrange their children or fit their own size to them. They are updated in every frame.
/// </summary>
public abstract class LayoutComponent : Component
{
    /// <summary>From the inside out, if <see cref="isSorted"/> is set.</summary>
    static readonly List<LayoutComponent> ActiveLayouts = [];
    static bool isSorted = true;

    UIRect? rect;

    /// <summary>A layout with a greater number is updated earlier.</summary>
    int updateOrder;

    static LayoutComponent() => World.OnPhase(FramePhase.Layout, ArrangeAll);

    public UIRect Rect => rect.Exists() ? rect : rect = GameObject.GetOrAdd<UIRect>();

    protected internal override void OnEnable()
    {
        ActiveLayouts.Add(this);
        isSorted = false;
    }

    protected internal override void OnDisable() => ActiveLayouts.Remove(this);

    /// <summary>Updates the layout once. Returns whether anything has moved.</summary>
    internal abstract bool Arrange();

    /// <summary>
    /// Updates the layout at once, for code that needs the positions immediately. Inner layouts are updated first.
    /// </summary>
    public void RebuildNow() =>
        RepeatUntilNothingMoves(() =>
        {
            bool hasMoved = false;
            List<LayoutComponent> layouts = GameObject.GetAllInChildren<LayoutComponent>();
            for (int i = layouts.Count - 1; i >= 0; i--)
                hasMoved |= layouts[i].Arrange();
            return hasMoved;
        });

    /// <summary>Updates all layouts from the inside out.</summary>
    static void ArrangeAll()
    {
        SortByDepth();
        RepeatUntilNothingMoves(static () =>
        {
            bool hasMoved = false;
            for (int i = 0; i < ActiveLayouts.Count; i++)
                hasMoved |= ActiveLayouts[i].Arrange();
            return hasMoved;
        });
    }

    /// <summary>One layout can change the space of another, so all are updated several times if necessary.</summary>
    /// <param name="arrangeOnce">Updates each layout once. Returns whether anything has moved.</param>
    static void RepeatUntilNothingMoves(Func<bool> arrangeOnce)
    {
        const int MaxPasses = 4;
        for (int pass = 0; pass < MaxPasses; pass++)
        {
            if (!arrangeOnce())
                return;
        }
    }

    /// <summary>Checks the order in every frame, because any object above a layout can get another parent.</summary>
    static void SortByDepth()
    {
        foreach (LayoutComponent layout in ActiveLayouts)
        {
            // Of two layouts on the same object, the one that arranges the content comes before the one that fits the
            // box to it.
            int order = GetDepth(layout.Transform) * 2 + (layout is ContentFitter ? 0 : 1);
            isSorted &= order == layout.updateOrder;
            layout.updateOrder = order;
        }
        if (!isSorted)
            ActiveLayouts.Sort(static (a, b) => b.updateOrder.CompareTo(a.updateOrder));
        isSorted = true;
    }

    static int GetDepth(Transform transform)
    {
        int depth = 0;
        for (Transform? current = transform; current != null; current = current.Parent)
            depth++;
        return depth;
    }
}
