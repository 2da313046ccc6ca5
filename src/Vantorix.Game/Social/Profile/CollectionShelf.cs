/*
 * Draws one shelf of a player's card: a heading, an owned count and a tile for each item. Create
 * makes an empty shelf under a parent, and Fill then sets visibility, count and tiles from a list
 * of items. A tile takes its look and its click action from its item, so whoever builds the list
 * decides what a tap does.
 */
namespace Vantorix.Game;

/// <summary>An item in a player's collection.</summary>
public sealed record CollectionItem(Sprite? Picture, bool IsOwned, Action OnClick)
{
    public string Caption { get; init; } = "";
    public string FrameSprite { get; init; } = "ui/panel-card";
    public bool IsChosen { get; init; }
}

/// <summary>Items of one kind on a player's card, with a heading.</summary>
public sealed class CollectionShelf : Component
{
    public Text TitleText = null!;
    public Text OwnedCountText = null!;
    public GameObject TileContainer = null!;

    readonly List<CollectionTile> tiles = [];

    public static CollectionShelf Create(string name, string title, GameObject parent)
    {
        CollectionShelf shelf = Templates
            .Create("UI/CollectionShelf", parent: parent.Transform)
            .Get<CollectionShelf>()!;
        shelf.GameObject.Name = name;
        shelf.TitleText.Key = title;
        return shelf;
    }

    /// <summary>Shows the items. Without any, the whole shelf is hidden.</summary>
    public void Fill(IReadOnlyList<CollectionItem> items)
    {
        GameObject.SetActive(items.Count > 0);
        // With 2 of 5 items owned the text is "2 / 5". With all 5 owned both numbers are equal and
        // the text stays empty.
        int owned = items.Count(static item => item.IsOwned);
        OwnedCountText.Value = owned == items.Count ? "" : $"{owned} / {items.Count}";
        tiles.Fill(
            TileContainer,
            "UI/CollectionTile",
            items,
            static (tile, item, i) =>
            {
                tile.GameObject.Name = "Tile" + (i + 1);
                tile.Show(item);
            }
        );
    }
}

public sealed class CollectionTile : Component
{
    static readonly Color MissingColor = Color.FromHex("#5A6A94");

    public Button Button = null!;
    public Image FrameImage = null!;
    public Image PictureImage = null!;
    public Text CaptionText = null!;
    public GameObject ChosenMark = null!;

    public void Show(CollectionItem item)
    {
        FrameImage.Sprite = Sprite.Load(item.FrameSprite);
        PictureImage.Sprite = item.Picture;
        // Tint and greyness are set in both cases, so a tile shown again for an owned item loses
        // them.
        PictureImage.Color = item.IsOwned ? Color.White : MissingColor;
        PictureImage.Effects.Grey = item.IsOwned ? 0 : 0.7f;
        CaptionText.Value = item.Caption;
        ChosenMark.SetActive(item.IsChosen);
        // Replaces the earlier listener, so that a tap runs only the action of the latest item.
        Button.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            item.OnClick();
        });
    }
}
