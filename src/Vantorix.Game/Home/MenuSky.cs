namespace Vantorix.Game;

/// <summary>Space behind the menus: a nebula and stars in three depths that drift by, and a planet that hangs there.</summary>
public sealed class MenuSky : Component
{
    const float Tall = 12.8f, Sway = 0.06f;

    /// <summary>Units a second; what is near moves faster.</summary>
    static readonly (string Sprite, float Speed)[] Sheets =
        [("backgrounds/nebula-", 0.05f), ("backgrounds/stars-far", 0.12f), ("backgrounds/stars-mid", 0.3f), ("backgrounds/stars-near", 0.75f)];

    public const int Regions = 8;

    /// <summary>Which region of the campaign is seen, 1 to 8.</summary>
    public int nebula = 1;

    /// <summary>Nebula and planet are those of the player's next level.</summary>
    public bool followsCampaign;

    /// <summary>Where the sun goes dark while a boss is next.</summary>
    public Vector2 bossPlace;

    public Color tint = Color.White;

    /// <summary>None without a name.</summary>
    public string planet = "";
    public Vector2 planetPlace;
    public float planetSize = 1;

    const float Fade = 0.8f;

    readonly List<(Transform Place, float Speed)> sheets = [];
    readonly List<SpriteRenderer> region = [];
    Transform? globe;
    double time;

    /// <summary>Up to a boss.</summary>
    public const int LevelsOfSector = 4;

    /// <summary>Behind every boss begins another sky.</summary>
    public static int RegionOf(float level) => ((int)Math.Clamp(level - 1, 0, GameNumbers.MAX_LEVEL - 1) / LevelsOfSector % Regions) + 1;

    /// <summary>Each match has a place of its own, the same for all who fly it.</summary>
    public static int RegionOf(string? match) => 1 + (match ?? "").Sum(static letter => letter) % Regions;

    public static string PlanetOf(int region) => "backgrounds/planet-" + region;

    protected override void Start()
    {
        if (followsCampaign)
        {
            nebula = RegionOf(HomeWays.Level);
            planet = PlanetOf(nebula);
            if (HomeWays.Level % LevelsOfSector == 0)
                Paint(Transform, "bosses/eclipse", 4, Color.White).Transform.LocalPosition = bossPlace;
        }
        for (int i = 0; i < Sheets.Length; i++)
        {
            Transform sheet = new GameObject("Sheet", parent: Transform).Transform;
            for (int half = 0; half < 2; half++)
                Paint(sheet, i == 0 ? Sheets[i].Sprite + nebula : Sheets[i].Sprite, i * 2, tint).Transform.LocalPosition = new Vector2(0, half * Tall);
            sheets.Add((sheet, Sheets[i].Speed));
        }
        sheets[0].Place.GameObject.GetAllInChildren(region);
        if (planet == "")
            return;
        SpriteRenderer ball = Paint(Transform, planet, 3, new Color(0.8f, 0.8f, 0.86f, 1));
        ball.ReachesOut = true;
        globe = ball.Transform;
        globe.LocalScale = new Vector2(planetSize);
    }

    /// <summary>Another region's nebula comes up through the one that is seen.</summary>
    public void Show(int number)
    {
        if (number == nebula)
            return;
        nebula = number;
        foreach (SpriteRenderer old in region)
            old.GameObject.Destroy(Fade);
        region.Clear();
        for (int half = 0; half < 2 && sheets.Count > 0; half++)
        {
            SpriteRenderer next = Paint(sheets[0].Place, Sheets[0].Sprite + number, 1, tint.WithAlpha(0));
            next.Transform.LocalPosition = new Vector2(0, half * Tall);
            next.TweenAlpha(tint.A, Fade).OnComplete(() => next.Order = 0);
            region.Add(next);
        }
    }

    static SpriteRenderer Paint(Transform parent, string sprite, int order, Color tint)
    {
        SpriteRenderer picture = new GameObject("Picture", parent: parent).Add<SpriteRenderer>();
        picture.SortingLayer = "Background";
        picture.Order = order;
        picture.Sprite = Sprite.Load(sprite);
        picture.Color = tint;
        return picture;
    }

    protected override void Update()
    {
        time += Time.Delta;
        foreach ((Transform place, float speed) in sheets)
        {
            float y = place.LocalPosition.Y - speed * Time.Delta;
            place.LocalPosition = new Vector2(Sway * speed * (float)Math.Sin(time * 0.4), y <= -Tall ? y + Tall : y);
        }
        if (globe != null)
            globe.LocalPosition = planetPlace + new Vector2(0.05f * (float)Math.Sin(time * 0.21), 0.08f * (float)Math.Sin(time * 0.3));
    }
}
