/*
 * Checks the rules for matches with a stake: the prize, the daily limit of winnings, the dropped
 * ships and the opening times of matches with random ships. No battle is flown. Each test first
 * brings the stored state or the clock into position, and then asks the rule for its answer.
 * Winnings of both currencies go into one daily sum in StakeWinnings, where a crystal is one unit
 * and GoldPerUnit gold is another.
 */
namespace Vantorix.Tests;

public class StakeWinningsTests : GameTest
{
    /// <summary>
    /// The winner gets one bet per opponent, or one in team matches. Friends pay a tenth, others only for gold after
    /// large winnings that day.
    /// </summary>
    [Theory]
    [InlineData(MatchKind.PvP1vs1, 5000, StakeCurrency.Gold, "", 0, 10_000)]
    [InlineData(MatchKind.PvP1vs1, 5000, StakeCurrency.Gold, "", 21, 9500)]
    [InlineData(MatchKind.PvP1vs3, 5000, StakeCurrency.Gold, "", 21, 19_000)]
    [InlineData(MatchKind.PvP2vs2, 5000, StakeCurrency.Gold, "", 0, 10_000)]
    [InlineData(MatchKind.PvP1vs1, 1000, StakeCurrency.Gold, "4711", 0, 1900)]
    [InlineData(MatchKind.PvP1vs1, 3, StakeCurrency.Crystal, "", 25, 6)]
    public void Winner_gets_the_bets_of_the_match_minus_the_fee(
        MatchKind kind,
        int bet,
        StakeCurrency currency,
        string code,
        int won,
        int prize
    )
    {
        // Booked in crystals, so that the number is directly the number of units won today.
        // Example for 1 vs 3: four bets of 5000 make 20,000, and after 21 units the fee is 1000,
        // which leaves 19,000. The same 1 vs 1 pays 10,000 with no winnings and 9500 with 21
        // units.
        StakeWinnings.AddResult(won, StakeCurrency.Crystal);
        Assert.Equal(prize, StakeWinnings.CalculatePrize(new(kind, bet, currency, code)));
    }

    /// <summary>Losses do not open bets again. Only the next day does.</summary>
    [Fact]
    public void Bets_are_closed_for_the_day_after_winning_thirty_units()
    {
        // Gold worth 29 units stays just below the limit, and the single crystal is the thirtieth
        // unit. This also proves that the currencies are added up.
        StakeWinnings.AddResult(29 * StakeWinnings.GoldPerUnit, StakeCurrency.Gold);
        Assert.False(StakeWinnings.IsDailyLimitReached);
        StakeWinnings.AddResult(1, StakeCurrency.Crystal);
        // If losses were subtracted, the sum would fall to 10 units and the bets would open again.
        StakeWinnings.AddResult(-20, StakeCurrency.Crystal);
        Assert.True(StakeWinnings.IsDailyLimitReached);
        // Dates the stored record back by one day, so that it counts as yesterday's without moving
        // the clock.
        SaveData.SetInt("pvpDay2", SaveData.GetInt("pvpDay2") - 1);
        Assert.Equal((false, 0f), (StakeWinnings.IsDailyLimitReached, StakeWinnings.WonToday));
    }

    /// <summary>Another ship would be chosen by the player, and no longer by chance.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(3, false)]
    public void Ships_drop_in_all_matches_except_those_with_a_random_ship(int randomShip, bool drops)
    {
        // Must be set before GetMode is called, as the drop rules depend on it. Zero stands for no
        // random ship.
        MatchRecords.RandomShip = randomShip;
        Assert.Equal(drops, MatchMode.GetMode(MatchFormat.TwoPlayers).DropRules.DropsShips);
    }

    [Theory]
    [InlineData(MatchKind.PvP1vs1, false, 2000)]
    [InlineData(MatchKind.PvP1vs1Clan, true, 0)]
    [InlineData(MatchKind.PvP1vs1ClanTour, true, 0)]
    public void Clan_matches_remain_possible_without_a_bet_after_the_daily_limit_of_winnings(
        MatchKind kind,
        bool flies,
        int bet
    )
    {
        StakeWinnings.AddResult(StakeWinnings.DailyLimit, StakeCurrency.Crystal);
        MatchTerms terms = new(kind, 2000);
        // Clan matches pass the check because their stake is lowered to 0 for this player. The
        // ordinary match keeps its 2000 and is refused.
        Assert.Equal(
            (flies, bet),
            (StakeWinnings.CheckStakeAndNotify(terms), StakeWinnings.GetTermsForPlayer(terms).Stake)
        );
    }

    /// <summary>Players who fly match after match do not ask the server for the schedule again.</summary>
    [Fact]
    public void Matches_with_random_ships_open_and_close_on_time_without_asking_the_server_again()
    {
        DateTime now = new(2031, 3, 2, 12, 0, 0, DateTimeKind.Utc);
        // The lambda captures the variable and not its value, so each later assignment to now
        // moves the device clock.
        DeviceClock.SystemClock = () => now;
        // Before any schedule has arrived, the match is closed, and the reason names the server.
        Assert.Equal(
            Localizer.Localize("server_unreachable"),
            MatchOffer.GetClosedReason(new(MatchKind.PvP1vs1Random))
        );
        // First pass: open at 12:00 for one more hour, so closed at 14:00. Second pass: closed at
        // 14:00 and opening in an hour, so open at 16:00. The schedule is applied once per pass,
        // and the change has to come from the clock alone.
        foreach (bool isOpen in (bool[])[true, false])
        {
            const int Hour = 3_600_000;
            SpecialMatchSchedule.ApplyRandomShipTimes(
                new()
                {
                    IsEnabled = true,
                    IsOpen = isOpen,
                    MillisecondsUntilClosing = isOpen ? Hour : 0,
                    MillisecondsUntilOpening = Hour,
                }
            );
            Assert.Equal(isOpen, MatchOffer.GetClosedReason(new(MatchKind.PvP1vs1Random)) == "");
            now = now.AddHours(2);
            Assert.Equal(!isOpen, MatchOffer.GetClosedReason(new(MatchKind.PvP1vs1Random)) == "");
        }
    }
}
