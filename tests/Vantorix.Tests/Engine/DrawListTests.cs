/*
 * Checks the two halves of drawing order: SortingLayers packs layer, order, group and order in the
 * group into one number, and DrawList sorts quads by that number. DrawList.Sort returns indexes
 * into the order of adding, so the expected values are positions and not keys. The tests need no
 * world or graphics, since a list takes plain keys.
 */
namespace Vantorix.Tests;

public class DrawListTests
{
    [Fact]
    public void Quads_are_sorted_from_back_to_front_and_equal_keys_keep_their_order()
    {
        DrawList list = new();
        (string Layer, int Order)[] added =
        [
            ("EnemyBullets", 0),
            ("Default", 5),
            ("Default", -3),
            ("Background", 900),
            ("Default", 5),
            ("Screen", -100),
        ];
        foreach ((string layer, int order) in added)
            list.Add(SortingLayers.CreateSortKey(SortingLayers.IndexOf(layer), order), 1);
        // Background (3) comes first despite its order of 900, then Default with -3 (2), the two
        // equal keys in the order of adding (1, 4), EnemyBullets (0) and Screen (5) despite its
        // -100.
        Assert.Equal([3, 2, 1, 4, 0, 5], list.Sort().ToArray());
    }

    /// <summary>Each key differs from the next one in a single part, by a little or by a lot.</summary>
    [Fact]
    public void Quads_are_sorted_by_layer_then_order_then_group_then_order_in_the_group()
    {
        ulong[] fromBackToFront =
        [
            SortingLayers.CreateSortKey(1, -300, 2, 5),
            SortingLayers.CreateSortKey(1, 4, 2, -300),
            SortingLayers.CreateSortKey(1, 4, 2, -1),
            SortingLayers.CreateSortKey(1, 4, 2, 0),
            SortingLayers.CreateSortKey(1, 4, 2, 300),
            SortingLayers.CreateSortKey(1, 4, 3, -5),
            SortingLayers.CreateSortKey(1, 4, 600, -6),
            SortingLayers.CreateSortKey(1, 5, 1, -7),
            SortingLayers.CreateSortKey(2, -8, 0, -8),
        ];
        DrawList list = new();
        // Adding from front to back gives the backmost key index 8, so the sorted list must read 8
        // down to 0.
        foreach (ulong key in fromBackToFront.Reverse())
            list.Add(key, 1);
        Assert.Equal(Enumerable.Range(0, fromBackToFront.Length).Reverse(), list.Sort().ToArray());
    }

    [Theory]
    [InlineData("PlayerBullets")]
    [InlineData("Enemies")]
    [InlineData("Player")]
    [InlineData("Effects")]
    [InlineData("Pickups")]
    public void Nothing_in_a_battle_hides_the_bullets_of_enemies(string layer) =>
        Assert.True(SortingLayers.IndexOf(layer) < SortingLayers.IndexOf("EnemyBullets"));

    [Fact]
    public void Draw_list_allocates_no_memory_after_the_first_frames()
    {
        DrawList list = new();
        void Frame()
        {
            list.Clear();
            for (int i = 0; i < 5000; i++)
                list.Add(SortingLayers.CreateSortKey(i % 7, i * 31 % 100), 1);
            list.Sort();
        }
        // Two frames let the list grow to 5000 quads before anything is measured.
        Frame();
        Frame();
        long before = GC.GetAllocatedBytesForCurrentThread();
        Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
