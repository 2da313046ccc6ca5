namespace Vantorix.Tests;

public class PoolTests
{
    static readonly List<string> Said = [];

    public PoolTests()
    {
        World.Reset();
        Said.Clear();
        Templates.Register("Spark", thing => thing.Add<Spark>());
    }

    sealed class Spark : Component
    {
        public int Heat;
        public Vector2 EnabledAt;

        protected override void OnSpawned() => Heat = 0;

        protected override void OnEnable()
        {
            EnabledAt = Transform.Position;
            Said.Add($"enable {Heat}");
        }

        protected override void OnDespawned() => Said.Add("gone");
    }

    [Fact]
    public void Nothing_of_an_earlier_life_reaches_the_next()
    {
        Spark spark = Pools.Spawn<Spark>("Spark", new Vector2(1, 0));
        spark.Heat = 9;
        int life = spark.GameObject.Life;
        Assert.True(Pools.Despawn(spark.GameObject, 0.05f));
        Assert.True(Pools.Despawn(spark.GameObject));
        Assert.False(Pools.Despawn(spark.GameObject));

        Spark again = Pools.Spawn<Spark>("Spark", new Vector2(2, 3));
        Assert.Same(spark, again);
        Assert.NotEqual(life, again.GameObject.Life);
        Assert.Equal(new Vector2(2, 3), again.EnabledAt);
        Assert.Equal(["enable 0", "gone", "enable 0"], Said);

        for (int i = 0; i < 10; i++)
            World.Tick();
        Assert.True(again.GameObject.Active, "the end that was ordered for the first life must not reach the second");
    }

    [Fact]
    public void A_member_that_went_with_its_parent_is_replaced()
    {
        GameObject wave = new("wave");
        GameObject first = Pools.Spawn("Spark", parent: wave.Transform);
        GameObject second = Pools.Spawn("Spark", parent: wave.Transform);
        Pools.Despawn(second);
        Assert.Equal(1, wave.Transform.ChildCount);
        wave.DestroyNow();
        Assert.Equal(0, Pools.Live("Spark"));
        Assert.False(first.IsAlive());
        Assert.Same(second, Pools.Spawn("Spark"));
        Assert.True(Pools.Spawn("Spark").IsAlive());
    }
}
