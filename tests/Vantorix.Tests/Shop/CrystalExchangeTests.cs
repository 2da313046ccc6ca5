/*
 * Checks the trades of crystals for gold, items, skin pieces and energy: their rates, their
 * charges and what they grant. Most tests take trades from CrystalExchange and compare the wallet,
 * the owned goods or the skin's pieces before and after. The others work through the open shop or
 * the energy popup. Tests with skin pieces first call SkinOfTheWeek.StartNext, because the piece
 * packs belong to the current skin.
 */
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
        // A lower bound of 1,260,000 gold for 100 dollars. Without it, a rate near zero would let
        // the comparison below pass for any pack.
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

    [Fact]
    public void Larger_trades_give_more_gold_for_each_crystal_and_higher_levels_give_more_in_all_of_them()
    {
        // The division is between integers and rounds down, so rates that differ by less than one
        // gold for each crystal count as equal.
        static int[] GoldPerCrystal(int halfOfLevelGold) =>
            [
                .. CrystalExchange
                    .CreateGoldTrades(halfOfLevelGold)
                    .Select(static trade => trade.Item.Amount / trade.Price),
            ];
        int[] early = GoldPerCrystal(0);
        int[] late = GoldPerCrystal(2000);
        // Removing duplicates and sorting leaves a list unchanged only if it rises strictly. Rates
        // of 10, 10, 12 would become 10, 12 and fail.
        Assert.All([early, late], static trades => Assert.Equal(trades.Distinct().Order(), trades));
        Assert.All(early.Zip(late), static trade => Assert.True(trade.First < trade.Second));
    }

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
        Assert.NotEmpty(trades);
        foreach (CrystalTrade trade in trades)
        {
            // Brings the wallet to one crystal less than the price, whatever it held before. The
            // amount is negative if it held more.
            Wallet.EarnCrystals(
                trade.Price - Wallet.Crystals - 1,
                CrystalSource.DailyChalenge,
                "",
                false,
                null,
                TransactionSource.None
            );
            // One crystal short, the purchase must be refused, which Buy reports with null. The
            // next line adds the missing crystal, so a successful purchase leaves exactly zero.
            Assert.Null(trade.Buy());
            Wallet.EarnCrystals(1, CrystalSource.DailyChalenge, "", false, null, TransactionSource.None);
            int owned = trade.Item.OwnedAmount;
            Assert.NotNull(trade.Buy());
            Assert.Equal(0, Wallet.Crystals);
            // Skin packs are left out here, because their pieces are checked as a sum after the
            // loop.
            if (trade.SkinPackNumber == 0)
                Assert.Equal(owned + trade.Item.Amount, trade.Item.OwnedAmount);
            // A skin pack is sold out after one purchase, and every other trade stays available.
            Assert.Equal(trade.SkinPackNumber > 0, trade.IsSoldOut);
        }
        Assert.Equal(
            trades.Where(static trade => trade.SkinPackNumber > 0).Sum(static trade => trade.Item.Amount),
            MatrixItem.Find(MatrixPieces.GetSkinReward(SkinOfTheWeek.Current))!.CollectedPieces
        );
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
        // Leaves exactly three pieces missing. The pack of 3 then fits without surplus, and the
        // pack of 7 has 4 to spare, which become 4 stones.
        skin.AddPieces(skin.TotalPieces - 3, ItemSource.Iap, null);
        PackItem good = CrystalExchange
            .GetTrades(ShopContents.Tab.Items)
            .First(trade => trade.SkinPackNumber > 0 && trade.Item.Amount == pieces)
            .Item;
        // Read before the grant, since this is the number that the player is told in advance.
        Assert.Equal(stones, good.SparePieces);
        RewardList rewards = new();
        good.Grant(rewards, TransactionSource.Exchange);
        Assert.True(skin.IsFullyUnlocked);
        // Adds up the counts for 1 to 10, so it does not matter which stones were granted, only
        // how many.
        Assert.Equal(stones, Enumerable.Range(1, 10).Sum(StoneStock.GetCount));
    }

    [Fact]
    public void Open_shop_removes_the_piece_packs_of_a_completed_skin()
    {
        SkinOfTheWeek.StartNext();
        ShopPopup.Show(ShopContents.Tab.Items);
        World.RunFrame();
        int cards = GameObject.FindAll<CrystalTradeCard>().Count();
        int piecePacks = CrystalExchange
            .GetTrades(ShopContents.Tab.Items)
            .Count(static trade => trade.SkinPackNumber > 0);
        MatrixItem skin = MatrixItem.Find(MatrixPieces.GetSkinReward(SkinOfTheWeek.Current))!;
        skin.AddPieces(skin.TotalPieces, ItemSource.Iap, null);
        // The shop stays open while the skin is completed, so its shelf has to drop the cards on a
        // refresh. Exactly the piece packs may go, and all other cards must remain.
        ShopPopup.Instance.Shelf.Refresh();
        Assert.Equal(cards - piecePacks, GameObject.FindAll<CrystalTradeCard>().Count());
    }

    [Fact]
    public void Energy_beyond_the_limit_is_not_sold()
    {
        Rewards.Grant(RewardType.Crystal, 10, TransactionSource.None, null);
        Rewards.Grant(RewardType.Energy, 999, TransactionSource.None, null);
        EnergyOfferPopup.Show();
        World.RunFrame();
        EnergyOfferPopup.Instance.BuyButton.Clicked.Raise();
        // The click must change nothing: no crystals are taken, and the energy stays at 999.
        Assert.Equal((10, 999), (Rewards.GetOwnedAmount(RewardType.Crystal), PlayerEnergy.GetAmount()));
        // The free energy costs nothing, and the daily quest counts it.
        EnergyOfferPopup.Instance.FreeEnergyButton.Clicked.Raise();
        Assert.Equal(1, QuestManager.Instance.Daily.GetProgress((int)DailyQuest.TakeFreeReward));
        // Makes room below the limit. The same button now sells: crystals fall from 10 to 5, and
        // the energy is back at 999.
        PlayerEnergy.ChangeAmount(-75);
        EnergyOfferPopup.Instance.BuyButton.Clicked.Raise();
        Assert.Equal((5, 999), (Rewards.GetOwnedAmount(RewardType.Crystal), PlayerEnergy.GetAmount()));
    }
}
