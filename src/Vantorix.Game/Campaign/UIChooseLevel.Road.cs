namespace Vantorix.Game;

// The shape of the road, and the planets beside it.
public partial class UIChooseLevel
{
    const string ItemTemplate = "UI/LevelItem";
    const float BottomMargin = 190;
    const float TopMargin = 300;
    const float Step = 142;
    const int SectorsPerMoon = 3;

    /// <summary>Minimum distance between two planets, so that they do not overlap.</summary>
    const float MinPlanetDistance = 400;

    float lastPlanetY = float.MinValue;

    static Vector2 PlaceOf(int level) =>
        new(178 * MathF.Sin(0.62f * level - 0.5f) + 52 * MathF.Sin(0.23f * level), BottomMargin + (level - 1) * Step);

    void BuildRoad()
    {
        level.SizeDelta = level.SizeDelta with { Y = PlaceOf(GameNumbers.MAX_LEVEL).Y + TopMargin };
        for (int first = 1; first <= GameNumbers.MAX_LEVEL; first += MenuSky.LevelsOfSector)
            AddPlanet(first);
        for (int number = 1; number <= GameNumbers.MAX_LEVEL; number++)
        {
            LevelItem item = Templates.Create(ItemTemplate, parent: level.Transform, active: false).Get<LevelItem>()!;
            item.level = number;
            item.GameObject.Name = "Level" + number;
            item.Place(PlaceOf(number), number < GameNumbers.MAX_LEVEL ? PlaceOf(number + 1) : null);
            listLevel.Add(item);
        }
    }

    /// <summary>
    /// Adds one planet per sector, on the side that the road leaves free. Every third is a small moon.
    /// </summary>
    void AddPlanet(int first)
    {
        int sector = first / MenuSky.LevelsOfSector;
        int near = Enumerable
            .Range(first, MenuSky.LevelsOfSector)
            .Where(number => PlaceOf(number).Y >= lastPlanetY + MinPlanetDistance)
            .MaxBy(static number => Math.Abs(PlaceOf(number).X));
        lastPlanetY = PlaceOf(near).Y;
        bool isMoon = sector % SectorsPerMoon == SectorsPerMoon - 1;
        Image planet = new GameObject("Planet", parent: level.Transform).Add<Image>();
        planet.Sprite = Sprite.Load(isMoon ? "backgrounds/moon" : MenuSky.PlanetOf(MenuSky.RegionOf(first)));
        planet.KeepAspect = true;
        planet.TakesTaps = false;
        planet.Color = new Color(0.74f, 0.74f, 0.82f, 1);
        planet.Rect.Anchor = new Vector2(0.5f, 0);
        planet.Rect.SizeDelta = new Vector2(isMoon ? 150 : 260 + 50 * (sector * 7 % 4));
        planet.Rect.AnchoredPosition = new Vector2(
            -(isMoon ? 190 : 250) * MathF.Sign(PlaceOf(near).X),
            PlaceOf(near).Y + 40
        );
    }
}
