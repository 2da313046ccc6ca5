/*
 * Checks the money side of matches between players: the prize of a winner, the limit on a day's
 * winnings and the hours of special matches. Each test first makes a fresh profile and opens
 * MGEncryptedData, where the purse keeps its day. Winnings then go in through MatchPurse.Book, and
 * the answers are read from MatchPurse or MatchOffer.
 */
namespace Vantorix.Tests;

public class MatchPurseTests
{
    /// <summary>Four fly for three bets, teams for one. Friends pay a tenth; others only who has won a lot that day, and never in crystals.</summary>
    [Theory]
    [InlineData(PVPType.PvP1vs1, 5000, BetType.Gold, "", 0, 10_000)]
    [InlineData(PVPType.PvP1vs1, 5000, BetType.Gold, "", 21, 9500)]
    [InlineData(PVPType.PvP1vs3, 5000, BetType.Gold, "", 21, 19_000)]
    [InlineData(PVPType.PvP2vs2, 5000, BetType.Gold, "", 0, 10_000)]
    [InlineData(PVPType.PvP1vs1, 1000, BetType.Gold, "4711", 0, 1900)]
    [InlineData(PVPType.PvP1vs1, 3, BetType.Crystal, "", 25, 6)]
    public void A_winner_gets_the_pot_less_the_fee(PVPType kind, int bet, BetType currency, string code, int won, int prize)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        MatchPurse.Book(won, BetType.Crystal);
        // The pot holds the stake of each ship, the winner's own included: 4 × 5000 = 20,000, less
        // a twentieth after 21 units won, gives 19,000.
        Assert.Equal(prize, MatchPurse.PrizeOf(new(kind, bet, currency, code)));
    }

    /// <summary>What is lost afterwards opens nothing; only the next day does.</summary>
    [Fact]
    public void Bets_end_for_the_day_with_thirty_units()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        // One crystal counts as one unit, and so does MatchPurse.Gold in gold. These 29 units
        // leave the day open, and the crystal below is the thirtieth.
        MatchPurse.Book(29 * MatchPurse.Gold, BetType.Gold);
        Assert.False(MatchPurse.IsClosed);
        MatchPurse.Book(1, BetType.Crystal);
        MatchPurse.Book(-20, BetType.Crystal);
        Assert.True(MatchPurse.IsClosed);
        // Setting the stored day back by one makes today a new day, which clears both the block
        // and the sum.
        MGEncryptedData.SetInt("pvpDay2", MGEncryptedData.GetInt("pvpDay2") - 1);
        Assert.Equal((false, 0f), (MatchPurse.IsClosed, MatchPurse.Won));
    }

    [Theory]
    [InlineData(PVPType.PvP1vs1, false, 2000)]
    [InlineData(PVPType.PvP1vs1Clan, true, 0)]
    [InlineData(PVPType.PVP1vs1ClanTour, true, 0)]
    public void Who_has_won_all_that_a_day_gives_still_flies_for_his_clan_without_a_stake(PVPType kind, bool flies, int bet)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        MatchPurse.Book(MatchPurse.NoMoreFrom, BetType.Crystal);
        MatchTerms terms = new(kind, 2000);
        // The plain match keeps its stake of 2000 and is refused, while clan matches go ahead
        // because their stake drops to 0.
        Assert.Equal((flies, bet), (MatchPurse.MayBet(terms), MatchPurse.OwnOf(terms).bet));
    }

    /// <summary>Who flies one match after the other is not asked to look anew.</summary>
    [Fact]
    public void Drawn_ships_begin_and_end_by_the_clock()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        // The clock is static, so it is put back in the finally block. Otherwise later tests would
        // run in 2031.
        Func<DateTime> usual = DeviceClock.Device;
        DateTime now = new(2031, 3, 2, 12, 0, 0, DateTimeKind.Utc);
        DeviceClock.Device = () => now;
        try
        {
            Assert.Equal(Words.Say("txt_cant_connect_host"), MatchOffer.MissingFor(new(PVPType.PVP1vs1Random)));
            foreach (bool isOpen in (bool[])[true, false])
            {
                const int Hour = 3_600_000;
                // Either state lasts one hour. Two hours later the offer must have switched by the
                // clock alone, without another message.
                SpecialMatches.Hear(new() { enable = true, ontime = isOpen, tillEndMs = isOpen ? Hour : 0, tillNextMs = Hour });
                Assert.Equal(isOpen, MatchOffer.MissingFor(new(PVPType.PVP1vs1Random)) == "");
                now = now.AddHours(2);
                Assert.Equal(!isOpen, MatchOffer.MissingFor(new(PVPType.PVP1vs1Random)) == "");
            }
        }
        finally
        {
            DeviceClock.Device = usual;
        }
    }
}
