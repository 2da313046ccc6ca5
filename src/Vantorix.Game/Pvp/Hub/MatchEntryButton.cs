namespace Vantorix.Game;

/// <summary>The button of an entry in the hub, with its lock, red dot and texts.</summary>
public sealed class MatchEntryButton : Component
{
    static readonly Color Closed = new(0.35f, 0.42f, 0.55f);

    public Image icon = null!;
    public Text words = null!;
    public GameObject dot = null!;
    public Text? about;
    public Text? note;
    public GameObject? padlock;
    public GameObject? energy;
    public Button? help;

    MatchEntry entry = null!;

    public static MatchEntryButton Create(MatchEntry entry, string template, Transform parent)
    {
        GameObject tile = Templates.Create(template, parent: parent);
        tile.Name = entry.Name;
        tile.Get<Button>()!.OnClick.Set(entry.Go);
        MatchEntryButton button = tile.Get<MatchEntryButton>()!;
        button.entry = entry;
        button.icon.Sprite = Sprite.Load(entry.Picture);
        button.words.Key = entry.Text;
        button.help?.GameObject.SetActive(entry.Rules != "");
        button.help?.OnClick.Set(entry.ShowRules);
        return button;
    }

    public void Show()
    {
        GameObject.SetActive(entry.IsWanted());
        string missing = entry.Missing;
        bool isOpen = missing == "";
        dot.SetActive(isOpen && entry.News() > 0);
        icon.Color = isOpen ? Color.White : Closed;
        padlock?.SetActive(!isOpen);
        if (about != null)
            about.Value = isOpen ? Localize(entry.About) : missing;
        if (note != null)
            note.Value = isOpen ? entry.Note?.Invoke() ?? "" : "";
        energy?.SetActive(isOpen && entry.StartsMatch);
    }
}
