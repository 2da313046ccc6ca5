namespace Vantorix.Game;

/// <summary>Lies over the hub of the roguelite, until it or the back key is pressed.</summary>
public abstract class UniverseXPanel : Component, IBackStep
{
    /// <summary>What springs up as it opens.</summary>
    public Transform? panel;

    int IBackStep.BackOrder => 20;

    bool IBackStep.GoBack()
    {
        if (!GameObject.Active)
            return false;
        // A purchase asks its question over it.
        if (!PopupManager.Instance.CloseTop())
            Hide();
        return true;
    }

    protected void Open()
    {
        GameObject.SetActive(true);
        panel?.TweenScale(1, 0.28f).From(0.7f).Ease(Ease.OutBack);
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_OPENFORM, isOneShot: true);
    }

    public void Hide()
    {
        if (GameObject.Active)
            SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLOSEFORM, isOneShot: true);
        GameObject.SetActive(false);
    }
}
