namespace Vantorix.Game;

/// <summary>
/// Changes to the player's progress by a decided match. They are booked once, all together; the result screen only
/// displays them.
/// </summary>
/// <param name="Prizes">Rewards for the win streak.</param>
/// <param name="EventCoins">Event coins for a win; 0 if no event is running.</param>
public sealed record MatchGain(
    MatchWorth Worth,
    bool IsWon,
    int PointsBefore,
    int Points,
    int Streak,
    int Gold,
    Prize[] Prizes,
    int EventCoins
)
{
    /// <summary>Net gain or loss from the stake, in its currency.</summary>
    public int Stake { get; init; }

    /// <summary>Returns the amount gained in a currency, not counting the stake.</summary>
    public int AmountGained(TypeRewardAll currency)
    {
        int fromPrizes = Prizes.Where(prize => prize.Id == currency).Sum(static prize => prize.Amount);
        return currency == TypeRewardAll.GOLD ? Gold + fromPrizes : fromPrizes;
    }

    const int MaxGold = 600;
    const int MaxLevelBonus = 300;
    const int MinPointsForStreak = 8;
    const int MaxEventCoinsPerDay = 99;
    const int FriendMatchClanPoints = 50;

    /// <summary>
    /// Number of recent matches against the same opponent up to which a win counts as consecutive. Beyond that, two
    /// players could agree on who wins.
    /// </summary>
    const int MaxRepeatsForStreak = 2;

    /// <param name="waves">Waves reached; 0 if unknown, because the match ended without the player.</param>
    public static MatchGain Apply(MatchWorth worth, bool isWon, int waves, string match)
    {
        int before = DecodeData.Get(SaveKeys.PVP_POINT);
        int after = before;
        if (worth.MovesPoints)
            after = Math.Max(0, isWon ? before + worth.Win : before - worth.Lose);
        if (!isWon)
        {
            AchievementManager.PayBeforeLoss(after);
            SeasonTrack.PayBeforeLoss(after);
        }
        DecodeData.Set(SaveKeys.PVP_POINT, after);
        DailyTrack.Count(after - before);
        MatchGate.MarkPlayed();
        MatchForm form = MatchForm.Of(worth.Kind);
        ItemManager.CountMatch(form, isWon);
        if (isWon)
            MatchEvent.CountWin(form, worth.IsByCode ? 0 : worth.Rivals.Length);
        if (worth.Rivals.Length == 1)
            MatchScores.Count(worth.Rivals[0], isWon);
        bool isWinWithoutPoints = isWon && worth.Win <= 0;
        if (worth.Kind != PVPType.PVPArena && form.Team == 1 && !isWinWithoutPoints)
            AdjustDifficulty(isWon, form.Seats == 2);
        bool countsForStreak = worth.Win >= MinPointsForStreak + PVPPointCalculator.MaxBonus;
        if (!isWon)
            ItemManager.ResetWinStreak();
        else if (countsForStreak)
            ItemManager.AddWinStreak();
        int gold = GoldOf(worth, isWon, waves, after);
        // Without waves the result is a late one, and other pilots may be aboard by then.
        if (waves > 0)
            gold = EndGameGoldManager.WithPilots(gold);
        Rewards.Grant(TypeRewardAll.GOLD, gold, TransactionSource.PvP, match);
        Prize[] prizes = worth.IsByCode ? [] : WinStreak.Claim(match);
        float eventCoins = isWon && GameManager.hasInstance ? GameManager.Instance.eventCoinPercent : 0;
        int coins = EndRewards.GrantEventCoins("PvP", eventCoins, MaxEventCoinsPerDay, EventCoinSource.Pvp);
        CountForQuests(worth, isWon, gold);
        Report(worth, isWon, match);
        PointReports.AddReport(match, after - before);
        return new(worth, isWon, before, after, ItemManager.GetWinStreak(), gold, prizes, coins);
    }

    static void Report(MatchWorth worth, bool isWon, string match)
    {
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnPlayPvp(match, worth.Kind, isWon, match);
        TypePvP size = worth.Rivals.Length > 1 ? TypePvP.PVP4 : TypePvP.PVP2;
        if (isWon)
            AnalyticsManager.Instance.WinPVP(size, worth.Win);
        else
            AnalyticsManager.Instance.LosePVP(size, worth.Lose);
    }

    static void AdjustDifficulty(bool isWon, bool isDuel)
    {
        if (isWon)
            PVPDifficultController.Win(isDuel);
        else
            PVPDifficultController.Lose(isDuel);
    }

    /// <summary>
    /// Returns the gold for the waves reached and the points of a win, plus a bonus for the user level.
    /// </summary>
    static int GoldOf(MatchWorth worth, bool isWon, int waves, int points)
    {
        int level = PVPPointCalculator.GetLevelPvP(points);
        int goldForWaves = waves * (level / 2 + 5);
        int goldForWin = isWon ? worth.Win * (level + 3) : 0;
        int gold = Math.Min(MaxGold, goldForWaves + goldForWin);
        gold += Math.Min(MaxLevelBonus, gold * Inventory.GetUserProfileLevel() / 300);
        if (worth.Kind is PVPType.PVP1vs1Random or PVPType.PVP1vs3Random)
            gold += gold / 5;
        // Rounded down to tens. Matches with a room code pay only a third.
        return worth.IsByCode ? gold / 30 * 10 : gold / 10 * 10;
    }

    static void CountForQuests(MatchWorth worth, bool isWon, int gold)
    {
        NewQuestManager.instance.AddDailyQuestProgress(NewQuestManager.FlyMatch, 1);
        NewbieEventManager.CompleteQuest(NewbieQuest.PVP, 1);
        DailyTaskManager.UpdateData(0, 0, 0, gold);
        AchievementManager.timesPlayPVP++;
        if (!isWon)
            AchievementManager.timeWinPVPConsecutive = 0;
        else if (CountsAsConsecutive(worth))
            AchievementManager.timeWinPVPConsecutive++;
        if (isWon && worth.Win > 0)
        {
            NewQuestManager.instance.AddWeeklyQuestProgress(NewQuestManager.WinPoints, worth.Win);
            OnlineQuestManager.AddProgress((int)TypeBattleQuest.PVP_QUEST, 1);
            GameRequests.Instance.ContributeClanPoint(ClanPointSupply.PvP, worth.Win);
        }
        // Matches among friends are worth no points, but a win still contributes to the clan.
        if (isWon && worth.Kind == PVPType.PvPSocketInvite)
            GameRequests.Instance.ContributeClanPoint(ClanPointSupply.PvPFriends, FriendMatchClanPoints);
        AchievementManager.UpdateData();
    }

    /// <summary>Whether a win counts for the achievement for consecutive wins.</summary>
    static bool CountsAsConsecutive(MatchWorth worth)
    {
        // Clan matches use room codes like matches among friends, but they count.
        if (worth.IsByCode && worth.Kind != PVPType.PvP1vs1Clan)
            return false;
        if (worth.Rivals.Length != 1)
            return true;
        string rival = worth.Rivals[0];
        return MatchScores.LastOpponents.Count(opponent => opponent == rival) <= MaxRepeatsForStreak;
    }
}
