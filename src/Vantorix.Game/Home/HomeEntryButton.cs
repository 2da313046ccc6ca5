namespace Vantorix.Game;

/// <summary>The button of an entry, with a padlock, a red dot and a short note.</summary>
public sealed class HomeEntryButton : Component
{
    public Image icon = null!;
    public Text label = null!;
    public GameObject dot = null!;
    public Text? note;
    public GameObject? padlock;

    public HomeEntry Entry { get; private set; } = null!;

    public static HomeEntryButton Create(HomeEntry entry, string template, Transform parent)
    {
        GameObject gameObject = Templates.Create(template, parent: parent);
        gameObject.Name = entry.Name;
        HomeEntryButton button = gameObject.Get<HomeEntryButton>()!;
        button.Entry = entry;
        button.icon.Sprite = Sprite.Load(entry.Picture, entry.Palette?.Invoke());
        button.label.Key = entry.Text;
        button.Get<Button>()!.OnClick.Set(entry.Go);
        return button;
    }

    public void Show(bool isShown)
    {
        GameObject.SetActive(isShown);
        if (!isShown)
            return;
        bool isOpen = Entry.IsOpen;
        dot.SetActive(isOpen && Entry.HasRedDot);
        icon.Color = isOpen ? Color.White : new Color(0.35f, 0.42f, 0.55f);
        padlock?.SetActive(!isOpen);
        string noteText = !isOpen
            ? Localize(LocalizationKey.title_level_with_value, Entry.Level)
            : Entry.Note?.Invoke() ?? "";
        if (note == null)
            return;
        note.GameObject.SetActive(noteText.Length > 0);
        note.Value = noteText;
    }
}
