namespace Vantorix.Tests;

public class MatchPointsTests
{
    public MatchPointsTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
    }

    [Theory]
    [InlineData(PVPType.PvP1vs1, 0, 0, 0, 0, 20, 15)]
    [InlineData(PVPType.PvP1vs1Super, 0, 0, 0, 0, 13, 10)]
    [InlineData(PVPType.PvP1vs1Champion, 0, 0, 0, 0, 40, 30)]
    [InlineData(PVPType.PvP1vs1Super, 30_000, 0, 0, 0, 9, 33)]
    [InlineData(PVPType.PvP1vs1Super, 0, 30_000, 0, 0, 28, 0)]
    [InlineData(PVPType.PvP1vs1, 0, 0, 5, 0, 10, 7)]
    [InlineData(PVPType.PvP1vs1, 0, 0, 5, 3, 5, 3)]
    [InlineData(PVPType.PvP1vs1Champion, 0, 0, 9, 2, 0, 0)]
    public void Win_brings_more_points_against_strong_opponents_and_fewer_against_the_same_one_again(
        PVPType kind,
        int own,
        int rival,
        int met,
        int beaten,
        int win,
        int lose
    )
    {
        MatchScores.AddOpponents(Enumerable.Repeat("rival", met));
        for (int i = 0; i < beaten; i++)
            MatchScores.Count("rival", isWon: true);
        PVPPointCalculator points = new(kind);
        Assert.Equal(
            (win, lose),
            (points.GetPVP2WinPoint(own, "rival", rival, out int bonus), points.GetPVP2LosePoint(own, "rival", rival))
        );
        Assert.Equal(0, bonus);
    }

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
                new MatchWorth(PVPType.PvP2vs2, false, 20, 0, 15, [])
                    .WithCarryBonus(own, mate, [own, mate, .. rivals])
                    .Win
            )
        );

    [Fact]
    public void Team_win_pays_the_points_agreed_at_the_start_plus_the_bonus_for_a_weak_team_mate()
    {
        MatchWorth worth = new(PVPType.PvP2vs2, false, 20, 4, 15, ["a", "b"]);
        Stakes.TryTake(new("m", "", DateTime.UnixEpoch, 0, worth: worth));
        MatchScores.AddOpponents(Enumerable.Repeat(worth.Rivals, 9).SelectMany(static met => met));
        Stakes.RaiseWorth("m", 12, 2, [12, 2, 12, 12]);
        Assert.Equal(
            (25, 4, 5),
            Stakes.Settle("m", MatchOutcome.Won) is { } gain
                ? (gain.Points, gain.Worth.Bonus, gain.Worth.Best)
                : default
        );
    }

    [Fact]
    public void Clan_tour_match_does_not_change_the_points_of_the_player()
    {
        DecodeData.Set(SaveKeys.PVP_POINT, 100);
        foreach (MatchOutcome outcome in (MatchOutcome[])[MatchOutcome.Lost, MatchOutcome.Won])
        {
            Stakes.TryTake(
                new(
                    $"{outcome}",
                    "",
                    DateTime.UnixEpoch,
                    0,
                    worth: new(PVPType.PVP1vs1ClanTour, false, 20, 0, 15, ["rival"])
                )
            );
            Assert.Equal(100, Stakes.Settle($"{outcome}", outcome)!.Points);
        }
        Assert.Equal((100, 0), (DecodeData.Get(SaveKeys.PVP_POINT), DailyTrack.Points));
    }

    [Fact]
    public void Win_streak_rewards_are_paid_once_and_only_as_far_as_combat_power_has_unlocked_them()
    {
        (ItemManager.combatPower, int gold) = (100_000, Rewards.Owned(TypeRewardAll.GOLD));
        for (int won = 0; won < 5; won++)
            ItemManager.AddWinStreak();
        Assert.Equal([new(TypeRewardAll.GOLD, 1000), new(TypeRewardAll.CRYSTAL, 1)], WinStreak.Claim("a"));
        Assert.Empty(WinStreak.Claim("b"));
        Assert.Equal(gold + 1000, Rewards.Owned(TypeRewardAll.GOLD));
    }

    [Fact]
    public void Daily_reward_that_a_defeat_puts_out_of_reach_is_paid_first_and_not_offered_again()
    {
        DailyTrack.Count(23);
        DailyTrack.Count(-14);
        Assert.Equal((9, true, 1), (DailyTrack.Points, DailyTrack.IsClaimed(0), DailyTrack.Next));
    }

    [Fact]
    public void Match_result_counts_once_however_often_it_is_reported()
    {
        ItemManager.AddPVPEnergy(100);
        MatchWorth worth = new(PVPType.PvP1vs1, false, 20, 0, 15, ["rival"]);
        Assert.True(Stakes.TryTake(new("m", "", DateTime.UnixEpoch, 10, worth: worth)));
        Assert.Equal(20, Stakes.Settle("m", MatchOutcome.Won)!.Points);
        Assert.Null(Stakes.Settle("m", MatchOutcome.Won));
        Assert.Null(Stakes.Settle("m", MatchOutcome.Lost));
        Assert.Equal(
            (20, (1, 0), 1),
            (DecodeData.Get(SaveKeys.PVP_POINT), MatchScores.ScoreAgainst("rival"), ItemManager.GetTotalMatchPVP())
        );
        Stakes.TryTake(new("n", "", DateTime.UnixEpoch, 10, worth: worth));
        Assert.Null(Stakes.Settle("n", MatchOutcome.CalledOff));
        Assert.Equal((20, 1), (DecodeData.Get(SaveKeys.PVP_POINT), ItemManager.GetTotalMatchPVP()));
    }

    [Theory]
    [InlineData(false, TypeRewardAll.GOLD)]
    [InlineData(false, TypeRewardAll.CRYSTAL)]
    [InlineData(true, TypeRewardAll.GOLD)]
    [InlineData(true, TypeRewardAll.CRYSTAL)]
    public void Result_screen_and_message_for_absent_players_both_include_all_gold_from_a_match(
        bool isByCode,
        TypeRewardAll currency
    )
    {
        Rewards.Grant(currency, 500, TransactionSource.Cheat, null);
        // The second win in a row brings a prize.
        ItemManager.AddWinStreak();
        int before = Rewards.Owned(TypeRewardAll.GOLD);
        Stake stake = new(
            "m",
            "",
            DateTime.UnixEpoch,
            0,
            currency,
            bet: 100,
            prize: 200,
            worth: new(PVPType.PvP1vs1, isByCode, 20, 0, 15, ["rival"])
        );
        Assert.True(Stakes.TryTake(stake));
        MatchGain gain = Stakes.Settle("m", MatchOutcome.Won, waves: 10)!;
        int brought = Rewards.Owned(TypeRewardAll.GOLD) - before;
        Assert.Contains(
            $"+{Localizer.Number(brought)}",
            MissedMatchResults.Describe(stake, MatchOutcome.Won, gain).Words
        );
        BetType bet = currency == TypeRewardAll.GOLD ? BetType.Gold : BetType.Crystal;
        int besidePoints = isByCode ? 0 : gain.AmountGained(TypeRewardAll.GOLD);
        Assert.Equal(
            brought,
            besidePoints
                + (bet == BetType.Gold ? ResultStake.ChangeOf(gain, bet) : 0)
                + ResultFound.ItemsOf(gain, bet).Sum(static found => found.Amount)
        );
    }

    /// <summary>The result shows how the change of the player's balance is calculated.</summary>
    [Theory]
    [InlineData(PVPType.PvP1vs1Clan, 4, BetType.Crystal, "8 − 4")]
    [InlineData(PVPType.PvP1vs1, 1000, BetType.Gold, "1,900 − 1,000 + 10")]
    public void Match_result_shows_the_promised_prize_minus_the_stake(
        PVPType kind,
        int bet,
        BetType currency,
        string told
    )
    {
        MatchTerms terms = new(kind, bet, currency, "4711");
        TypeRewardAll purse = BetWinnings.CurrencyOf(terms);
        Rewards.Grant(purse, bet, TransactionSource.Cheat, null);
        Assert.True(
            Stakes.TryTake(
                new(
                    "m",
                    "",
                    DateTime.UnixEpoch,
                    0,
                    purse,
                    bet,
                    BetWinnings.PrizeOf(terms),
                    new(kind, true, 0, 0, 0, ["rival"])
                )
            )
        );
        Assert.Equal(told, ResultStake.CalculationOf(Stakes.Settle("m", MatchOutcome.Won, waves: 6)!, terms));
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
        PilotManager.SetPilotUsing(crew[0]);
        PilotManager.SetCoPilotUsing(1, crew[1]);
        PilotManager.SetCoPilotUsing(2, crew[2]);
        // Left over from an earlier battle.
        ItemManager.isActivePilot = ItemManager.isActiveCoPilot2 = isRace;
        int energy = ItemManager.GetPVPEnergy();
        Assert.True(
            Stakes.TryTake(
                new("m", "", DateTime.UnixEpoch, 10, race: isRace ? new(PvPSurvivalType.Survival30, false) : null)
            )
        );
        Assert.Equal(
            (flies, flies, energy - 10),
            (ItemManager.isActivePilot, ItemManager.isActiveCoPilot2, ItemManager.GetPVPEnergy())
        );
        Assert.All(crew, pilot => Assert.Equal(rested, PilotManager.GetPilotEnergy(pilot)));
        Stakes.Settle("m", MatchOutcome.CalledOff);
        Assert.All(crew, static pilot => Assert.Equal(50, PilotManager.GetPilotEnergy(pilot)));
        Assert.Equal(energy, ItemManager.GetPVPEnergy());
    }

    [Theory]
    [InlineData(MatchOutcome.CalledOff, 0)]
    [InlineData(MatchOutcome.Lost, 10)]
    public void Energy_counts_as_spent_only_when_it_can_no_longer_be_refunded(MatchOutcome outcome, int spent)
    {
        ItemManager.isSpinEvent = true;
        Assert.True(Stakes.TryTake(new("m", "", DateTime.UnixEpoch, 10)));
        Stakes.Settle("m", outcome);
        Assert.Equal((spent, 100 - spent), (ItemManager.GetConsumeEnergySpin(), ItemManager.GetPVPEnergy()));
    }

    [Theory]
    [InlineData(TypeRewardAll.GOLD, NewQuestManager.CollectGold)]
    [InlineData(TypeRewardAll.CRYSTAL, NewQuestManager.CollectCrystals)]
    public void Refunded_stake_does_not_count_as_earned_for_quests(TypeRewardAll currency, int quest)
    {
        Rewards.Grant(currency, 500, TransactionSource.Cheat, null);
        int owned = Rewards.Owned(currency);
        int counted = NewQuestManager.instance.Weekly.GetProgress(quest);
        Assert.True(Stakes.TryTake(new("m", "", DateTime.UnixEpoch, 0, bet: 100, currency: currency)));
        Stakes.Settle("m", MatchOutcome.CalledOff);
        Assert.Equal((owned, counted), (Rewards.Owned(currency), NewQuestManager.instance.Weekly.GetProgress(quest)));
    }
}
