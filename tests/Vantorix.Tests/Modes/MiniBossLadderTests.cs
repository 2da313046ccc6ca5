/*
 * Checks MiniBossLadder, which charges energy for a stage and pays for its result. Both tests work
 * on a fresh profile, and World.Reset clears up after each.
 */
namespace Vantorix.Tests;

public sealed class MiniBossLadderTests : IDisposable
{
    public MiniBossLadderTests()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.InitInstance();
    }

    public void Dispose() => World.Reset();

    /// <summary>The prize of a stage comes once; replays and defeats pay for the bosses that fell.</summary>
    [Fact]
    public void A_stage_pays_its_prize_once()
    {
        Assert.Equal((2000, 1), (MiniBossLadder.Pay(1, isWon: true, 1), MiniBossLadder.Cleared));
        Assert.Equal((100, 1), (MiniBossLadder.Pay(1, isWon: true, 1), MiniBossLadder.Cleared));
        Assert.Equal((100, 1), (MiniBossLadder.Pay(2, isWon: false, 1), MiniBossLadder.Cleared));
        // The second stage pays its prize in crystals, so the returned gold is 0. The gold adds up
        // to 2000 + 100 + 100 = 2200.
        Assert.Equal((0, 2), (MiniBossLadder.Pay(2, isWon: true, 2), MiniBossLadder.Cleared));
        Assert.Equal((2200, 2), (GoldInapp.gold, GoldInapp.crystal));
    }

    [Fact]
    public void A_stage_asks_for_stars_the_one_before_and_energy()
    {
        GameStart.Register();
        DecodeData.Set(GAMESTATE.LEVEL, 60);
        int energy = ItemManager.GetPVPEnergy();
        Assert.False(MiniBossLadder.TryPay(2));
        for (int level = 1; level <= 60; level++)
            DecodeData.Set(GAMESTATE.PASS_CAMPAIGN + level, 3);
        // The stars are there now, but the first stage has not been cleared. Neither refusal may
        // cost energy.
        Assert.False(MiniBossLadder.TryPay(2));
        Assert.Equal(energy, ItemManager.GetPVPEnergy());
        Assert.True(MiniBossLadder.TryPay(1));
        Assert.Equal(energy - ItemManager.costEnergyCampaign, ItemManager.GetPVPEnergy());
    }
}
