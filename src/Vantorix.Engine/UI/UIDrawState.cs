using System.Numerics;

namespace Vantorix.Engine;

/// <summary>The state that a UI element inherits from its parents while it is drawn.</summary>
public struct UIDrawState
{
    /// <summary>Nothing with this alpha or less is drawn.</summary>
    internal const float MaxInvisibleAlpha = 0.002f;

    public DrawList DrawList;

    /// <summary>Shared by a whole canvas, so that its quads are drawn in the order in which they are added.</summary>
    public ulong SortKey;

    /// <summary>World-to-view matrix.</summary>
    public Matrix3x2 View;

    /// <summary>Clip rectangle in the view: left, bottom, right, top.</summary>
    public Vector4 Clip;

    /// <summary>Added to <see cref="Quad.Flags"/>.</summary>
    public uint Flags;

    /// <summary>Factor for all colours.</summary>
    public Color Tint;
    public float Grey;
    public float Flash;

    public readonly SpriteEffects Effects => new() { Grey = Grey, Flash = Flash };

    /// <summary>Whether any part of a box in the view lies within the clip rectangle.</summary>
    public readonly bool IsVisible(Bounds box) =>
        box.Max.X > Clip.Left && box.Max.Y > Clip.Bottom && box.Min.X < Clip.Right && box.Min.Y < Clip.Top;

    /// <summary>Restricts the clip rectangle to a box in the view.</summary>
    public void NarrowClip(Bounds box) =>
        Clip = new Vector4(
            Math.Max(Clip.Left, box.Min.X),
            Math.Max(Clip.Bottom, box.Min.Y),
            Math.Min(Clip.Right, box.Max.X),
            Math.Min(Clip.Top, box.Max.Y)
        );

    /// <summary>Scales everything drawn from here on around a point in the world.</summary>
    public void Zoom(float factor, Vector2 center) => View = Matrix3x2.CreateScale(factor, center) * View;
}
