using Vantorix.Game;

/// <summary>Fills the field with bullets of the real shots, all of which steer, and measures whole updates.</summary>
static class PatternsBench
{
    const double Frame = 1000.0 / 60;

    public static void Run()
    {
        foreach (int bullets in new[] { 5_000, 30_000, 100_000 })
        {
            Fill(bullets);
            for (int i = 0; i < 60; i++)
                World.Tick();
            int live = PatternField.Count;
            double median = BenchReport.Median(240, World.Tick);
            BenchReport.Figure($"update with {live} steered bullets", median, "ms", $"aim: below {Frame:0.0} ms with 30000");
            if (PatternField.Count != live)
                Console.WriteLine($"only {PatternField.Count} were left at the end");
            Graphics.Backend = new NoPictures();
            BenchReport.Figure($"the same, and {live} pictures handed over", BenchReport.Median(120, World.Tick), "ms", "");
            Graphics.Backend = null;
        }
        World.Reset();
    }

    /// <summary>Stands for a window, so that the pictures are collected.</summary>
    sealed class NoPictures : IGraphicsBackend
    {
        public Region Load(Sprite sprite, float scale) => new(1, new(0, 0, 1, 1));

        public void Expect(Sprite sprite) { }
    }

    static void Fill(int bullets)
    {
        World.Reset();
        GameObject ship = new("Ship", active: false) { Tag = "Player", Layer = Layers.Player };
        ship.Transform.Position = new Vector2(0, -4);
        ship.Add<CircleCollider>().Radius = 0.1f;
        ship.SetActive(true);
        int third = bullets / 3;
        Fire<SkarvelCircleShot>(third, gun => gun.homingAngleSpeed = 90);
        Fire<SkarvelSinWaveBulletNwayShot>(third, gun => (gun._WayNum, gun._BetweenAngle, gun._NextLineDelay) = (360, 1, 0));
        Fire<SkarvelSpreadNwayShot>(bullets - 2 * third, gun => (gun._WayNum, gun._BetweenAngle, gun._AccelerationTurn) = (360, 1, 40));
    }

    /// <summary>Slow bullets, so that none leaves the field while the clock runs.</summary>
    static void Fire<T>(int bullets, Action<T> adjust) where T : SkarvelBaseShot, new()
    {
        T gun = new GameObject(typeof(T).Name).Add<T>();
        (gun._BulletTemplate, gun._BulletNum, gun._BulletSpeed, gun._UseAutoRelease) = ("orb@pink", bullets, 0.4f, false);
        adjust(gun);
        gun.Shot();
    }
}
