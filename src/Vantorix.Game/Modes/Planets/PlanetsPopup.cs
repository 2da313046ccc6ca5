/*
 * Builds the planet list once, in Start: a row for each planet, and in each unlocked row a button
 * for each level. Progress and locks are read from the planet while the rows are filled, so what
 * they display is a snapshot of that moment. Clicks travel the other way, through the callback
 * handed down from popup to row to level button, and end in a toast or the loadout popup.
 */
namespace Vantorix.Game;

/// <summary>Popup with the five planets and the player's progress on each.</summary>
public sealed class PlanetsPopup : SingletonPopup<PlanetsPopup>
{
    const int FirstVisitEnergy = 10;

    /// <summary>Whether the level map opens this popup when it is loaded.</summary>
    internal static bool ShouldReopen;

    public Transform PlanetList = null!;
    public Button CloseButton = null!;

    public void Show() => ShowOnTop();

    protected override void Start()
    {
        // Clears the request, so that a later load of the level map does not see it unless it is
        // set again.
        ShouldReopen = false;
        CloseButton.Clicked.SetOnlyListener(Hide);
        foreach (Planet planet in Planet.All)
            Templates.Create("UI/PlanetRow", parent: PlanetList).Get<PlanetRow>()!.Show(planet, OpenLoadout);
        FirstVisit.GrantEnergyOnce(Localize(HomeEntries.Planets.TextKey), "Hero", FirstVisitEnergy);
    }

    static void OpenLoadout(Planet planet, int level)
    {
        SoundManager.PlayClick();
        // Checked here because the next-level button of a locked row still calls this method; the
        // player then gets the reason instead of a battle.
        if (planet.Obstacle is { } obstacle)
            ToastManager.Instance.Show(obstacle);
        else
            LoadoutPopup.Instance.Show(new PlanetBattle(planet, level));
    }
}

/// <summary>A planet in the list, with its levels. A locked one shows what unlocks it.</summary>
public sealed class PlanetRow : Component
{
    public Image PlanetImage = null!;
    public Text NameText = null!;
    public Text ProgressText = null!;
    public Text ObstacleText = null!;
    public GameObject LockedMark = null!;
    public Transform LevelList = null!;
    public Button NextLevelButton = null!;

    internal void Show(Planet planet, Action<Planet, int> openLoadout)
    {
        bool isOpen = planet.Obstacle == null;
        PlanetImage.Sprite = planet.Picture;
        PlanetImage.Color = isOpen ? Color.White : new Color(0.4f, 0.4f, 0.5f, 1);
        NameText.Value = planet.Title;
        ProgressText.Value = isOpen ? $"{planet.ClearedLevels}/{Planet.LevelCount}" : "";
        ObstacleText.Value = planet.Obstacle ?? "";
        LockedMark.SetActive(!isOpen);
        // NextLevel is read on the click, not while the row is filled.
        NextLevelButton.Clicked.SetOnlyListener(() => openLoadout(planet, planet.NextLevel));
        // A locked planet gets its header but no level buttons.
        if (!isOpen)
            return;
        for (int level = 1; level <= Planet.LevelCount; level++)
            Templates
                .Create("UI/PlanetLevelButton", parent: LevelList)
                .Get<PlanetLevelButton>()!
                .Show(planet, level, openLoadout);
    }
}

/// <summary>A level of a planet: won, next or locked, with the stone that a win gives.</summary>
public sealed class PlanetLevelButton : Component
{
    public Image Frame = null!;
    public Image StoneImage = null!;
    public Text NumberText = null!;
    public Button Button = null!;

    internal void Show(Planet planet, int level, Action<Planet, int> openLoadout)
    {
        // With 3 cleared levels, 1 to 3 are won, 4 is next, and 5 onwards are locked. Once all
        // levels are cleared, none is next.
        bool isWon = level <= planet.ClearedLevels;
        bool isNext = level == planet.ClearedLevels + 1;
        string frame = "ui/button-disabled";
        if (isWon)
            frame = "ui/button-success";
        else if (isNext)
            frame = "ui/button-primary";
        Frame.Sprite = Sprite.Load(frame);
        NumberText.Value = $"{level}";
        RewardType? stone = planet.FindStone(level);
        StoneImage.GameObject.SetActive(stone != null);
        if (stone != null)
        {
            StoneImage.Sprite = Rewards.FindIcon(stone.Value);
            TooltipTarget.Attach(StoneImage.GameObject, stone.Value);
        }
        // Won levels can be chosen again; only those beyond the next one are blocked.
        Button.Interactable = isWon || isNext;
        if (isNext)
            Button.GameObject.Add<ContinueKeyTarget>();
        Button.Clicked.SetOnlyListener(() => openLoadout(planet, level));
    }
}
