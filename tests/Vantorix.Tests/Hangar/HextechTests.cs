namespace Vantorix.Tests;

public class HextechTests
{
    const TypeHextechShip Golden = TypeHextechShip.GOLDEN;

    public HextechTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.InitInstance();
        ItemManager.StartSession();
    }

    static int AllParts =>
        Enumerable
            .Range(0, 13)
            .Sum(static ship =>
                Enumerable
                    .Range(0, HextechManager.totalPart[ship])
                    .Sum(part => HextechManager.GetHextechPart(ship, part, Golden))
            );

    static void Give(int ship, params int[] counts)
    {
        for (int part = 0; part < counts.Length; part++)
        {
            if (counts[part] > 0)
                HextechManager.AddHextechPart(ship, part, counts[part], TransactionSource.Cheat, null, Golden);
        }
    }

    [Fact]
    public void Each_golden_chest_uses_up_a_key_and_contains_one_part()
    {
        HextechManager.AddHextechChest(7, TransactionSource.Cheat, null, Golden);
        HextechManager.AddHextechKeyPiece(34, TransactionSource.Cheat, null);
        Assert.Null(HextechWorkshop.OpenChests());
        Assert.NotNull(HextechWorkshop.MakeKeys());
        Assert.Equal(3, HextechWorkshop.OpenChests()!.Amounts.Sum());
        Assert.Equal(
            (4, 0, 4, 3),
            (
                HextechManager.GetHextechChest(Golden),
                HextechManager.GetHextechKey(),
                HextechManager.GetHextechKeyPiece(),
                AllParts
            )
        );
        Assert.Equal(3, Assert.Single(HextechHistory.Entries).Parts.Length);
    }

    /// <summary>
    /// Once all ships are at their highest level, chests still contain parts, because there is nothing else in them.
    /// </summary>
    [Fact]
    public void Golden_chests_contain_only_parts_of_ships_that_can_still_be_upgraded()
    {
        const int Growing = 4;
        for (int ship = 0; ship < HextechWorkshop.ShipsWithParts; ship++)
            HextechManager.SetRawShipLv(ship, ship == Growing ? 1 : GameNumbers.MAX_GOLDEN_SHIP_LV, Golden);
        HextechManager.AddHextechChest(2 * HextechWorkshop.MaxChestsAtOnce, TransactionSource.Cheat, null, Golden);
        HextechManager.AddHextechKey(2 * HextechWorkshop.MaxChestsAtOnce, TransactionSource.Cheat, null);
        HextechWorkshop.OpenChests();
        Assert.Equal(
            HextechWorkshop.MaxChestsAtOnce,
            Enumerable
                .Range(0, HextechManager.totalPart[Growing])
                .Sum(static part => HextechManager.GetHextechPart(Growing, part, Golden))
        );
        HextechManager.SetRawShipLv(Growing, GameNumbers.MAX_GOLDEN_SHIP_LV, Golden);
        Assert.NotNull(HextechWorkshop.OpenChests());
    }

    [Fact]
    public void First_complete_set_of_parts_builds_the_golden_ship_and_the_next_one_upgrades_it()
    {
        Give(0, 2, 2, 2, 2, 2, 2, 2, 1);
        Assert.True(HextechWorkshop.TryBuild(0));
        Assert.False(HextechWorkshop.TryBuild(0));
        Assert.Equal((1, 7), (HextechWorkshop.Level(0), AllParts));
        Give(0, 0, 0, 0, 0, 0, 0, 0, 1);
        Assert.True(HextechWorkshop.TryBuild(0));
        Assert.Equal((2, 0), (HextechWorkshop.Level(0), AllParts));
    }

    [Fact]
    public void Upgrading_a_golden_ship_shows_its_new_level()
    {
        GameStart.Register();
        Give(0, 3, 3, 3, 3, 3, 3, 3, 3);
        UIHextech.Instance.Show(0);
        World.Tick();
        foreach (int level in new[] { 1, 2, 3 })
        {
            ToastManager.instance.textToast.Value = "";
            UIHextech.Instance.btnBuild.Click();
            Assert.Equal(
                (level, level > 1),
                (
                    HextechWorkshop.Level(0),
                    ToastManager.instance.textToast.Value.EndsWith(Localizer.Localize("grade_with_value", level))
                )
            );
            TestShip.Run(3);
        }
    }

    [Fact]
    public void Merging_two_spare_parts_gives_a_part_that_is_missing()
    {
        Give(2, 1, 3, 1, 1, 1, 1, 1, 0);
        Assert.Null(HextechWorkshop.Merge(2, 0, 0));
        Assert.NotNull(HextechWorkshop.Merge(2, 1, 1));
        Assert.True(HextechWorkshop.CanBuild(2));
        Assert.Equal(8, AllParts);
    }

    [Fact]
    public void Merging_two_parts_that_are_owned_only_once_gives_the_missing_part_and_neither_of_them()
    {
        for (int ship = 0; ship < HextechWorkshop.ShipsWithParts; ship++)
        {
            int last = HextechManager.totalPart[ship] - 1;
            Give(ship, [.. Enumerable.Repeat(1, last)]);
            Assert.NotNull(HextechWorkshop.Merge(ship, 0, 1));
            Assert.Equal(1, HextechManager.GetHextechPart(ship, last, Golden));
        }
    }

    [Fact]
    public void Spare_parts_cannot_be_merged_while_the_set_is_complete()
    {
        Give(0, 3, 1, 1, 1, 1, 1, 1, 1);
        Assert.Null(HextechWorkshop.Merge(0, 0, 0));
        Assert.Equal(10, AllParts);
        Assert.True(HextechWorkshop.TryBuild(0));
        Assert.NotNull(HextechWorkshop.Merge(0, 0, 0));
    }
}
