namespace Vantorix.Server;

/// <summary>
/// A clan earns gold for its members with their points. A month ends with its 27th day; on the days that are left of it everybody sees
/// what it has brought, and later who was not here on them. What is earned on them counts for the next one.
/// </summary>
public sealed class ClanMonths(ServerClock clock, ClanBook book)
{
    const int LastDay = 27, PointsOfGold = 100, Remembered = 6;

    public static int Of(DateTime now) => now.Year * 12 + now.Month + (now.Day > LastDay ? 1 : 0);

    /// <summary>A new month begins with nothing. What was earned before the last one and never paid waits.</summary>
    public static void Turn(ClanMate mate, int month)
    {
        if (mate.month == month)
            return;
        int unpaid = mate.paidMonth == mate.month - 1 ? 0 : mate.unpaid + mate.pointsBefore;
        (mate.unpaid, mate.pointsBefore) = mate.month == month - 1 ? (unpaid, mate.monthPoints) : (unpaid + mate.monthPoints, 0);
        // Nothing of this was ever paid, whatever a clock that ran ahead has noted.
        (mate.month, mate.monthPoints, mate.paidMonth) = (month, 0, 0);
    }

    /// <summary>None while the month runs, once its reward is paid, and for who has done nothing in the last one.</summary>
    public MemberRewardHistory? Pay(Clan clan, ClanMate mate)
    {
        int now = Of(clock.UtcNow), over = now - 1;
        Turn(mate, now);
        int points = mate.unpaid + mate.pointsBefore;
        if (clock.UtcNow.Day <= LastDay && mate.paidMonth == over || points < PointsOfGold)
            return null;
        int total = mate.unpaid + book.Mates(clan).Sum(other => PointsBefore(other, now));
        MemberRewardHistory reward = new() { month = over, rate = (float)points / Math.Max(1, total), prize = points / PointsOfGold, total = total / PointsOfGold };
        if (mate.paidMonth != over)
        {
            mate.paidMonth = over;
            mate.member.gold += reward.prize;
            mate.months = [reward, .. mate.months.Take(Remembered - 1)];
        }
        book.Put(mate);
        return reward;
    }

    static int PointsBefore(ClanMate mate, int now)
    {
        Turn(mate, now);
        return mate.pointsBefore;
    }
}
