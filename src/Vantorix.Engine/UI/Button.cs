using System.Numerics;

namespace Vantorix.Engine;

public sealed class Button : Selectable
{
    public Signal OnClick { get; } = new();

    /// <summary>Any button was used: for a sound that all of them share.</summary>
    public static Signal<Button> AnyClicked { get; } = new();

    public void Click()
    {
        if (!IsActiveAndEnabled || !IsUsable)
            return;
        AnyClicked.Raise(this);
        OnClick.Raise();
    }

    /// <summary>A second tap so soon and so near belongs to the first. Where that one has opened another scene, it means nothing there.</summary>
    const double DoubleTap = 0.3;
    const float SamePlace = 30;

    static (double At, Vector2 Place, string Scene) lastTap;

    static bool IsLeftOver(Vector2 place) => Scenes.Active != lastTap.Scene
        && Time.UnscaledNow - lastTap.At is >= 0 and < DoubleTap && Vector2.Distance(place, lastTap.Place) < SamePlace;

    protected internal override void OnPointerClick(PointerEvent pointer)
    {
        bool isMeant = !IsLeftOver(pointer.PressedAt);
        lastTap = (Time.UnscaledNow, pointer.PressedAt, Scenes.Active);
        if (isMeant && HearsTaps)
            Click();
    }

    double shownAt;

    protected internal override void OnEnable() => shownAt = Time.UnscaledNow;

    /// <summary>It could be pressed now, nothing lies over it, and it has been there for so many seconds.</summary>
    public bool IsWithinReach(double seconds)
    {
        if (!IsActiveAndEnabled || !IsUsable || !HearsTaps || Time.UnscaledNow - shownAt < seconds)
            return false;
        for (Transform? at = Canvas.Hit(Canvas.ToView(Transform, Rect.WorldBounds.Center))?.Transform; at != null; at = at.Parent)
        {
            if (at == Transform)
                return true;
        }
        return false;
    }

    bool HearsTaps
    {
        get
        {
            for (Transform? at = Transform; at != null; at = at.Parent)
            {
                if (at.GameObject.Get<CanvasGroup>() is { HearsTaps: false, IsActiveAndEnabled: true })
                    return false;
            }
            return true;
        }
    }
}
