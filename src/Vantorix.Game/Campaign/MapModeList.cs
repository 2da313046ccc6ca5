using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The list on the level map with the game modes besides the campaign. A locked one says which level unlocks it.
/// </summary>
public sealed class MapModeList : Component
{
    /// <summary>Each mode's home screen button and picture. The text "map_NAME" describes the mode.</summary>
    static readonly (HomeEntry Entry, string Picture)[] Modes =
    [
        (HomeEntries.ShipMissions, "tiles/survival"),
        (HomeEntries.Challenge, "tiles/daily"),
        (HomeEntries.Universe, "tiles/universe"),
        (HomeEntries.SmallBosses, "tiles/boss"),
        (HomeEntries.Tournament, "tiles/tournament"),
        (HomeEntries.Guardian, "tiles/guardian"),
        (HomeEntries.Planets, "tiles/worlds"),
        (HomeEntries.Hell, "tiles/hell"),
    ];

    public Transform TileContainer = null!;

    /// <summary>Whether the player has opened the current mode from this list, so that going back leads here.</summary>
    internal static bool HasOpenedCurrentMode { get; set; }

    /// <summary>Whether the map opens with this list.</summary>
    internal static bool ShouldReopen { get; set; }

    /// <summary>
    /// Leaves the scene of a mode. If it was opened from this list, the player returns to it. The result is always
    /// true, which tells the back key that there was something to leave.
    /// </summary>
    internal static bool GoBack()
    {
        ShouldReopen = HasOpenedCurrentMode;
        if (HasOpenedCurrentMode)
            LoadingOverlay.LoadScene("CampaignMap");
        else
            SceneHistory.GoBack();
        return true;
    }

    /// <summary>The text keys of the short descriptions, for the data check.</summary>
    public static IEnumerable<string> DescriptionKeys => Modes.Select(static mode => GetDescriptionKey(mode.Entry));

    static string GetDescriptionKey(HomeEntry entry) => "map_" + entry.Name;

    /// <summary>The level that unlocks the first of these modes.</summary>
    public static int FirstUnlockLevel => Modes.Min(static mode => mode.Entry.UnlockLevel);

    protected override void Start()
    {
        foreach ((HomeEntry entry, string picture) in Modes)
            FillTile(HomeEntryButton.Create(entry, "UI/ModeTile", TileContainer), picture, GetDescriptionKey(entry));
        // Shrink the list if there are more tiles than the screen has room for.
        float neededHeight = TileContainer.GameObject.Get<LayoutGroup>()!.PreferredSize.Y;
        float height = TileContainer.GameObject.Get<UIRect>()!.Size.Y;
        TileContainer.LocalScale = new Vector2(Math.Min(1, height / neededHeight));
    }

    static void FillTile(HomeEntryButton tile, string picture, string about)
    {
        tile.Icon.Sprite = Sprite.Load(picture);
        tile.Transform.Find("Description")!.GameObject.Get<Text>()!.Key = about;
        tile.Refresh(true);
    }
}
