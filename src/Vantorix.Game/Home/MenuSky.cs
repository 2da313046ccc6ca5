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

    /// <summary>
    /// The layers, from the back. The closer a layer, the faster it drifts. The first one is the nebula, and the number
    /// of the region completes its name.
    /// </summary>
    static readonly (string Sprite, float Speed)[] StarLayerSprites =
    [
        ("backgrounds/nebula-", 0.05f),
        ("backgrounds/stars-far", 0.12f),
        ("backgrounds/stars-mid", 0.3f),
        ("backgrounds/stars-near", 0.75f),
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

    /// <summary>Each layer has two pictures, one above the other, so that it can scroll for ever.</summary>
    readonly List<(Transform Place, float Speed)> starLayers = [];
    readonly List<SpriteRenderer> nebulaPictures = [];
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

    public static string GetPlanetSprite(int region) => "backgrounds/planet-" + region;

    protected override void Start()
    {
        if (FollowsCampaign)
        {
            NebulaRegion = GetRegion(HomeEntries.HighestOpenLevel);
            PlanetSprite = GetPlanetSprite(NebulaRegion);
            if (HomeEntries.HighestOpenLevel % LevelsPerSector == 0)
                AddPicture(Transform, "bosses/eclipse", 4, Color.White).Transform.LocalPosition = EclipsePosition;
        }
        AddStarLayers();
        if (PlanetSprite != "")
            AddPlanet();
    }

    void AddStarLayers()
    {
        for (int i = 0; i < StarLayerSprites.Length; i++)
        {
            Transform sheet = new GameObject("Sheet", parent: Transform).Transform;
            bool isNebula = i == 0;
            string sprite = isNebula ? StarLayerSprites[i].Sprite + NebulaRegion : StarLayerSprites[i].Sprite;
            for (int half = 0; half < 2; half++)
            {
                SpriteRenderer picture = AddPicture(sheet, sprite, order: i * 2, Tint);
                picture.Transform.LocalPosition = new Vector2(0, half * StarLayerHeight);
            }
            starLayers.Add((sheet, StarLayerSprites[i].Speed));
        }
        starLayers[0].Place.GameObject.GetAllInChildren(nebulaPictures);
    }

    void AddPlanet()
    {
        SpriteRenderer planetPicture = AddPicture(Transform, PlanetSprite, 3, new Color(0.8f, 0.8f, 0.86f, 1));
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
        foreach (SpriteRenderer old in nebulaPictures)
            old.GameObject.Destroy(FadeSeconds);
        nebulaPictures.Clear();
        for (int half = 0; half < 2 && starLayers.Count > 0; half++)
        {
            SpriteRenderer next = AddPicture(
                starLayers[0].Place,
                StarLayerSprites[0].Sprite + region,
                1,
                Tint.WithAlpha(0)
            );
            next.Transform.LocalPosition = new Vector2(0, half * StarLayerHeight);
            next.TweenAlpha(Tint.A, FadeSeconds).OnComplete(() => next.Order = 0);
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
        foreach ((Transform place, float speed) in starLayers)
        {
            float x = SwayDistance * speed * (float)Math.Sin(time * 0.4);
            float y = place.LocalPosition.Y - speed * Time.Delta;
            if (y <= -StarLayerHeight)
                y += StarLayerHeight;
            place.LocalPosition = new Vector2(x, y);
        }
        if (planetTransform != null)
            planetTransform.LocalPosition =
                PlanetPosition + new Vector2(0.05f * (float)Math.Sin(time * 0.21), 0.08f * (float)Math.Sin(time * 0.3));
    }
}
