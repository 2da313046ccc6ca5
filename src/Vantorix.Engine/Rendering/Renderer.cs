using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Base class of everything that is drawn in the world.</summary>
public abstract class Renderer : Component, ITinted, IDrawable
{
    /// <summary>How far outside the view a renderer still counts as visible, in world units.</summary>
    const float VisibleMargin = 0.2f;

    string sortingLayer = "Default";
    int layerIndex = SortingLayers.IndexOf("Default");
    SortingGroup? group;

    /// <summary>The place in the UI where the object is shown, or null if it belongs to the world.</summary>
    WorldObjectSlot? slot;

    /// <summary>The sort key that the slot has given to this renderer.</summary>
    ulong slotSortKey;

    ScreenMotion motion = new();

    public Color Color { get; set; } = Color.White;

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

    /// <summary>Whether the colours are added to what lies behind, like light.</summary>
    public bool Additive { get; set; }

    /// <summary>The mask that clips this renderer, or null.</summary>
    public SpriteMask? Mask { get; set; }

    public SpriteEffects Effects;

    /// <summary>Whether this renderer was in the view in the last frame.</summary>
    public bool IsVisible { get; private set; }

    public abstract Bounds Bounds { get; }

    protected internal override void OnEnable() => StartDrawing();

    protected internal override void OnDisable()
    {
        StopDrawing();
        SetVisible(false);
    }

    /// <summary>
    /// Called after the object got another parent, to check again whether it belongs to the world or to a UI slot.
    /// </summary>
    internal void RestartDrawing()
    {
        if (!IsActiveAndEnabled)
            return;
        StopDrawing();
        StartDrawing();
    }

    void StartDrawing()
    {
        group = Transform.Parent == null ? Get<SortingGroup>() : GetInParent<SortingGroup>();
        motion.Reset();
        slot = Transform.Parent == null ? null : GetInParent<WorldObjectSlot>();
        if (slot != null)
            slot.Add(this);
        else
            Graphics.Add(this);
    }

    void StopDrawing()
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
        bool isInView = UpdateVisibility(out Matrix3x2 view, out Vector2 center);
        if (!isInView || Color.A <= 0)
            return;
        int firstQuad = list.Count;
        AddQuads(list, view);
        CompleteQuads(list, firstQuad, center);
    }

    /// <summary>
    /// Finds out whether this renderer is in the view, and tells the other components of its object if this has
    /// changed.
    /// </summary>
    /// <param name="view">Transforms world coordinates to the view.</param>
    /// <param name="center">The centre of the renderer in the view.</param>
    bool UpdateVisibility(out Matrix3x2 view, out Vector2 center)
    {
        Bounds bounds = Bounds;
        view = Matrix3x2.CreateTranslation(StepSmoothing.GetOffsetSinceStep(Transform)) * Camera.FrameViewMatrix;
        center = Vector2.Transform(bounds.Center, view);
        Vector2 reach = bounds.Size / 2 + new Vector2(VisibleMargin);
        bool visible =
            MathF.Abs(center.X) - reach.X < Camera.ViewHalfWidth
            && MathF.Abs(center.Y) - reach.Y < Camera.ViewHalfHeight;
        SetVisible(visible);
        return visible;
    }

    /// <summary>
    /// Adds the quads of this frame. Their clip rectangle and, if they move as one, their motion are set afterwards.
    /// </summary>
    protected abstract void AddQuads(DrawList list, Matrix3x2 view);

    /// <summary>Whether all quads move with the object. If not, AddQuads sets the motion of each quad.</summary>
    protected virtual bool MovesAsOne => true;

    /// <summary>The sort key for the quads, in the slot or in the world.</summary>
    protected ulong SortKey => slot != null ? slotSortKey : WorldSortKey;

    /// <summary>Decides what covers what in the world, and among the renderers of a slot.</summary>
    internal ulong WorldSortKey =>
        group.Exists()
            ? SortingLayers.CreateSortKey(group.LayerIndex, group.Order, group.Number, Order)
            : SortingLayers.CreateSortKey(layerIndex, Order);

    /// <summary>Draws this renderer as a part of the UI, in the colours of the UI around it.</summary>
    internal void DrawInSlot(in UIDrawState state)
    {
        if (Color.A <= 0)
            return;
        SetVisible(true);
        slotSortKey = state.SortKey;
        // AddQuads reads the colour and the effects of this renderer, so these include those of the UI while it runs.
        Color ownColor = Color;
        SpriteEffects ownEffects = Effects;
        Color = ownColor * state.Tint;
        Effects.Grey = Math.Max(Effects.Grey, state.Grey);
        int firstQuad = state.DrawList.Count;
        AddQuads(state.DrawList, state.View);
        Color = ownColor;
        Effects = ownEffects;
        CompleteQuads(state.DrawList, firstQuad, Vector2.Transform(Transform.Position, state.View));
        state.DrawList.NarrowClip(firstQuad, state.Clip, state.Flags);
    }

    /// <summary>Sets the motion, the mask and the flags of the quads that have just been added.</summary>
    void CompleteQuads(DrawList list, int firstQuad, Vector2 center)
    {
        Vector2 moved = motion.Update(center);
        Vector4 clip = Mask.Exists() ? Mask.Clip : Quad.Unclipped;
        uint flags = Additive ? Quad.Additive : 0;
        if (Mask.Exists())
            flags |= Mask.RoundnessFlag;
        list.SetCommonFields(firstQuad, MovesAsOne ? moved : null, clip, flags);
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
    internal int LayerIndex => SortingLayers.IndexOf(SortingLayer);

    /// <summary>Keeps groups with the same order apart. The sort key has 16 bits for it.</summary>
    internal int Number { get; } = ++lastNumber & 0xFFFF;
}
