namespace Vantorix.Game;

/// <summary>The button of an entry, with a padlock, a red dot and a short note.</summary>
public sealed class HomeEntryButton : Component
{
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
        button.Get<Button>()!.OnClick.SetOnlyListener(entry.Go);
        return button;
    }

    public void Show(bool isShown)
    {
        GameObject.SetActive(isShown);
        if (!isShown)
            return;
        bool isOpen = Entry.IsUnlocked;
        RedDot.SetActive(isOpen && Entry.HasRedDot);
        Icon.Color = isOpen ? Color.White : new Color(0.35f, 0.42f, 0.55f);
        Padlock?.SetActive(!isOpen);
        string noteText = !isOpen
            ? Localize(LocalizationKey.title_level_with_value, Entry.UnlockLevel)
            : Entry.Note?.Invoke() ?? "";
        if (NoteText == null)
            return;
        NoteText.GameObject.SetActive(noteText.Length > 0);
        NoteText.Value = noteText;
    }
}
