using System.Collections;
using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Sets transparency, usability and clicks for everything below its object.</summary>
public sealed class ControlGroup : Component, ITinted, IUIModifier
{
    public float Alpha { get; set; } = 1;

    /// <summary>
    /// Whether the buttons and other controls below can be used. Their colours do not change, so that a closing window
    /// does not turn grey.
    /// </summary>
    public bool Interactable { get; set; } = true;

    /// <summary>
    /// Whether the buttons below react to clicks. For content that has just appeared, this is false for a moment, since
    /// the player was aiming at something else. The buttons look usable all the same.
    /// </summary>
    public bool IsReadyForClicks { get; set; } = true;

    /// <summary>Whether the group stops clicks. If not, they reach what lies behind it.</summary>
    public bool BlocksClicks { get; set; } = true;

    /// <summary>
    /// Ignores clicks for a moment. Call this when content appears, moves or changes by itself, because the player may
    /// have aimed at what was there before.
    /// </summary>
    public void IgnoreClicksBriefly()
    {
        const float Seconds = 0.3f;
        IsReadyForClicks = false;
        CancelCalls();
        CallLater(() => IsReadyForClicks = true, Seconds, unscaled: true);
    }

    /// <summary>
    /// Ignores clicks until the player has pressed nothing for a moment. Call this for windows that open during a
    /// battle, because presses are still meant for the battle at first.
    /// </summary>
    public void IgnoreClicksUntilPause()
    {
        StopAllRoutines();
        StartRoutine(ReactOnceNothingIsPressed());
    }

    IEnumerator ReactOnceNothingIsPressed()
    {
        const double PauseSeconds = 0.6;
        const double MaxSeconds = 1.5;
        IsReadyForClicks = false;
        double pauseEnd = Time.UnscaledNow + PauseSeconds;
        double latestEnd = Time.UnscaledNow + MaxSeconds;
        while (Time.UnscaledNow < Math.Min(pauseEnd, latestEnd))
        {
            if (
                Input.IsPointerHeld
                || Input.IsKeyHeld(Key.Escape)
                || Input.IsKeyHeld(Key.Enter)
                || Input.IsKeyHeld(Key.Space)
            )
                pauseEnd = Time.UnscaledNow + PauseSeconds;
            yield return null;
        }
        IsReadyForClicks = true;
    }

    public Color Color
    {
        get => Color.White.WithAlpha(Alpha);
        set => Alpha = value.A;
    }

    void IUIModifier.Modify(ref UIDrawState state) => state.Tint = state.Tint.WithAlpha(state.Tint.A * Alpha);

    bool IUIModifier.AcceptsClick(Vector2 world) => BlocksClicks;
}
