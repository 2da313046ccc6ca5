using System.Numerics;

namespace Vantorix.Game;

/// <summary>The list of game modes besides the campaign. A locked one says which level unlocks it.</summary>
public sealed class MapModes : Component
{
    /// <summary>Each mode's home screen button, picture and the text key of its short description.</summary>
    static readonly (HomeEntry Entry, string Picture, string About)[] Modes =
    [
        (HomeEntries.ShipMissions, "tiles/survival", "about_missions"),
        (HomeEntries.Challenge, "tiles/daily", "about_challenge"),
        (HomeEntries.Universe, "tiles/universe", "about_universe"),
        (HomeEntries.SmallBosses, "tiles/boss", "about_small_bosses"),
        (HomeEntries.Tournament, "tiles/tournament", "about_tournament"),
        (HomeEntries.Guardian, "tiles/guardian", "about_guardian"),
        (HomeEntries.Planets, "tiles/worlds", "about_planets"),
        (HomeEntries.Hell, "tiles/hell", "about_hell"),
    ];

    public Transform TileContainer = null!;

    /// <summary>Whether the last scene was opened from this list, so that going back leads here.</summary>
    internal static bool LedToLastScene { get; set; }

    /// <summary>Whether the map opens with this list.</summary>
    internal static bool ShouldReopen { get; set; }

    /// <summary>
    /// Leaves the scene of a mode. If it was opened from this list, the player returns to it. The result is always
    /// true, which tells the back key that there was something to leave.
    /// </summary>
    internal static bool GoBack()
    {
        ShouldReopen = LedToLastScene;
        if (!LedToLastScene)
            return SceneHistory.GoBack();
        LoadingOverlay.LoadScene("ChoseLevel");
        return true;
    }

    /// <summary>The text keys of the short descriptions, for the data check.</summary>
    public static IEnumerable<string> DescriptionKeys => Modes.Select(static mode => mode.About);

    /// <summary>The level that unlocks the first of these modes.</summary>
    public static int FirstUnlockLevel => Modes.Min(static mode => mode.Entry.UnlockLevel);

    protected override void Start()
    {
        foreach ((HomeEntry entry, string picture, string about) in Modes)
            FillTile(HomeEntryButton.Create(entry, "UI/ModeTile", TileContainer), picture, about);
        // Shrink the list if there are more tiles than the screen has room for.
        float neededHeight = TileContainer.GameObject.Get<LayoutGroup>()!.PreferredSize.Y;
        float height = TileContainer.GameObject.Get<UIRect>()!.Size.Y;
        TileContainer.LocalScale = new Vector2(Math.Min(1, height / neededHeight));
    }

    static void FillTile(HomeEntryButton tile, string picture, string about)
    {
        tile.Icon.Sprite = Sprite.Load(picture);
        tile.Transform.Find("About")!.GameObject.Get<Text>()!.Key = about;
        tile.Refresh(true);
    }
}
