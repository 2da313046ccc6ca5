namespace Vantorix.Game;

/// <summary>A running event in the list: picture, the player's progress, and the time left.</summary>
public sealed class EventRow : Component
{
    public Image picture = null!;
    public Text txtTitle = null!;
    public Text txtTime = null!;
    public Text txtStanding = null!;
    public Button button = null!;
    public GameObject notice = null!;
    public GameObject padlock = null!;

    public void Show(EventListEntry entry, Action press)
    {
        picture.Sprite = Sprite.Load(entry.Picture);
        txtTitle.Key = entry.Title;
        notice.SetActive(entry.HasRedDot);
        padlock.SetActive(!entry.IsOpen);
        // Texts from right to left start below the right end of the title, because there is no room below the progress.
        if (Text.IsLanguageRightToLeft)
            txtTime.Rect.SizeDelta = txtTime.Rect.SizeDelta with { X = txtTitle.Rect.SizeDelta.X };
        ShowState(entry);
        button.OnClick.Set(press);
    }

    /// <summary>Updates the time left and the progress, which the server may report later.</summary>
    public void ShowState(EventListEntry entry)
    {
        string time = entry.IsOpen ? entry.Time : Localize("title_level_with_value", entry.Level);
        if (txtTime.Value != time)
            txtTime.Value = time;
        string standing = entry.IsOpen ? entry.Standing() : "";
        if (txtStanding.Value != standing)
            txtStanding.Value = standing;
    }
}
