namespace Vantorix.Game;

// The road with its level buttons, and the planets beside it.
public partial class CampaignMap
{
    const string LevelTemplate = "UI/LevelButton";
    const float BottomMargin = 190;
    const float TopMargin = 300;
    const float LevelDistance = 142;

    /// <summary>Height of the planet that was added last.</summary>
    float lastPlanetY = float.MinValue;

    /// <summary>
    /// Returns the place of a level on the map. The road swings to and fro, and a second, slower swing keeps it from
    /// repeating itself.
    /// </summary>
    static Vector2 GetPosition(int level)
    {
        float x = 178 * MathF.Sin(0.62f * level - 0.5f) + 52 * MathF.Sin(0.23f * level);
        return new(x, BottomMargin + (level - 1) * LevelDistance);
    }

    void BuildRoad()
    {
        LevelContainer.SizeDelta = LevelContainer.SizeDelta with
        {
            Y = GetPosition(GameNumbers.CampaignLevelCount).Y + TopMargin,
        };
        for (int firstLevel = 1; firstLevel <= GameNumbers.CampaignLevelCount; firstLevel += MenuSky.LevelsPerSector)
            AddPlanet(firstLevel);
        for (int level = 1; level <= GameNumbers.CampaignLevelCount; level++)
            AddLevelButton(level);
    }

    void AddLevelButton(int level)
    {
        LevelButton button = Templates
            .Create(LevelTemplate, parent: LevelContainer.Transform, active: false)
            .Get<LevelButton>()!;
        button.Level = level;
        button.GameObject.Name = "Level" + level;
        Vector2? nextPosition = level < GameNumbers.CampaignLevelCount ? GetPosition(level + 1) : null;
        button.PlaceOnRoad(GetPosition(level), nextPosition);
        LevelButtons.Add(button);
    }

    /// <summary>Sizes of the planets, which the sectors use in turn.</summary>
    static readonly int[] PlanetSizes = [260, 410, 360, 310];

    /// <summary>
    /// Adds a planet for the sector that begins with this level. Every third sector has a small moon instead.
    /// </summary>
    void AddPlanet(int firstLevel)
    {
        const int SectorsPerMoon = 3;
        const int MoonSize = 150;
        const float MoonDistanceFromCenter = 190;
        const float PlanetDistanceFromCenter = 250;
        const float HeightAboveLevel = 40;
        int sector = firstLevel / MenuSky.LevelsPerSector;
        bool isMoon = sector % SectorsPerMoon == SectorsPerMoon - 1;
        Vector2 road = GetPosition(FindLevelBesidePlanet(firstLevel));
        lastPlanetY = road.Y;
        Image planet = new GameObject("Planet", parent: LevelContainer.Transform).Add<Image>();
        planet.Sprite = Sprite.Load(
            isMoon ? "backgrounds/moon" : MenuSky.GetPlanetSprite(MenuSky.GetRegion(firstLevel))
        );
        planet.KeepAspect = true;
        planet.ReceivesClicks = false;
        planet.Color = new Color(0.74f, 0.74f, 0.82f, 1);
        planet.Rect.Anchor = new Vector2(0.5f, 0);
        planet.Rect.SizeDelta = new Vector2(isMoon ? MoonSize : PlanetSizes[sector % PlanetSizes.Length]);
        float distanceFromCenter = isMoon ? MoonDistanceFromCenter : PlanetDistanceFromCenter;
        planet.Rect.AnchoredPosition = new Vector2(-distanceFromCenter * MathF.Sign(road.X), road.Y + HeightAboveLevel);
    }

    /// <summary>
    /// Returns the level of a sector opposite which the planet stands: the one furthest from the middle, because there
    /// is most room. Levels near the last planet are left out.
    /// </summary>
    int FindLevelBesidePlanet(int firstLevel)
    {
        const float MinPlanetDistance = 400;
        return Enumerable
            .Range(firstLevel, MenuSky.LevelsPerSector)
            .Where(level => GetPosition(level).Y >= lastPlanetY + MinPlanetDistance)
            .MaxBy(static level => Math.Abs(GetPosition(level).X));
    }
}
