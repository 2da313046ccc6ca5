using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Draws the UI tree below it, parents before children and siblings in order. Without a parent it fills the view and
/// ignores the camera; in the world it moves with its object.
/// </summary>
public sealed class Canvas : Component, IDrawable
{
    static readonly List<Canvas> ActiveCanvases = [];

    /// <summary>The canvas around this one, or null.</summary>
    Canvas? outer;
    string sortingLayer = "Screen";
    int layerIndex = SortingLayers.IndexOf("Screen");

    public string SortingLayer
    {
        get => sortingLayer;
        set
        {
            sortingLayer = value;
            layerIndex = SortingLayers.IndexOf(value);
        }
    }

    public int Order { get; set; }

    /// <summary>Whether the canvas belongs to an object in the world, like the health bar above an enemy.</summary>
    public bool IsInWorld { get; set; }

    public UIRect Rect => GameObject.GetOrAdd<UIRect>();

    int IDrawable.DrawableIndex { get; set; }

    ulong SortKey => SortingLayers.CreateSortKey(layerIndex, Order);

    /// <summary>
    /// Whether the canvas moves on the screen when the camera moves. Any other canvas is drawn as if the camera were at
    /// the origin.
    /// </summary>
    bool MovesWithWorld => IsInWorld || (outer.Exists() && outer.MovesWithWorld);

    /// <summary>Transforms world coordinates to the view.</summary>
    Matrix3x2 View => MovesWithWorld ? Camera.FrameViewMatrix : Matrix3x2.Identity;

    protected internal override void Wake()
    {
        outer = Transform.Parent?.GameObject.GetInParent<Canvas>();
        if (outer != null)
            return;
        // Everything below is in UI units.
        if (Transform.LocalScale == Vector2.One)
            Transform.LocalScale = new Vector2(1 / Camera.PixelsPerUnit);
        if (Transform.Parent == null && !IsInWorld)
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
        UIDrawState state = new()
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
            ApplyParentModifiers(Transform.Parent, ref state);
            Draw(Transform, state);
        }
        finally
        {
            UIRect.IsDrawing = false;
        }
    }

    /// <summary>Applies the modifiers of an object and all its parents, the outermost first.</summary>
    static void ApplyParentModifiers(Transform? parent, ref UIDrawState state)
    {
        if (parent == null)
            return;
        ApplyParentModifiers(parent.Parent, ref state);
        ApplyModifiers(parent.GameObject, ref state);
    }

    /// <summary>
    /// Lets the modifiers of an object above the canvas change the state. The object itself is not drawn.
    /// </summary>
    static void ApplyModifiers(GameObject node, ref UIDrawState state)
    {
        IReadOnlyList<Component> components = node.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is IUIModifier modifier && components[i].IsActiveAndEnabled)
                modifier.Modify(ref state);
        }
    }

    /// <summary>Draws an object and everything below it.</summary>
    void Draw(Transform transform, UIDrawState state)
    {
        IReadOnlyList<Component> components = transform.GameObject.Components;
        if (!PrepareToDraw(components, ref state))
            return;
        bool isClippedAway = state.Clip.Right <= state.Clip.Left || state.Clip.Top <= state.Clip.Bottom;
        if (isClippedAway || state.Tint.A <= UIDrawState.MaxInvisibleAlpha)
            return;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is UIGraphic graphic && graphic.IsActiveAndEnabled)
                graphic.Draw(state);
        }
        for (int i = 0; i < transform.ChildCount; i++)
        {
            Transform child = transform.GetChild(i);
            if (child.GameObject.IsActive)
                Draw(child, state);
        }
    }

    /// <summary>
    /// Updates the box of an object, and lets its modifiers change the state. Returns false for an inner canvas, which
    /// draws itself.
    /// </summary>
    bool PrepareToDraw(IReadOnlyList<Component> components, ref UIDrawState state)
    {
        for (int i = 0; i < components.Count; i++)
        {
            Component component = components[i];
            if (!component.IsActiveAndEnabled)
                continue;
            if (component is Canvas && component != this)
                return false;
            if (component is UIRect rect)
                rect.UpdateAfterParent();
            else if (component is IUIModifier modifier)
                modifier.Modify(ref state);
        }
        return true;
    }

    /// <summary>
    /// Converts a position in the 720 × 1280 view to the world coordinates of a control. These depend on the camera
    /// only if the canvas of the control moves with the world.
    /// </summary>
    public static Vector2 ToWorld(Transform control, Vector2 position) =>
        control.GameObject.GetInParent<Canvas>() is { MovesWithWorld: true }
            ? Camera.Main.ToWorld(position)
            : ToWorldAtRest(position);

    /// <summary>Converts a position in the view to world coordinates, as if the camera were at the origin.</summary>
    static Vector2 ToWorldAtRest(Vector2 position) =>
        position / Camera.PixelsPerUnit - new Vector2(Camera.ViewHalfWidth, Camera.ViewHalfHeight);

    public static Vector2 ToView(Transform control, Vector2 world) =>
        control.GameObject.GetInParent<Canvas>() is { MovesWithWorld: true }
            ? Camera.Main.ToView(world)
            : (world + new Vector2(Camera.ViewHalfWidth, Camera.ViewHalfHeight)) * Camera.PixelsPerUnit;

    /// <summary>Returns the topmost graphic that takes clicks at this position in the 720 × 1280 view, y up.</summary>
    internal static UIGraphic? FindGraphicAt(Vector2 position)
    {
        UIGraphic? topGraphic = null;
        Canvas? topCanvas = null;
        for (int i = 0; i < ActiveCanvases.Count; i++)
        {
            Canvas canvas = ActiveCanvases[i];
            if (topCanvas != null && !canvas.IsAbove(topCanvas))
                continue;
            Vector2 world = canvas.MovesWithWorld ? Camera.Main.ToWorld(position) : ToWorldAtRest(position);
            if (canvas.IsReachable(world) && canvas.FindGraphicAt(canvas.Transform, world) is { } hit)
            {
                topGraphic = hit;
                topCanvas = canvas;
            }
        }
        return topGraphic;
    }

    bool IsAbove(Canvas other)
    {
        if (SortKey != other.SortKey)
            return SortKey > other.SortKey;
        return ActiveCanvases.IndexOf(this) > ActiveCanvases.IndexOf(other);
    }

    /// <summary>Whether the objects above the canvas let a click at this point through.</summary>
    bool IsReachable(Vector2 world)
    {
        for (Transform? parent = Transform.Parent; parent != null; parent = parent.Parent)
        {
            if (!AcceptsClick(parent.GameObject, world))
                return false;
        }
        return true;
    }

    /// <summary>
    /// Returns the topmost graphic at this point that takes clicks and is part of an object. Children are in front of
    /// their parent, and the last child is on top.
    /// </summary>
    UIGraphic? FindGraphicAt(Transform transform, Vector2 world)
    {
        GameObject node = transform.GameObject;
        if (!node.IsActive || !AcceptsClick(node, world))
            return null;
        bool isInnerCanvas = transform != Transform && node.Get<Canvas>() is { IsActiveAndEnabled: true };
        if (isInnerCanvas)
            return null;
        for (int i = transform.ChildCount - 1; i >= 0; i--)
        {
            if (FindGraphicAt(transform.GetChild(i), world) is { } found)
                return found;
        }
        IReadOnlyList<Component> components = node.Components;
        for (int i = components.Count - 1; i >= 0; i--)
        {
            if (
                components[i] is UIGraphic { ReceivesClicks: true, IsActiveAndEnabled: true } graphic
                && graphic.Contains(world)
            )
                return graphic;
        }
        return null;
    }

    /// <summary>Whether the modifiers of an object let a click at this point through.</summary>
    static bool AcceptsClick(GameObject node, Vector2 world)
    {
        IReadOnlyList<Component> components = node.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (
                components[i] is IUIModifier modifier
                && components[i].IsActiveAndEnabled
                && !modifier.AcceptsClick(world)
            )
                return false;
        }
        return true;
    }
}

/// <summary>Changes how its object and everything below it is drawn and reacts to clicks.</summary>
interface IUIModifier
{
    void Modify(ref UIDrawState state);

    /// <summary>Whether a click at this point can hit the object or anything below it.</summary>
    bool AcceptsClick(Vector2 world);
}
