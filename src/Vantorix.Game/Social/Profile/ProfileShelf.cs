namespace Vantorix.Game;

/// <summary>An item in a player's collection.</summary>
public sealed record ProfileItem(Sprite? Picture, bool IsOwned, Action Press)
{
    public string Words { get; init; } = "";
    public string Frame { get; init; } = "ui/panel-card";
    public bool IsChosen { get; init; }
}

/// <summary>Items of one kind on a player's card, with a heading.</summary>
public sealed class ProfileShelf : Component
{
    public Text title = null!;
    public Text count = null!;
    public GameObject things = null!;

    readonly List<ProfileTile> tiles = [];

    public static ProfileShelf Create(string name, string title, GameObject parent)
    {
        ProfileShelf made = Templates.Create("UI/ProfileShelf", parent: parent.Transform).Get<ProfileShelf>()!;
        made.GameObject.Name = name;
        made.title.Key = title;
        return made;
    }

    /// <summary>Hides the whole section if there are no items.</summary>
    public void Fill(IReadOnlyList<ProfileItem> shown)
    {
        GameObject.SetActive(shown.Count > 0);
        int owned = shown.Count(static thing => thing.IsOwned);
        count.Value = owned == shown.Count ? "" : $"{owned} / {shown.Count}";
        tiles.Fill(
            things,
            "UI/ProfileTile",
            shown,
            static (tile, thing, i) =>
            {
                tile.GameObject.Name = "Thing" + (i + 1);
                tile.Show(thing);
            }
        );
    }
}

public sealed class ProfileTile : Component
{
    static readonly Color Missing = Color.Hex("#5A6A94");

    public Button button = null!;
    public Image frame = null!;
    public Image picture = null!;
    public Text words = null!;
    public GameObject chosen = null!;

    public void Show(ProfileItem thing)
    {
        frame.Sprite = Sprite.Load(thing.Frame);
        picture.Sprite = thing.Picture;
        picture.Color = thing.IsOwned ? Color.White : Missing;
        picture.Effects.Grey = thing.IsOwned ? 0 : 0.7f;
        words.Value = thing.Words;
        chosen.SetActive(thing.IsChosen);
        button.OnClick.Set(() =>
        {
            SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
            thing.Press();
        });
    }
}
