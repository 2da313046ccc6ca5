namespace Vantorix.Game;

/// <summary>The button of an entry in the hub, with its lock, red dot and texts.</summary>
public sealed class MatchEntryButton : Component
{
    static readonly Color Closed = new(0.35f, 0.42f, 0.55f);

    public Image icon = null!;
    public Text words = null!;
    public GameObject dot = null!;
    public Text? about,
        note;
    public GameObject? padlock,
        energy;
    public Button? help;

    MatchEntry way = null!;

    public static MatchEntryButton Create(MatchEntry way, string template, Transform parent)
    {
        GameObject made = Templates.Create(template, parent: parent);
        made.Name = way.Name;
        MatchEntryButton button = made.Get<MatchEntryButton>()!;
        button.way = way;
        button.icon.Sprite = Sprite.Load(way.Picture);
        button.words.Key = way.Text;
        made.Get<Button>()!.OnClick.Set(way.Go);
        button.help?.GameObject.SetActive(way.Rules != "");
        button.help?.OnClick.Set(way.Explain);
        return button;
    }

    public void Show()
    {
        GameObject.SetActive(way.IsWanted());
        string missing = way.Missing;
        bool isOpen = missing == "";
        dot.SetActive(isOpen && way.News() > 0);
        icon.Color = isOpen ? Color.White : Closed;
        padlock?.SetActive(!isOpen);
        if (about != null)
            about.Value = isOpen ? Localize(way.About) : missing;
        if (note != null)
            note.Value = isOpen ? way.Note?.Invoke() ?? "" : "";
        energy?.SetActive(isOpen && way.StartsMatch);
    }
}
