/*
 * Tests the odds, the opening and the shop page of chests. ChestOdds and Chests supply slots, each
 * a list of items with their chances, and the first tests check these tables for the levels of a
 * chest. Others open chests and compare the result with the stock, or drive the page in GachaPopup
 * with clicks and taps. Opening a chest also raises the experience of its kind, which the tests
 * use to count how many were really opened.
 */
namespace Vantorix.Tests;

public class ChestTests : GameTest
{
    /// <summary>Players who have opened many chests own most ships, and need stones more than ships for one battle.</summary>
    [Theory]
    [InlineData(ChestType.NormalChest)]
    [InlineData(ChestType.EpicChest)]
    public void Chests_of_higher_levels_contain_more_stones_and_fewer_ships(ChestType kind)
    {
        int[] shipsByLevel =
        [
            .. Enumerable
                .Range(1, ChestOdds.MaxLevel)
                .Select(level =>
                    ChestOdds
                        .GetSlots(kind, level, level)
                        .Sum(static slot => slot.Count(static item => $"{item.Id}".StartsWith("ExtraShip")))
                ),
        ];
        // Equal to its own descending order means that the number of ships never rises from one
        // level to the next. Equal neighbours are allowed, so the next check demands a real
        // decrease overall.
        Assert.Equal(shipsByLevel.OrderDescending(), shipsByLevel);
        Assert.True(shipsByLevel[^1] < shipsByLevel[0]);
    }

    [Fact]
    public void Chances_of_every_chest_slot_add_up_to_100_percent()
    {
        foreach (ChestType kind in Chests.Kinds)
        {
            // Slots with a single item are left out, because such an item can have a chance below
            // 100 percent and the slot then stays empty at times. The tolerance of 0.01 allows for
            // rounding.
            for (int level = 1; level <= ChestOdds.MaxLevel; level++)
                Assert.All(
                    Chests.GetSlots(kind, level).Where(static slot => slot.Length > 1),
                    static slot => Assert.Equal(100, slot.Sum(static item => item.Percent), 0.01)
                );
        }
    }

    [Fact]
    public void Listed_odds_of_every_chest_stay_inside_their_panel_at_every_level()
    {
        GachaPopup.Show(GachaPopup.Page.Chest);
        Run(1);
        ChestOddsView odds = GachaPopup.Instance.ChestPage.OddsView;
        Bounds panel = odds.GameObject.Get<UIRect>()!.WorldBounds;
        foreach (ChestType kind in Chests.Kinds)
        {
            odds.Show(kind);
            World.RunFrame();
            // As many clicks as there are levels lead back to the first one from any level at
            // which the list opened.
            for (int level = 1; level <= ChestOdds.MaxLevel; level++)
                odds.BackButton.Click();
            for (int level = 1; level <= ChestOdds.MaxLevel; level++)
            {
                WheelOddsRow[] cells = [.. odds.Cells.Where(static cell => cell.GameObject.IsActive)];
                // Assert.All passes for an empty list, so without this check a level without
                // visible rows would go unnoticed.
                Assert.NotEmpty(cells);
                Assert.All(
                    cells,
                    cell => Assert.True(panel.Contains(cell.GameObject.Get<UIRect>()!.WorldBounds), $"{kind} {level}")
                );
                odds.NextButton.Click();
            }
        }
    }

    [Fact]
    public void Rarest_prize_of_a_chest_appears_as_seldom_as_its_chance_says()
    {
        const ChestType Kind = ChestType.MythicalChest;
        GameRandom.Seed(1);
        double expected = 0;
        int found = 0;
        for (int opened = 0; opened < 1000; opened++)
        {
            // The chance is read anew before each opening, because the opened chests can raise the
            // level and with it the chance. The expected number is the sum of these single
            // chances.
            ChestItem rarest = Chests.GetSlots(Kind, Chests.GetLevel(Kind)).Single(static slot => slot.Length == 1)[0];
            expected += rarest.Percent / 100;
            found += Chests.OpenFree(Kind).Ids.Contains((int)rarest.Id) ? 1 : 0;
        }
        // The result is random, so it may differ from the expected number by 30 percent. The fixed
        // seed makes it the same in each run.
        Assert.InRange(found, 0.7 * expected, 1.3 * expected);
    }

    [Fact]
    public void Chest_can_be_opened_only_once_and_grants_exactly_what_it_shows()
    {
        Rewards.Grant(RewardType.EpicChest, 1, TransactionSource.Cheat, null);
        // Taken after the chest was granted but before it is opened, so the differences come from
        // its contents alone.
        Dictionary<int, int> before = Enum.GetValues<RewardType>()
            .ToDictionary(static id => (int)id, Rewards.GetOwnedAmount);
        RewardList items = Chests.OpenOwned(ChestType.EpicChest)!;
        // If two slots hold the same item, the list contains it only once.
        Assert.InRange(items.Ids.Count, 2, 5);
        // Adds up the amounts by item. If an item were listed twice, with 2 and 3, the stock would
        // have to grow by 5.
        foreach (
            IGrouping<int, int> good in items
                .Ids.Select(static (id, i) => (id, i))
                .GroupBy(static good => good.id, good => items.Amounts[good.i])
        )
            Assert.Equal(before[good.Key] + good.Sum(), Rewards.GetOwnedAmount((RewardType)good.Key));
        Assert.Equal(
            (0, 1),
            (ItemStock.GetChests(ChestType.EpicChest), ItemStock.GetChestExperience(ChestType.EpicChest))
        );
        Assert.Null(Chests.OpenOwned(ChestType.EpicChest));
    }

    [Fact]
    public void Rapid_taps_on_the_open_button_do_not_buy_another_chest_after_the_last_owned_one()
    {
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
        Rewards.Grant(RewardType.EpicChest, 2, TransactionSource.Cheat, null);
        // Enough to buy another chest, so a tap too many would really spend something.
        Rewards.Grant(RewardType.Crystal, 100, TransactionSource.Cheat, null);
        ScriptedInput hand = new();
        Input.Source = hand;
        GachaPopup.Show(GachaPopup.Page.Chest);
        Run(1);
        Button open = GachaPopup.Instance.ChestPage.Rows[(int)ChestType.EpicChest].OpenButton;
        Vector2 place = open.GetTapPoint();
        // Of 30 quick taps, only two may count, one for each owned chest. The experience of 2
        // proves that no third one was opened.
        hand.Tap(place, 30);
        Assert.Equal(
            (0, 2),
            (ItemStock.GetChests(ChestType.EpicChest), ItemStock.GetChestExperience(ChestType.EpicChest))
        );
        // After a pause, a tap is meant as a purchase again. The bought chest goes into the stock
        // and is not opened at once.
        Run(1);
        hand.Tap(place, 1);
        Assert.Equal(1, ItemStock.GetChests(ChestType.EpicChest));
    }
}
