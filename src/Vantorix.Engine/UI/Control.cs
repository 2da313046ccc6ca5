using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Base class of controls. They shrink when pressed and spring back, even while the game is paused.</summary>
public abstract class Control : Component, IUIModifier
{
    /// <summary>How strongly the spring pulls the control to its new depth.</summary>
    const float Stiffness = 900;

    /// <summary>How strongly the spring slows the movement down.</summary>
    const float Damping = 36;

    /// <summary>Smaller differences in depth are invisible.</summary>
    const float MinDepth = 0.002f;

    /// <summary>How much lighter a control is under the pointer.</summary>
    const float HoverLight = 0.07f;

    /// <summary>How much darker a control is while pressed.</summary>
    const float PressedShade = 0.16f;

    /// <summary>Brightness of a control that cannot be used.</summary>
    const float DisabledBrightness = 0.72f;

    /// <summary>How much colour such a control loses.</summary>
    const float DisabledGrey = 0.75f;

    /// <summary>How far the control is pressed: 0 at rest, 1 when fully pressed.</summary>
    float depth;

    /// <summary>Change of the depth per second.</summary>
    float depthSpeed;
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
            if (!Interactable)
                return false;
            for (Transform? current = Transform; current != null; current = current.Parent)
            {
                if (current.GameObject.Get<ControlGroup>() is { Interactable: false, IsActiveAndEnabled: true })
                    return false;
            }
            return true;
        }
    }

    protected bool IsPressed { get; private set; }

    protected bool IsHovered { get; private set; }

    public UIRect Rect => rect.Exists() ? rect : rect = GameObject.GetOrAdd<UIRect>();

    protected internal override void OnDisable()
    {
        IsPressed = IsHovered = false;
        depth = depthSpeed = 0;
    }

    protected internal override void OnPointerEnter(PointerEvent pointer) => IsHovered = true;

    protected internal override void OnPointerExit(PointerEvent pointer) => IsHovered = false;

    protected internal override void OnPointerDown(PointerEvent pointer) => IsPressed = IsUsable;

    protected internal override void OnPointerUp(PointerEvent pointer) => IsPressed = false;

    void IUIModifier.Modify(ref UIDrawState state)
    {
        AnimatePress();
        bool reactsVisibly = PressedScale != 1;
        if (reactsVisibly && MathF.Abs(depth) > MinDepth)
        {
            state.Zoom(1 - (1 - PressedScale) * depth, Rect.WorldBounds.Center);
            state.Tint *= 1 - PressedShade * Math.Clamp(depth, 0, 1);
        }
        if (!Interactable)
        {
            state.Tint *= DisabledBrightness;
            state.Grey = Math.Max(state.Grey, DisabledGrey);
        }
        else if (reactsVisibly && IsHovered && !IsPressed)
        {
            state.Flash = Math.Max(state.Flash, HoverLight);
        }
    }

    bool IUIModifier.AcceptsClick(Vector2 world) => true;

    /// <summary>Moves the spring by the time that has passed since the control was last drawn.</summary>
    void AnimatePress()
    {
        const double MaxSeconds = 0.1;
        const float MinSpeed = 0.05f;
        float target = IsPressed && IsHovered ? 1 : 0;
        float remainingSeconds = (float)Math.Min(MaxSeconds, Time.UnscaledNow - lastUpdate);
        lastUpdate = Time.UnscaledNow;
        if (depth == target && depthSpeed == 0)
            return;
        for (; remainingSeconds > 0; remainingSeconds -= Time.FrameSeconds)
        {
            depthSpeed += ((target - depth) * Stiffness - depthSpeed * Damping) * Time.FrameSeconds;
            depth += depthSpeed * Time.FrameSeconds;
        }
        bool isAtRest = MathF.Abs(depth - target) < MinDepth && MathF.Abs(depthSpeed) < MinSpeed;
        if (isAtRest)
        {
            depth = target;
            depthSpeed = 0;
        }
    }
}
