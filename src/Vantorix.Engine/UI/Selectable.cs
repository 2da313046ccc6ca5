/*
 * Tracks how the pointer touches a control and shows it through a damped spring. The pointer
 * events only set the pressed and hovered flags; Modify then advances the spring towards them and
 * turns its depth into zoom and tint on the pen. The spring therefore moves only when Modify is
 * called.
 */
using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Base class of controls. They shrink when pressed and spring back, even while the game is paused.</summary>
public abstract class Selectable : Component, IUIModifier
{
    /// <summary>
    /// Critical damping here would be 2 * sqrt(900) = 60, so with 36 the spring overshoots slightly
    /// before it settles.
    /// </summary>
    const float Stiffness = 900;
    const float Damping = 36;
    const float HoverLight = 0.07f;

    float depth,
        speed;
    double lastUpdate;
    UIRect? rect;

    public bool Interactable { get; set; } = true;

    /// <summary>Scale while pressed. At 1, the control does not react visibly to the pointer at all.</summary>
    public float PressedScale { get; set; } = 0.94f;

    /// <summary>Whether this control and all groups above it are interactable.</summary>
    public bool IsUsable
    {
        get
        {
            for (Transform? at = Interactable ? Transform : null; at != null; at = at.Parent)
            {
                if (at.GameObject.Get<CanvasGroup>() is { Interactable: false, IsActiveAndEnabled: true })
                    return false;
                if (at.Parent == null)
                    return true;
            }
            // Reached only if Interactable is false, as the loop then starts at null.
            return false;
        }
    }

    protected bool IsPressed { get; private set; }

    protected bool IsHovered { get; private set; }

    public UIRect Rect => rect.IsAlive() ? rect : rect = GameObject.GetOrAdd<UIRect>();

    protected internal override void OnDisable()
    {
        IsPressed = IsHovered = false;
        depth = speed = 0;
    }

    protected internal override void OnPointerEnter(PointerEvent pointer) => IsHovered = true;

    protected internal override void OnPointerExit(PointerEvent pointer) => IsHovered = false;

    protected internal override void OnPointerDown(PointerEvent pointer) => IsPressed = IsUsable;

    protected internal override void OnPointerUp(PointerEvent pointer) => IsPressed = false;

    void IUIModifier.Modify(ref UIPen pen)
    {
        AnimatePress();
        bool moves = PressedScale != 1;
        if (moves && MathF.Abs(depth) > 0.002f)
        {
            // At depth 1 and scale 0.94, this zooms to 0.94 and darkens to 0.84. Overshoot passes
            // into the zoom, but is clamped for the tint.
            pen.Zoom(1 - (1 - PressedScale) * depth, Rect.WorldBounds.Center);
            pen.Tint *= 1 - 0.16f * Math.Clamp(depth, 0, 1);
        }
        if (!Interactable)
        {
            pen.Tint *= 0.72f;
            pen.Grey = Math.Max(pen.Grey, 0.75f);
        }
        else if (moves && IsHovered && !IsPressed)
        {
            pen.Flash = Math.Max(pen.Flash, HoverLight);
        }
    }

    bool IUIModifier.LetsTapThrough(Vector2 world) => true;

    void AnimatePress()
    {
        // A press held outside the control springs back, and sinks in again when the pointer
        // returns.
        float target = IsPressed && IsHovered ? 1 : 0;
        float passed = (float)Math.Min(0.1, Time.UnscaledNow - lastUpdate);
        // Stored even at rest, so that a later press does not begin with the idle time as its
        // first step.
        lastUpdate = Time.UnscaledNow;
        if (depth == target && speed == 0)
            return;
        for (; passed > 0; passed -= Time.Frame60)
        {
            speed += ((target - depth) * Stiffness - speed * Damping) * Time.Frame60;
            depth += speed * Time.Frame60;
        }
        // Snaps to exact values, which the exact comparison above needs to detect rest.
        if (MathF.Abs(depth - target) < 0.002f && MathF.Abs(speed) < 0.05f)
        {
            depth = target;
            speed = 0;
        }
    }
}
