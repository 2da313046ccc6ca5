namespace Vantorix.Game;

/// <summary>A planet of ten levels: when it opens, who lives there, and what they leave behind them.</summary>
public sealed record Planet(int Number, string Name, int Level, int Stars, int Sky, ElementType Element, int FirstKind, PlanetTrick Trick)
{
    public const int Levels = 10;

    public static readonly Planet[] All =
    [
        new(1, "txt_terra", 50, 50, 3, ElementType.Fire, 0, PlanetTrick.Dive),
        new(2, "txt_biotox", 62, 75, 5, ElementType.Acid, 4, PlanetTrick.Chase),
        new(3, "txt_hydron", 76, 100, 2, ElementType.Ice, 8, PlanetTrick.Shield),
        new(4, "txt_void", 92, 130, 7, ElementType.Ethereal, 13, PlanetTrick.Aim),
        new(5, "txt_hellion", 110, 165, 8, ElementType.Electro, 17, PlanetTrick.Burst),
    ];

    public static Planet Current => All[Math.Clamp(ItemManager.planetHero, 1, All.Length) - 1];

    /// <summary>The newest level of all planets, counted through.</summary>
    public static int Reached => DecodeData.Get(GAMESTATE.LEVEL_HERO, 1);

    public int Cleared => Math.Clamp(Reached - 1 - Levels * (Number - 1), 0, Levels);
    public bool IsReached => Reached > Levels * (Number - 1);
    public string Title => LocalizationManager.Instance.GetLocalizedValue(Name, "");

    /// <summary>The one that is flown next: a finished planet offers its last.</summary>
    public int NextLevel => Math.Min(Cleared + 1, Levels);
}

/// <summary>What the enemies of a planet like best when time is up.</summary>
public enum PlanetTrick { Dive, Chase, Shield, Aim, Burst }
