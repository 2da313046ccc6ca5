namespace Vantorix.Server;

/// <summary>
/// Rewards members with clan gold for their clan points of a month. The month ends with the 27th. On the remaining days
/// members see their reward, and earn points for the next month. Those who were away see it on their next visit.
/// </summary>
public sealed class ClanMonthRewards(ServerClock clock, ClanRegistry clans)
{
    const int LastDay = 27;
    const int PointsPerGold = 100;
    const int MaxRewards = 6;

    /// <summary>Counts the months since the year 0. The days after the 27th belong to the next one.</summary>
    public static int GetMonthNumber(DateTime now) => now.Year * 12 + now.Month + (now.Day > LastDay ? 1 : 0);

    /// <summary>
    /// Starts counting the player's points for this month, if that has not been done yet. His points for earlier months
    /// are kept until they are paid, however long he stays away. An example: he has 300 points from May, which were not
    /// paid yet, and 200 from June. If he returns in July, June is the previous month, and the 300 points are older
    /// ones. If he returns in August, all 500 are older ones.
    /// </summary>
    public static void StartMonth(ClanPlayer player, int month)
    {
        if (player.CurrentMonth == month)
            return;
        bool isPreviousMonthPaid = player.LastPaidMonth == player.CurrentMonth - 1;
        if (isPreviousMonthPaid)
            player.OlderUnpaidPoints = 0;
        else
            player.OlderUnpaidPoints += player.PreviousMonthPoints;
        bool hasSkippedMonths = month != player.CurrentMonth + 1;
        if (hasSkippedMonths)
            player.OlderUnpaidPoints += player.CurrentMonthPoints;
        player.PreviousMonthPoints = hasSkippedMonths ? 0 : player.CurrentMonthPoints;
        // Also reset the payment, which may have been recorded while the clock was ahead.
        player.CurrentMonth = month;
        player.CurrentMonthPoints = 0;
        player.LastPaidMonth = 0;
    }

    /// <summary>
    /// Pays the reward for the finished month if that has not been done yet, and returns it to be shown. Returns null
    /// if the player has too few points, or if the reward was paid earlier and the last days of the month are over.
    /// </summary>
    public ClanMonthReward? Pay(Clan clan, ClanPlayer player)
    {
        int currentMonth = GetMonthNumber(clock.UtcNow);
        int finishedMonth = currentMonth - 1;
        StartMonth(player, currentMonth);
        int rewardedPoints = player.OlderUnpaidPoints + player.PreviousMonthPoints;
        bool isPaid = player.LastPaidMonth == finishedMonth;
        bool isRewardShown = clock.UtcNow.Day > LastDay;
        if (rewardedPoints < PointsPerGold || (isPaid && !isRewardShown))
            return null;
        int pointsOfClan =
            player.OlderUnpaidPoints
            + clans.UpdateAndGetMembers(clan).Sum(member => StartMonthAndGetPreviousPoints(member, currentMonth));
        ClanMonthReward reward = new()
        {
            Month = finishedMonth,
            Share = (float)rewardedPoints / Math.Max(1, pointsOfClan),
            ClanGold = rewardedPoints / PointsPerGold,
            TotalClanGold = pointsOfClan / PointsPerGold,
        };
        if (!isPaid)
        {
            player.LastPaidMonth = finishedMonth;
            player.Member.ClanGold += reward.ClanGold;
            player.MonthRewards = [reward, .. player.MonthRewards.Take(MaxRewards - 1)];
        }
        clans.Put(player);
        return reward;
    }

    /// <param name="member">
    /// A copy that is not stored. Members who have not been here yet start the month later.
    /// </param>
    static int StartMonthAndGetPreviousPoints(ClanPlayer member, int currentMonth)
    {
        StartMonth(member, currentMonth);
        return member.PreviousMonthPoints;
    }
}
