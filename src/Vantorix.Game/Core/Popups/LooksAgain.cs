namespace Vantorix.Game;

/// <summary>Lets a screen or a popup look again once whatever lay over it has gone: something may have been bought, given or chosen there.</summary>
public sealed class LooksAgain : Component
{
    public Action Look = static () => { };

    BasePopup? own;
    bool isCovered;

    protected override void Start() => own = Get<BasePopup>();

    protected override void Update()
    {
        bool wasCovered = isCovered;
        isCovered = PopupManager.Instance.popupStacks.LastOrDefault() != own;
        if (wasCovered && !isCovered)
            Look();
    }
}
