namespace Vantorix.Engine;

/// <summary>
/// Base class of components that arrange their children or fit their own size to them. They are updated in every frame.
/// </summary>
public abstract class LayoutComponent : Component
{
    /// <summary>
    /// One layout can change the space of another, so they are updated several times, until nothing moves any more.
    /// </summary>
    const int MaxPasses = 4;

    /// <summary>From the inside out, if <see cref="isSorted"/> is set.</summary>
    static readonly List<LayoutComponent> ActiveLayouts = [];
    static bool isSorted = true;

    UIRect? rect;

    /// <summary>A layout with a greater depth is updated earlier.</summary>
    int depth;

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
    public void RebuildNow()
    {
        for (int pass = 0; pass < MaxPasses; pass++)
        {
            bool moved = false;
            List<LayoutComponent> layouts = GameObject.GetAllInChildren<LayoutComponent>();
            for (int i = layouts.Count - 1; i >= 0; i--)
                moved |= layouts[i].Arrange();
            if (!moved)
                return;
        }
    }

    /// <summary>Updates all layouts from the inside out.</summary>
    static void ArrangeAll()
    {
        SortByDepth();
        for (int pass = 0; pass < MaxPasses; pass++)
        {
            bool moved = false;
            for (int i = 0; i < ActiveLayouts.Count; i++)
                moved |= ActiveLayouts[i].Arrange();
            if (!moved)
                return;
        }
    }

    /// <summary>Checks the depths in every frame, because any object above a layout can get another parent.</summary>
    static void SortByDepth()
    {
        foreach (LayoutComponent layout in ActiveLayouts)
        {
            // On the same object, the content is arranged before the box is fitted to it.
            int depth = GetDepth(layout.Transform) * 2 + (layout is ContentFitter ? 0 : 1);
            isSorted &= depth == layout.depth;
            layout.depth = depth;
        }
        if (!isSorted)
            ActiveLayouts.Sort(static (a, b) => b.depth.CompareTo(a.depth));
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
