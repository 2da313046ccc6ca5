namespace Vantorix.Game;

/// <summary>The space background of the menus: a nebula, three layers of drifting stars, and a planet.</summary>
public sealed class MenuSky : Component
{
    const float SheetHeight = 12.8f;
    const float Sway = 0.06f;

    /// <summary>Speeds in units per second. Closer layers move faster.</summary>
    static readonly (string Sprite, float Speed)[] Sheets =
    [
        ("backgrounds/nebula-", 0.05f),
        ("backgrounds/stars-far", 0.12f),
        ("backgrounds/stars-mid", 0.3f),
        ("backgrounds/stars-near", 0.75f),
    ];

    public const int Regions = 8;

    /// <summary>The region of the campaign whose nebula is shown, 1 to 8.</summary>
    public int nebula = 1;

    /// <summary>Whether nebula and planet match the player's next level.</summary>
    public bool followsCampaign;

    /// <summary>Position of the eclipse that is shown when the next level has a boss.</summary>
    public Vector2 bossPlace;

    public Color tint = Color.White;

    /// <summary>Sprite of the planet, or empty for none.</summary>
    public string planet = "";
    public Vector2 planetPlace;
    public float planetSize = 1;

    const float Fade = 0.8f;

    readonly List<(Transform Place, float Speed)> sheets = [];
    readonly List<SpriteRenderer> nebulaPictures = [];
    Transform? globe;
    double time;

    /// <summary>Levels up to and including a boss.</summary>
    public const int LevelsPerSector = 4;

    /// <summary>Returns the region of a campaign level. It changes after every boss.</summary>
    public static int RegionOf(float level) =>
        ((int)Math.Clamp(level - 1, 0, GameNumbers.MAX_LEVEL - 1) / LevelsPerSector % Regions) + 1;

    /// <summary>Returns the region of a match, which is the same for all its players.</summary>
    public static int RegionOf(string? match) => 1 + (match ?? "").Sum(static character => character) % Regions;

    public static string PlanetOf(int region) => "backgrounds/planet-" + region;

    protected override void Start()
    {
        if (followsCampaign)
        {
            nebula = RegionOf(HomeEntries.Level);
            planet = PlanetOf(nebula);
            if (HomeEntries.Level % LevelsPerSector == 0)
                AddPicture(Transform, "bosses/eclipse", 4, Color.White).Transform.LocalPosition = bossPlace;
        }
        for (int i = 0; i < Sheets.Length; i++)
        {
            Transform sheet = new GameObject("Sheet", parent: Transform).Transform;
            // Only the nebula has a version for each region.
            string sprite = i == 0 ? Sheets[i].Sprite + nebula : Sheets[i].Sprite;
            for (int half = 0; half < 2; half++)
            {
                SpriteRenderer picture = AddPicture(sheet, sprite, order: i * 2, tint);
                picture.Transform.LocalPosition = new Vector2(0, half * SheetHeight);
            }
            sheets.Add((sheet, Sheets[i].Speed));
        }
        sheets[0].Place.GameObject.GetAllInChildren(nebulaPictures);
        if (planet == "")
            return;
        SpriteRenderer planetPicture = AddPicture(Transform, planet, 3, new Color(0.8f, 0.8f, 0.86f, 1));
        planetPicture.IsDrawnOutside = true;
        globe = planetPicture.Transform;
        globe.LocalScale = new Vector2(planetSize);
    }

    /// <summary>Fades to the nebula of another region.</summary>
    public void Show(int number)
    {
        if (number == nebula)
            return;
        nebula = number;
        foreach (SpriteRenderer old in nebulaPictures)
            old.GameObject.Destroy(Fade);
        nebulaPictures.Clear();
        for (int half = 0; half < 2 && sheets.Count > 0; half++)
        {
            SpriteRenderer next = AddPicture(sheets[0].Place, Sheets[0].Sprite + number, 1, tint.WithAlpha(0));
            next.Transform.LocalPosition = new Vector2(0, half * SheetHeight);
            next.TweenAlpha(tint.A, Fade).OnComplete(() => next.Order = 0);
            nebulaPictures.Add(next);
        }
    }

    static SpriteRenderer AddPicture(Transform parent, string sprite, int order, Color tint)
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
            place.LocalPosition = new Vector2(
                Sway * speed * (float)Math.Sin(time * 0.4),
                y <= -SheetHeight ? y + SheetHeight : y
            );
        }
        if (globe != null)
            globe.LocalPosition =
                planetPlace + new Vector2(0.05f * (float)Math.Sin(time * 0.21), 0.08f * (float)Math.Sin(time * 0.3));
    }
}
