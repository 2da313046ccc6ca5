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

    protected internal override void OnPointerClick(PointerEvent pointer)
    {
        if (HearsTaps)
            Click();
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
