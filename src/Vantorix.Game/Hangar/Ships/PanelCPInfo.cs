/*
 * Closes the combat power explanation with a click sound.
 */
namespace Vantorix.Game;

/// <summary>Explains the combat power.</summary>
public class PanelCPInfo : SingletonPopup<PanelCPInfo>
{
    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
