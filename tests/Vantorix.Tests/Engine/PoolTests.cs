/*
 * Checks that pooled objects come back clean and that the pool's counts stay right when parents
 * are destroyed or deactivated. Templates registered by name build the objects, Spawn hands them
 * out and Despawn takes them back.
 */
namespace Vantorix.Tests;

public class PoolTests : GameTest
{
    static readonly List<string> Events = [];

    public PoolTests()
    {
        Events.Clear();
        Templates.Register("Spark", root => root.Add<Spark>());
    }

    sealed class Spark : Component
    {
        public int Heat;
        /// <summary>
        /// Recorded in OnEnable to show that the new position is set before the object is enabled.
        /// </summary>
        public Vector2 EnabledAt;

        /// <summary>
        /// Runs before OnEnable, so the 9 left by the first use is already 0 when "enable 0" is
        /// recorded.
        /// </summary>
        protected override void OnSpawned() => Heat = 0;

        protected override void OnEnable()
        {
            EnabledAt = Transform.Position;
            Events.Add($"enable {Heat}");
        }

        protected override void OnDespawned() => Events.Add("gone");

        public void Late() => Events.Add("late");
    }

    /// <summary>Returns the other members of a swarm to their pool when it is disabled.</summary>
    sealed class Heart : Component
    {
        public List<GameObject> Others = [];

        protected override void OnDisable() => Others.ForEach(o => Pools.Despawn(o));
    }

    sealed class UpdateCounter : Component
    {
        public int Updates;

        protected override void Update() => Updates++;
    }

    [Fact]
    public void Reused_object_is_not_affected_by_delayed_calls_or_tweens_of_its_previous_use()
    {
        Spark spark = Pools.Spawn<Spark>("Spark", new Vector2(1, 0));
        spark.Heat = 9;
        spark.CallLater("Late", 0.05f);
        spark.Transform.TweenPosition(new Vector2(9, 9), 0.1f);
        int life = spark.GameObject.SpawnCount;
        // Scheduling a despawn and despawning at once both succeed; a third call finds the object
        // already in the pool and returns false.
        Assert.True(Pools.Despawn(spark.GameObject, 0.05f));
        Assert.True(Pools.Despawn(spark.GameObject));
        Assert.False(Pools.Despawn(spark.GameObject));

        Spark again = Pools.Spawn<Spark>("Spark", new Vector2(2, 3));
        Assert.Same(spark, again);
        Assert.NotEqual(life, again.GameObject.SpawnCount);
        Assert.Equal(new Vector2(2, 3), again.EnabledAt);
        Assert.Equal(["enable 0", "gone", "enable 0"], Events);

        // Runs past the delayed call, the scheduled despawn and the tween of the first use, none
        // of which may touch the second.
        RunFrames(10);
        Assert.True(
            again.GameObject.IsActive,
            "a despawn that was scheduled for the first use must not affect the second"
        );
        Assert.Equal(new Vector2(2, 3), again.Transform.Position);
        Assert.DoesNotContain("late", Events);
    }

    [Fact]
    public void Pooled_object_that_was_destroyed_with_its_parent_is_replaced()
    {
        GameObject wave = new("wave");
        GameObject first = Pools.Spawn("Spark", parent: wave.Transform);
        GameObject second = Pools.Spawn("Spark", parent: wave.Transform);
        // A despawned object leaves its parent, so it survives the destruction of the wave, while
        // the first one is lost with it. The next spawn returns the survivor and the one after
        // that needs a new object.
        Pools.Despawn(second);
        Assert.Equal(1, wave.Transform.ChildCount);
        wave.DestroyNow();
        Assert.Equal(0, Pools.CountInUse("Spark"));
        Assert.False(first.Exists());
        Assert.Same(second, Pools.Spawn("Spark"));
        Assert.True(Pools.Spawn("Spark").Exists());
    }

    [Fact]
    public void Pooled_object_can_despawn_others_while_their_parent_is_being_deactivated()
    {
        Templates.Register("Heart", root => root.Add<Heart>());
        Templates.Register("Beating", root => root.Add<UpdateCounter>());
        GameObject wave = new("wave");
        Heart heart = Pools.Spawn<Heart>("Heart", parent: wave.Transform);
        UpdateCounter[] beating =
        [
            .. Enumerable.Range(0, 3).Select(_ => Pools.Spawn<UpdateCounter>("Beating", parent: wave.Transform)),
        ];
        // Only two of the three are despawned by the heart, while the wave is still being
        // deactivated. The third stays in the wave, inactive but in use, so one is counted as in
        // use and the wave keeps two children.
        heart.Others.AddRange(beating[..2].Select(b => b.GameObject));
        World.RunFrame();
        wave.SetActive(false);
        World.RunFrame();
        Assert.All(beating, b => Assert.Equal((1, false), (b.Updates, b.IsActiveAndEnabled)));
        Assert.Equal(1, Pools.CountInUse("Beating"));
        Pools.Preload("Beating", 3);
        Assert.Equal(2, wave.Transform.ChildCount);
    }
}
