namespace Vantorix.Game;

/// <summary>Explains the combat power.</summary>
public class PanelCPInfo : SingletonPopup<PanelCPInfo>
{
    public void ClickClose()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }
}
