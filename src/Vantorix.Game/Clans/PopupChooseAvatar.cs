namespace Vantorix.Game;

/// <summary>The popup for choosing a common or a golden emblem.</summary>
public sealed class PopupChooseAvatar : SingletonPopup<PopupChooseAvatar>
{
    public GameObject common = null!;
    public GameObject golden = null!;
    public Text txtCommon = null!;
    public Text txtGolden = null!;

    /// <param name="chosen">The number of the current emblem.</param>
    /// <param name="prices">Texts with the prices of a common and of a golden emblem.</param>
    public void Show(int chosen, (string Common, string Golden) prices, Action<int> onChosen)
    {
        txtCommon.Value = prices.Common;
        txtGolden.Value = prices.Golden;
        for (int i = 0; i < 2 * ClanRules.Emblems; i++)
        {
            int number = i;
            GameObject list = i < ClanRules.Emblems ? common : golden;
            OfferCell cell = Templates.Create("UI/EmblemCell", parent: list.Transform).Get<OfferCell>()!;
            cell.icon.Sprite = ClanHomeManager.Emblem(i);
            cell.select.SetActive(i == chosen);
            cell.button.OnClick.Set(() =>
            {
                SoundManager.PlayClick();
                Hide(() => onChosen(number));
            });
        }
        ShowOnTop();
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
