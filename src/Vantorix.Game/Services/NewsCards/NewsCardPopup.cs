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
        // The frame has room for a long text and the button. Remove what this card does not need.
        float unusedHeight = TextHeight - Math.Min(TextHeight, CardView.BodyText!.PreferredHeight);
        if (card.Url == "")
            unusedHeight += WebPageButtonHeight;
        ResetBox(Frame);
        Frame.SizeDelta -= new Vector2(0, unusedHeight);
        WebPageButton.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            Browser.Open(card.Url);
        });
        Show();
    }
}
