namespace Vantorix.Game;

/// <summary>The space background of the menus: a nebula, three layers of drifting stars, and a planet.</summary>
public sealed class MenuSky : Component
{
    public const int RegionCount = 8;

    /// <summary>The levels up to and including a boss.</summary>
    public const int LevelsPerSector = 4;

    const float StarLayerHeight = 12.8f;
    const float SwayDistance = 0.06f;
    const float FadeSeconds = 0.8f;

    const float NebulaSpeed = 0.05f;

    // The drawing order, from the back. The planet is between the stars.
    const int NebulaOrder = 0;
    const int NextNebulaOrder = 1;
    const int PlanetOrder = 3;
    const int EclipseOrder = 4;

    /// <summary>The layers of stars, from the back. The closer a layer, the faster it drifts.</summary>
    static readonly (string Sprite, int Order, float Speed)[] StarLayers =
    [
        ("backgrounds/stars-far", 2, 0.12f),
        ("backgrounds/stars-mid", 4, 0.3f),
        ("backgrounds/stars-near", 6, 0.75f),
    ];

    /// <summary>The region of the campaign whose nebula is shown, from 1 to 8.</summary>
    public int NebulaRegion = 1;

    /// <summary>Whether nebula and planet match the player's next level.</summary>
    public bool FollowsCampaign;

    /// <summary>Position of the eclipse that is shown when the next level has a boss.</summary>
    public Vector2 EclipsePosition;

    public Color Tint = Color.White;

    /// <summary>Sprite of the planet, or empty for none.</summary>
    public string PlanetSprite = "";
    public Vector2 PlanetPosition;
    public float PlanetSize = 1;

    /// <summary>The nebula and the layers of stars.</summary>
    readonly List<(Transform Layer, float Speed)> layers = [];
    SpriteRenderer[] nebulaPictures = [];
    Transform? planetTransform;
    double time;

    /// <summary>Returns the region of a campaign level. It changes after every boss.</summary>
    public static int GetRegion(float level)
    {
        int levelIndex = (int)Math.Clamp(level - 1, 0, GameNumbers.CampaignLevelCount - 1);
        int sector = levelIndex / LevelsPerSector;
        return sector % RegionCount + 1;
    }

    /// <summary>
    /// Returns a region for a match. It depends only on the id of the match, so all players see the same one.
    /// </summary>
    public static int GetRegion(string? matchId) =>
        1 + (matchId ?? "").Sum(static character => character) % RegionCount;

    static string GetNebulaSprite(int region) => "backgrounds/nebula-" + region;

    public static string GetPlanetSprite(int region) => "backgrounds/planet-" + region;

    protected override void Start()
    {
        if (FollowsCampaign)
        {
            NebulaRegion = GetRegion(HomeEntries.HighestOpenLevel);
            PlanetSprite = GetPlanetSprite(NebulaRegion);
            if (HomeEntries.HighestOpenLevel % LevelsPerSector == 0)
                AddPicture(Transform, "bosses/eclipse", EclipseOrder, Color.White).Transform.LocalPosition =
                    EclipsePosition;
        }
        AddLayers();
        if (PlanetSprite != "")
            AddPlanet();
    }

    void AddLayers()
    {
        nebulaPictures = AddPictures(AddLayer(NebulaSpeed), GetNebulaSprite(NebulaRegion), NebulaOrder, Tint);
        foreach ((string sprite, int order, float speed) in StarLayers)
            AddPictures(AddLayer(speed), sprite, order, Tint);
    }

    Transform AddLayer(float speed)
    {
        Transform layer = new GameObject("Sheet", parent: Transform).Transform;
        layers.Add((layer, speed));
        return layer;
    }

    /// <summary>Adds two equal pictures to a layer, one above the other, so that it can scroll for ever.</summary>
    static SpriteRenderer[] AddPictures(Transform layer, string sprite, int order, Color tint)
    {
        SpriteRenderer lower = AddPicture(layer, sprite, order, tint);
        SpriteRenderer upper = AddPicture(layer, sprite, order, tint);
        upper.Transform.LocalPosition = new Vector2(0, StarLayerHeight);
        return [lower, upper];
    }

    void AddPlanet()
    {
        SpriteRenderer planetPicture = AddPicture(
            Transform,
            PlanetSprite,
            PlanetOrder,
            new Color(0.8f, 0.8f, 0.86f, 1)
        );
        planetPicture.SideContent = SideContent.OwnPart;
        planetTransform = planetPicture.Transform;
        planetTransform.LocalScale = new Vector2(PlanetSize);
    }

    /// <summary>Fades to the nebula of another region.</summary>
    public void Show(int region)
    {
        if (region == NebulaRegion)
            return;
        NebulaRegion = region;
        bool hasStarted = layers.Count > 0;
        if (!hasStarted)
            return;
        foreach (SpriteRenderer old in nebulaPictures)
            old.GameObject.Destroy(FadeSeconds);
        Transform layer = layers[0].Layer;
        nebulaPictures = AddPictures(layer, GetNebulaSprite(region), NextNebulaOrder, Tint.WithAlpha(0));
        foreach (SpriteRenderer next in nebulaPictures)
            next.TweenAlpha(Tint.A, FadeSeconds).OnComplete(() => next.Order = NebulaOrder);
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
        foreach ((Transform layer, float speed) in layers)
        {
            float x = SwayDistance * speed * (float)Math.Sin(time * 0.4);
            float y = layer.LocalPosition.Y - speed * Time.Delta;
            if (y <= -StarLayerHeight)
                y += StarLayerHeight;
            layer.LocalPosition = new Vector2(x, y);
        }
        if (planetTransform != null)
            planetTransform.LocalPosition =
                PlanetPosition + new Vector2(0.05f * (float)Math.Sin(time * 0.21), 0.08f * (float)Math.Sin(time * 0.3));
    }
}
