namespace Vantorix.Game;

/// <summary>A running event: its picture, how far the player is, and what time is left.</summary>
public sealed class EventRow : Component
{
    public Image picture = null!;
    public Text txtTitle = null!, txtTime = null!, txtStanding = null!;
    public Button button = null!;
    public GameObject notice = null!, padlock = null!;

    public void Show(EventWay way, Action press)
    {
        picture.Sprite = Sprite.Load(way.Picture);
        txtTitle.Key = way.Title;
        notice.SetActive(way.Calls);
        padlock.SetActive(!way.IsOpen);
        // Arabic begins below the title's right end, and has no room below the standing.
        if (Text.RunsToLeft)
            txtTime.Rect.SizeDelta = txtTime.Rect.SizeDelta with { X = txtTitle.Rect.SizeDelta.X };
        ShowState(way);
        button.OnClick.Set(press);
    }

    /// <summary>Time goes on, and the server may still tell how far the player is.</summary>
    public void ShowState(EventWay way)
    {
        string time = way.IsOpen ? way.Time : Say("title_level_with_value", way.Level);
        if (txtTime.Value != time)
            txtTime.Value = time;
        string standing = way.IsOpen ? way.Standing() : "";
        if (txtStanding.Value != standing)
            txtStanding.Value = standing;
    }
}
