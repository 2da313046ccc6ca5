/*
 * Draws the sections of a player's collection as headed shelves of tiles. A shelf is made with
 * Create and can then be filled again whenever the collection changes. Fill hands each ProfileItem
 * to a ProfileTile, which sets the pictures and binds the tap. The items bring their own tap
 * action, so shelf and tile need not know what kind of thing they show.
 */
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
        ProfileShelf shelf = Templates.Create("UI/ProfileShelf", parent: parent.Transform).Get<ProfileShelf>()!;
        shelf.GameObject.Name = name;
        shelf.title.Key = title;
        return shelf;
    }

    /// <summary>Hides the whole section if there are no items.</summary>
    public void Fill(IReadOnlyList<ProfileItem> items)
    {
        GameObject.SetActive(items.Count > 0);
        int owned = items.Count(static item => item.IsOwned);
        // Left blank when nothing is missing, which covers an empty list too (0 of 0). With 3 of
        // 12 owned it reads "3 / 12".
        count.Value = owned == items.Count ? "" : $"{owned} / {items.Count}";
        tiles.Fill(
            things,
            "UI/ProfileTile",
            items,
            static (tile, item, i) =>
            {
                tile.GameObject.Name = "Thing" + (i + 1);
                tile.Show(item);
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

    public void Show(ProfileItem item)
    {
        frame.Sprite = Sprite.Load(item.Frame);
        picture.Sprite = item.Picture;
        picture.Color = item.IsOwned ? Color.White : Missing;
        picture.Effects.Grey = item.IsOwned ? 0 : 0.7f;
        words.Value = item.Words;
        chosen.SetActive(item.IsChosen);
        // Missing items take taps as well; what happens is up to Press. The click sound is played
        // here, so Press need not play it.
        button.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            item.Press();
        });
    }
}
