namespace Vantorix.Game;

/// <summary>A button on a row.</summary>
/// <param name="LabelKey">The key of its label.</param>
/// <param name="OnClick">What a click does.</param>
public sealed record RowAction(string LabelKey, Action OnClick)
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
    string Description,
    RowAction? FirstAction = null,
    RowAction? SecondAction = null
)
{
    /// <summary>The id of the player whose card opens with a click on the row.</summary>
    public string PlayerId { get; init; } = "";
    public PlayerCardPlace CardPlace { get; init; }

    /// <summary>What a click on the row does instead of opening a player's card.</summary>
    public Action? OnClick { get; init; }

    /// <summary>Whether the request is settled, and its row shown faded.</summary>
    public bool IsFaded { get; init; }
}

/// <summary>A row that shows a <see cref="ListEntry"/>.</summary>
public sealed class ListRow : Component
{
    const float PictureWidth = 108;

    const float WidthOfTwoButtons = 302;
    const float WidthOfOneButton = 164;
    const float MarginWithoutButtons = 20;

    /// <summary>The name in the row whose button was pressed last, and what that button did.</summary>
    static (string Name, string LabelKey) lastPressedButton;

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
        DescriptionText.Value = entry.Description.Replace(" · ", " · \u200B");
        if (entry.OnClick != null)
            this.OpenOnClick(entry.OnClick);
        else
            this.OpenOnClick(entry.PlayerId, entry.CardPlace);
        GameObject.GetOrAdd<ControlGroup>().Alpha = entry.IsFaded ? 0.62f : 1;
        ShowButton(FirstButton, entry.FirstAction, entry);
        ShowButton(SecondButton, entry.SecondAction, entry);
        FitTexts(entry);
    }

    /// <summary>Lets the texts take up the space between the picture and the buttons.</summary>
    void FitTexts(ListEntry entry)
    {
        float buttonWidth = entry switch
        {
            { SecondAction: not null } => WidthOfTwoButtons,
            { FirstAction: not null } => WidthOfOneButton,
            _ => MarginWithoutButtons,
        };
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
        // Rows are reused for other entries. With a new subject, the button ignores a click that was meant for the old
        // one.
        button.Subject = $"{entry.Name} {entry.Description}";
        // After a click, the button may change to one that undoes it. As a guarded action, that one ignores further
        // clicks until the player pauses.
        bool hasChanged = lastPressedButton.Name == entry.Name && lastPressedButton.LabelKey != action.LabelKey;
        button.GuardedAction = hasChanged ? action.LabelKey : "";
        button.Transform.Find("Text")!.GameObject.Get<Text>()!.Value = Localize(action.LabelKey);
        button.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            lastPressedButton = (entry.Name, action.LabelKey);
            action.OnClick();
        });
    }
}
