namespace Vantorix.Game;

/// <summary>
/// Shows a news card in full, with a button to its web page if it has one. Opens only when the player taps a card.
/// </summary>
public sealed class NewsCardPopup : SingletonPopup<NewsCardPopup>
{
    const float WebPageButtonHeight = 110;
    const float TextHeight = 230;

    public NewsCardView CardView = null!;
    public UIRect Frame = null!;
    public Button WebPageButton = null!;

    public void ShowCard(NewsCard card)
    {
        CardView.Show(card);
        WebPageButton.GameObject.SetActive(card.Url != "");
        float spare = TextHeight - Math.Min(TextHeight, CardView.BodyText!.PreferredHeight);
        Frame.SizeDelta -= new Vector2(0, spare + (card.Url == "" ? WebPageButtonHeight : 0));
        WebPageButton.OnClick.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            Browser.Open(card.Url);
        });
        Show();
    }
}
