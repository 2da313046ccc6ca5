/*
 * Compares the player's stars with the number a difficulty needs; PlayCampaign opens it instead of
 * the battle when too few are owned.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Tells how many stars a difficulty needs.</summary>
public sealed class MissingStarsPopup : SingletonPopup<MissingStarsPopup>
{
    public Text OwnedStarsText = null!;
    public Text NeededStarsText = null!;

    public void Show(int ownedStars, int neededStars)
    {
        // The needed number goes into a translated message, the owned one stands alone.
        NeededStarsText.Value = Localize(LocalizationKey.msg_require, neededStars);
        OwnedStarsText.Value = ownedStars.ToString(CultureInfo.InvariantCulture);
        ShowOnTop();
    }

    public void ClickOk()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
