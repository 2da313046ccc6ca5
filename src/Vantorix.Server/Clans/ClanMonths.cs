namespace Vantorix.Server;

/// <summary>
/// Rewards members with clan gold for their clan points of a month. The month ends with the 27th, and on the remaining
/// days members see their reward; those who were away see it on their next visit. Points earned on these days count for
/// the next month.
/// </summary>
public sealed class ClanMonths(ServerClock clock, ClanBook book)
{
    const int LastDay = 27;
    const int PointsPerGold = 100;
    const int MaxRewards = 6;

    public static int Of(DateTime now) => now.Year * 12 + now.Month + (now.Day > LastDay ? 1 : 0);

    /// <summary>
    /// Starts a new month with 0 points. Points from before the previous month stay owed if they were never paid.
    /// </summary>
    public static void StartMonth(ClanMate mate, int month)
    {
        if (mate.month == month)
            return;
        int unpaid = mate.paidMonth == mate.month - 1 ? 0 : mate.unpaid + mate.pointsBefore;
        if (mate.month == month - 1)
        {
            mate.unpaid = unpaid;
            mate.pointsBefore = mate.monthPoints;
        }
        else
        {
            mate.unpaid = unpaid + mate.monthPoints;
            mate.pointsBefore = 0;
        }
        // Also reset the payment, which may have been recorded while the clock was ahead.
        mate.month = month;
        mate.monthPoints = 0;
        mate.paidMonth = 0;
    }

    /// <summary>
    /// Pays the reward for the finished month, unless that was done before, and returns it. Null without enough points.
    /// Once it is paid, also null except on the last days of a month.
    /// </summary>
    public MemberRewardHistory? Pay(Clan clan, ClanMate mate)
    {
        int currentMonth = Of(clock.UtcNow);
        int finishedMonth = currentMonth - 1;
        StartMonth(mate, currentMonth);
        int points = mate.unpaid + mate.pointsBefore;
        bool isPaid = mate.paidMonth == finishedMonth;
        bool isRewardShown = clock.UtcNow.Day > LastDay;
        if (points < PointsPerGold || (isPaid && !isRewardShown))
            return null;
        int total = mate.unpaid + book.GetMates(clan).Sum(other => PointsBefore(other, currentMonth));
        MemberRewardHistory reward = new()
        {
            month = finishedMonth,
            rate = (float)points / Math.Max(1, total),
            prize = points / PointsPerGold,
            total = total / PointsPerGold,
        };
        if (!isPaid)
        {
            mate.paidMonth = finishedMonth;
            mate.member.gold += reward.prize;
            mate.months = [reward, .. mate.months.Take(MaxRewards - 1)];
        }
        book.Put(mate);
        return reward;
    }

    static int PointsBefore(ClanMate mate, int month)
    {
        StartMonth(mate, month);
        return mate.pointsBefore;
    }
}
