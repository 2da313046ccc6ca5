using Vantorix.Game;

/// <summary>
/// Fills the field with bullets of real shot patterns, all of which change direction, and measures whole updates
/// including the collection of sprites for drawing. The last figure is the number of bullets that still allows 60
/// updates per second.
/// </summary>
static class PatternsBench
{
    const double Frame = 1000.0 / 60;
    const int Step = 50_000;
    const int MaxBullets = 1_000_000;

    public static void Run()
    {
        Measure("patterns.30000", 30_000);
        Measure("patterns.100000", 100_000);
        int live = 0;
        double took = 0;
        while (live < MaxBullets && Update(live + Step) is var next && next < Frame)
        {
            live = live + Step;
            took = next;
        }
        BenchReport.Print("patterns.live", live, "bullets", took / MeasureBareBattle(live));
        World.Reset();
    }

    static void Measure(string name, int bullets)
    {
        double update = Update(bullets);
        BenchReport.Print(name, update, "ms", update / MeasureBareBattle(bullets));
    }

    static double MeasureBareBattle(int bullets) => new BareBattle(0, bullets, 0, 0).Measure(120);

    static double Update(int bullets)
    {
        Fill(bullets);
        Graphics.SpriteLoader = new FakeGraphics();
        BenchReport.MeasureMedianMilliseconds(60, World.RunFrame);
        double median = BenchReport.MeasureMedianMilliseconds(120, World.RunFrame);
        Graphics.SpriteLoader = null;
        return PatternField.Count >= bullets
            ? median
            : throw new InvalidOperationException($"only {PatternField.Count} of {bullets} bullets were left");
    }

    /// <summary>Stands in for a window, so that sprites are collected for drawing.</summary>
    sealed class FakeGraphics : ISpriteLoader
    {
        public TextureRegion Load(Sprite sprite, float scale) => new(1, new(0, 0, 1, 1));

        public void Preload(Sprite sprite) { }
    }

    static void Fill(int bullets)
    {
        World.Reset();
        GameObject ship = new("Ship", active: false) { Tag = "Player", Layer = CollisionLayers.Player };
        ship.Transform.Position = new Vector2(0, -4);
        ship.Add<CircleCollider>().Radius = 0.1f;
        ship.SetActive(true);
        int third = bullets / 3;
        Fire<CircleShot>(third, gun => gun.HomingSpeed = 90);
        Fire<SwayingFanShot>(
            third,
            gun => (gun.WayCount, gun.DegreesBetweenWays, gun.SecondsBetweenLines) = (360, 1, 0)
        );
        Fire<SpreadFanShot>(
            bullets - 2 * third,
            gun => (gun.WayCount, gun.DegreesBetweenWays, gun.TurnSpeed) = (360, 1, 40)
        );
    }

    /// <summary>Fires slow bullets, so that none leaves the field during the measurement.</summary>
    static void Fire<T>(int bullets, Action<T> adjust)
        where T : BaseShot, new()
    {
        T gun = new GameObject(typeof(T).Name).Add<T>();
        gun.BulletTemplate = "orb@pink";
        gun.BulletCount = bullets;
        gun.BulletSpeed = 0.4f;
        gun.HasMaxLifetime = false;
        adjust(gun);
        gun.FireShot();
    }
}
