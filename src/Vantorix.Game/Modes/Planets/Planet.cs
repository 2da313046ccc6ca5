namespace Vantorix.Game;

/// <summary>A planet of ten levels: when it opens, how it looks, and what its people do when time is up.</summary>
/// <param name="Sky">The nebula around it.</param>
/// <param name="Picture">Its own picture.</param>
/// <param name="Bullet">What its people shoot with, once time is up.</param>
/// <param name="Health">What an enemy withstands, in parts of the mode's scale: ships grow far slower than that.</param>
public sealed record Planet(int Number, string Name, int Level, int Stars, int Sky, int Picture, float Health, PlanetTrick Trick, string Bullet)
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

    /// <summary>The one that is fought over, else the one that was chosen last.</summary>
    public static Planet Current => GameManager.Instance is { isHeroMode: true } battle ? All[battle.Mode.Id - GamePlayMode.Terra] : All[Math.Clamp(ItemManager.planetHero, 1, All.Length) - 1];

    /// <summary>The newest level of all planets, counted through.</summary>
    public static int Reached => DecodeData.Get(GAMESTATE.LEVEL_HERO, 1);

    /// <summary>What stands in the way of a flight there; none when nothing does.</summary>
    public string? Obstacle => !IsReached ? Say("planet_locked", All[Number - 2].Title)
        : DecodeData.Get(GAMESTATE.LEVEL) < Level ? Say(nameof(LocalizationKey.msg_pass_x_lv_campaign_first), Level - 1)
        : ItemManager.GetAllCurrentStar() < Stars ? Say("planet_stars", Stars)
        : null;

    public GamePlayMode Mode => GamePlayMode.Terra + Number - 1;
    public int Cleared => Math.Clamp(Reached - 1 - Levels * (Number - 1), 0, Levels);
    public bool IsReached => Reached > Levels * (Number - 1);
    public string Title => Say(Name, "");
    public Sprite Look => Sprite.Load("backgrounds/planet-" + Picture);

    /// <summary>The one that is flown next: a finished planet offers its last.</summary>
    public int NextLevel => Math.Min(Cleared + 1, Levels);

    /// <summary>The stone that a win there gives; level 10 gives the first one now and then.</summary>
    public TypeRewardAll? StoneOf(int level) =>
        level == Levels || GAMESTATE.heroStone1Levels.Contains(level) ? TypeRewardAll.EVOLVE_STONE_1 + 2 * Number - 2
        : GAMESTATE.heroStone2Levels.Contains(level) ? TypeRewardAll.EVOLVE_STONE_1 + 2 * Number - 1
        : null;
}

/// <summary>What the enemies of a planet like best when time is up.</summary>
public enum PlanetTrick { Dive, Chase, Shield, Aim, Burst, Roam, Charge }
