namespace Vantorix.Tests;

public class ChestTests : GameTest
{
    [Theory]
    [InlineData(ChestType.NormalChest, 1, 1, 1, "ExtraShip4 ExtraShip5 ExtraShip6 ExtraShip7 ExtraShip8")]
    [InlineData(ChestType.NormalChest, 1, 2, 1, "EvolveStone1 ExtraShip5 ExtraShip6 ExtraShip7 ExtraShip8")]
    [InlineData(ChestType.NormalChest, 6, 1, 1, "EvolveStone1 EvolveStone2 EvolveStone3 ExtraShip7 ExtraShip8")]
    [InlineData(ChestType.EpicChest, 1, 10, 1, "EvolveStone1 EvolveStone3 EvolveStone5 EvolveStone7 EvolveStone9")]
    [InlineData(ChestType.EpicChest, 1, 3, 3, "EvolveStone2 ExtraShip7 ExtraShip8 ExtraShip9 ExtraShip10")]
    public void Chest_slots_contain_stones_instead_of_ships_once_the_chests_reach_higher_levels(
        ChestType kind,
        int normal,
        int epic,
        int slot,
        string held
    ) =>
        Assert.Equal(
            held,
            string.Join(' ', ChestOdds.GetSlots(kind, normal, epic)[slot].Select(static item => item.Id))
        );

    [Fact]
    public void Chances_of_every_chest_slot_add_up_to_100_percent()
    {
        foreach (ChestType kind in Chests.Kinds)
        {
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
            for (int level = 1; level <= ChestOdds.MaxLevel; level++)
                odds.BackButton.Click();
            for (int level = 1; level <= ChestOdds.MaxLevel; level++)
            {
                WheelOddsRow[] cells = [.. odds.Cells.Where(static cell => cell.GameObject.IsActive)];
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
            ChestItem rarest = Chests.GetSlots(Kind, Chests.GetLevel(Kind)).Single(static slot => slot.Length == 1)[0];
            expected += rarest.Percent / 100;
            found += Chests.OpenFree(Kind).Ids.Contains((int)rarest.Id) ? 1 : 0;
        }
        Assert.InRange(found, 0.7 * expected, 1.3 * expected);
    }

    [Fact]
    public void Chest_can_be_opened_only_once_and_grants_exactly_what_it_shows()
    {
        Rewards.Grant(RewardType.EpicChest, 1, TransactionSource.Cheat, null);
        Dictionary<int, int> before = Enumerable
            .Range(1, 474)
            .ToDictionary(static id => id, static id => Rewards.GetOwnedAmount((RewardType)id));
        RewardList items = Chests.OpenOwned(ChestType.EpicChest)!;
        // If two slots hold the same item, the list contains it only once.
        Assert.InRange(items.Ids.Count, 2, 5);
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
        Rewards.Grant(RewardType.Crystal, 100, TransactionSource.Cheat, null);
        ScriptedInput hand = new();
        Input.Source = hand;
        GachaPopup.Show(GachaPopup.Page.Chest);
        Run(1);
        Button open = GachaPopup.Instance.ChestPage.Rows[(int)ChestType.EpicChest].OpenButton;
        Vector2 place = open.GetTapPoint();
        hand.Tap(place, 30);
        Assert.Equal(
            (0, 2),
            (ItemStock.GetChests(ChestType.EpicChest), ItemStock.GetChestExperience(ChestType.EpicChest))
        );
        Run(1);
        hand.Tap(place, 1);
        Assert.Equal(1, ItemStock.GetChests(ChestType.EpicChest));
    }

    [Fact]
    public void Wallet_does_not_reveal_the_contents_of_a_chest_before_they_are_shown()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 15);
        Scenes.Load("Home");
        Run(0.5f);
        GachaPopup.Show(GachaPopup.Page.Chest);
        Run(2);
        string before = TopBar.Instance.GoldText!.Value;
        GachaPopup.Instance.ChestPage.OpeningAnimation.Show(
            ChestType.NormalChest,
            Vector2.Zero,
            new RewardList().Grant(RewardType.Gold, 4000, TransactionSource.Chest)
        );
        Run(0.9f);
        Assert.Equal(before, TopBar.Instance.GoldText.Value);
        Run(2.5f);
        Assert.Equal(Localizer.FormatNumber(ProtectedData.Get(SaveKeys.Gold)), TopBar.Instance.GoldText.Value);
    }
}
