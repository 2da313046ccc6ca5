/*
 * Shows the days away and the gift's prizes, plays a sound and hands the next action to the
 * inherited Show.
 */
namespace Vantorix.Game;

/// <summary>Greets who was away for long, and shows the gift.</summary>
public sealed class UIWelcomeBack : SingletonPopup<UIWelcomeBack>
{
    public Text txtDays = null!;
    public PrizeTag[] prizes = [];

    public void Show(int daysAway, Prize[] gift, Action next)
    {
        txtDays.Value = Say("welcome_back_days", daysAway);
        // Loops over the tags, so tags beyond the gift's length get a default value.
        for (int i = 0; i < prizes.Length; i++)
            prizes[i].Show(gift.ElementAtOrDefault(i));
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_DAILY_SUCCESS);
        Show(null, true, next);
    }
}
