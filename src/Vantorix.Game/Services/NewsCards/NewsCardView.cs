namespace Vantorix.Game;

/// <summary>Shows the image, title and text of a news card. A tap opens it in full.</summary>
public sealed class NewsCardView : Component
{
    /// <summary>Shown if the card has no image, or until it is downloaded.</summary>
    const string DefaultPicture = "ui/card-news";

    public Image PictureImage = null!;
    public Text TitleText = null!;
    public Text? BodyText;
    public Button? OpenButton;

    /// <summary>Whether to show only the first line of the text.</summary>
    public bool IsFirstLineOnly;

    string shownPicture = "";

    public void Show(NewsCard card)
    {
        TitleText.Value = Text.Escape(card.Title);
        if (BodyText != null)
            BodyText.Value = Text.Escape(IsFirstLineOnly ? card.Text.Split('\n')[0] : card.Text);
        shownPicture = card.Picture;
        ShowPicture();
        ImageDownloader.Download(card.Picture, this, ShowPicture);
        OpenButton?.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            NewsCardPopup.Instance.ShowCard(card);
        });
    }

    /// <summary>Uses the image of the current card, because a late download may belong to the previous one.</summary>
    void ShowPicture() => PictureImage.Sprite = ImageDownloader.Find(shownPicture) ?? Sprite.Load(DefaultPicture);
}
