/*
 * Plays the click sound and hides the popup that HangarDetailsPanel.ClickCombatPowerInfo opens.
 */
namespace Vantorix.Game;

/// <summary>Explains the combat power.</summary>
public class CombatPowerInfoPopup : SingletonPopup<CombatPowerInfoPopup>
{
    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
