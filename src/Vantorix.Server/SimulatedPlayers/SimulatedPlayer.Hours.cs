namespace Vantorix.Server;

// When a simulated player is online: several times a day, at hours of his own. The answer for a given moment is always
// the same.
public sealed partial class SimulatedPlayer
{
    /// <summary>One visit to the game. Its number is unique for this player.</summary>
    public readonly record struct Visit(DateTime Start, DateTime End, int Number);

    const int MaxVisitsPerDay = 8;

    IEnumerable<Visit> GetVisits(int day)
    {
        const int MinVisits = 3;
        const double MinMinutes = 20;
        const double MaxMinutes = 80;
        int count = MinVisits + (int)((MaxVisitsPerDay - MinVisits) * Skill * GetStableRandom("visits", day));
        for (int i = 0; i < count; i++)
        {
            int number = day * MaxVisitsPerDay + i;
            // The visits are spread over 24 hours, which begin at another time for each player. What lies beyond
            // midnight happens in the morning of the same day instead.
            double timeAfterFirst = (i + 0.6 * GetStableRandom("begins", number)) / count;
            double timeOfDay = (GetStableRandom("hour") + timeAfterFirst) % 1;
            DateTime start = DateTime.UnixEpoch.AddDays(day + timeOfDay);
            double minutes = MinMinutes + (MaxMinutes - MinMinutes) * GetStableRandom("stays", number);
            yield return new(start, start.AddMinutes(minutes), number);
        }
    }

    static int GetDay(DateTime time) => (int)(time - DateTime.UnixEpoch).TotalDays;

    /// <summary>
    /// Returns the visits that ended after <paramref name="since"/> and no later than <paramref name="now"/>.
    /// </summary>
    public IEnumerable<Visit> GetVisitsBetween(DateTime since, DateTime now)
    {
        // A visit that began on the day before may end after midnight.
        int firstDay = GetDay(since) - 1;
        int dayCount = Math.Max(0, GetDay(now) - firstDay + 1);
        return Enumerable
            .Range(firstDay, dayCount)
            .SelectMany(GetVisits)
            .Where(visit => visit.End > since && visit.End <= now);
    }

    /// <summary>Returns when he was last online, which is <paramref name="now"/> if he is online.</summary>
    public DateTime GetLastOnlineTime(DateTime now) =>
        GetVisits(GetDay(now))
            .Concat(GetVisits(GetDay(now) - 1))
            .Where(visit => visit.Start <= now)
            .Max(visit => visit.End < now ? visit.End : now);

    public bool IsOnline(DateTime now) => GetLastOnlineTime(now) == now;

    /// <summary>Returns when he is next online, which is <paramref name="now"/> if he is online.</summary>
    public DateTime GetNextOnlineTime(DateTime now) =>
        IsOnline(now)
            ? now
            : GetVisits(GetDay(now))
                .Concat(GetVisits(GetDay(now) + 1))
                .Where(visit => visit.Start > now)
                .Min(static visit => visit.Start);

    /// <summary>Whether he is in a battle. Between battles he looks at his ships and reads what others write.</summary>
    public bool IsInBattle(DateTime now)
    {
        const double RoundMinutes = 4;
        const double BattleShare = 0.45;
        int round = (int)((now - DateTime.UnixEpoch).TotalMinutes / RoundMinutes + GetStableRandom("rounds"));
        return IsOnline(now) && GetStableRandom("fights", round) < BattleShare;
    }
}
