/*
 * Create builds a button from a template and binds it to one entry, with its icon and label.
 * Refresh then reads the entry's changing state anew on each call. HomeScreen chooses which
 * buttons are shown and repeats that call.
 */
namespace Vantorix.Game;

/// <summary>The button of an entry, with a padlock, a red dot and a short note.</summary>
public sealed class HomeEntryButton : Component
{
    static readonly Color LockedColor = new(0.35f, 0.42f, 0.55f);

    public Image Icon = null!;
    public Text Label = null!;
    public GameObject RedDot = null!;
    public Text? NoteText;
    public GameObject? Padlock;

    public HomeEntry Entry { get; private set; } = null!;

    public static HomeEntryButton Create(HomeEntry entry, string template, Transform parent)
    {
        GameObject gameObject = Templates.Create(template, parent: parent);
        gameObject.Name = entry.Name;
        HomeEntryButton button = gameObject.Get<HomeEntryButton>()!;
        button.Entry = entry;
        button.Icon.Sprite = Sprite.Load(entry.SpriteName, entry.SpritePalette?.Invoke());
        button.Label.Key = entry.TextKey;
        // HomeScreen replaces this listener with one that also remembers the last pressed entry.
        button.Get<Button>()!.Clicked.SetOnlyListener(entry.Open);
        return button;
    }

    public void Refresh(bool isShown)
    {
        GameObject.SetActive(isShown);
        if (!isShown)
            return;
        bool isUnlocked = Entry.IsUnlocked;
        // The unlock check comes first, because HasRedDot also updates SeenNews, which a locked
        // entry skips here.
        RedDot.SetActive(isUnlocked && Entry.HasRedDot);
        Icon.Color = isUnlocked ? Color.White : LockedColor;
        Padlock?.SetActive(!isUnlocked);
        // An unlocked entry without a Note gets an empty text, which hides NoteText below.
        string note = isUnlocked
            ? Entry.Note?.Invoke() ?? ""
            : Localize(LocalizationKey.title_level_with_value, Entry.UnlockLevel);
        if (NoteText == null)
            return;
        NoteText.GameObject.SetActive(note.Length > 0);
        NoteText.Value = note;
    }
}
