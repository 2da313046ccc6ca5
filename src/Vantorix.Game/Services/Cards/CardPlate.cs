namespace Vantorix.Game;

/// <summary>Picture, title and words of a card of the operator's. A press shows it large.</summary>
public sealed class CardPlate : Component
{
    public Image picture = null!;
    public Text title = null!;
    public Text? words;
    public Button? button;

    /// <summary>The first line of the words is enough.</summary>
    public bool isShort;

    /// <summary>In place of a picture that he has not given, or that is still on its way.</summary>
    const string NoPicture = "ui/card-news";

    string shown = "";

    public void Show(NewsCard card)
    {
        title.Value = Text.Escape(card.Title);
        if (words != null)
            words.Value = Text.Escape(isShort ? card.Text.Split('\n')[0] : card.Text);
        shown = card.Picture;
        ShowPicture();
        TextureDownloader.Load(card.Picture, this, ShowPicture);
        button?.OnClick.Set(() =>
        {
            SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
            NewsCardFull.Instance.ShowCard(card);
        });
    }

    /// <summary>One that comes late may belong to the card before.</summary>
    void ShowPicture() => picture.Sprite = TextureDownloader.Find(shown) ?? Sprite.Load(NoPicture);
}
