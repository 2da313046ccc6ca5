/*
 * Builds a hub button from a MatchEntry and keeps its changing parts current. Create makes the
 * object from a template and sets what stays fixed, including the click handlers. Show then reads
 * the entry's state again on each refresh of the hub, and needs the entry that Create has stored.
 */
namespace Vantorix.Game;

/// <summary>The button of an entry in the hub, with its lock, red dot and texts.</summary>
public sealed class MatchEntryButton : Component
{
    static readonly Color ClosedColor = new(0.35f, 0.42f, 0.55f);

    public Image Icon = null!;
    public Text NameText = null!;
    public GameObject RedDot = null!;
    /// <summary>
    /// The nullable parts may be missing from a template; Create and Show skip those that are.
    /// </summary>
    public Text? DescriptionText;
    public Text? NoteText;
    public GameObject? LockIcon;
    public GameObject? EnergyCost;
    public Button? HelpButton;

    MatchEntry entry = null!;

    public static MatchEntryButton Create(MatchEntry entry, string template, Transform parent)
    {
        GameObject tile = Templates.Create(template, parent: parent);
        tile.Name = entry.FieldName;
        tile.Get<Button>()!.Clicked.SetOnlyListener(entry.OpenIfAllowed);
        MatchEntryButton button = tile.Get<MatchEntryButton>()!;
        button.entry = entry;
        button.Icon.Sprite = Sprite.Load(entry.Picture);
        button.NameText.Key = entry.NameKey;
        button.HelpButton?.GameObject.SetActive(entry.RulesKey != "");
        button.HelpButton?.Clicked.SetOnlyListener(entry.ShowRules);
        return button;
    }

    public void Show()
    {
        GameObject.SetActive(entry.IsVisible());
        // Read once, so that lock, red dot, tint and text agree within one refresh.
        string closedReason = entry.ClosedReason;
        bool isOpen = closedReason == "";
        RedDot.SetActive(isOpen && entry.ClaimableCount() > 0);
        Icon.Color = isOpen ? Color.White : ClosedColor;
        LockIcon?.SetActive(!isOpen);
        // A closed entry shows here what the player still needs, in place of its description.
        if (DescriptionText != null)
            DescriptionText.Value = isOpen ? Localize(entry.DescriptionKey) : closedReason;
        // Note runs on every refresh while the entry is open, so it should stay cheap.
        if (NoteText != null)
            NoteText.Value = isOpen && entry.Note != null ? entry.Note() : "";
        EnergyCost?.SetActive(isOpen && entry.StartsMatch);
    }
}
