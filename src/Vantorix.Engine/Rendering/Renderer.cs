using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Base class of everything that is drawn in the world.</summary>
public abstract class Renderer : Component, ITinted, IDrawable
{
    const int NeverDrawn = -2;

    string sortingLayer = "Default";
    int layerIndex = SortingLayers.Index("Default");
    SortingGroup? group;
    WorldObjectSlot? slot;
    ulong slotKey;
    Vector2 drawnPosition;
    int drawnFrame = NeverDrawn;

    public Color Color { get; set; } = Color.White;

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

    /// <summary>Whether its colours are added to what lies behind, like light.</summary>
    public bool Additive { get; set; }

    /// <summary>The mask that clips it, or null.</summary>
    public SpriteMask? Mask { get; set; }

    public SpriteEffects Effects;

    /// <summary>Whether it was in the view when last drawn.</summary>
    public bool IsVisible { get; private set; }

    public abstract Bounds Bounds { get; }

    protected internal override void OnEnable() => StartDrawing();

    protected internal override void OnDisable()
    {
        Leave();
        SetVisible(false);
    }

    /// <summary>Checks again whether it belongs to the world or to a UI slot, after its parent has changed.</summary>
    internal void RestartDrawing()
    {
        if (!IsActiveAndEnabled)
            return;
        Leave();
        StartDrawing();
    }

    void StartDrawing()
    {
        group = Transform.Parent == null ? Get<SortingGroup>() : GetInParent<SortingGroup>();
        drawnFrame = NeverDrawn;
        slot = Transform.Parent == null ? null : GetInParent<WorldObjectSlot>();
        if (slot != null)
            slot.Add(this);
        else
            Graphics.Add(this);
    }

    void Leave()
    {
        if (slot != null)
            slot.Remove(this);
        else
            Graphics.Remove(this);
    }

    int IDrawable.DrawableIndex { get; set; }

    void IDrawable.UpdateVisibility() => UpdateVisibility(out _, out _);

    void IDrawable.Draw(DrawList list)
    {
        if (!UpdateVisibility(out Matrix3x2 view, out Vector2 middle) || Color.A <= 0)
            return;
        int first = list.Count;
        AddQuads(list, view);
        Finish(list, first, middle);
    }

    bool UpdateVisibility(out Matrix3x2 view, out Vector2 middle)
    {
        Bounds bounds = Bounds;
        view = Matrix3x2.CreateTranslation(StepSmoothing.OffsetSinceStep(Transform)) * Camera.FrameViewMatrix;
        middle = Vector2.Transform(bounds.Center, view);
        Vector2 reach = bounds.Size / 2 + new Vector2(0.2f);
        bool visible =
            MathF.Abs(middle.X) - reach.X < Camera.ViewHalfWidth
            && MathF.Abs(middle.Y) - reach.Y < Camera.ViewHalfHeight;
        SetVisible(visible);
        return visible;
    }

    /// <summary>
    /// Adds the quads of this frame. Their clip rectangle and, if they move as one, their motion are set afterwards.
    /// </summary>
    protected abstract void AddQuads(DrawList list, Matrix3x2 view);

    /// <summary>Whether all quads move with the object. If not, Emit sets the motion of each quad.</summary>
    protected virtual bool MovesAsOne => true;

    protected ulong SortKey => slot != null ? slotKey : OwnSortKey;

    internal ulong OwnSortKey =>
        group.IsAlive()
            ? SortingLayers.SortKey(group.LayerIndex, group.Order, group.Number, Order)
            : SortingLayers.SortKey(layerIndex, Order);

    /// <summary>Draws it as a part of the UI.</summary>
    internal void DrawInSlot(in UIDrawState pen)
    {
        if (Color.A <= 0)
            return;
        SetVisible(true);
        Color ownColor = Color;
        SpriteEffects effects = Effects;
        slotKey = pen.SortKey;
        Color = ownColor * pen.Tint;
        Effects.Grey = Math.Max(Effects.Grey, pen.Grey);
        int first = pen.DrawList.Count;
        AddQuads(pen.DrawList, pen.View);
        Color = ownColor;
        Effects = effects;
        Finish(pen.DrawList, first, Vector2.Transform(Transform.Position, pen.View));
        pen.DrawList.NarrowClip(first, pen.Clip, pen.Flags);
    }

    void Finish(DrawList list, int first, Vector2 middle)
    {
        Vector2 motion = drawnFrame == Time.Frame - 1 ? middle - drawnPosition : default;
        bool isTeleport = motion.LengthSquared() > 1;
        if (isTeleport)
            motion = default;
        drawnPosition = middle;
        drawnFrame = Time.Frame;
        Vector4 clip = Mask.IsAlive() ? Mask.Clip : Quad.Unclipped;
        uint flags = (Additive ? 1u : 0) | (Mask.IsAlive() ? Mask.RoundnessFlag : 0);
        list.SetCommonFields(first, MovesAsOne ? motion : null, clip, flags);
    }

    void SetVisible(bool visible)
    {
        if (visible == IsVisible)
            return;
        IsVisible = visible;
        for (int i = 0; i < GameObject.Components.Count; i++)
        {
            if (visible)
                GameObject.Components[i].OnVisible();
            else
                GameObject.Components[i].OnInvisible();
        }
    }
}

/// <summary>Makes everything below its object sort as one unit.</summary>
public sealed class SortingGroup : Component
{
    static int lastNumber;

    public string SortingLayer { get; set; } = "Default";
    public int Order { get; set; }
    internal int LayerIndex => SortingLayers.Index(SortingLayer);
    internal int Number { get; } = ++lastNumber & 0xFFFF;
}
