/*
 * Checks the rules for golden chests, keys and parts: what a chest costs and contains, when a set
 * builds or upgrades a ship, and when parts can be merged. The tests fill GoldenShipStock, call
 * GoldenShipWorkshop and compare levels with the parts that remain. Their steps and numbers are
 * the same as in tests of GoldenWorkshopTests, so a change of these rules affects both classes.
 */
namespace Vantorix.Tests;

public class HextechTests : GameTest
{
    public HextechTests()
    {
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
    }

    /// <summary>
    /// Adds up the parts of ships 1 to 13. PartsPerShip is indexed by the number of the ship, and
    /// parts count from 1.
    /// </summary>
    static int AllParts =>
        Enumerable
            .Range(1, 13)
            .Sum(static ship =>
                Enumerable
                    .Range(1, GoldenShipStock.PartsPerShip[ship])
                    .Sum(part => GoldenShipStock.GetOwnedPartCount(ship, part))
            );

    /// <summary>
    /// The position of a count, starting at 1, is the number of the part. A count of 0 adds
    /// nothing, so a part can be left out.
    /// </summary>
    static void Give(int ship, params int[] counts)
    {
        for (int i = 0; i < counts.Length; i++)
        {
            if (counts[i] > 0)
                GoldenShipStock.AddParts(ship, part: i + 1, counts[i], TransactionSource.Cheat, null);
        }
    }

    [Fact]
    public void Each_golden_chest_uses_up_a_key_and_contains_one_part()
    {
        GoldenShipStock.AddChests(7, TransactionSource.Cheat, null);
        GoldenShipStock.AddKeyPieces(34, TransactionSource.Cheat, null);
        // There are 7 chests but no key yet, so the call has to return null and keep the chests.
        Assert.Null(GoldenShipWorkshop.OpenChests());
        Assert.NotNull(GoldenShipWorkshop.CraftKeys());
        Assert.Equal(3, GoldenShipWorkshop.OpenChests()!.Amounts.Sum());
        // Three keys were made from 30 of the 34 pieces and used on 3 chests. What remains is 7 -
        // 3 = 4 chests, no key, 4 pieces and the 3 parts gained.
        Assert.Equal(
            (4, 0, 4, 3),
            (
                GoldenShipStock.GetChestCount(),
                GoldenShipStock.GetKeyCount(),
                GoldenShipStock.GetKeyPieceCount(),
                AllParts
            )
        );
        Assert.Equal(3, Assert.Single(GoldenShipHistory.Entries).Parts.Length);
    }

    /// <summary>
    /// Once all ships are at their highest level, chests still contain parts, because there is nothing else in them.
    /// </summary>
    [Fact]
    public void Golden_chests_contain_only_parts_of_ships_that_can_still_be_upgraded()
    {
        const int Growing = 5;
        for (int ship = 1; ship <= GoldenShipWorkshop.ShipsWithParts; ship++)
            GoldenShipStock.SetShipLevel(ship, ship == Growing ? 1 : GameNumbers.MaxGoldenShipLevel);
        // Provides for two full openings, since the chests are opened once more at the end of the
        // test.
        GoldenShipStock.AddChests(2 * GoldenShipWorkshop.MaxChestsAtOnce, TransactionSource.Cheat, null);
        GoldenShipStock.AddKeys(2 * GoldenShipWorkshop.MaxChestsAtOnce, TransactionSource.Cheat, null);
        GoldenShipWorkshop.OpenChests();
        // With only ship 5 below the highest level, each chest has to hold a part of it.
        Assert.Equal(
            GoldenShipWorkshop.MaxChestsAtOnce,
            Enumerable
                .Range(1, GoldenShipStock.PartsPerShip[Growing])
                .Sum(static part => GoldenShipStock.GetOwnedPartCount(Growing, part))
        );
        GoldenShipStock.SetShipLevel(Growing, GameNumbers.MaxGoldenShipLevel);
        Assert.NotNull(GoldenShipWorkshop.OpenChests());
    }

    [Fact]
    public void First_complete_set_of_parts_builds_the_golden_ship_and_the_next_one_upgrades_it()
    {
        // Part 8 is there once and the others twice, so the set is complete only once. Building
        // leaves 15 - 8 = 7 parts.
        Give(1, 2, 2, 2, 2, 2, 2, 2, 1);
        Assert.True(GoldenShipWorkshop.TryBuild(1));
        Assert.False(GoldenShipWorkshop.TryBuild(1));
        Assert.Equal((1, 7), (GoldenShipWorkshop.GetLevel(1), AllParts));
        Give(1, 0, 0, 0, 0, 0, 0, 0, 1);
        Assert.True(GoldenShipWorkshop.TryBuild(1));
        Assert.Equal((2, 0), (GoldenShipWorkshop.GetLevel(1), AllParts));
    }

    [Fact]
    public void Upgrading_a_golden_ship_shows_its_new_level()
    {
        // Three complete sets, one for each click below: the first builds the ship, the others
        // raise it to levels 2 and 3.
        Give(1, 3, 3, 3, 3, 3, 3, 3, 3);
        GoldenShipPopup.Instance.Show(1);
        World.RunFrame();
        foreach (int level in new[] { 1, 2, 3 })
        {
            ToastManager.Instance.MessageText.Value = "";
            GoldenShipPopup.Instance.WorkshopPage.BuildButton.Click();
            Assert.Equal(
                (level, level > 1),
                (
                    GoldenShipWorkshop.GetLevel(1),
                    ToastManager.Instance.MessageText.Value.EndsWith(Localizer.Localize("level_number", level))
                )
            );
            Run(3);
        }
    }

    [Fact]
    public void Merging_two_spare_parts_gives_a_part_that_is_missing()
    {
        // Part 8 is missing, and only part 2 has copies to spare. Merging two of its three leaves
        // one of each part, 9 - 2 + 1 = 8 in all, and the ship can be built.
        Give(3, 1, 3, 1, 1, 1, 1, 1, 0);
        Assert.Null(GoldenShipWorkshop.MergeParts(3, 1, 1));
        Assert.NotNull(GoldenShipWorkshop.MergeParts(3, 2, 2));
        Assert.True(GoldenShipWorkshop.CanBuild(3));
        Assert.Equal(8, AllParts);
    }

    [Fact]
    public void Merging_two_parts_that_are_owned_only_once_gives_the_missing_part_and_neither_of_them()
    {
        for (int ship = 1; ship <= GoldenShipWorkshop.ShipsWithParts; ship++)
        {
            int last = GoldenShipStock.PartsPerShip[ship];
            // For a ship with 8 parts this gives parts 1 to 7 once each. Parts 1 and 2 are used
            // up, and part 8 has to come out.
            Give(ship, [.. Enumerable.Repeat(1, last - 1)]);
            Assert.NotNull(GoldenShipWorkshop.MergeParts(ship, 1, 2));
            Assert.Equal(1, GoldenShipStock.GetOwnedPartCount(ship, last));
        }
    }

    [Fact]
    public void Spare_parts_cannot_be_merged_while_the_set_is_complete()
    {
        Give(1, 3, 1, 1, 1, 1, 1, 1, 1);
        // With a complete set there is no missing part to gain, so the merge is refused and all 10
        // parts stay. Building leaves just two of part 1, which can then be merged.
        Assert.Null(GoldenShipWorkshop.MergeParts(1, 1, 1));
        Assert.Equal(10, AllParts);
        Assert.True(GoldenShipWorkshop.TryBuild(1));
        Assert.NotNull(GoldenShipWorkshop.MergeParts(1, 1, 1));
    }
}
