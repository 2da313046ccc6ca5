using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Shows things of the world inside a screen: one ship look serves battle and menus. Everything below this object is
/// drawn in its place among the controls, in the order that the things have among themselves.
/// </summary>
public sealed class SpriteSlot : Graphic
{
    readonly List<Renderer> renderers = [];
    Transform? holder;
    Transform? content;
    float zoom = 1;

    /// <summary>Keeps its own place, turn and scale in world units, around the slot's pivot.</summary>
    public Transform? Content
    {
        get => content.IsAlive() ? content : null;
        set
        {
            content = value;
            if (value != null)
                Take(value);
        }
    }

    public float Zoom
    {
        get => zoom;
        set
        {
            zoom = value;
            Holder.LocalScale = new Vector2(zoom * Camera.PixelsPerUnit);
        }
    }

    Transform Holder
    {
        get
        {
            if (!holder.IsAlive())
                holder = Transform.Find("World") ?? new GameObject("World", parent: Transform).Transform;
            holder.LocalScale = new Vector2(zoom * Camera.PixelsPerUnit);
            return holder;
        }
    }

    /// <summary>Whatever is put below the slot becomes a part of its little world.</summary>
    void Take(Transform thing)
    {
        thing.SetParent(Holder, keepWorld: false);
        foreach (Renderer renderer in thing.GameObject.GetAllInChildren<Renderer>())
            renderer.Reenter();
    }

    void TakeAll()
    {
        for (int i = Transform.ChildCount - 1; i >= 0; i--)
        {
            if (Transform.Child(i) != Holder)
                Take(Transform.Child(i));
        }
    }

    internal void Add(Renderer renderer) => renderers.Add(renderer);

    internal void Remove(Renderer renderer) => renderers.Remove(renderer);

    internal override void Draw(in UIPen pen)
    {
        if (Transform.ChildCount > 1 || !holder.IsAlive())
            TakeAll();
        SortByKey();
        UIPen inner = pen;
        inner.Tint = Color * pen.Tint;
        for (int i = 0; i < renderers.Count; i++)
            renderers[i].DrawInSlot(inner);
    }

    /// <summary>Nearly always sorted already; equal keys keep their order.</summary>
    void SortByKey()
    {
        for (int i = 1; i < renderers.Count; i++)
        {
            Renderer moved = renderers[i];
            ulong key = moved.OwnKey;
            int at = i;
            for (; at > 0 && renderers[at - 1].OwnKey > key; at--)
                renderers[at] = renderers[at - 1];
            renderers[at] = moved;
        }
    }
}
