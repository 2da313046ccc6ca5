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
    public static int MonthNumberAt(DateTime now) => now.Year * 12 + now.Month + (now.Day > LastDay ? 1 : 0);

    /// <summary>
    /// Starts a new month with 0 points. Points from before the previous month stay owed if they were never paid.
    /// </summary>
    public static void StartMonth(ClanMateRecord mate, int month)
    {
        if (mate.CurrentMonth == month)
            return;
        bool isPreviousMonthPaid = mate.LastPaidMonth == mate.CurrentMonth - 1;
        int unpaid = isPreviousMonthPaid ? 0 : mate.OlderUnpaidPoints + mate.PreviousMonthPoints;
        bool isNextMonth = month == mate.CurrentMonth + 1;
        if (isNextMonth)
        {
            mate.OlderUnpaidPoints = unpaid;
            mate.PreviousMonthPoints = mate.CurrentMonthPoints;
        }
        else
        {
            mate.OlderUnpaidPoints = unpaid + mate.CurrentMonthPoints;
            mate.PreviousMonthPoints = 0;
        }
        // Also reset the payment, which may have been recorded while the clock was ahead.
        mate.CurrentMonth = month;
        mate.CurrentMonthPoints = 0;
        mate.LastPaidMonth = 0;
    }

    /// <summary>
    /// Pays the reward for the finished month if that was not done yet, and returns it to be shown. Returns null if the
    /// member has too few points, or if the reward was paid earlier and the last days of the month are over.
    /// </summary>
    public ClanMonthReward? Pay(Clan clan, ClanMateRecord mate)
    {
        int currentMonth = MonthNumberAt(clock.UtcNow);
        int finishedMonth = currentMonth - 1;
        StartMonth(mate, currentMonth);
        int points = mate.OlderUnpaidPoints + mate.PreviousMonthPoints;
        bool isPaid = mate.LastPaidMonth == finishedMonth;
        bool isRewardShown = clock.UtcNow.Day > LastDay;
        if (points < PointsPerGold || (isPaid && !isRewardShown))
            return null;
        int total =
            mate.OlderUnpaidPoints + clans.GetMates(clan).Sum(other => PreviousMonthPoints(other, currentMonth));
        ClanMonthReward reward = new()
        {
            Month = finishedMonth,
            Share = (float)points / Math.Max(1, total),
            ClanGold = points / PointsPerGold,
            TotalClanGold = total / PointsPerGold,
        };
        if (!isPaid)
        {
            mate.LastPaidMonth = finishedMonth;
            mate.Member.ClanGold += reward.ClanGold;
            mate.MonthRewards = [reward, .. mate.MonthRewards.Take(MaxRewards - 1)];
        }
        clans.Put(mate);
        return reward;
    }

    static int PreviousMonthPoints(ClanMateRecord mate, int month)
    {
        StartMonth(mate, month);
        return mate.PreviousMonthPoints;
    }
}
