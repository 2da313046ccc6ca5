namespace Vantorix.Tests;

public class MatchPurseTests
{
    /// <summary>Four fly for three bets, teams for one. Friends pay a tenth; others only who has won a lot that day, and never in crystals.</summary>
    [Theory]
    [InlineData(PVPType.PvP1vs1, 5000, BetType.Gold, "", 0, 10_000)]
    [InlineData(PVPType.PvP1vs1, 5000, BetType.Gold, "", 21, 9500)]
    [InlineData(PVPType.PvP1vs3, 2000, BetType.Gold, "", 21, 7400)]
    [InlineData(PVPType.PvP2vs2, 5000, BetType.Gold, "", 0, 10_000)]
    [InlineData(PVPType.PvP1vs1, 1000, BetType.Gold, "4711", 0, 1900)]
    [InlineData(PVPType.PvP1vs1, 3, BetType.Crystal, "", 25, 6)]
    public void A_winner_gets_the_pot_less_the_fee(PVPType kind, int bet, BetType currency, string code, int won, int prize)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        MatchPurse.Book(won, BetType.Crystal);
        Assert.Equal(prize, MatchPurse.PrizeOf(new(kind, bet, currency, code)));
    }

    /// <summary>What is lost afterwards opens nothing; only the next day does.</summary>
    [Fact]
    public void Bets_end_for_the_day_with_thirty_units()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        MatchPurse.Book(29 * MatchPurse.Gold, BetType.Gold);
        Assert.False(MatchPurse.IsClosed);
        MatchPurse.Book(1, BetType.Crystal);
        MatchPurse.Book(-20, BetType.Crystal);
        Assert.True(MatchPurse.IsClosed);
        MGEncryptedData.SetInt("pvpDay2", MGEncryptedData.GetInt("pvpDay2") - 1);
        Assert.Equal((false, 0f), (MatchPurse.IsClosed, MatchPurse.Won));
    }
}
