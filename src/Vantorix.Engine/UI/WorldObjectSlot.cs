using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Shows objects of the world within the UI, so that the same ship template serves battles and menus. Everything below
/// this object is drawn at its place among the UI elements and sorted by its own layers.
/// </summary>
public sealed class WorldObjectSlot : UIGraphic
{
    /// <summary>What the slot draws, from back to front.</summary>
    readonly List<Renderer> renderers = [];
    Transform? holder;
    Transform? content;
    float zoom = 1;

    /// <summary>
    /// The object that the slot shows. It keeps its position, rotation and scale in world units, relative to the slot's
    /// pivot.
    /// </summary>
    public Transform? Content
    {
        get => content.Exists() ? content : null;
        set
        {
            content = value;
            if (value != null)
                Attach(value);
        }
    }

    public float Zoom
    {
        get => zoom;
        set
        {
            zoom = value;
            PrepareHolder();
        }
    }

    /// <summary>
    /// Returns the parent of everything in the slot, which is created if it is missing. Its scale converts world units
    /// to UI units, and includes the zoom.
    /// </summary>
    Transform PrepareHolder()
    {
        if (!holder.Exists())
            holder = Transform.Find("World") ?? new GameObject("World", parent: Transform).Transform;
        holder.LocalScale = new Vector2(zoom * Camera.PixelsPerUnit);
        return holder;
    }

    /// <summary>Moves an object into the slot, which then draws its renderers.</summary>
    void Attach(Transform target)
    {
        target.SetParent(PrepareHolder(), keepWorld: false);
        foreach (Renderer renderer in target.GameObject.GetAllInChildren<Renderer>())
            renderer.RestartDrawing();
    }

    /// <summary>Moves objects into the slot that a template has placed directly below it.</summary>
    void AttachChildren()
    {
        for (int i = Transform.ChildCount - 1; i >= 0; i--)
        {
            if (Transform.GetChild(i) != PrepareHolder())
                Attach(Transform.GetChild(i));
        }
    }

    /// <summary>Called by a renderer that finds itself below the slot.</summary>
    internal void Add(Renderer renderer) => renderers.Add(renderer);

    internal void Remove(Renderer renderer) => renderers.Remove(renderer);

    internal override void Draw(in UIDrawState state)
    {
        // Normally the holder is the only child.
        if (Transform.ChildCount > 1 || !holder.Exists())
            AttachChildren();
        SortByKey();
        UIDrawState inner = state;
        inner.Tint = Color * state.Tint;
        for (int i = 0; i < renderers.Count; i++)
            renderers[i].DrawInSlot(inner);
    }

    /// <summary>
    /// An insertion sort, because the list is nearly always sorted already. Equal keys keep their order.
    /// </summary>
    void SortByKey()
    {
        for (int i = 1; i < renderers.Count; i++)
        {
            Renderer moved = renderers[i];
            ulong key = moved.WorldSortKey;
            int index = i;
            for (; index > 0 && renderers[index - 1].WorldSortKey > key; index--)
                renderers[index] = renderers[index - 1];
            renderers[index] = moved;
        }
    }
}
