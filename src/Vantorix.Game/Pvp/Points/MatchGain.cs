namespace Vantorix.Game;

/// <summary>
/// Changes to the player's progress by a decided match. <see cref="Apply"/> books them once, all together; the result
/// screen only displays them.
/// </summary>
/// <param name="Streak">Number of wins in a row after this match.</param>
/// <param name="Gold">Gold for the waves reached and for a win, without the stake.</param>
/// <param name="Prizes">Rewards for the win streak.</param>
/// <param name="EventCoins">Event coins for a win; 0 if no event is running.</param>
public sealed record MatchGain(
    PointsAtStake PointsAtStake,
    bool IsWon,
    int PointsBefore,
    int PointsAfter,
    int Streak,
    int Gold,
    Prize[] Prizes,
    int EventCoins
)
{
    const int MaxGold = 600;
    const int MaxLevelBonus = 300;

    /// <summary>Points that a win must bring, besides the largest possible bonus, to extend the win streak.</summary>
    const int MinPointsForStreak = 8;

    /// <summary>
    /// With more recent matches than this against the same opponent, a win does not count for the achievement for
    /// consecutive wins. Otherwise, two players could agree on who wins.
    /// </summary>
    const int MaxRepeatsForAchievement = 2;
    const int MaxEventCoinsPerDay = 99;
    const int FriendMatchClanPoints = 50;

    /// <summary>Net gain or loss from the stake, in its currency.</summary>
    public int StakeChange { get; init; }

    /// <summary>Returns the amount gained in a currency, not counting the stake.</summary>
    public int GetGainedAmount(RewardType currency)
    {
        int fromPrizes = Prizes.Where(prize => prize.Id == currency).Sum(static prize => prize.Amount);
        return currency == RewardType.Gold ? Gold + fromPrizes : fromPrizes;
    }

    /// <summary>Grants and records everything that the result of a match brings, except the stake.</summary>
    /// <param name="waves">Waves reached; 0 if unknown, because the match ended without the player.</param>
    public static MatchGain Apply(PointsAtStake atStake, bool isWon, int waves, string matchId)
    {
        // The points come first, because their level decides how much gold the player gets.
        int pointsBefore = ProtectedData.Get(SaveKeys.PvpPoints);
        int pointsAfter = CalculatePointsAfter(atStake, isWon, pointsBefore);
        if (!isWon)
            ClaimRewardsBeforeLoss(pointsAfter);
        ProtectedData.Set(SaveKeys.PvpPoints, pointsAfter);
        DailyMatchRewards.AddPoints(pointsAfter - pointsBefore);

        // The rewards for a win streak include this match.
        CountMatch(atStake, isWon);
        UpdateWinStreak(atStake, isWon);
        int gold = GrantGold(atStake, isWon, waves, pointsAfter, matchId);
        Prize[] prizes = atStake.HasRoomCode ? [] : WinStreakRewards.Claim(matchId);
        int eventCoins = GrantEventCoins(isWon);

        CountForQuests(atStake, isWon, gold);
        ReportResult(atStake, isWon, matchId);
        PointReports.AddReport(matchId, pointsAfter - pointsBefore);
        return new(atStake, isWon, pointsBefore, pointsAfter, MatchRecords.GetWinStreak(), gold, prizes, eventCoins);
    }

    static int CalculatePointsAfter(PointsAtStake atStake, bool isWon, int pointsBefore)
    {
        if (!atStake.ChangesPoints)
            return pointsBefore;
        return Math.Max(0, pointsBefore + (isWon ? atStake.PointsForWin : -atStake.PointsForDefeat));
    }

    /// <summary>
    /// Claims rewards that the player has already earned. After the loss, there may not be enough points for them.
    /// </summary>
    static void ClaimRewardsBeforeLoss(int pointsAfter)
    {
        AchievementManager.ClaimStepsBeforePointLoss(pointsAfter);
        MatchLevelRewards.PayBeforeLoss(pointsAfter);
    }

    static void CountMatch(PointsAtStake atStake, bool isWon)
    {
        MatchRecords.MarkPlayed();
        MatchFormat format = MatchFormat.ForKind(atStake.Kind);
        MatchRecords.CountMatch(format, isWon);
        if (isWon)
            MatchEvent.CountWin(format, atStake.HasRoomCode ? 0 : atStake.OpponentIds.Length);
        if (atStake.OpponentIds.Length == 1)
            MatchOpponents.CountResult(atStake.OpponentIds[0], isWon);
        bool isWinWithoutPoints = isWon && atStake.PointsForWin <= 0;
        if (atStake.Kind != MatchKind.Arena && format.PlayersPerTeam == 1 && !isWinWithoutPoints)
            AdjustDifficulty(isWon, isDuel: format.PlayerCount == 2);
    }

    /// <summary>Makes later matches harder after a win, and easier after a defeat.</summary>
    static void AdjustDifficulty(bool isWon, bool isDuel)
    {
        if (isWon)
            WinnerHandicap.CountWin(isDuel);
        else
            WinnerHandicap.CountDefeat(isDuel);
    }

    /// <summary>Updates the streak for which there are rewards. A win must bring enough points to extend it.</summary>
    static void UpdateWinStreak(PointsAtStake atStake, bool isWon)
    {
        bool countsForStreak = atStake.PointsForWin >= MinPointsForStreak + MatchPointCalculator.MaxWinBonus;
        if (!isWon)
            MatchRecords.ResetWinStreak();
        else if (countsForStreak)
            MatchRecords.ExtendWinStreak();
    }

    static int GrantGold(PointsAtStake atStake, bool isWon, int waves, int points, string matchId)
    {
        int gold = CalculateGold(atStake, isWon, waves, points);
        // A result without waves has come late. The pilots who are aboard now may not have flown in that match.
        if (waves > 0)
            gold = BattleGold.AddPilotBonus(gold);
        Rewards.Grant(RewardType.Gold, gold, TransactionSource.PvP, matchId);
        return gold;
    }

    /// <summary>
    /// Returns the gold for the waves reached and the points of a win, plus a bonus for the player level.
    /// </summary>
    static int CalculateGold(PointsAtStake atStake, bool isWon, int waves, int points)
    {
        const int PlayerLevelThatDoublesGold = 300;
        int pointLevel = MatchPointCalculator.GetLevel(points);
        int goldPerWave = 5 + pointLevel / 2;
        int goldPerPoint = 3 + pointLevel;
        int goldForWin = isWon ? atStake.PointsForWin * goldPerPoint : 0;
        int gold = Math.Min(MaxGold, waves * goldPerWave + goldForWin);
        gold += Math.Min(MaxLevelBonus, gold * Inventory.GetProfileLevel() / PlayerLevelThatDoublesGold);
        // Matches with random ships pay a fifth more, and those with a room code only a third.
        if (atStake.Kind is MatchKind.PvP1vs1Random or MatchKind.PvP1vs3Random)
            gold += gold / 5;
        if (atStake.HasRoomCode)
            gold /= 3;
        // Round down to tens.
        return gold / 10 * 10;
    }

    /// <summary>Grants the event coins for a win, and returns their number.</summary>
    static int GrantEventCoins(bool isWon)
    {
        float percent = isWon && BattleManager.HasInstance ? BattleManager.Instance.Stones.EventCoinPercent : 0;
        return BattleEndRewards.GrantEventCoins("PvP", percent, MaxEventCoinsPerDay, EventCoinSource.Pvp);
    }

    static void CountForQuests(PointsAtStake atStake, bool isWon, int gold)
    {
        QuestManager.Instance.AddDailyQuestProgress(DailyQuest.FlyMatch, 1);
        MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.FlyMatch, 1);
        DailyGoldTasks.AddBattleGold(GoldTask.Matches, gold);
        AchievementManager.MatchesPlayed++;
        CountForAchievement(atStake, isWon);
        if (isWon && atStake.PointsForWin > 0)
        {
            QuestManager.Instance.AddWeeklyQuestProgress(WeeklyQuest.WinPoints, atStake.PointsForWin);
            MissionTrack.AddProgress(MissionTrackKind.Match, 1);
            ClanPoints.Earn(ClanPointSource.PvP, atStake.PointsForWin);
        }
        // Matches among friends bring no points, but a win still contributes to the clan.
        if (isWon && atStake.Kind == MatchKind.PvP1vs1Friend)
            ClanPoints.Earn(ClanPointSource.PvPFriends, FriendMatchClanPoints);
        AchievementManager.Save();
    }

    /// <summary>
    /// Counts consecutive wins for their achievement. This is not the streak for which there are rewards: even a win
    /// that brings few points counts.
    /// </summary>
    static void CountForAchievement(PointsAtStake atStake, bool isWon)
    {
        if (!isWon)
            AchievementManager.MatchesWonInARow = 0;
        else if (CanCountForAchievement(atStake))
            AchievementManager.MatchesWonInARow++;
    }

    static bool CanCountForAchievement(PointsAtStake atStake)
    {
        // Clan matches use room codes like matches among friends, but they count.
        if (atStake.HasRoomCode && atStake.Kind != MatchKind.PvP1vs1Clan)
            return false;
        if (atStake.OpponentIds.Length != 1)
            return true;
        string opponentId = atStake.OpponentIds[0];
        return MatchOpponents.RecentOpponentIds.Count(id => id == opponentId) <= MaxRepeatsForAchievement;
    }

    static void ReportResult(PointsAtStake atStake, bool isWon, string matchId)
    {
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogMatch(matchId, atStake.Kind, isWon, matchId);
        MatchSize size = atStake.OpponentIds.Length > 1 ? MatchSize.FourPlayers : MatchSize.TwoPlayers;
        if (isWon)
            AnalyticsManager.Instance.ReportMatchWin(size, atStake.PointsForWin);
        else
            AnalyticsManager.Instance.ReportMatchLoss(size, atStake.PointsForDefeat);
    }
}
