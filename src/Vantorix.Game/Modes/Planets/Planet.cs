namespace Vantorix.Game;

/// <summary>
/// A planet with ten levels: what unlocks it, how it looks, and how its enemies attack when time is up.
/// </summary>
/// <param name="Sky">Number of the nebula in the background.</param>
/// <param name="Picture">Number of the planet's image.</param>
/// <param name="Bullet">Bullet of its enemies once time is up.</param>
/// <param name="Health">
/// Factor for the mode's enemy health, which would otherwise grow much faster than the player's firepower.
/// </param>
public sealed record Planet(
    int Number,
    string Name,
    int Level,
    int Stars,
    int Sky,
    int Picture,
    float Health,
    PlanetTrick Trick,
    string Bullet
)
{
    public const int Levels = 10;

    public static readonly Planet[] All =
    [
        new(1, "txt_terra", 50, 50, 1, 1, 0.1f, PlanetTrick.Dive, "ball@orange"),
        new(2, "txt_biotox", 62, 75, 5, 7, 0.08f, PlanetTrick.Chase, "droplet@pink"),
        new(3, "txt_hydron", 76, 100, 3, 5, 0.045f, PlanetTrick.Shield, "rice@yellow"),
        new(4, "txt_void", 92, 130, 2, 6, 0.045f, PlanetTrick.Aim, "star@magenta"),
        new(5, "txt_hellion", 110, 165, 4, 4, 0.045f, PlanetTrick.Burst, "kunai@red"),
    ];

    /// <summary>The planet of the current battle, or else the one that was selected last.</summary>
    public static Planet Current =>
        GameManager.Instance is { isHeroMode: true } battle
            ? All[battle.Mode.Id - GamePlayMode.Terra]
            : All[Math.Clamp(ItemManager.planetHero, 1, All.Length) - 1];

    /// <summary>Highest unlocked level, counted across all planets.</summary>
    public static int HighestUnlockedLevel => DecodeData.Get(SaveKeys.LEVEL_HERO, 1);

    /// <summary>The reason why the planet is locked, as a text for the player; null if it is open.</summary>
    public string? Obstacle
    {
        get
        {
            if (!IsReached)
                return Localize("planet_locked", All[Number - 2].Title);
            if (DecodeData.Get(SaveKeys.LEVEL) < Level)
                return Localize(nameof(LocalizationKey.msg_pass_x_lv_campaign_first), Level - 1);
            if (ItemManager.GetAllCurrentStar() < Stars)
                return Localize("planet_stars", Stars);
            return null;
        }
    }

    public GamePlayMode Mode => GamePlayMode.Terra + Number - 1;
    public int ClearedLevels => Math.Clamp(HighestUnlockedLevel - 1 - Levels * (Number - 1), 0, Levels);
    public bool IsReached => HighestUnlockedLevel > Levels * (Number - 1);
    public string Title => Localize(Name, "");
    public Sprite Look => Sprite.Load("backgrounds/planet-" + Picture);

    /// <summary>The level to play next. A finished planet offers its last one.</summary>
    public int NextLevel => Math.Min(ClearedLevels + 1, Levels);

    /// <summary>
    /// Returns the stone for a win of this level, or null. Level 10 gives the planet's first stone, but only sometimes.
    /// </summary>
    public TypeRewardAll? StoneOf(int level)
    {
        TypeRewardAll first = TypeRewardAll.EVOLVE_STONE_1 + 2 * (Number - 1);
        if (level == Levels || GAMESTATE.heroStone1Levels.Contains(level))
            return first;
        return GAMESTATE.heroStone2Levels.Contains(level) ? first + 1 : null;
    }
}

/// <summary>How a planet's enemies attack when time is up.</summary>
public enum PlanetTrick
{
    Dive,
    Chase,
    Shield,
    Aim,
    Burst,
    Roam,
    Charge,
}
