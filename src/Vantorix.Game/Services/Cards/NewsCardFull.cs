namespace Vantorix.Game;

/// <summary>A card of the operator's in full, with a way to its page if it has one. It never opens by itself.</summary>
public sealed class NewsCardFull : SingletonPopup<NewsCardFull>
{
    const float PageHeight = 110, WordsHeight = 230;

    public CardPlate plate = null!;
    public UIRect frame = null!;
    public Button btnPage = null!;

    public void ShowCard(NewsCard card)
    {
        plate.Show(card);
        btnPage.GameObject.SetActive(card.Page != "");
        float spare = WordsHeight - Math.Min(WordsHeight, plate.words!.PreferredHeight);
        frame.SizeDelta -= new Vector2(0, spare + (card.Page == "" ? PageHeight : 0));
        btnPage.OnClick.Set(() =>
        {
            SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
            Browser.Open(card.Page);
        });
        Show();
    }
}
