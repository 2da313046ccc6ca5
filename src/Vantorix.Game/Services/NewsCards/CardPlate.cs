namespace Vantorix.Game;

/// <summary>Shows the image, title and text of a news card. A tap opens it in full.</summary>
public sealed class CardPlate : Component
{
    public Image picture = null!;
    public Text title = null!;
    public Text? words;
    public Button? button;

    /// <summary>Whether to show only the first line of the text.</summary>
    public bool isShort;

    /// <summary>Shown if the card has no image, or until it is downloaded.</summary>
    const string DefaultPicture = "ui/card-news";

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
            SoundManager.PlayClick();
            NewsCardFull.Instance.ShowCard(card);
        });
    }

    /// <summary>Uses the image of the current card, because a late download may belong to the previous one.</summary>
    void ShowPicture() => picture.Sprite = TextureDownloader.Find(shown) ?? Sprite.Load(DefaultPicture);
}
