namespace Vantorix.Tests;

public sealed class CrystalExchangeTests : GameTest
{
    public CrystalExchangeTests()
    {
        SessionRunner.EnsureInstance();
        ProtectedData.Set(SaveKeys.CampaignLevel, 40);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(40)]
    [InlineData(180)]
    public void Gold_packs_give_at_least_as_much_gold_as_crystals_for_the_same_money_would_buy(int level)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        Assert.True(CrystalExchange.CalculateGoldForDollars(100) >= 9 * 140_000);
        foreach (
            Product gold in ProductCatalog.All.Where(static product =>
                product.Kind != PurchaseCategory.PiggyBank && product.Contents.Items is [{ Name: "GOLD" }]
            )
        )
            Assert.True(
                gold.Contents.Items[0].Amount >= CrystalExchange.CalculateGoldForDollars(gold.Dollars),
                gold.Id
            );
    }

    [Theory]
    [InlineData(300, 1500, 18_000, 210_000)]
    [InlineData(100, 1000, 12_000, 140_000)]
    public void Gold_for_crystals_grows_with_the_reward_of_the_level_and_has_a_minimum(
        int reward,
        int one,
        int ten,
        int hundred
    ) =>
        Assert.Equal(
            [one, ten, hundred],
            CrystalExchange.CreateGoldTrades(5 * reward).Select(static trade => trade.Item.Amount)
        );

    /// <summary>
    /// Each offer is charged and granted once. A pack with pieces of this week's skin can be bought only once.
    /// </summary>
    [Fact]
    public void Every_crystal_offer_costs_its_price_and_grants_its_goods()
    {
        SkinOfTheWeek.StartNext();
        CrystalTrade[] trades =
        [
            .. CrystalExchange.GetTrades(ShopContents.Tab.Gold),
            .. CrystalExchange.GetTrades(ShopContents.Tab.Items),
        ];
        Assert.Equal(13, trades.Length);
        foreach (CrystalTrade trade in trades)
        {
            Wallet.EarnCrystals(
                trade.Price - Wallet.Crystals - 1,
                CrystalSource.DailyChalenge,
                "",
                false,
                null,
                TransactionSource.None
            );
            Assert.Null(trade.Buy());
            Wallet.EarnCrystals(1, CrystalSource.DailyChalenge, "", false, null, TransactionSource.None);
            int owned = trade.Item.OwnedAmount;
            Assert.NotNull(trade.Buy());
            Assert.Equal(0, Wallet.Crystals);
            if (trade.SkinPackNumber == 0)
                Assert.Equal(owned + trade.Item.Amount, trade.Item.OwnedAmount);
            Assert.Equal(trade.SkinPackNumber > 0, trade.IsSoldOut);
        }
        Assert.Equal(11, MatrixItem.Find(MatrixPieces.GetSkinReward(SkinOfTheWeek.Current))!.CollectedPieces);
        // The daily quest counts purchases in the shop.
        Assert.Equal(trades.Length, QuestManager.Instance.Daily.GetProgress((int)DailyQuest.Buy));
    }

    [Theory]
    [InlineData(3, 0)]
    [InlineData(7, 4)]
    public void Surplus_skin_pieces_are_announced_and_granted_as_stones(int pieces, int stones)
    {
        SkinOfTheWeek.StartNext();
        MatrixItem skin = MatrixItem.Find(MatrixPieces.GetSkinReward(SkinOfTheWeek.Current))!;
        skin.AddPieces(skin.TotalPieces - 3, ItemSource.Iap, null);
        PackItem good = CrystalExchange
            .GetTrades(ShopContents.Tab.Items)
            .First(trade => trade.SkinPackNumber > 0 && trade.Item.Amount == pieces)
            .Item;
        Assert.Equal(stones, good.SparePieces);
        RewardList rewards = new();
        good.Grant(rewards, TransactionSource.Exchange);
        Assert.True(skin.IsFullyUnlocked);
        Assert.Equal(stones, Enumerable.Range(1, 10).Sum(StoneStock.GetCount));
    }

    [Fact]
    public void Open_shop_removes_the_piece_packs_of_a_completed_skin()
    {
        SkinOfTheWeek.StartNext();
        ShopPopup.Show(ShopContents.Tab.Items);
        World.RunFrame();
        int trades = GameObject.FindAll<CrystalTradeCard>().Count();
        MatrixItem skin = MatrixItem.Find(MatrixPieces.GetSkinReward(SkinOfTheWeek.Current))!;
        skin.AddPieces(skin.TotalPieces, ItemSource.Iap, null);
        ShopPopup.Instance.Shelf.Refresh();
        Assert.Equal(trades - 3, GameObject.FindAll<CrystalTradeCard>().Count());
    }

    [Fact]
    public void Energy_beyond_the_limit_is_not_sold()
    {
        Rewards.Grant(RewardType.Crystal, 10, TransactionSource.None, null);
        Rewards.Grant(RewardType.Energy, 999, TransactionSource.None, null);
        EnergyOfferPopup.Show();
        World.RunFrame();
        EnergyOfferPopup.Instance.BuyButton.Clicked.Raise();
        Assert.Equal((10, 999), (Rewards.GetOwnedAmount(RewardType.Crystal), PlayerEnergy.GetAmount()));
        // The free energy costs nothing, and the daily quest counts it.
        EnergyOfferPopup.Instance.FreeEnergyButton.Clicked.Raise();
        Assert.Equal(1, QuestManager.Instance.Daily.GetProgress((int)DailyQuest.TakeFreeReward));
        PlayerEnergy.ChangeAmount(-75);
        EnergyOfferPopup.Instance.BuyButton.Clicked.Raise();
        Assert.Equal((5, 999), (Rewards.GetOwnedAmount(RewardType.Crystal), PlayerEnergy.GetAmount()));
    }

    /// <summary>
    /// If the popup is closed without a choice, it opens again at the next start. It grants the pieces once.
    /// </summary>
    [Fact]
    public void Purchased_pieces_of_choice_stay_owed_until_the_player_has_chosen()
    {
        PackContents.Parse("CHOICE_A 10").Grant("deal", TransactionSource.IAP);
        World.RunFrame();
        TestProfile.Restart();
        SessionRunner.EnsureInstance();
        Assert.Equal(1, OwedGoods.Count);
        OwedGoods.GrantAll();
        World.RunFrame();
        MatrixItem wanted = MatrixItem.GetItems(MatrixRank.A)[2];
        ChooseMatrixItemPopup picker = ChooseMatrixItemPopup.Instance;
        picker.OkButton.Clicked.Raise();
        Assert.Equal(0, wanted.CollectedPieces);
        MatrixItem nearlyDone = MatrixItem.GetItems(MatrixRank.A)[1];
        nearlyDone.AddPieces(nearlyDone.TotalPieces - 3, ItemSource.Iap, null);
        picker.ItemContainer.GetChild(1).GameObject.Get<Button>()!.Clicked.Raise();
        Assert.EndsWith(Localizer.Localize("shop_ask_spare", 7), picker.NameText.Value);
        picker.ItemContainer.GetChild(2).GameObject.Get<Button>()!.Clicked.Raise();
        picker.OkButton.Clicked.Raise();
        picker.OkButton.Clicked.Raise();
        Assert.Equal((10, 0), (wanted.CollectedPieces, OwedGoods.Count));

        // The explanation before the purchase lists all items to choose from.
        new PackItem("CHOICE_A", 10).Explain!();
        World.RunFrame();
        Assert.Equal(picker.ItemContainer.ChildCount, MatrixItemsPopup.Instance.ItemContainer.ChildCount);
    }

    /// <summary>Two packs wait for a choice. Each is chosen separately and has its own number of pieces.</summary>
    [Fact]
    public void Double_tap_on_OK_grants_only_one_of_two_owed_choices()
    {
        PackContents.Parse("CHOICE_A 10 CHOICE_A 2").Grant("deal", TransactionSource.IAP);
        World.RunFrame();
        MatrixItem wanted = MatrixItem.GetItems(MatrixRank.A)[2];
        ChooseMatrixItemPopup picker = ChooseMatrixItemPopup.Instance;
        picker.ItemContainer.GetChild(2).GameObject.Get<Button>()!.Clicked.Raise();
        picker.OkButton.Clicked.Raise();
        picker.OkButton.Clicked.Raise();
        Assert.Equal((10, 1), (wanted.CollectedPieces, OwedGoods.Count));
    }
}
