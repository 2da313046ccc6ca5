using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Draws the UI tree below it, parents before children and siblings in order. Without a parent it fills the view and
/// ignores the camera; in the world it moves with its object.
/// </summary>
public sealed class Canvas : Component, IDrawable
{
    static readonly List<Canvas> ActiveCanvases = [];

    Canvas? outer;
    string sortingLayer = "Screen";
    int layerIndex = SortingLayers.Index("Screen");

    public string SortingLayer
    {
        get => sortingLayer;
        set
        {
            sortingLayer = value;
            layerIndex = SortingLayers.Index(value);
        }
    }

    public int Order { get; set; }

    /// <summary>Whether it belongs to an object in the world, such as the health bar above an enemy.</summary>
    public bool InWorld { get; set; }

    public UIRect Rect => GameObject.GetOrAdd<UIRect>();

    int IDrawable.DrawableIndex { get; set; }

    ulong SortKey => SortingLayers.SortKey(layerIndex, Order);

    bool FollowsCamera => InWorld || (outer.IsAlive() && outer.FollowsCamera);

    Matrix3x2 View => FollowsCamera ? Camera.FrameViewMatrix : Matrix3x2.Identity;

    protected internal override void Wake()
    {
        outer = Transform.Parent?.GameObject.GetInParent<Canvas>();
        if (outer != null)
            return;
        if (Transform.LocalScale == Vector2.One)
            Transform.LocalScale = new Vector2(1 / Camera.PixelsPerUnit);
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
        UIDrawState pen = new()
        {
            DrawList = list,
            SortKey = SortKey,
            View = View,
            Clip = Quad.Unclipped,
            Tint = Color.White,
        };
        Get<UIRect>()?.UpdateIfChanged();
        UIRect.IsDrawing = true;
        try
        {
            ApplyParentModifiers(Transform.Parent, ref pen);
            Draw(Transform, pen);
        }
        finally
        {
            UIRect.IsDrawing = false;
        }
    }

    /// <summary>Applies the modifiers of an object and all its parents, the outermost first.</summary>
    static void ApplyParentModifiers(Transform? parent, ref UIDrawState pen)
    {
        if (parent == null)
            return;
        ApplyParentModifiers(parent.Parent, ref pen);
        Apply(parent.GameObject, ref pen);
    }

    static void Apply(GameObject node, ref UIDrawState pen)
    {
        IReadOnlyList<Component> components = node.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is IUIModifier modifier && components[i].IsActiveAndEnabled)
                modifier.Modify(ref pen);
        }
    }

    void Draw(Transform transform, UIDrawState pen)
    {
        IReadOnlyList<Component> components = transform.GameObject.Components;
        for (int i = 0; i < components.Count; i++)
        {
            Component component = components[i];
            if (!component.IsActiveAndEnabled)
                continue;
            // An inner canvas draws itself.
            if (component is Canvas && component != this)
                return;
            if (component is UIRect rect)
                rect.UpdateAfterParent();
            else if (component is IUIModifier modifier)
                modifier.Modify(ref pen);
        }
        bool isClippedAway = pen.Clip.Z <= pen.Clip.X || pen.Clip.W <= pen.Clip.Y;
        if (isClippedAway || pen.Tint.A <= UIDrawState.MaxInvisibleAlpha)
            return;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is UIGraphic graphic && graphic.IsActiveAndEnabled)
                graphic.Draw(pen);
        }
        for (int i = 0; i < transform.ChildCount; i++)
        {
            Transform child = transform.Child(i);
            if (child.GameObject.Active)
                Draw(child, pen);
        }
    }

    /// <summary>
    /// Converts a point of the 720 × 1280 view to world coordinates for a control. Only canvases in the world follow
    /// the camera.
    /// </summary>
    public static Vector2 ToWorld(Transform control, Vector2 view) =>
        control.GameObject.GetInParent<Canvas>() is { FollowsCamera: true }
            ? Camera.Main.ToWorld(view)
            : view / Camera.PixelsPerUnit - new Vector2(Camera.ViewHalfWidth, Camera.ViewHalfHeight);

    public static Vector2 ToView(Transform control, Vector2 world) =>
        control.GameObject.GetInParent<Canvas>() is { FollowsCamera: true }
            ? Camera.Main.ToView(world)
            : (world + new Vector2(Camera.ViewHalfWidth, Camera.ViewHalfHeight)) * Camera.PixelsPerUnit;

    /// <summary>Returns the topmost graphic that takes taps at this point of the 720 × 1280 view, y up.</summary>
    internal static UIGraphic? FindGraphicAt(Vector2 view)
    {
        Vector2 screen = view / Camera.PixelsPerUnit - new Vector2(Camera.ViewHalfWidth, Camera.ViewHalfHeight);
        UIGraphic? topGraphic = null;
        Canvas? topCanvas = null;
        for (int i = 0; i < ActiveCanvases.Count; i++)
        {
            Canvas canvas = ActiveCanvases[i];
            if (topCanvas != null && !canvas.IsAbove(topCanvas))
                continue;
            Vector2 world = canvas.FollowsCamera ? Camera.Main.ToWorld(view) : screen;
            if (canvas.IsReachable(world) && canvas.FindGraphicAt(canvas.Transform, world) is { } hit)
            {
                topGraphic = hit;
                topCanvas = canvas;
            }
        }
        return topGraphic;
    }

    bool IsAbove(Canvas other) =>
        SortKey != other.SortKey
            ? SortKey > other.SortKey
            : ActiveCanvases.IndexOf(this) > ActiveCanvases.IndexOf(other);

    /// <summary>Whether the objects above the canvas let a tap at this point through.</summary>
    bool IsReachable(Vector2 world)
    {
        for (Transform? parent = Transform.Parent; parent != null; parent = parent.Parent)
        {
            if (!AcceptsTap(parent.GameObject, world))
                return false;
        }
        return true;
    }

    UIGraphic? FindGraphicAt(Transform transform, Vector2 world)
    {
        GameObject node = transform.GameObject;
        if (!node.Active || !AcceptsTap(node, world))
            return null;
        bool isInnerCanvas = transform != Transform && node.Get<Canvas>() is { IsActiveAndEnabled: true };
        if (isInnerCanvas)
            return null;
        for (int i = transform.ChildCount - 1; i >= 0; i--)
        {
            if (FindGraphicAt(transform.Child(i), world) is { } found)
                return found;
        }
        IReadOnlyList<Component> components = node.Components;
        for (int i = components.Count - 1; i >= 0; i--)
        {
            if (
                components[i] is UIGraphic { TakesTaps: true, IsActiveAndEnabled: true } graphic
                && graphic.Contains(world)
            )
                return graphic;
        }
        return null;
    }

    static bool AcceptsTap(GameObject node, Vector2 world)
    {
        IReadOnlyList<Component> components = node.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (
                components[i] is IUIModifier modifier
                && components[i].IsActiveAndEnabled
                && !modifier.AcceptsTap(world)
            )
                return false;
        }
        return true;
    }
}

/// <summary>Changes how its object and everything below it is drawn and reacts to taps.</summary>
interface IUIModifier
{
    void Modify(ref UIDrawState pen);

    /// <summary>Whether a tap at this point can hit the object or anything below it.</summary>
    bool AcceptsTap(Vector2 world);
}
