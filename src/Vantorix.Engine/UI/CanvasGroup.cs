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
