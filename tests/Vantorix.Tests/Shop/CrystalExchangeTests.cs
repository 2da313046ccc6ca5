namespace Vantorix.Tests;

public sealed class CrystalExchangeTests : IDisposable
{
    public CrystalExchangeTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.InitInstance();
        DecodeData.Set(SaveKeys.LEVEL, 40);
    }

    public void Dispose() => World.Reset();

    [Theory]
    [InlineData(5)]
    [InlineData(40)]
    [InlineData(180)]
    public void Gold_packs_give_at_least_as_much_gold_as_crystals_for_the_same_money_would_buy(int level)
    {
        DecodeData.Set(SaveKeys.LEVEL, level);
        Assert.True(CrystalExchange.GoldFor(100) >= 9 * 140_000);
        foreach (
            Product gold in ProductCatalog.All.Where(static product =>
                product.Kind != IapStatus.PiggyBank && product.Goods.Goods is [{ Name: "GOLD" }]
            )
        )
            Assert.True(gold.Goods.Goods[0].Amount >= CrystalExchange.GoldFor(gold.Dollars), gold.Id);
    }

    [Theory]
    [InlineData(300, 1500, 18_000, 210_000)]
    [InlineData(100, 1000, 12_000, 140_000)]
    public void Gold_for_crystals_grows_with_the_reward_of_the_level_and_has_a_minimum(
        int reward,
        int one,
        int ten,
        int hundred
    ) => Assert.Equal([one, ten, hundred], CrystalExchange.Gold(reward).Select(static trade => trade.Good.Amount));

    /// <summary>
    /// Each offer is charged and granted once. A pack with pieces of this week's skin can be bought only once.
    /// </summary>
    [Fact]
    public void Every_crystal_offer_costs_its_price_and_grants_its_goods()
    {
        ItemManager.ResetNowDayMatrix();
        CrystalTrade[] trades =
        [
            .. CrystalExchange.TradesIn(ShopShelves.Tab.Gold),
            .. CrystalExchange.TradesIn(ShopShelves.Tab.Items),
        ];
        Assert.Equal(13, trades.Length);
        foreach (CrystalTrade trade in trades)
        {
            Wallet.UpdateCrystal(
                trade.Price - Wallet.crystal - 1,
                CollectCrystal.DailyChalenge,
                "",
                false,
                null,
                TransactionSource.None
            );
            Assert.Null(trade.Buy());
            Wallet.UpdateCrystal(1, CollectCrystal.DailyChalenge, "", false, null, TransactionSource.None);
            int owned = trade.Good.Owned;
            Assert.NotNull(trade.Buy());
            Assert.Equal(0, Wallet.crystal);
            if (trade.SkinPack == 0)
                Assert.Equal(owned + trade.Good.Amount, trade.Good.Owned);
            Assert.Equal(trade.SkinPack > 0, trade.IsSoldOut);
        }
        Assert.Equal(11, MatrixItem.Find(MatrixPieces.IdOf(ItemManager.GetSkinMatrixOnSale()))!.Collected);
        // The daily quest counts purchases in the shop.
        Assert.Equal(trades.Length, NewQuestManager.instance.Daily.GetProgress(NewQuestManager.Buy));
    }

    [Theory]
    [InlineData(3, 0)]
    [InlineData(7, 4)]
    public void Surplus_skin_pieces_are_announced_and_granted_as_stones(int pieces, int stones)
    {
        ItemManager.ResetNowDayMatrix();
        MatrixItem skin = MatrixItem.Find(MatrixPieces.IdOf(ItemManager.GetSkinMatrixOnSale()))!;
        skin.AddPieces(skin.Pieces - 3, ItemSource.Iap, null);
        PackItem good = CrystalExchange
            .TradesIn(ShopShelves.Tab.Items)
            .First(trade => trade.SkinPack > 0 && trade.Good.Amount == pieces)
            .Good;
        Assert.Equal(stones, good.Spare);
        RewardList rewards = new();
        good.Grant(rewards, TransactionSource.Exchange);
        Assert.True(skin.IsOwned);
        Assert.Equal(stones, Enumerable.Range(1, 10).Sum(ItemManager.GetEvolveStone));
    }

    [Fact]
    public void Open_shop_removes_the_piece_packs_of_a_completed_skin()
    {
        GameStart.Register();
        ItemManager.ResetNowDayMatrix();
        DialogShop.Show((int)ShopShelves.Tab.Items, true, null);
        World.Tick();
        int trades = GameObject.FindAll<ExchangeItemButton>().Count();
        MatrixItem skin = MatrixItem.Find(MatrixPieces.IdOf(ItemManager.GetSkinMatrixOnSale()))!;
        skin.AddPieces(skin.Pieces, ItemSource.Iap, null);
        DialogShop.Instance.shelf.Fill();
        Assert.Equal(trades - 3, GameObject.FindAll<ExchangeItemButton>().Count());
    }

    [Fact]
    public void Energy_beyond_the_limit_is_not_sold()
    {
        GameStart.Register();
        Rewards.Grant(TypeRewardAll.CRYSTAL, 10, TransactionSource.None, null);
        Rewards.Grant(TypeRewardAll.ENERGY, 999, TransactionSource.None, null);
        PopupBonusEnergy.Show();
        World.Tick();
        PopupBonusEnergy.Instance.btnBuy.OnClick.Raise();
        Assert.Equal((10, 999), (Rewards.Owned(TypeRewardAll.CRYSTAL), ItemManager.GetPVPEnergy()));
        // The free energy costs nothing, and the daily quest counts it.
        PopupBonusEnergy.Instance.btnWatch.OnClick.Raise();
        Assert.Equal(1, NewQuestManager.instance.Daily.GetProgress(NewQuestManager.WatchVideo));
        ItemManager.AddPVPEnergy(-75);
        PopupBonusEnergy.Instance.btnBuy.OnClick.Raise();
        Assert.Equal((5, 999), (Rewards.Owned(TypeRewardAll.CRYSTAL), ItemManager.GetPVPEnergy()));
    }

    /// <summary>
    /// If the popup is closed without a choice, it opens again at the next start. It grants the pieces once.
    /// </summary>
    [Fact]
    public void Purchased_pieces_of_choice_stay_owed_until_the_player_has_chosen()
    {
        GameStart.Register();
        PackGoods.Parse("CHOICE_A 10").Grant("deal", TransactionSource.IAP);
        World.Tick();
        TestProfile.Restart();
        ItemManager.InitInstance();
        Assert.Equal(1, OwedGoods.Count);
        OwedGoods.GrantAll();
        World.Tick();
        MatrixItem wanted = MatrixItem.Of(MatrixRank.RANK_A)[2];
        UISelectMatrixPiece picker = UISelectMatrixPiece.Instance;
        picker.btnOk.OnClick.Raise();
        Assert.Equal(0, wanted.Collected);
        MatrixItem nearlyDone = MatrixItem.Of(MatrixRank.RANK_A)[1];
        nearlyDone.AddPieces(nearlyDone.Pieces - 3, ItemSource.Iap, null);
        picker.items.Child(1).GameObject.Get<Button>()!.OnClick.Raise();
        Assert.EndsWith(Localizer.Localize("shop_ask_spare", 7), picker.txtName.Value);
        picker.items.Child(2).GameObject.Get<Button>()!.OnClick.Raise();
        picker.btnOk.OnClick.Raise();
        picker.btnOk.OnClick.Raise();
        Assert.Equal((10, 0), (wanted.Collected, OwedGoods.Count));

        // The explanation before the purchase lists all items to choose from.
        new PackItem("CHOICE_A", 10).Explain!();
        World.Tick();
        Assert.Equal(picker.items.ChildCount, UIListMatrix.Instance.list.ChildCount);
    }

    /// <summary>Two packs wait for a choice. Each is chosen separately and has its own number of pieces.</summary>
    [Fact]
    public void Double_tap_on_OK_grants_only_one_of_two_owed_choices()
    {
        GameStart.Register();
        PackGoods.Parse("CHOICE_A 10 CHOICE_A 2").Grant("deal", TransactionSource.IAP);
        World.Tick();
        MatrixItem wanted = MatrixItem.Of(MatrixRank.RANK_A)[2];
        UISelectMatrixPiece picker = UISelectMatrixPiece.Instance;
        picker.items.Child(2).GameObject.Get<Button>()!.OnClick.Raise();
        picker.btnOk.OnClick.Raise();
        picker.btnOk.OnClick.Raise();
        Assert.Equal((10, 1), (wanted.Collected, OwedGoods.Count));
    }
}
