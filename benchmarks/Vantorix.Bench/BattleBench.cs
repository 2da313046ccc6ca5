using Vantorix.Game;

/// <summary>
/// A full battle: 400 shots that keep being fired and hit, 1,000 pattern bullets, 40 enemies on their ways, 100 effects.
/// Measures whole updates, the picture's collection included.
/// </summary>
static class BattleBench
{
    const int Shots = 400, Bullets = 1_000, Enemies = 40, Effects = 100, Updates = 1_200;

    public static void Run()
    {
        Build();
        for (int i = 0; i < 600; i++)
            World.Tick();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < Updates; i++)
            World.Tick();
        double allocated = (double)(GC.GetAllocatedBytesForCurrentThread() - before) / Updates;
        double update = BenchReport.Median(Updates, World.Tick);
        double bare = new BareBattle(Shots, Bullets, Enemies, Effects).Measure(Updates);
        BenchReport.Line("battle.update", update, "ms", update / bare);
        BenchReport.Line("battle.allocated", allocated, "bytes");
        Console.WriteLine($"with {Pools.Live("Shot")} shots, {PatternField.Count} bullets, {GameObject.FindAll<Target>().Count} enemies hit {Target.Hits} times, {Pools.Live("Spark")} effects");
        World.Reset();
    }

    static void Build()
    {
        World.Reset();
        Graphics.Backend = new NoPicture();
        Templates.Register("Shot", Part<Shot>("bullets/bolt-1", Layers.PlayerBullet, 0.1f));
        Templates.Register("Enemy", Part<Target>("enemies/drone", Layers.Enemy, 0.4f));
        Templates.Register("Spark", static thing =>
        {
            thing.Add<ParticleSystem>().Data = ParticleData.Load("hit-spark");
            thing.Add<Spark>();
        });
        GameObject ship = new("Ship", active: false) { Tag = "Player", Layer = Layers.Player };
        ship.Transform.Position = new Vector2(0, -5);
        ship.Add<CircleCollider>().Radius = 0.1f;
        ship.SetActive(true);
        for (int i = 0; i < Enemies; i++)
            Pools.Spawn("Enemy", new Vector2(i % 8 * 0.9f - 3.15f, i / 8 * 0.9f + 1));
        SkarvelCircleShot gun = new GameObject("Gun").Add<SkarvelCircleShot>();
        (gun._BulletTemplate, gun._BulletNum, gun._BulletSpeed, gun._UseAutoRelease) = ("orb@pink", Bullets, 0.02f, false);
        gun.Shot();
        new GameObject("Director").Add<Director>();
    }

    static Action<GameObject> Part<T>(string sprite, int layer, float radius) where T : Component, new() => thing =>
    {
        thing.Layer = layer;
        thing.Add<SpriteRenderer>().Sprite = Sprite.Exists(sprite) ? Sprite.Load(sprite) : Sprite.White;
        if (layer == Layers.Enemy)
            thing.Add<BoxCollider>().Size = new Vector2(2 * radius);
        else
            thing.Add<CircleCollider>().Radius = radius;
        thing.Add<T>();
    };

    sealed class NoPicture : IGraphicsBackend
    {
        public void Expect(Sprite sprite)
        {
            throw new NotImplementedException();
        }

        public Region Load(Sprite sprite) => new(1, new System.Numerics.Vector4(0, 0, 1, 1));

        public Region Load(Sprite sprite, float scale)
        {
            throw new NotImplementedException();
        }
    }

    /// <summary>Keeps up the number of shots and effects.</summary>
    sealed class Director : Component
    {
        int column;

        protected override void Update()
        {
            for (int missing = Math.Min(20, Shots - Pools.Live("Shot")); missing > 0; missing--)
                Pools.Spawn("Shot", new Vector2(column++ * 37 % 700 / 100f - 3.5f, -5 - column % 10 * 0.1f));
            if (Pools.Live("Spark") < Effects)
                Pools.Spawn("Spark", new Vector2(column % 7 - 3, 0));
        }
    }

    sealed class Shot : Component
    {
        protected override void Update()
        {
            Vector2 at = Transform.LocalPosition + new Vector2(0, 9 * Time.Delta);
            Transform.LocalPosition = at;
            if (at.Y > 7)
                Pools.Despawn(GameObject);
        }

        protected override void OnContactBegin(Contact contact)
        {
            if (contact.Layer == Layers.Enemy && Pools.Live("Spark") < Effects)
                Pools.Spawn("Spark", contact.Point);
        }
    }

    sealed class Target : Component
    {
        public static int Hits;
        Vector2 home;

        protected override void Start() => home = Transform.LocalPosition;

        protected override void Update() =>
            Transform.LocalPosition = home + new Vector2(0.4f * MathF.Sin((float)Time.Now + home.Y), 0);

        protected override void OnContactBegin(Contact contact) => Hits++;
    }

    sealed class Spark : Component
    {
        float left;

        protected override void OnSpawned() => left = 0.8f;

        protected override void Update()
        {
            left -= Time.Delta;
            if (left <= 0)
                Pools.Despawn(GameObject);
        }
    }
}
