namespace Vantorix.Game;

/// <summary>A button on a row.</summary>
/// <param name="Text">The key of its label.</param>
/// <param name="Do">What a click does.</param>
public sealed record RowAction(string Text, Action Do)
{
    /// <summary>Whether the button is greyed out. A click then explains why.</summary>
    public bool IsDimmed { get; init; }
}

/// <summary>
/// The content of a row in a list of clans, players, requests or awards, with up to two buttons.
/// </summary>
public sealed record ListEntry(
    Sprite? Picture,
    string Name,
    string About,
    RowAction? First = null,
    RowAction? Second = null
)
{
    /// <summary>The id of the player whose card opens with a click on the row.</summary>
    public string PlayerId { get; init; } = "";
    public MeetingPlace MeetingPlace { get; init; }

    /// <summary>What a click on the row does instead of opening a player's card.</summary>
    public Action? OnClick { get; init; }

    /// <summary>Whether the request is settled, and its row shown faded.</summary>
    public bool IsFaded { get; init; }
}

/// <summary>A row that shows a <see cref="ListEntry"/>.</summary>
public sealed class ListRow : Component
{
    const float PictureWidth = 108;

    /// <summary>The last button pressed in any row, and the name in that row.</summary>
    static (string Name, string Text) lastPressedButton;

    public Image Picture = null!;
    public Text NameText = null!;
    public Text DescriptionText = null!;
    public Button FirstButton = null!;
    public Button SecondButton = null!;

    public void Show(ListEntry entry)
    {
        Picture.Sprite = entry.Picture;
        this.ShowName(NameText, entry.Name);
        // Allow a line break after each separator.
        DescriptionText.Value = entry.About.Replace(" · ", " · \u200B");
        if (entry.OnClick != null)
            this.OpenOnTap(entry.OnClick);
        else
            this.OpenOnTap(entry.PlayerId, entry.MeetingPlace);
        GameObject.GetOrAdd<ControlGroup>().Alpha = entry.IsFaded ? 0.62f : 1;
        ShowButton(FirstButton, entry.First, entry);
        ShowButton(SecondButton, entry.Second, entry);
        float buttonWidth = entry switch
        {
            { Second: not null } => 302,
            { First: not null } => 164,
            _ => 20,
        };
        // The texts take up the rest of the row.
        foreach (Text text in (Text[])[NameText, DescriptionText])
            text.Rect.SizeDelta = new Vector2(-PictureWidth - buttonWidth, text.Rect.SizeDelta.Y);
    }

    /// <summary>Shows a button for an action, or hides it if there is none.</summary>
    static void ShowButton(Button button, RowAction? action, ListEntry entry)
    {
        button.GameObject.SetActive(action != null);
        if (action == null)
            return;
        button.Dim(action.IsDimmed);
        button.Subject = $"{entry.Name} {entry.About}";
        // After a click, the button may change to one that undoes it. That one ignores clicks until the player pauses.
        bool hasChanged = lastPressedButton.Name == entry.Name && lastPressedButton.Text != action.Text;
        button.GuardedAction = hasChanged ? action.Text : "";
        button.Transform.Find("Words")!.GameObject.Get<Text>()!.Value = Localize(action.Text);
        button.OnClick.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            lastPressedButton = (entry.Name, action.Text);
            action.Do();
        });
    }
}
