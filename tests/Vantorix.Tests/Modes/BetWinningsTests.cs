/*
 * Checks the prize of a bet match, the daily limit on winnings and the opening times of matches
 * with random ships. Winnings are counted in units, to which gold and crystals both contribute.
 * Each test opens a new profile, and most then add results to bring the day's total to the value
 * they need.
 */
namespace Vantorix.Tests;

public class BetWinningsTests
{
    /// <summary>
    /// The winner gets one bet per opponent, or one in team matches. Friends pay a tenth, others only for gold after
    /// large winnings that day.
    /// </summary>
    [Theory]
    [InlineData(PVPType.PvP1vs1, 5000, BetType.Gold, "", 0, 10_000)]
    [InlineData(PVPType.PvP1vs1, 5000, BetType.Gold, "", 21, 9500)]
    [InlineData(PVPType.PvP1vs3, 5000, BetType.Gold, "", 21, 19_000)]
    [InlineData(PVPType.PvP2vs2, 5000, BetType.Gold, "", 0, 10_000)]
    [InlineData(PVPType.PvP1vs1, 1000, BetType.Gold, "4711", 0, 1900)]
    [InlineData(PVPType.PvP1vs1, 3, BetType.Crystal, "", 25, 6)]
    public void Winner_gets_the_bets_of_the_match_minus_the_fee(
        PVPType kind,
        int bet,
        BetType currency,
        string code,
        int won,
        int prize
    )
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        BetWinnings.AddResult(won, BetType.Crystal);
        // The prize includes the winner's own bet. One against three at 5000 makes 20,000 in all,
        // of which 19,000 are paid once 21 units were won; the crystal match pays 2 * 3 = 6 in
        // full even after 25.
        Assert.Equal(prize, BetWinnings.PrizeOf(new(kind, bet, currency, code)));
    }

    /// <summary>Losses do not open bets again. Only the next day does.</summary>
    [Fact]
    public void Bets_are_closed_for_the_day_after_winning_thirty_units()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        // This much gold makes 29 units, and the single crystal below adds the thirtieth.
        BetWinnings.AddResult(29 * BetWinnings.Gold, BetType.Gold);
        Assert.False(BetWinnings.IsClosed);
        BetWinnings.AddResult(1, BetType.Crystal);
        BetWinnings.AddResult(-20, BetType.Crystal);
        Assert.True(BetWinnings.IsClosed);
        // Moves the stored day back by one, so that today counts as the next day. This also clears
        // the sum.
        MGEncryptedData.SetInt("pvpDay2", MGEncryptedData.GetInt("pvpDay2") - 1);
        Assert.Equal((false, 0f), (BetWinnings.IsClosed, BetWinnings.Won));
    }

    [Theory]
    [InlineData(PVPType.PvP1vs1, false, 2000)]
    [InlineData(PVPType.PvP1vs1Clan, true, 0)]
    [InlineData(PVPType.PVP1vs1ClanTour, true, 0)]
    public void Clan_matches_remain_possible_without_a_bet_after_the_daily_limit_of_winnings(
        PVPType kind,
        bool flies,
        int bet
    )
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        BetWinnings.AddResult(BetWinnings.ClosedFrom, BetType.Crystal);
        MatchTerms terms = new(kind, 2000);
        // An ordinary match keeps its bet of 2000 and is refused, while clan matches are allowed
        // with the bet lowered to 0.
        Assert.Equal((flies, bet), (BetWinnings.MayBet(terms), BetWinnings.TermsForPlayer(terms).bet));
    }

    /// <summary>Players who fly match after match do not ask the server for the schedule again.</summary>
    [Fact]
    public void Matches_with_random_ships_open_and_close_on_time_without_asking_the_server_again()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        Func<DateTime> usual = DeviceClock.SystemClock;
        DateTime now = new(2031, 3, 2, 12, 0, 0, DateTimeKind.Utc);
        // Reads the variable at each call, so assigning a later time moves the clock.
        DeviceClock.SystemClock = () => now;
        try
        {
            // Before any schedule is known, the match is reported as unreachable and not as
            // closed.
            Assert.Equal(
                Localizer.Localize("txt_cant_connect_host"),
                MatchOffer.MissingFor(new(PVPType.PVP1vs1Random))
            );
            foreach (bool isOpen in (bool[])[true, false])
            {
                const int Hour = 3_600_000;
                SpecialMatches.ApplySchedule(
                    new()
                    {
                        enable = true,
                        ontime = isOpen,
                        tillEndMs = isOpen ? Hour : 0,
                        tillNextMs = Hour,
                    }
                );
                Assert.Equal(isOpen, MatchOffer.MissingFor(new(PVPType.PVP1vs1Random)) == "");
                // Two hours pass the mark set one hour ahead, so the state must flip without a new
                // schedule: open at 12:00 is closed at 14:00, and closed at 14:00 is open at
                // 16:00.
                now = now.AddHours(2);
                Assert.Equal(!isOpen, MatchOffer.MissingFor(new(PVPType.PVP1vs1Random)) == "");
            }
        }
        finally
        {
            DeviceClock.SystemClock = usual;
        }
    }
}
