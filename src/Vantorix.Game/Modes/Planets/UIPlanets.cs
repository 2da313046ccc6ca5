/*
 * Builds the list in two steps: the popup creates a row for each planet, and the row of an
 * unlocked planet creates a button for each of its levels. The popup hands OpenLoadout down
 * through both, so a click on a row or a level ends in the same method, which decides whether a
 * battle can be set up.
 */
namespace Vantorix.Game;

/// <summary>Popup with the five planets and the player's progress on each.</summary>
public sealed class UIPlanets : SingletonPopup<UIPlanets>
{
    const int FirstVisitEnergy = 10;

    /// <summary>
    /// Static, so it does not depend on an instance of the popup. Start clears it, which uses up
    /// the request.
    /// </summary>
    internal static bool shouldReopen;

    public Transform rows = null!;
    public Button btnClose = null!;

    public void Show() => ShowOnTop();

    protected override void Start()
    {
        shouldReopen = false;
        btnClose.OnClick.Set(Hide);
        foreach (Planet planet in Planet.All)
            Templates.Create("UI/PlanetRow", parent: rows).Get<ChoseHeroLevel>()!.Show(planet, OpenLoadout);
        FirstVisit.GrantEnergy(Localize(HomeEntries.Planets.Text), "Hero", FirstVisitEnergy);
    }

    static void OpenLoadout(Planet planet, int level)
    {
        SoundManager.PlayClick();
        // The row of a locked planet can still be clicked, so the obstacle has to be checked here.
        // The player then reads the reason instead of getting the loadout.
        if (planet.Obstacle is { } obstacle)
            ToastManager.instance.Show(obstacle);
        else
            UILoadout.Instance.Show(new PlanetBattle(planet, level));
    }
}

/// <summary>A planet in the list, with its levels. A locked one shows what unlocks it.</summary>
public sealed class ChoseHeroLevel : Component
{
    public Image picture = null!;
    public Text txtName = null!;
    public Text currentLevel = null!;
    public Text obstacle = null!;
    public GameObject ojLockPlanet = null!;
    public Transform levels = null!;
    public Button btnClickLevel = null!;

    internal void Show(Planet planet, Action<Planet, int> open)
    {
        bool isOpen = planet.Obstacle == null;
        picture.Sprite = planet.Look;
        picture.Color = isOpen ? Color.White : new Color(0.4f, 0.4f, 0.5f, 1);
        txtName.Value = planet.Title;
        currentLevel.Value = isOpen ? $"{planet.ClearedLevels}/{Planet.Levels}" : "";
        obstacle.Value = planet.Obstacle ?? "";
        ojLockPlanet.SetActive(!isOpen);
        // Clicking the row itself is a shortcut to the next level.
        btnClickLevel.OnClick.Set(() => open(planet, planet.NextLevel));
        // The condition includes isOpen, so a locked planet gets no level buttons at all. Levels
        // count from 1.
        for (int level = 1; isOpen && level <= Planet.Levels; level++)
            Templates.Create("UI/PlanetLevel", parent: levels).Get<PlanetLevel>()!.Show(planet, level, open);
    }
}

/// <summary>A level of a planet: won, next or locked, with the stone that a win gives.</summary>
public sealed class PlanetLevel : Component
{
    public Image frame = null!;
    public Image stone = null!;
    public Text number = null!;
    public Button button = null!;

    internal void Show(Planet planet, int level, Action<Planet, int> open)
    {
        // With 3 cleared levels, 1 to 3 are won, 4 is next, and the rest are locked. Once all are
        // cleared, none is next.
        bool isWon = level <= planet.ClearedLevels;
        bool isNext = level == planet.ClearedLevels + 1;
        frame.Sprite = Sprite.Load(
            (isNext, isWon) switch
            {
                (true, _) => "ui/button-primary",
                (_, true) => "ui/button-success",
                _ => "ui/button-disabled",
            }
        );
        number.Value = $"{level}";
        // Not every level has a stone. Without one, the image is hidden and gets neither icon nor
        // tooltip.
        stone.GameObject.SetActive(planet.StoneOf(level) != null);
        if (planet.StoneOf(level) is { } kind)
        {
            stone.Sprite = Rewards.Icon(kind);
            TooltipTarget.Attach(stone.GameObject, kind);
        }
        // Won levels stay clickable, so they can be played again.
        button.Interactable = isWon || isNext;
        if (isNext)
            button.GameObject.Add<ContinueKeyTarget>();
        button.OnClick.Set(() => open(planet, level));
    }
}
