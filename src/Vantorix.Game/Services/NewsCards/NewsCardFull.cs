namespace Vantorix.Game;

/// <summary>
/// Shows a news card in full, with a button to its web page if it has one. Opens only when the player taps a card.
/// </summary>
public sealed class NewsCardFull : SingletonPopup<NewsCardFull>
{
    const float PageButtonHeight = 110;
    const float TextHeight = 230;

    public CardPlate plate = null!;
    public UIRect frame = null!;
    public Button btnPage = null!;

    public void ShowCard(NewsCard card)
    {
        plate.Show(card);
        btnPage.GameObject.SetActive(card.Page != "");
        float spare = TextHeight - Math.Min(TextHeight, plate.words!.PreferredHeight);
        frame.SizeDelta -= new Vector2(0, spare + (card.Page == "" ? PageButtonHeight : 0));
        btnPage.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            Browser.Open(card.Page);
        });
        Show();
    }
}
