namespace Vantorix.Game;

/// <summary>A running event in the list: picture, the player's progress, and the time left.</summary>
public sealed class EventRow : Component
{
    public Image Picture = null!;
    public Text TitleText = null!;
    public Text CountdownText = null!;
    public Text ProgressText = null!;
    public Button Button = null!;
    public GameObject RedDot = null!;
    public GameObject Padlock = null!;

    public void Show(EventListEntry entry, Action onClick)
    {
        Picture.Sprite = Sprite.Load(entry.Picture);
        TitleText.Key = entry.TitleKey;
        RedDot.SetActive(entry.HasRedDot);
        Padlock.SetActive(!entry.IsUnlocked);
        // Texts from right to left start below the right end of the title, because there is no room below the progress.
        if (Text.IsLanguageRightToLeft)
            CountdownText.Rect.SizeDelta = CountdownText.Rect.SizeDelta with { X = TitleText.Rect.SizeDelta.X };
        ShowState(entry);
        Button.Clicked.SetOnlyListener(onClick);
    }

    /// <summary>Updates the time left and the progress, which the server may report later.</summary>
    public void ShowState(EventListEntry entry)
    {
        string time = entry.IsUnlocked ? entry.CountdownText : Localize("title_level_with_value", entry.UnlockLevel);
        if (CountdownText.Value != time)
            CountdownText.Value = time;
        string standing = entry.IsUnlocked ? entry.ProgressText() : "";
        if (ProgressText.Value != standing)
            ProgressText.Value = standing;
    }
}
