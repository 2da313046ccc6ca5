namespace Vantorix.Game;

/// <summary>A panel over the hub of the roguelite mode. A click or the back key closes it.</summary>
public abstract class UniverseXPanel : Component, IBackStep
{
    /// <summary>The part that is animated when the panel opens.</summary>
    public Transform? Panel;

    /// <summary>The panel covers everything else in the hub, so the back key closes it first.</summary>
    int IBackStep.BackOrder => 20;

    bool IBackStep.GoBack()
    {
        if (!GameObject.IsActive)
            return false;
        // A purchase may have opened a popup over the panel. Then the key only closes the popup.
        if (!PopupManager.Instance.TryHideTopPopup())
            Hide();
        return true;
    }

    protected void Open()
    {
        GameObject.SetActive(true);
        Panel?.TweenScale(1, 0.28f).From(0.7f).Ease(Ease.OutBack);
        SoundManager.Instance.PlayInterfaceSound(Sounds.PanelOpen, isOneShot: true);
    }

    public void Hide()
    {
        if (GameObject.IsActive)
            SoundManager.Instance.PlayInterfaceSound(Sounds.PanelClose, isOneShot: true);
        GameObject.SetActive(false);
    }
}
