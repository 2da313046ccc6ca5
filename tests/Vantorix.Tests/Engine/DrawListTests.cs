namespace Vantorix.Tests;

public class DrawListTests
{
    [Fact]
    public void Back_to_front_and_equal_keys_keep_their_order()
    {
        DrawList list = new();
        (string Layer, int Order)[] added = [("EnemyBullets", 0), ("Default", 5), ("Default", -3), ("Background", 900), ("Default", 5), ("Screen", -100)];
        foreach ((string layer, int order) in added)
            list.Add(SortingLayers.Key(SortingLayers.Index(layer), order), 1);
        Assert.Equal([3, 2, 1, 4, 0, 5], list.Sort().ToArray());
    }

    [Fact]
    public void A_warm_frame_allocates_nothing()
    {
        DrawList list = new();
        void Frame()
        {
            list.Clear();
            for (int i = 0; i < 5000; i++)
                list.Add(SortingLayers.Key(i % 7, i * 31 % 100), 1);
            list.Sort();
        }
        Frame();
        Frame();
        long before = GC.GetAllocatedBytesForCurrentThread();
        Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
