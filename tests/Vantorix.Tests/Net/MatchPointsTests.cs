/*
 * Checks what a match changes for the player: points, streak and daily rewards, money, energy and
 * quest progress. Tests of whole matches build an OpenMatch, pay for it with TryPayAndAdd and end
 * it with Settle, which returns the gain or null. Payment has to come first, because Settle finds
 * the match by the id under which it was added. Balances are reached through static members, so
 * they are prepared before payment and compared afterwards.
 */
namespace Vantorix.Tests;

public class MatchPointsTests : GameTest
{
    /// <summary>
    /// Repeated meetings cut both amounts and round down. Five meetings halve the usual 20 and 15
    /// to 10 and 7, three wins among them halve that again to 5 and 3, and nine meetings with two
    /// wins leave nothing.
    /// </summary>
    [Theory]
    [InlineData("a usual match", MatchKind.PvP1vs1, 0, 0, 0, 0, 20, 15)]
    [InlineData("a super match", MatchKind.PvP1vs1Super, 0, 0, 0, 0, 13, 10)]
    [InlineData("a champion match", MatchKind.PvP1vs1Champion, 0, 0, 0, 0, 40, 30)]
    [InlineData("a weaker opponent", MatchKind.PvP1vs1Super, 30_000, 0, 0, 0, 9, 33)]
    [InlineData("a stronger opponent", MatchKind.PvP1vs1Super, 0, 30_000, 0, 0, 28, 0)]
    [InlineData("an opponent met before", MatchKind.PvP1vs1, 0, 0, 5, 0, 10, 7)]
    [InlineData("an opponent beaten before", MatchKind.PvP1vs1, 0, 0, 5, 3, 5, 3)]
    [InlineData("an opponent met too often", MatchKind.PvP1vs1Champion, 0, 0, 9, 2, 0, 0)]
    public void Win_brings_more_points_against_strong_opponents_and_fewer_against_the_same_one_again(
        string situation,
        MatchKind kind,
        int ownPoints,
        int rivalPoints,
        int metTimes,
        int beatenTimes,
        int pointsForWin,
        int pointsForDefeat
    )
    {
        MatchOpponents.AddOpponents(Enumerable.Repeat("rival", metTimes));
        for (int i = 0; i < beatenTimes; i++)
            MatchOpponents.CountResult("rival", isWon: true);
        MatchPointCalculator points = new(kind);
        Assert.Equal(
            (situation, pointsForWin, pointsForDefeat),
            (
                situation,
                points.CalculateDuelWinPoints(ownPoints, "rival", rivalPoints, out int bonus),
                points.CalculateDuelDefeatPoints(ownPoints, "rival", rivalPoints)
            )
        );
        Assert.Equal(0, bonus);
    }

    /// <summary>
    /// A higher number is better, and the bonus depends on the mate's place among all players. With
    /// 9 against 7 and 5, a mate with 6 is third and raises 20 to 21; a mate with 2 behind three
    /// players with 12 raises it to 25. When a rival has 10 against the player's 9, the 20 stays
    /// even though the mate is last.
    /// </summary>
    [Theory]
    [InlineData("the mate was second", 20, 9, 8, 7, 6)]
    [InlineData("he was third, close behind", 21, 9, 6, 7, 5)]
    [InlineData("he was last, far behind", 25, 12, 2, 12, 12)]
    [InlineData("somebody else was better", 20, 9, 2, 10, 7)]
    public void Winning_with_a_weak_team_mate_brings_more_points(
        string why,
        int win,
        int own,
        int mate,
        params int[] rivals
    ) =>
        Assert.Equal(
            (why, win),
            (
                why,
                new PointsAtStake(MatchKind.PvP2vs2, false, 20, 0, 15, [])
                    .WithWeakTeammateBonus(own, mate, [own, mate, .. rivals])
                    .PointsForWin
            )
        );

    [Fact]
    public void Team_win_pays_the_points_agreed_at_the_start_plus_the_bonus_for_a_weak_team_mate()
    {
        // The 20 points for a win already contain the bonus of 4, so the expected total is 20 + 5
        // = 25 and not 29.
        PointsAtStake worth = new(MatchKind.PvP2vs2, false, 20, 4, 15, ["a", "b"]);
        OpenMatches.TryPayAndAdd(new("m", "", DateTime.UnixEpoch, 0, PointsAtStake: worth));
        // Nine further meetings with both opponents after the start must not lower the agreed
        // points, although a new calculation would count them.
        MatchOpponents.AddOpponents(Enumerable.Repeat(worth.OpponentIds, 9).SelectMany(static met => met));
        // Has to come before Settle, which pays the points held by the open match.
        OpenMatches.RaisePointsForWin("m", 12, 2, [12, 2, 12, 12]);
        Assert.Equal(
            (25, 4, 5),
            OpenMatches.Settle("m", MatchOutcome.Won) is { } gain
                ? (gain.PointsAfter, gain.PointsAtStake.IncludedWinBonus, gain.PointsAtStake.IncludedBestPlayerBonus)
                : default
        );
    }

    [Fact]
    public void Clan_tour_match_does_not_change_the_points_of_the_player()
    {
        // Starting at 100 leaves room for a defeat to take points away, which a balance of zero
        // could hide.
        ProtectedData.Set(SaveKeys.PvpPoints, 100);
        foreach (MatchOutcome outcome in (MatchOutcome[])[MatchOutcome.Lost, MatchOutcome.Won])
        {
            OpenMatches.TryPayAndAdd(
                new(
                    $"{outcome}",
                    "",
                    DateTime.UnixEpoch,
                    0,
                    PointsAtStake: new(MatchKind.PvP1vs1ClanTour, false, 20, 0, 15, ["rival"])
                )
            );
            Assert.Equal(100, OpenMatches.Settle($"{outcome}", outcome)!.PointsAfter);
        }
        Assert.Equal((100, 0), (ProtectedData.Get(SaveKeys.PvpPoints), DailyMatchRewards.PointsToday));
    }

    [Fact]
    public void Win_streak_rewards_are_paid_once_and_only_as_far_as_combat_power_has_unlocked_them()
    {
        (PlayerSession.CombatPower, int gold) = (100_000, Rewards.GetOwnedAmount(RewardType.Gold));
        // Five wins go beyond the two rewards expected below, so the limit comes from the combat
        // power of 100,000 and not from the streak.
        for (int won = 0; won < 5; won++)
            MatchRecords.ExtendWinStreak();
        Assert.Equal([new(RewardType.Gold, 1000), new(RewardType.Crystal, 1)], WinStreakRewards.Claim("a"));
        Assert.Empty(WinStreakRewards.Claim("b"));
        Assert.Equal(gold + 1000, Rewards.GetOwnedAmount(RewardType.Gold));
    }

    [Fact]
    public void Daily_reward_that_a_defeat_puts_out_of_reach_is_paid_first_and_not_offered_again()
    {
        // 23 points reach the first step, and the defeat leaves 23 − 14 = 9, which is below it.
        // The step has to be paid before the points are taken away, as they no longer reach it
        // afterwards.
        DailyMatchRewards.AddPoints(23);
        DailyMatchRewards.AddPoints(-14);
        Assert.Equal(
            (9, true, 1),
            (DailyMatchRewards.PointsToday, DailyMatchRewards.IsClaimed(0), DailyMatchRewards.NextStep)
        );
    }

    /// <summary>
    /// Pays 10 energy for a match and settles it at once. The result is null when the outcome
    /// brings no gain, as with a match called off.
    /// </summary>
    static MatchGain? FlyMatch(string match, MatchOutcome outcome)
    {
        PointsAtStake points = new(MatchKind.PvP1vs1, false, 20, 0, 15, ["rival"]);
        // Without this check, a match that could not be paid might look like one that was called
        // off, as both would end without a gain.
        Assert.True(OpenMatches.TryPayAndAdd(new(match, "", DateTime.UnixEpoch, 10, PointsAtStake: points)));
        return OpenMatches.Settle(match, outcome);
    }

    [Fact]
    public void Match_result_counts_once_however_often_it_is_reported()
    {
        Assert.Equal(20, FlyMatch("m", MatchOutcome.Won)!.PointsAfter);
        // The first call closed the match, so a repeated report finds nothing to settle, even when
        // it names the opposite outcome.
        Assert.Null(OpenMatches.Settle("m", MatchOutcome.Won));
        Assert.Null(OpenMatches.Settle("m", MatchOutcome.Lost));
        Assert.Equal(
            (20, (1, 0), 1),
            (ProtectedData.Get(SaveKeys.PvpPoints), MatchOpponents.GetScore("rival"), MatchRecords.GetSeasonMatches())
        );
    }

    [Fact]
    public void Cancelled_match_changes_neither_points_nor_the_streak_but_a_defeat_ends_it()
    {
        FlyMatch("won", MatchOutcome.Won);
        Assert.Null(FlyMatch("cancelled", MatchOutcome.CalledOff));
        Assert.Equal(
            (20, 1, 1),
            (ProtectedData.Get(SaveKeys.PvpPoints), MatchRecords.GetSeasonMatches(), MatchRecords.GetWinStreak())
        );
        FlyMatch("lost", MatchOutcome.Lost);
        Assert.Equal(0, MatchRecords.GetWinStreak());
    }

    [Theory]
    [InlineData(false, RewardType.Gold)]
    [InlineData(false, RewardType.Crystal)]
    [InlineData(true, RewardType.Gold)]
    [InlineData(true, RewardType.Crystal)]
    public void Result_screen_and_message_for_absent_players_both_include_all_gold_from_a_match(
        bool isByCode,
        RewardType currency
    )
    {
        Rewards.Grant(currency, 500, TransactionSource.Cheat, null);
        // The second win in a row brings a prize.
        MatchRecords.ExtendWinStreak();
        // Read after the grant and before the stake is paid, so the difference below is net: a
        // gold stake counts as 200 − 100, a crystal stake as no gold at all.
        int before = Rewards.GetOwnedAmount(RewardType.Gold);
        OpenMatch stake = new(
            "m",
            "",
            DateTime.UnixEpoch,
            0,
            currency,
            StakeAmount: 100,
            WinPayout: 200,
            PointsAtStake: new(MatchKind.PvP1vs1, isByCode, 20, 0, 15, ["rival"])
        );
        Assert.True(OpenMatches.TryPayAndAdd(stake));
        MatchGain gain = OpenMatches.Settle("m", MatchOutcome.Won, waves: 10)!;
        int brought = Rewards.GetOwnedAmount(RewardType.Gold) - before;
        Assert.Contains(
            $"+{Localizer.FormatNumber(brought)}",
            MissedMatchResults.Describe(stake, MatchOutcome.Won, gain).Text
        );
        StakeCurrency bet = currency == RewardType.Gold ? StakeCurrency.Gold : StakeCurrency.Crystal;
        int besidePoints = isByCode ? 0 : gain.GetGainedAmount(RewardType.Gold);
        // The parts of the screen have to add up to the whole sum without counting any gold twice.
        // The stake change joins in only for a gold bet, since otherwise it is an amount of
        // crystals.
        Assert.Equal(
            brought,
            besidePoints
                + (bet == StakeCurrency.Gold ? StakeResultPanel.CalculateChange(gain, bet) : 0)
                + FoundItemsResultPanel.GetFoundItems(gain, bet).Sum(static found => found.Amount)
        );
    }

    /// <summary>The result shows how the change of the player's balance is calculated.</summary>
    [Theory]
    [InlineData(MatchKind.PvP1vs1Clan, 4, StakeCurrency.Crystal, "8 − 4")]
    [InlineData(MatchKind.PvP1vs1, 1000, StakeCurrency.Gold, "1,900 − 1,000 + 10")]
    public void Match_result_shows_the_promised_prize_minus_the_stake(
        MatchKind kind,
        int bet,
        StakeCurrency currency,
        string told
    )
    {
        // The gold prize is less than twice the stake, 1,900 for 1,000, while the crystal prize is
        // exactly twice the stake, 8 for 4.
        MatchTerms terms = new(kind, bet, currency, "4711");
        RewardType purse = StakeWinnings.GetCurrency(terms);
        Rewards.Grant(purse, bet, TransactionSource.Cheat, null);
        Assert.True(
            OpenMatches.TryPayAndAdd(
                new(
                    "m",
                    "",
                    DateTime.UnixEpoch,
                    0,
                    purse,
                    bet,
                    StakeWinnings.CalculatePrize(terms),
                    new(kind, true, 0, 0, 0, ["rival"])
                )
            )
        );
        Assert.Equal(
            told,
            StakeResultPanel.FormatCalculation(OpenMatches.Settle("m", MatchOutcome.Won, waves: 6)!, terms)
        );
    }

    [Theory]
    [InlineData(false, true, 40)]
    [InlineData(true, false, 50)]
    public void Pilots_take_part_and_spend_energy_in_matches_but_not_in_survival_races(
        bool isRace,
        bool flies,
        int rested
    )
    {
        int[] crew = [21, 1, 4];
        PilotManager.SetCaptain(crew[0]);
        PilotManager.SetCoPilot(1, crew[1]);
        PilotManager.SetCoPilot(2, crew[2]);
        // Left over from an earlier battle.
        BattleEquipment.IsCaptainActive = BattleEquipment.IsCoPilot2Active = isRace;
        int energy = PlayerEnergy.GetAmount();
        // The flags hold the opposite of what is expected, so this call has to switch them itself:
        // off for a race, on for a match.
        Assert.True(
            OpenMatches.TryPayAndAdd(
                new("m", "", DateTime.UnixEpoch, 10, Race: isRace ? new(SurvivalRaceKind.Survival30, false) : null)
            )
        );
        Assert.Equal(
            (flies, flies, energy - 10),
            (BattleEquipment.IsCaptainActive, BattleEquipment.IsCoPilot2Active, PlayerEnergy.GetAmount())
        );
        // Each pilot starts at 50. A match takes 10 away at once and a race takes nothing, while
        // the player pays 10 energy for either.
        Assert.All(crew, pilot => Assert.Equal(rested, PilotManager.GetEnergy(pilot)));
        OpenMatches.Settle("m", MatchOutcome.CalledOff);
        Assert.All(crew, static pilot => Assert.Equal(50, PilotManager.GetEnergy(pilot)));
        Assert.Equal(energy, PlayerEnergy.GetAmount());
    }

    [Theory]
    [InlineData(MatchOutcome.CalledOff, 0)]
    [InlineData(MatchOutcome.Lost, 10)]
    public void Energy_counts_as_spent_only_when_it_can_no_longer_be_refunded(MatchOutcome outcome, int spent)
    {
        WheelEvent.IsRunning = true;
        Assert.True(OpenMatches.TryPayAndAdd(new("m", "", DateTime.UnixEpoch, 10)));
        OpenMatches.Settle("m", outcome);
        // Energy starts at 100 and the match costs 10: calling it off leaves 0 used and 100 owned,
        // a defeat leaves 10 used and 90 owned.
        Assert.Equal((spent, 100 - spent), (WheelEvent.UsedEnergy, PlayerEnergy.GetAmount()));
    }

    [Theory]
    [InlineData(RewardType.Gold, WeeklyQuest.CollectGold)]
    [InlineData(RewardType.Crystal, WeeklyQuest.CollectCrystals)]
    public void Refunded_stake_does_not_count_as_earned_for_quests(RewardType currency, WeeklyQuest quest)
    {
        // The grant may itself count towards the quest, so balance and progress are both read
        // after it.
        Rewards.Grant(currency, 500, TransactionSource.Cheat, null);
        int owned = Rewards.GetOwnedAmount(currency);
        int counted = QuestManager.Instance.Weekly.GetProgress((int)quest);
        Assert.True(
            OpenMatches.TryPayAndAdd(new("m", "", DateTime.UnixEpoch, 0, StakeAmount: 100, Currency: currency))
        );
        OpenMatches.Settle("m", MatchOutcome.CalledOff);
        Assert.Equal(
            (owned, counted),
            (Rewards.GetOwnedAmount(currency), QuestManager.Instance.Weekly.GetProgress((int)quest))
        );
    }
}
