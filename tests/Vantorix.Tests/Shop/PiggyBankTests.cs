/*
 * Checks how PiggyBank turns waiting battle experience into goods and pays them out when its
 * product is bought. Experience first waits in EventCounters, and a deposit converts it in steps
 * of 50, each adding one crystal or stone. A purchase pays the goods and moves the bank up a
 * level.
 */
namespace Vantorix.Tests;

public class PiggyBankTests : ShopTest
{
    [Fact]
    public void The_piggy_bank_fills_evenly_and_pays_out_once()
    {
        EventCounters.AddWaitingPiggyBankExperience(2000);
        // 2000 experience would be enough for 40 steps, but the bank is full after 23: 15 crystals
        // and 4 * 2 stones. The gold is there from the start and does not count.
        Assert.Equal(23, PiggyBank.DepositEarnedExperience());
        Assert.True(PiggyBank.IsFull);
        Assert.Equal(
            "GOLD 2000, CRYSTAL 15, EVOLVE_STONE_1 2, EVOLVE_STONE_2 2, EVOLVE_STONE_3 2, EVOLVE_STONE_4 2",
            string.Join(", ", PiggyBank.Goods.Select(static good => $"{good.Name} {good.Amount}"))
        );
        TestStore.Buy(PiggyBank.Sku);
        Assert.Equal(
            (2000, 15, 2),
            (ProtectedData.Get(SaveKeys.Gold), ProtectedData.Get(SaveKeys.Crystals), EventCounters.GetPiggyBankLevel())
        );
        Assert.Equal(4000, Assert.Single(PiggyBank.Goods).Amount);
        // The experience beyond the full bank is gone and does not fill the next level.
        Assert.Equal((0, 0), (PiggyBank.FilledShare, PiggyBank.DepositEarnedExperience()));
    }

    [Fact]
    public void Experience_fills_the_piggy_bank_only_once()
    {
        EventCounters.AddWaitingPiggyBankExperience(120);
        Assert.Equal((2, 0), (PiggyBank.DepositEarnedExperience(), PiggyBank.DepositEarnedExperience()));
        // 120 gave two steps and left 20, so another 30 complete the third.
        EventCounters.AddWaitingPiggyBankExperience(30);
        Assert.Equal(1, PiggyBank.DepositEarnedExperience());
    }

    [Fact]
    public void The_piggy_bank_also_pays_what_the_latest_battles_have_earned()
    {
        EventCounters.AddWaitingPiggyBankExperience(100);
        PiggyBankPopup.Show();
        // The test makes no deposit itself. The 100 waiting points still have to arrive as two
        // steps, one crystal and one stone.
        TestStore.Buy(PiggyBank.Sku);
        Assert.Equal((1, 1), (ProtectedData.Get(SaveKeys.Crystals), StoneStock.GetCount(1)));
    }
}
