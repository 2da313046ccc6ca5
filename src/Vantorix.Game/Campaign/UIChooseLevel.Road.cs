namespace Vantorix.Game;

// How the road winds, and what lies beside it.
public partial class UIChooseLevel
{
    const string ItemTemplate = "UI/LevelItem";
    const float Below = 190, Above = 300, Step = 142;
    const int Regions = 8;

    static Vector2 PlaceOf(int level) => new(178 * MathF.Sin(0.62f * level - 0.5f) + 52 * MathF.Sin(0.23f * level), Below + (level - 1) * Step);

    void BuildRoad()
    {
        level.SizeDelta = level.SizeDelta with { Y = PlaceOf(SyncDataUtil.MAX_LEVEL).Y + Above };
        for (int region = 1; region <= Regions; region++)
            AddPlanet(region);
        for (int number = 1; number <= SyncDataUtil.MAX_LEVEL; number++)
        {
            LevelItem item = Templates.Create(ItemTemplate, parent: level.Transform, active: false).Get<LevelItem>()!;
            item.level = number;
            item.GameObject.Name = "Level" + number;
            item.Place(PlaceOf(number), number < SyncDataUtil.MAX_LEVEL ? PlaceOf(number + 1) : null);
            listLevel.Add(item);
        }
    }

    /// <summary>One in each region, on the side that the road leaves free.</summary>
    void AddPlanet(int region)
    {
        int near = (region - 1) * SyncDataUtil.MAX_LEVEL / Regions + 7;
        while (Math.Abs(PlaceOf(near).X) < 150)
            near++;
        Image planet = new GameObject("Planet", parent: level.Transform).Add<Image>();
        planet.Sprite = Sprite.Load(MenuSky.PlanetOf(region));
        planet.KeepAspect = true;
        planet.TakesTaps = false;
        planet.Color = new Color(0.72f, 0.72f, 0.8f, 1);
        planet.Rect.Anchor = new Vector2(0.5f, 0);
        planet.Rect.SizeDelta = new Vector2(380);
        planet.Rect.AnchoredPosition = new Vector2(-230 * MathF.Sign(PlaceOf(near).X), PlaceOf(near).Y);
    }
}
