using System.Collections;
using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Sets transparency, usability and taps for everything below its object.</summary>
public sealed class CanvasGroup : Component, ITinted, IUIModifier
{
    public float Alpha { get; set; } = 1;

    /// <summary>
    /// Whether the buttons and other controls below can be used. Their colours do not change, so that a closing window
    /// does not turn grey.
    /// </summary>
    public bool Interactable { get; set; } = true;

    /// <summary>
    /// Whether the buttons below react to taps. If not, they still look usable. Meant for content that has just
    /// appeared, since the player was aiming at something else.
    /// </summary>
    public bool ReactsToTaps { get; set; } = true;

    /// <summary>
    /// Ignores taps for a moment. Call this when content appears, moves or changes by itself, because the player may
    /// have aimed at what was there before.
    /// </summary>
    public void IgnoreTapsBriefly()
    {
        const float Moment = 0.3f;
        ReactsToTaps = false;
        CancelInvoke();
        Invoke(() => ReactsToTaps = true, Moment, unscaled: true);
    }

    /// <summary>
    /// Ignores taps until the player pauses. Call this for windows that open during a battle, because presses are still
    /// meant for the battle at first.
    /// </summary>
    public void IgnoreTapsUntilPause()
    {
        StopAllRoutines();
        StartRoutine(ReactAfterPause());
    }

    IEnumerator ReactAfterPause()
    {
        const double Pause = 0.6;
        const double Longest = 1.5;
        ReactsToTaps = false;
        double now = Time.UnscaledNow;
        double end = now + Longest;
        for (double next = now + Pause; now < Math.Min(next, end); now = Time.UnscaledNow)
        {
            if (Input.PointerHeld || Input.KeyHeld(Key.Escape) || Input.KeyHeld(Key.Enter) || Input.KeyHeld(Key.Space))
                next = now + Pause;
            yield return null;
        }
        ReactsToTaps = true;
    }

    /// <summary>Whether taps hit the group. If not, they reach what lies behind it.</summary>
    public bool BlocksTaps { get; set; } = true;

    public Color Color
    {
        get => Color.White.WithAlpha(Alpha);
        set => Alpha = value.A;
    }

    void IUIModifier.Modify(ref UIPen pen) => pen.Tint = pen.Tint.WithAlpha(pen.Tint.A * Alpha);

    bool IUIModifier.LetsTapThrough(Vector2 world) => BlocksTaps;
}
