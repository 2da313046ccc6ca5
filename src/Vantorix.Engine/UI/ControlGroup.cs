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
    /// Whether the buttons below react to clicks. If not, they still look usable. Meant for content that has just
    /// appeared, since the player was aiming at something else.
    /// </summary>
    public bool ReactsToClicks { get; set; } = true;

    /// <summary>
    /// Ignores clicks for a moment. Call this when content appears, moves or changes by itself, because the player may
    /// have aimed at what was there before.
    /// </summary>
    public void IgnoreClicksBriefly()
    {
        const float Seconds = 0.3f;
        ReactsToClicks = false;
        CancelCalls();
        CallLater(() => ReactsToClicks = true, Seconds, unscaled: true);
    }

    /// <summary>
    /// Ignores clicks until the player pauses. Call this for windows that open during a battle, because presses are
    /// still meant for the battle at first.
    /// </summary>
    public void IgnoreClicksUntilPause()
    {
        StopAllRoutines();
        StartRoutine(ReactAfterPause());
    }

    IEnumerator ReactAfterPause()
    {
        // How long the player must press nothing.
        const double PauseSeconds = 0.6;
        const double MaxSeconds = 1.5;
        ReactsToClicks = false;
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
        ReactsToClicks = true;
    }

    /// <summary>Whether clicks can hit the group. If not, they reach what lies behind it.</summary>
    public bool ReceivesClicks { get; set; } = true;

    public Color Color
    {
        get => Color.White.WithAlpha(Alpha);
        set => Alpha = value.A;
    }

    void IUIModifier.Modify(ref UIDrawState state) => state.Tint = state.Tint.WithAlpha(state.Tint.A * Alpha);

    bool IUIModifier.AcceptsClick(Vector2 world) => ReceivesClicks;
}
