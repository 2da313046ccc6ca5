using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Draws the UI tree below it, parents before children and siblings in order. Without a parent it fills the view and
/// ignores the camera; in the world it moves with its object.
/// </summary>
public sealed class Canvas : Component, IDrawable
{
    static readonly List<Canvas> ActiveCanvases = [];

    Canvas? above;
    string sortingLayer = "Screen";
    int layerIndex = SortingLayers.Index("Screen");

    public string SortingLayer
    {
        get => sortingLayer;
        set => (sortingLayer, layerIndex) = (value, SortingLayers.Index(value));
    }

    public int Order { get; set; }

    /// <summary>Whether it belongs to an object in the world, such as the health bar above an enemy.</summary>
    public bool InWorld { get; set; }

    public UIRect Rect => GameObject.GetOrAdd<UIRect>();

    int IDrawable.Place { get; set; }

    ulong Key => SortingLayers.Key(layerIndex, Order);

    bool FollowsCamera => InWorld || (above.IsAlive() && above.FollowsCamera);

    Matrix3x2 View => FollowsCamera ? Camera.View : Matrix3x2.Identity;

    protected internal override void Wake()
    {
        above = Transform.Parent?.GameObject.GetInParent<Canvas>();
        if (above != null)
            return;
        if (Transform.LocalScale == Vector2.One)
            Transform.LocalScale = new Vector2(0.01f);
        if (Transform.Parent == null && !InWorld)
            Rect.Stretch();
    }

    protected internal override void OnEnable()
    {
        ActiveCanvases.Add(this);
        Graphics.Add(this);
    }

    protected internal override void OnDisable()
    {
        ActiveCanvases.Remove(this);
        Graphics.Remove(this);
    }

    void IDrawable.Draw(DrawList list)
    {
        UIPen pen = new()
        {
            List = list,
            Key = Key,
            View = View,
            Clip = Quad.Unclipped,
            Tint = Color.White,
        };
        Get<UIRect>()?.Sync();
        UIRect.IsDrawing = true;
        try
        {
            Inherit(Transform.Parent, ref pen);
            Draw(Transform, pen);
        }
        finally
        {
            UIRect.IsDrawing = false;
        }
    }

    static void Inherit(Transform? above, ref UIPen pen)
    {
        if (above == null)
            return;
        Inherit(above.Parent, ref pen);
        Apply(above.GameObject, ref pen);
    }

    static void Apply(GameObject node, ref UIPen pen)
    {
        IReadOnlyList<Component> components = node.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is IUIModifier modifier && components[i].IsActiveAndEnabled)
                modifier.Modify(ref pen);
        }
    }

    void Draw(Transform at, UIPen pen)
    {
        GameObject node = at.GameObject;
        IReadOnlyList<Component> components = node.Components;
        for (int i = 0; i < components.Count; i++)
        {
            Component component = components[i];
            if (!component.IsActiveAndEnabled)
                continue;
            if (component is Canvas && component != this)
                return;
            if (component is UIRect rect)
                rect.SyncBelowParent();
            else if (component is IUIModifier modifier)
                modifier.Modify(ref pen);
        }
        if (pen.Tint.A <= 0.002f || pen.Clip.Z <= pen.Clip.X || pen.Clip.W <= pen.Clip.Y)
            return;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is Graphic graphic && graphic.IsActiveAndEnabled)
                graphic.Draw(pen);
        }
        for (int i = 0; i < at.ChildCount; i++)
        {
            if (at.Child(i).GameObject.Active)
                Draw(at.Child(i), pen);
        }
    }

    /// <summary>
    /// Converts a point of the 720 × 1280 view to world coordinates for a control. Only canvases in the world follow
    /// the camera.
    /// </summary>
    public static Vector2 ToWorld(Transform part, Vector2 view) =>
        part.GameObject.GetInParent<Canvas>() is { FollowsCamera: true }
            ? Camera.Main.ToWorld(view)
            : view / Camera.PixelsPerUnit - new Vector2(Camera.ViewHalfWidth, Camera.ViewHalfHeight);

    public static Vector2 ToView(Transform part, Vector2 world) =>
        part.GameObject.GetInParent<Canvas>() is { FollowsCamera: true }
            ? Camera.Main.ToView(world)
            : (world + new Vector2(Camera.ViewHalfWidth, Camera.ViewHalfHeight)) * Camera.PixelsPerUnit;

    /// <summary>Returns the topmost graphic that takes taps at this point of the 720 × 1280 view, y up.</summary>
    internal static Graphic? Hit(Vector2 at)
    {
        Vector2 view = at / Camera.PixelsPerUnit - new Vector2(Camera.ViewHalfWidth, Camera.ViewHalfHeight);
        Graphic? best = null;
        Canvas? top = null;
        for (int i = 0; i < ActiveCanvases.Count; i++)
        {
            Canvas canvas = ActiveCanvases[i];
            if (top != null && !canvas.IsAbove(top))
                continue;
            Vector2 world = canvas.FollowsCamera ? Camera.Main.ToWorld(at) : view;
            if (canvas.IsReachable(world) && canvas.Hit(canvas.Transform, world) is { } hit)
            {
                best = hit;
                top = canvas;
            }
        }
        return best;
    }

    bool IsAbove(Canvas other) =>
        Key != other.Key ? Key > other.Key : ActiveCanvases.IndexOf(this) > ActiveCanvases.IndexOf(other);

    bool IsReachable(Vector2 world)
    {
        for (Transform? above = Transform.Parent; above != null; above = above.Parent)
        {
            if (!LetsThrough(above.GameObject, world))
                return false;
        }
        return true;
    }

    Graphic? Hit(Transform at, Vector2 world)
    {
        GameObject node = at.GameObject;
        if (
            !node.Active
            || !LetsThrough(node, world)
            || (at != Transform && node.Get<Canvas>() is { IsActiveAndEnabled: true })
        )
            return null;
        for (int i = at.ChildCount - 1; i >= 0; i--)
        {
            if (Hit(at.Child(i), world) is { } found)
                return found;
        }
        IReadOnlyList<Component> components = node.Components;
        for (int i = components.Count - 1; i >= 0; i--)
        {
            if (
                components[i] is Graphic { TakesTaps: true, IsActiveAndEnabled: true } graphic
                && graphic.Contains(world)
            )
                return graphic;
        }
        return null;
    }

    static bool LetsThrough(GameObject node, Vector2 world)
    {
        IReadOnlyList<Component> components = node.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (
                components[i] is IUIModifier modifier
                && components[i].IsActiveAndEnabled
                && !modifier.LetsTapThrough(world)
            )
                return false;
        }
        return true;
    }
}

/// <summary>Changes how its object and everything below it is drawn and reacts to taps.</summary>
interface IUIModifier
{
    void Modify(ref UIPen pen);
    bool LetsTapThrough(Vector2 world);
}
