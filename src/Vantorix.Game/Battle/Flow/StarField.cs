namespace Vantorix.Game;

/// <summary>
/// The background of a battle: the region's nebula and landmarks, an occasional planet, and several layers of stars.
/// Everything shifts against the ship's movement, which gives an impression of depth.
/// </summary>
public sealed class StarField : Component
{
    const float LayerHeight = 12.8f;
    const int PlanetCount = 7;
    const float LandmarkGap = 10;

    /// <summary>
    /// Layers that repeat vertically: sprite, speed in units per second, parallax factor and drawing order.
    /// </summary>
    static readonly (string Sprite, float Speed, float Parallax, int Order)[] ScrollLayers =
    [
        ("backgrounds/nebula-", 0.4f, 0.02f, 0),
        ("backgrounds/stars-far", 0.9f, 0.04f, 1),
        ("backgrounds/stars-mid", 2.4f, 0.08f, 2),
        ("backgrounds/streaks", 9, 0.16f, 5),
    ];

    /// <summary>
    /// The landmark of each region. A player who returns after passing all regions finds a different one.
    /// </summary>
    static readonly string[] Landmarks = ["ring", "spires", "bones", "wreck", "thorns", "ring", "bones", "spires"];

    static StarField? instance;

    readonly List<(Transform Layer, float Speed, float Parallax)> scrollLayers = [];
    readonly List<Transform> landmarks = [];

    /// <summary>All sprites with their normal colours, from which a darker background is calculated.</summary>
    readonly List<(SpriteRenderer Picture, Color Normal)> pictures = [];
    SpriteRenderer planet = null!;
    Tween? darkenTween;
    float parallaxX;
    float speedFactor = 1;
    float targetSpeedFactor = 1;
    float darkness;

    /// <summary>Whether the battle takes place above a planet.</summary>
    bool isAbovePlanet;

    /// <summary>The background of the current battle; null outside a battle.</summary>
    public static StarField? Instance => instance.IsAlive() ? instance : null;

    public int Region { get; private set; }

    protected override void Wake()
    {
        instance = this;
        BattleMode? mode = BattleManager.Instance?.Mode;
        Region = mode?.NebulaNumber ?? MenuSky.RegionOf(BattleManager.PlayedLevel);
        foreach ((string sprite, float speed, float parallax, int order) in ScrollLayers)
        {
            Transform layer = new GameObject(sprite, parent: Transform).Transform;
            string name = sprite.EndsWith('-') ? sprite + Region : sprite;
            for (int half = 0; half < 2; half++)
                AddSprite(layer, name, order).Transform.LocalPosition = new Vector2(0, half * LayerHeight);
            scrollLayers.Add((layer, speed, parallax));
        }
        Sprite? home = mode?.SkyPlanet;
        Color planetColor = home == null ? new Color(0.42f, 0.42f, 0.48f, 1) : new Color(0.36f, 0.36f, 0.42f, 1);
        planet = AddSprite(Transform, "backgrounds/moon", 3, color: planetColor);
        planet.IsDrawnOutside = true;
        if (home != null)
        {
            ShowPlanetBelow(home);
        }
        else
        {
            SendPlanet(BattleManager.PlayedLevel, GameRandom.Range(1f, 4f));
            AddLandmarks();
        }
        GameObject squadron = Templates.Create("Looks/FarSquadron", parent: Transform);
        foreach (SpriteRenderer ship in squadron.GetAllInChildren<SpriteRenderer>(inactive: true))
            pictures.Add((ship, ship.Color));
    }

    /// <summary>Sets the speed of the background as a factor of the normal speed. It changes gradually.</summary>
    public void SetSpeedFactor(float factor) => targetSpeedFactor = factor;

    /// <summary>
    /// Darkens the background: 0 is normal, 1 is black. It tints the sprites, because a full-screen overlay would cost
    /// as much time as drawing the whole field.
    /// </summary>
    public void Darken(float amount, float seconds)
    {
        darkenTween?.Stop();
        darkenTween = Tween.Value(darkness, amount, seconds, ApplyDarkness, this).Ease(Ease.InOutQuad);
    }

    void ApplyDarkness(float amount)
    {
        darkness = amount;
        foreach ((SpriteRenderer picture, Color normal) in pictures)
            picture.Color = (normal * (1 - amount)).WithAlpha(normal.A);
    }

    /// <summary>Sets the speed and the brightness that a wave asks for.</summary>
    public void ApplySky(WaveSky sky)
    {
        (float speed, float skyDarkness) = sky switch
        {
            WaveSky.Dark => (0.6f, 0.72f),
            WaveSky.Fast => (4, 0),
            WaveSky.Still => (0.25f, 0.3f),
            _ => (1f, 0f),
        };
        SetSpeedFactor(speed);
        Darken(skyDarkness, 1.5f);
    }

    SpriteRenderer AddSprite(Transform parent, string sprite, int order, string? palette = null, Color? color = null)
    {
        SpriteRenderer picture = new GameObject(sprite, parent: parent).Add<SpriteRenderer>();
        picture.Sprite = Sprite.Load(sprite, palette);
        picture.SortingLayer = "Background";
        picture.Order = order;
        picture.Color = color ?? Color.White;
        pictures.Add((picture, picture.Color));
        return picture;
    }

    /// <summary>Shows the planet above which the battle takes place. It is large, and does not scroll.</summary>
    void ShowPlanetBelow(Sprite home)
    {
        isAbovePlanet = true;
        planet.Sprite = home;
        planet.Transform.LocalScale = new Vector2(4.2f);
        planet.Transform.LocalPosition = new Vector2(0.6f, -8.2f);
    }

    /// <summary>
    /// Adds huge landmarks that reach into the screen from the left and the right in turn. The middle stays free.
    /// </summary>
    void AddLandmarks()
    {
        const float Edge = 4;
        int timesThroughAllRegions =
            Math.Max(0, BattleManager.PlayedLevel - 1) / (MenuSky.RegionCount * MenuSky.LevelsPerSector);
        string shape = Landmarks[(Region - 1 + timesThroughAllRegions * 3) % Landmarks.Length];
        int leftY = BattleManager.PlayedLevel * 3 % 9 - 2;
        for (int side = -1; side <= 1; side += 2)
        {
            SpriteRenderer landmark = AddSprite(Transform, "backgrounds/mark-" + shape, 4, "region-" + Region);
            landmark.IsMirroredOutside = true;
            landmark.Transform.LocalScale = new Vector2(-side, 1);
            landmark.Transform.LocalPosition = new Vector2(side * Edge, leftY + (side + 1) * LandmarkGap / 2);
            landmarks.Add(landmark.Transform);
        }
    }

    /// <summary>Lets another planet pass by. It is dimmed, so that enemies and bullets stand out against it.</summary>
    void SendPlanet(int number, float y)
    {
        planet.Sprite = Sprite.Load("backgrounds/planet-" + (Math.Abs(number) % PlanetCount + 1));
        planet.Transform.LocalScale = new Vector2(GameRandom.Range(0.6f, 1.1f));
        float distance = GameRandom.Range(1.2f, 3.2f);
        int side = GameRandom.Range(0, 2) * 2 - 1;
        planet.Transform.LocalPosition = new Vector2(distance * side, y);
    }

    protected override void Update()
    {
        const float PaceChangeRate = 1.6f;
        const float PlanetSpeed = 0.5f;
        const float PlanetParallax = 0.05f;
        const float LandmarkSpeed = 0.8f;
        const float LandmarkParallax = 0.06f;
        float shipX = PlayerController.HasInstance ? PlayerController.Instance.Transform.Position.X : 0;
        float previousX = parallaxX;
        parallaxX += (shipX - parallaxX) * Math.Min(1, 5 * Time.Delta);
        float change = parallaxX - previousX;
        speedFactor += (targetSpeedFactor - speedFactor) * Math.Min(1, PaceChangeRate * Time.Delta);
        foreach ((Transform layer, float speed, float parallax) in scrollLayers)
        {
            float y = layer.LocalPosition.Y - speed * speedFactor * Time.Delta;
            layer.LocalPosition = new Vector2(-parallaxX * parallax, y <= -LayerHeight ? y + LayerHeight : y);
        }
        foreach (Transform landmark in landmarks)
        {
            landmark.LocalPosition -= new Vector2(change * LandmarkParallax, LandmarkSpeed * speedFactor * Time.Delta);
            if (landmark.LocalPosition.Y < -12)
                landmark.LocalPosition += new Vector2(0, 2 * LandmarkGap + 5);
        }
        planet.Transform.LocalPosition -= new Vector2(
            change * PlanetParallax,
            isAbovePlanet ? 0 : PlanetSpeed * speedFactor * Time.Delta
        );
        if (!isAbovePlanet && planet.Transform.LocalPosition.Y < -9)
            SendPlanet(GameRandom.Range(0, 100), GameRandom.Range(9f, 20f));
    }
}
