namespace Vantorix.Tests;

public class ChestTests
{
    public ChestTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
    }

    [Theory]
    [InlineData(TypeChest.NormalChest, 1, 1, 1, "NUM_SPACE4 NUM_SPACE5 NUM_SPACE6 NUM_SPACE7 NUM_SPACE8")]
    [InlineData(TypeChest.NormalChest, 1, 2, 1, "EVOLVE_STONE_1 NUM_SPACE5 NUM_SPACE6 NUM_SPACE7 NUM_SPACE8")]
    [InlineData(TypeChest.NormalChest, 6, 1, 1, "EVOLVE_STONE_1 EVOLVE_STONE_2 EVOLVE_STONE_3 NUM_SPACE7 NUM_SPACE8")]
    [InlineData(
        TypeChest.EpicChest,
        1,
        10,
        1,
        "EVOLVE_STONE_1 EVOLVE_STONE_3 EVOLVE_STONE_5 EVOLVE_STONE_7 EVOLVE_STONE_9"
    )]
    [InlineData(TypeChest.EpicChest, 1, 3, 3, "EVOLVE_STONE_2 NUM_SPACE7 NUM_SPACE8 NUM_SPACE9 NUM_SPACE10")]
    public void Chest_slots_contain_stones_instead_of_ships_once_the_chests_reach_higher_levels(
        TypeChest kind,
        int normal,
        int epic,
        int slot,
        string held
    ) =>
        Assert.Equal(
            held,
            string.Join(' ', ChestOdds.SlotsOf(kind, normal, epic)[slot].Select(static item => item.Id))
        );

    [Fact]
    public void Chances_of_every_chest_slot_add_up_to_100_percent()
    {
        foreach (TypeChest kind in Chests.Kinds)
        {
            for (int level = 1; level <= ChestOdds.MaxLevel; level++)
                Assert.All(
                    Chests.SlotsOf(kind, level).Where(static slot => slot.Length > 1),
                    static slot => Assert.Equal(100, slot.Sum(static item => item.Percent), 0.01)
                );
        }
    }

    [Fact]
    public void Chest_can_be_opened_only_once_and_grants_exactly_what_it_shows()
    {
        Rewards.Grant(TypeRewardAll.EPIC_CHEST, 1, TransactionSource.Cheat, null);
        Dictionary<int, int> before = Enumerable
            .Range(1, 474)
            .ToDictionary(static id => id, static id => Rewards.Owned((TypeRewardAll)id));
        RewardList items = Chests.OpenOwned(TypeChest.EpicChest)!;
        // If two slots hold the same item, the list contains it only once.
        Assert.InRange(items.Ids.Count, 2, 5);
        foreach (
            IGrouping<int, int> good in items
                .Ids.Select(static (id, i) => (id, i))
                .GroupBy(static good => good.id, good => items.Amounts[good.i])
        )
            Assert.Equal(before[good.Key] + good.Sum(), Rewards.Owned((TypeRewardAll)good.Key));
        Assert.Equal((0, 1), (ItemManager.GetEpicChest(), ItemManager.GetEXPChest((int)TypeChest.EpicChest)));
        Assert.Null(Chests.OpenOwned(TypeChest.EpicChest));
    }

    [Fact]
    public void Rapid_taps_on_the_open_button_do_not_buy_another_chest_after_the_last_owned_one()
    {
        ItemManager.InitInstance();
        ItemManager.StartSession();
        Rewards.Grant(TypeRewardAll.EPIC_CHEST, 2, TransactionSource.Cheat, null);
        Rewards.Grant(TypeRewardAll.CRYSTAL, 100, TransactionSource.Cheat, null);
        ScriptedInput hand = new();
        Input.Backend = hand;
        try
        {
            SpinController.Show(SpinController.Type.Chest);
            TestShip.Run(1);
            Button open = SpinController.Instance.chests.rows[(int)TypeChest.EpicChest].btnOpen;
            Vector2 place = open.TapPoint();
            void Tap(int times)
            {
                for (int i = 0; i < times; i++)
                {
                    hand.Tap(place);
                    hand.Play();
                    TestShip.Run(0.3f);
                }
            }
            Tap(30);
            Assert.Equal((0, 2), (ItemManager.GetEpicChest(), ItemManager.GetEXPChest((int)TypeChest.EpicChest)));
            TestShip.Run(1);
            Tap(1);
            Assert.Equal(1, ItemManager.GetEpicChest());
        }
        finally
        {
            Input.Backend = null;
        }
    }

    [Fact]
    public void Wallet_does_not_reveal_the_contents_of_a_chest_before_they_are_shown()
    {
        DecodeData.Set(SaveKeys.LEVEL, 15);
        Scenes.Load("Home");
        TestShip.Run(0.5f);
        SpinController.Show(SpinController.Type.Chest);
        TestShip.Run(2);
        string before = Wallet.Instance.txtGold!.Value;
        SpinController.Instance.chests.reveal.Show(
            TypeChest.NormalChest,
            Vector2.Zero,
            new RewardList().Grant(TypeRewardAll.GOLD, 4000, TransactionSource.Chest)
        );
        TestShip.Run(0.9f);
        Assert.Equal(before, Wallet.Instance.txtGold.Value);
        TestShip.Run(2.5f);
        Assert.Equal(Localizer.Number(DecodeData.Get(SaveKeys.GOLD)), Wallet.Instance.txtGold.Value);
    }
}
