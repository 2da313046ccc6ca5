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
    MatchWorth Worth,
    bool IsWon,
    int PointsBefore,
    int PointsAfter,
    int Streak,
    int Gold,
    Prize[] Prizes,
    int EventCoins
)
{
    /// <summary>Net gain or loss from the stake, in its currency.</summary>
    public int StakeChange { get; init; }

    /// <summary>Returns the amount gained in a currency, not counting the stake.</summary>
    public int GetGainedAmount(RewardType currency)
    {
        int fromPrizes = Prizes.Where(prize => prize.Id == currency).Sum(static prize => prize.Amount);
        return currency == RewardType.Gold ? Gold + fromPrizes : fromPrizes;
    }

    const int MaxGold = 600;
    const int MaxLevelBonus = 300;

    /// <summary>Points that a win must bring, besides the largest possible bonus, to extend the win streak.</summary>
    const int MinPointsForStreak = 8;
    const int MaxEventCoinsPerDay = 99;
    const int FriendMatchClanPoints = 50;

    /// <summary>
    /// With more recent matches than this against the same opponent, a win does not count as consecutive. Otherwise,
    /// two players could agree on who wins.
    /// </summary>
    const int MaxRepeatsForStreak = 2;

    /// <summary>Grants and records everything that the result of a match brings, except the stake.</summary>
    /// <param name="waves">Waves reached; 0 if unknown, because the match ended without the player.</param>
    public static MatchGain Apply(MatchWorth worth, bool isWon, int waves, string matchId)
    {
        int pointsBefore = ProtectedData.Get(SaveKeys.PvpPoints);
        int pointsAfter = pointsBefore;
        if (worth.ChangesPoints)
            pointsAfter = Math.Max(0, pointsBefore + (isWon ? worth.PointsForWin : -worth.PointsForDefeat));
        if (!isWon)
        {
            // The player may no longer have enough points for rewards that are still unclaimed.
            AchievementManager.ClaimStepsBeforePointLoss(pointsAfter);
            MatchLevelRewards.PayBeforeLoss(pointsAfter);
        }
        ProtectedData.Set(SaveKeys.PvpPoints, pointsAfter);
        DailyMatchRewards.AddPoints(pointsAfter - pointsBefore);
        CountMatch(worth, isWon);
        UpdateWinStreak(worth, isWon);
        int gold = CalculateGold(worth, isWon, waves, pointsAfter);
        // A result without waves has come late. The pilots who are aboard now may not have flown in that match.
        if (waves > 0)
            gold = BattleGold.AddPilotBonus(gold);
        Rewards.Grant(RewardType.Gold, gold, TransactionSource.PvP, matchId);
        Prize[] prizes = worth.HasRoomCode ? [] : WinStreakRewards.Claim(matchId);
        int eventCoins = GrantEventCoins(isWon);
        CountForQuests(worth, isWon, gold);
        ReportResult(worth, isWon, matchId);
        PointReports.AddReport(matchId, pointsAfter - pointsBefore);
        return new(worth, isWon, pointsBefore, pointsAfter, MatchRecords.GetWinStreak(), gold, prizes, eventCoins);
    }

    static void CountMatch(MatchWorth worth, bool isWon)
    {
        MatchGate.MarkPlayed();
        MatchFormat format = MatchFormat.ForKind(worth.Kind);
        MatchRecords.CountMatch(format, isWon);
        if (isWon)
            MatchEvent.CountWin(format, worth.HasRoomCode ? 0 : worth.OpponentIds.Length);
        if (worth.OpponentIds.Length == 1)
            MatchScores.CountResult(worth.OpponentIds[0], isWon);
        bool isWinWithoutPoints = isWon && worth.PointsForWin <= 0;
        if (worth.Kind != MatchKind.Arena && format.PlayersPerTeam == 1 && !isWinWithoutPoints)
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

    static void UpdateWinStreak(MatchWorth worth, bool isWon)
    {
        bool countsForStreak = worth.PointsForWin >= MinPointsForStreak + MatchPointCalculator.MaxWinBonus;
        if (!isWon)
            MatchRecords.ResetWinStreak();
        else if (countsForStreak)
            MatchRecords.ExtendWinStreak();
    }

    /// <summary>
    /// Returns the gold for the waves reached and the points of a win, plus a bonus for the player level.
    /// </summary>
    static int CalculateGold(MatchWorth worth, bool isWon, int waves, int points)
    {
        const int PlayerLevelThatDoublesGold = 300;
        int pointLevel = MatchPointCalculator.GetLevel(points);
        int goldPerWave = 5 + pointLevel / 2;
        int goldPerPoint = 3 + pointLevel;
        int goldForWin = isWon ? worth.PointsForWin * goldPerPoint : 0;
        int gold = Math.Min(MaxGold, waves * goldPerWave + goldForWin);
        gold += Math.Min(MaxLevelBonus, gold * Inventory.GetProfileLevel() / PlayerLevelThatDoublesGold);
        // Matches with random ships pay a fifth more, and those with a room code only a third.
        if (worth.Kind is MatchKind.PvP1vs1Random or MatchKind.PvP1vs3Random)
            gold += gold / 5;
        if (worth.HasRoomCode)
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

    static void CountForQuests(MatchWorth worth, bool isWon, int gold)
    {
        QuestManager.Instance.AddDailyQuestProgress(QuestManager.FlyMatch, 1);
        MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.Match, 1);
        DailyGoldTasks.AddBattleGold(GoldTask.Matches, gold);
        AchievementManager.MatchesPlayed++;
        if (!isWon)
            AchievementManager.MatchesWonInARow = 0;
        else if (IsCountedAsConsecutive(worth))
            AchievementManager.MatchesWonInARow++;
        if (isWon && worth.PointsForWin > 0)
        {
            QuestManager.Instance.AddWeeklyQuestProgress(QuestManager.WinPoints, worth.PointsForWin);
            MissionTrack.AddProgress((int)MissionTrackKind.PvpQuest, 1);
            ClanPoints.Earn(ClanPointSource.PvP, worth.PointsForWin);
        }
        // Matches among friends are worth no points, but a win still contributes to the clan.
        if (isWon && worth.Kind == MatchKind.PvP1vs1Friend)
            ClanPoints.Earn(ClanPointSource.PvPFriends, FriendMatchClanPoints);
        AchievementManager.Save();
    }

    /// <summary>Whether a win counts for the achievement for consecutive wins.</summary>
    static bool IsCountedAsConsecutive(MatchWorth worth)
    {
        // Clan matches use room codes like matches among friends, but they count.
        if (worth.HasRoomCode && worth.Kind != MatchKind.PvP1vs1Clan)
            return false;
        if (worth.OpponentIds.Length != 1)
            return true;
        string opponentId = worth.OpponentIds[0];
        return MatchScores.RecentOpponentIds.Count(id => id == opponentId) <= MaxRepeatsForStreak;
    }

    static void ReportResult(MatchWorth worth, bool isWon, string matchId)
    {
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogMatch(matchId, worth.Kind, isWon, matchId);
        MatchSize size = worth.OpponentIds.Length > 1 ? MatchSize.FourPlayers : MatchSize.TwoPlayers;
        if (isWon)
            AnalyticsManager.Instance.ReportMatchWin(size, worth.PointsForWin);
        else
            AnalyticsManager.Instance.ReportMatchLoss(size, worth.PointsForDefeat);
    }
}
