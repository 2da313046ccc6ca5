namespace Vantorix.Game;

/// <summary>The popup for choosing a common or a golden emblem.</summary>
public sealed class ChooseEmblemPopup : SingletonPopup<ChooseEmblemPopup>
{
    public GameObject CommonEmblems = null!;
    public GameObject GoldenEmblems = null!;
    public Text CommonPriceText = null!;
    public Text GoldenPriceText = null!;

    /// <summary>Shows all emblems. The golden ones follow the common ones in number.</summary>
    /// <param name="chosen">The current emblem.</param>
    /// <param name="prices">Texts with the prices of a common and of a golden emblem.</param>
    public void Show(int chosen, (string Common, string Golden) prices, Action<int> onChosen)
    {
        CommonPriceText.Value = prices.Common;
        GoldenPriceText.Value = prices.Golden;
        CommonEmblems.Transform.DestroyChildren();
        GoldenEmblems.Transform.DestroyChildren();
        for (int i = 0; i < 2 * ClanRules.CommonEmblemCount; i++)
        {
            int emblem = i;
            GameObject list = emblem < ClanRules.CommonEmblemCount ? CommonEmblems : GoldenEmblems;
            MatchOfferCard cell = Templates.Create("UI/EmblemCell", parent: list.Transform).Get<MatchOfferCard>()!;
            cell.Icon.Sprite = ClanScreen.GetEmblemSprite(emblem);
            cell.SelectionMark.SetActive(emblem == chosen);
            cell.Button.Clicked.SetOnlyListener(() =>
            {
                SoundManager.PlayClick();
                Hide(() => onChosen(emblem));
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
