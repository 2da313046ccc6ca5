using System.Collections;
using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Fades, locks or opens to taps all that lies below it.</summary>
public sealed class CanvasGroup : Component, ITinted, IUIModifier
{
    public float Alpha { get; set; } = 1;

    /// <summary>Switches all buttons and other controls below. They keep their colours: a window on its way out does not turn grey.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Off: buttons look ready and let a finger's tap go by. What has just appeared was not what the finger meant.</summary>
    public bool HearsTaps { get; set; } = true;

    /// <summary>For what has come by itself, has moved or changed: a tap that was on its way meant what stood there.</summary>
    public void MissTaps()
    {
        const float Moment = 0.3f;
        HearsTaps = false;
        CancelInvoke();
        Invoke(() => HearsTaps = true, Moment, unscaled: true);
    }

    /// <summary>For what comes in mid-flight: until one sees its buttons a press meant something else, and so do those that follow it at once.</summary>
    public void MissSeries()
    {
        StopAllRoutines();
        StartRoutine(HearAfterPause());
    }

    IEnumerator HearAfterPause()
    {
        const double Pause = 0.6, Longest = 1.5;
        HearsTaps = false;
        double now = Time.UnscaledNow, end = now + Longest;
        for (double next = now + Pause; now < Math.Min(next, end); now = Time.UnscaledNow)
        {
            if (Input.PointerHeld || Input.KeyHeld(Key.Escape) || Input.KeyHeld(Key.Enter) || Input.KeyHeld(Key.Space))
                next = now + Pause;
            yield return null;
        }
        HearsTaps = true;
    }

    /// <summary>Off: taps reach what lies under the group.</summary>
    public bool BlocksTaps { get; set; } = true;

    public Color Color
    {
        get => Color.White.WithAlpha(Alpha);
        set => Alpha = value.A;
    }

    void IUIModifier.Modify(ref UIPen pen) => pen.Tint = pen.Tint.WithAlpha(pen.Tint.A * Alpha);

    bool IUIModifier.LetsTapThrough(Vector2 world) => BlocksTaps;
}
