namespace Vantorix.Game;

/// <summary>Lies over the hub of the roguelite, until it or the back key is pressed.</summary>
public abstract class UniverseXPanel : Component, IBackStep
{
    int IBackStep.BackOrder => 20;

    bool IBackStep.GoBack()
    {
        bool isOpen = GameObject.Active;
        Hide();
        return isOpen;
    }

    protected void Open()
    {
        GameObject.SetActive(true);
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_OPENFORM, isOneShot: true);
    }

    public void Hide()
    {
        if (GameObject.Active)
            SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLOSEFORM, isOneShot: true);
        GameObject.SetActive(false);
    }
}
