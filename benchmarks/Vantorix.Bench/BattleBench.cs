/*
 * Sets up an artificial battle with a steady load and measures what one frame of it costs. Build
 * creates the ship, enemies, bullets and a Director, which tops up shots and effects in each
 * update. Target turns hits into further effects, and Spark removes itself after a while, so
 * objects keep being spawned and recycled. Run warms up, measures allocation, then time, and
 * relates the time to BareBattle with the same counts.
 */
using Vantorix.Game;

/// <summary>
/// Measures whole updates of a full battle, including the collection of sprites for drawing: 400 shots that are
/// constantly fired and hit, 1,000 pattern bullets, 40 moving enemies and 100 effects.
/// </summary>
static class BattleBench
{
    const int Shots = 400;
    const int Bullets = 1_000;
    const int Enemies = 40;
    const int Effects = 100;
    const int Updates = 1_200;

    public static void Run()
    {
        Build();
        // Lets shots and effects build up and the code warm up before anything is measured.
        for (int i = 0; i < 600; i++)
            World.RunFrame();
        // Allocation gets a pass of its own, so that the array of the timing helper isn't counted.
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < Updates; i++)
            World.RunFrame();
        double allocated = (double)(GC.GetAllocatedBytesForCurrentThread() - before) / Updates;
        double update = BenchReport.MeasureMedianMilliseconds(Updates, World.RunFrame);
        double bare = new BareBattle(Shots, Bullets, Enemies, Effects).Measure(Updates);
        BenchReport.Print("battle.update", update, "ms", update / bare);
        BenchReport.Print("battle.allocated", allocated, "bytes");
        // Shows the counts found at the end, to check that the field really was full.
        Console.WriteLine(
            $"measured with {Pools.CountInUse("BullPlayer")} shots, {PatternField.Count} bullets, {GameObject.FindAll<Target>().Count} enemies (hit {Target.Hits} times) and {Pools.CountInUse("Spark")} effects"
        );
        World.Reset();
    }

    static void Build()
    {
        World.Reset();
        // Set before anything is created, so that sprites resolve without graphics.
        Graphics.SpriteLoader = new FakeGraphics();
        GameStart.RegisterAll();
        Templates.Register("Enemy", Target.Build);
        Templates.Register(
            "Spark",
            static thing =>
            {
                thing.Add<ParticleSystem>().PlayedEffect = ParticleEffect.Load("HitSpark");
                thing.Add<Spark>();
            }
        );
        SaveData.OpenWithoutBoot();
        GameObject battle = new("Battle");
        // Both components exist but are disabled. Director sets the battle state in their place.
        battle.Add<BattleManager>().Enabled = battle.Add<BattleScreen>().Enabled = false;
        // The ship has to outlast all updates, since Director fires its weapon in them.
        Templates.Create("PlayerShip", new Vector2(0, -5)).Get<PlayerShip>()!.CanDie = false;
        // Makes five rows of eight. Enemy 10 is in column 2 of row 1, at X 1.8 - 3.15 = -1.35 and
        // Y 0.9 + 1 = 1.9.
        for (int i = 0; i < Enemies; i++)
            Pools.Spawn("Enemy", new Vector2(i % 8 * 0.9f - 3.15f, i / 8 * 0.9f + 1));
        // Fires all bullets once. They are slow and have no maximum lifetime, so that they stay on
        // the field.
        CircleShot gun = new GameObject("Gun").Add<CircleShot>();
        gun.BulletTemplate = "orb@pink";
        gun.BulletCount = Bullets;
        gun.BulletSpeed = 0.02f;
        gun.HasMaxLifetime = false;
        gun.FireShot();
        new GameObject("Director").Add<Director>();
    }

    sealed class FakeGraphics : ISpriteLoader
    {
        /// <summary>
        /// Returns the same region for each sprite, without reading an image.
        /// </summary>
        public TextureRegion Load(Sprite sprite, float scale) => new(1, new System.Numerics.Vector4(0, 0, 1, 1));

        public void Preload(Sprite sprite) { }
    }

    /// <summary>Keeps the number of shots and effects constant.</summary>
    sealed class Director : Component
    {
        int column;

        protected override void Update()
        {
            // Set again in each update, so that a change of state can't end the fight.
            BattleManager.State = BattleState.Playing;
            PlayerController ship = PlayerController.Instance;
            ship.Power.Level = 15;
            // Jumps 0.37 to the right per update and wraps within -2.5 to 2.49, which spreads the
            // shots over the enemies.
            ship.Transform.Position = new Vector2(column++ * 37 % 500 / 100f - 2.5f, -5);
            if (Pools.CountInUse("PlayerBullet") < Shots)
                ship.Weapons.Current.Fire();
            // Adds at most one effect per update here, at a whole X from -3 to 3.
            if (Pools.CountInUse("Spark") < Effects)
                Pools.Spawn("Spark", new Vector2(column % 7 - 3, 0));
        }
    }

    sealed class Target : Component
    {
        /// <summary>
        /// Shared by all enemies, and includes the hits of the warm-up.
        /// </summary>
        public static int Hits;
        Vector2 home;

        public static void Build(GameObject thing)
        {
            thing.Layer = CollisionLayers.Enemy;
            thing.Add<SpriteRenderer>().Sprite = Sprite.Load("enemies/e01-body");
            thing.Add<BoxCollider>().Size = new Vector2(0.8f);
            thing.Add<Target>();
        }

        /// <summary>
        /// Centre of the sway. Positions are computed from it anew, so no error adds up.
        /// </summary>
        protected override void Start() => home = Transform.LocalPosition;

        /// <summary>
        /// The phase depends on the height, so rows sway out of step with each other.
        /// </summary>
        protected override void Update() =>
            Transform.LocalPosition = home + new Vector2(0.4f * MathF.Sin((float)Time.Now + home.Y), 0);

        protected override void OnContactBegin(Contact contact)
        {
            // Contacts with anything but a player's bullet don't count.
            if (contact.Object.Get<PlayerBullet>() is not { } bullet)
                return;
            Hits++;
            if (Pools.CountInUse("Spark") < Effects)
                Pools.Spawn("Spark", contact.Point);
            // Most shots pass through, so that the field stays full.
            if (Hits % 4 == 0)
                bullet.SurviveHitOrEnd();
        }
    }

    sealed class Spark : Component
    {
        float left;

        /// <summary>
        /// Set on each spawn, because a recycled effect would otherwise start with its time used
        /// up.
        /// </summary>
        protected override void OnSpawned() => left = 0.8f;

        protected override void Update()
        {
            left -= Time.Delta;
            // Going back to the pool lowers the count in use, which makes room for the next
            // effect.
            if (left <= 0)
                Pools.Despawn(GameObject);
        }
    }
}
