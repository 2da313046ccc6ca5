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
    /// Layers that repeat vertically. <c>Speed</c> is in units per second, and <c>Parallax</c> is the share of the
    /// ship's movement by which a layer shifts. If the name of the sprite ends in "-", the region's number follows.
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

    // Planets are dimmed, so that enemies and bullets stand out against them.
    static readonly Color PassingPlanetColor = new(0.42f, 0.42f, 0.48f, 1);
    static readonly Color PlanetBelowColor = new(0.36f, 0.36f, 0.42f, 1);

    static StarField? instance;

    readonly List<(Transform Layer, float Speed, float Parallax)> scrollLayers = [];
    readonly List<Transform> landmarks = [];

    /// <summary>All sprites with their normal colours, from which a darker background is calculated.</summary>
    readonly List<(SpriteRenderer Sprite, Color Normal)> normalColors = [];

    /// <summary>The planet that passes by, or the one above which the battle takes place.</summary>
    SpriteRenderer planet = null!;
    Tween? darkenTween;

    /// <summary>The ship's X, which this value follows with a short delay.</summary>
    float parallaxX;
    float speedFactor = 1;
    float targetSpeedFactor = 1;
    float darkness;

    /// <summary>Whether the battle takes place above a planet.</summary>
    bool isAbovePlanet;

    /// <summary>The background of the current battle; null outside a battle.</summary>
    public static StarField? Instance => instance.Exists() ? instance : null;

    public int Region { get; private set; }

    protected override void Wake()
    {
        instance = this;
        BattleMode? mode = BattleManager.Instance?.Mode;
        Region = mode?.NebulaNumber ?? MenuSky.GetRegion(CurrentBattle.Level);
        AddScrollLayers();
        if (mode?.SkyPlanet is { } planetBelow)
        {
            AddPlanet(PlanetBelowColor);
            ShowPlanetBelow(planetBelow);
        }
        else
        {
            AddPlanet(PassingPlanetColor);
            SendPlanet(CurrentBattle.Level, GameRandom.Range(1f, 4f));
            AddLandmarks();
        }
        GameObject squadron = Templates.Create("Looks/FarSquadron", parent: Transform);
        foreach (SpriteRenderer ship in squadron.GetAllInChildren<SpriteRenderer>(inactive: true))
            normalColors.Add((ship, ship.Color));
    }

    void AddPlanet(Color color)
    {
        planet = AddSprite(Transform, "backgrounds/moon", 3, color: color);
        planet.SideContent = SideContent.OwnPart;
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
        foreach ((SpriteRenderer sprite, Color normal) in normalColors)
            sprite.Color = (normal * (1 - amount)).WithAlpha(normal.A);
    }

    void AddScrollLayers()
    {
        foreach ((string sprite, float speed, float parallax, int order) in ScrollLayers)
        {
            Transform layer = new GameObject(sprite, parent: Transform).Transform;
            string name = sprite.EndsWith('-') ? sprite + Region : sprite;
            // Two copies above each other, so that the field stays covered while the layer scrolls.
            AddSprite(layer, name, order).Transform.LocalPosition = Vector2.Zero;
            AddSprite(layer, name, order).Transform.LocalPosition = new Vector2(0, LayerHeight);
            scrollLayers.Add((layer, speed, parallax));
        }
    }

    SpriteRenderer AddSprite(Transform parent, string sprite, int order, string? palette = null, Color? color = null)
    {
        SpriteRenderer picture = new GameObject(sprite, parent: parent).Add<SpriteRenderer>();
        picture.Sprite = Sprite.Load(sprite, palette);
        picture.SortingLayer = "Background";
        picture.Order = order;
        picture.Color = color ?? Color.White;
        normalColors.Add((picture, picture.Color));
        return picture;
    }

    /// <summary>Shows the planet above which the battle takes place. It is large, and does not scroll.</summary>
    void ShowPlanetBelow(Sprite picture)
    {
        isAbovePlanet = true;
        planet.Sprite = picture;
        planet.Transform.LocalScale = new Vector2(4.2f);
        planet.Transform.LocalPosition = new Vector2(0.6f, -8.2f);
    }

    /// <summary>
    /// Adds huge landmarks that reach into the screen from the left and the right in turn. The middle stays free.
    /// </summary>
    void AddLandmarks()
    {
        const float Edge = 4;
        int roundCount = Math.Max(0, CurrentBattle.Level - 1) / (MenuSky.RegionCount * MenuSky.LevelsPerSector);
        string shape = Landmarks[(Region - 1 + roundCount * 3) % Landmarks.Length];
        // Each level starts at a different height.
        int leftY = CurrentBattle.Level * 3 % 9 - 2;
        AddLandmark(shape, side: -1, new Vector2(-Edge, leftY));
        AddLandmark(shape, side: 1, new Vector2(Edge, leftY + LandmarkGap));
    }

    /// <param name="side">-1 for the left edge, and 1 for the right one.</param>
    void AddLandmark(string shape, int side, Vector2 position)
    {
        SpriteRenderer landmark = AddSprite(Transform, "backgrounds/landmark-" + shape, 4, "region-" + Region);
        landmark.SideContent = SideContent.MirrorImage;
        landmark.Transform.LocalScale = new Vector2(-side, 1);
        landmark.Transform.LocalPosition = position;
        landmarks.Add(landmark.Transform);
    }

    /// <summary>Lets another planet pass by.</summary>
    void SendPlanet(int number, float y)
    {
        planet.Sprite = Sprite.Load("backgrounds/planet-" + (Math.Abs(number) % PlanetCount + 1));
        planet.Transform.LocalScale = new Vector2(GameRandom.Range(0.6f, 1.1f));
        float distance = GameRandom.Range(1.2f, 3.2f);
        bool isLeft = GameRandom.Range(0, 2) == 0;
        planet.Transform.LocalPosition = new Vector2(isLeft ? -distance : distance, y);
    }

    protected override void Update()
    {
        const float SpeedChangeRate = 1.6f;
        const float ShipFollowRate = 5;
        float shipX = PlayerController.HasInstance ? PlayerController.Instance.Transform.Position.X : 0;
        float previousX = parallaxX;
        parallaxX += (shipX - parallaxX) * Math.Min(1, ShipFollowRate * Time.Delta);
        float parallaxChange = parallaxX - previousX;
        speedFactor += (targetSpeedFactor - speedFactor) * Math.Min(1, SpeedChangeRate * Time.Delta);
        MoveScrollLayers();
        MoveLandmarks(parallaxChange);
        MovePlanet(parallaxChange);
    }

    void MoveScrollLayers()
    {
        foreach ((Transform layer, float speed, float parallax) in scrollLayers)
        {
            float y = layer.LocalPosition.Y - speed * speedFactor * Time.Delta;
            layer.LocalPosition = new Vector2(-parallaxX * parallax, y <= -LayerHeight ? y + LayerHeight : y);
        }
    }

    /// <summary>Moves the landmarks down. One that has left the screen comes back at the top.</summary>
    void MoveLandmarks(float parallaxChange)
    {
        const float Speed = 0.8f;
        const float Parallax = 0.06f;
        const float ExitY = -12;
        const float ReturnHeight = 2 * LandmarkGap + 5;
        foreach (Transform landmark in landmarks)
        {
            landmark.LocalPosition -= new Vector2(parallaxChange * Parallax, Speed * speedFactor * Time.Delta);
            if (landmark.LocalPosition.Y < ExitY)
                landmark.LocalPosition += new Vector2(0, ReturnHeight);
        }
    }

    void MovePlanet(float parallaxChange)
    {
        const float Speed = 0.5f;
        const float Parallax = 0.05f;
        const float ExitY = -9;
        float fall = isAbovePlanet ? 0 : Speed * speedFactor * Time.Delta;
        planet.Transform.LocalPosition -= new Vector2(parallaxChange * Parallax, fall);
        if (!isAbovePlanet && planet.Transform.LocalPosition.Y < ExitY)
            SendPlanet(GameRandom.Range(0, 100), GameRandom.Range(9f, 20f));
    }
}
