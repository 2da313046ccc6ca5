/*
 * Shows the player's star total beside the number required; PlayCampaign opens it instead of
 * starting a level when the total is too low for a difficulty above the first.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Tells how many stars a difficulty needs.</summary>
public sealed class UINotEnoughStar : SingletonPopup<UINotEnoughStar>
{
    public Text txtStar = null!;
    public Text txtStarRequire = null!;

    public void Show(int star, int starRequire)
    {
        txtStarRequire.Value = Localize(LocalizationKey.msg_require, starRequire);
        txtStar.Value = star.ToString(CultureInfo.InvariantCulture);
        ShowOnTop();
    }

    public void ClickOk()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
