namespace Vantorix.Game;

/// <summary>The list of game modes besides the campaign. A locked one says which level unlocks it.</summary>
public sealed class MapModes : Component
{
    /// <summary>Each mode's home screen button, picture and the text key of its short description.</summary>
    static readonly (HomeWay Way, string Picture, string About)[] Modes =
    [
        (HomeWays.ShipMissions, "tiles/survival", "about_missions"),
        (HomeWays.Challenge, "tiles/daily", "about_challenge"),
        (HomeWays.Universe, "tiles/universe", "about_universe"),
        (HomeWays.SmallBosses, "tiles/boss", "about_small_bosses"),
        (HomeWays.Tournament, "tiles/tournament", "about_tournament"),
        (HomeWays.Guardian, "tiles/guardian", "about_guardian"),
        (HomeWays.Planets, "tiles/worlds", "about_planets"),
        (HomeWays.Hell, "tiles/hell", "about_hell"),
    ];

    public Transform shelf = null!;

    /// <summary>Whether the last scene was opened from this list, so that going back leads here.</summary>
    internal static bool HasLed { get; set; }

    /// <summary>Whether the map opens with this list.</summary>
    internal static bool IsBack { get; set; }

    /// <summary>Leaves a mode's scene, to this list if it was opened from here.</summary>
    internal static bool GoBack()
    {
        IsBack = HasLed;
        if (!HasLed)
            return WayBack.Go();
        WaitScene.LoadScene("ChoseLevel");
        return true;
    }

    public static int FirstLevel => Modes.Min(static mode => mode.Way.Level);

    protected override void Start()
    {
        foreach ((HomeWay way, string picture, string about) in Modes)
            Fill(HomeWayButton.Create(way, "UI/ModeTile", shelf), picture, about);
    }

    static void Fill(HomeWayButton tile, string picture, string about)
    {
        tile.icon.Sprite = Sprite.Load(picture);
        tile.Transform.Find("About")!.GameObject.Get<Text>()!.Key = about;
        tile.Show(true);
    }
}
