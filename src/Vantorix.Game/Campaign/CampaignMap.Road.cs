namespace Vantorix.Game;

// The road with its level buttons, and the planets beside it.
public partial class CampaignMap
{
    const string LevelTemplate = "UI/LevelItem";
    const float BottomMargin = 190;
    const float TopMargin = 300;
    const float LevelDistance = 142;
    const int SectorsPerMoon = 3;
    const float MinPlanetDistance = 400;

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

    /// <summary>
    /// Adds a planet for the sector that begins with this level. It stands opposite the level that is furthest from the
    /// middle, because there is most room. Every third sector has a small moon instead.
    /// </summary>
    void AddPlanet(int firstLevel)
    {
        int sector = firstLevel / MenuSky.LevelsPerSector;
        int outermostLevel = Enumerable
            .Range(firstLevel, MenuSky.LevelsPerSector)
            .Where(level => GetPosition(level).Y >= lastPlanetY + MinPlanetDistance)
            .MaxBy(static level => Math.Abs(GetPosition(level).X));
        Vector2 road = GetPosition(outermostLevel);
        lastPlanetY = road.Y;
        bool isMoon = sector % SectorsPerMoon == SectorsPerMoon - 1;
        Image planet = new GameObject("Planet", parent: LevelContainer.Transform).Add<Image>();
        planet.Sprite = Sprite.Load(
            isMoon ? "backgrounds/moon" : MenuSky.GetPlanetSprite(MenuSky.GetRegion(firstLevel))
        );
        planet.KeepAspect = true;
        planet.ReceivesClicks = false;
        planet.Color = new Color(0.74f, 0.74f, 0.82f, 1);
        planet.Rect.Anchor = new Vector2(0.5f, 0);
        // Planets differ in size.
        planet.Rect.SizeDelta = new Vector2(isMoon ? 150 : 260 + 50 * (sector * 7 % 4));
        float distanceFromCenter = isMoon ? 190 : 250;
        planet.Rect.AnchoredPosition = new Vector2(-distanceFromCenter * MathF.Sign(road.X), road.Y + 40);
    }
}
