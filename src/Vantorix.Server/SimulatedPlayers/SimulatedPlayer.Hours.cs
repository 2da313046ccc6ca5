namespace Vantorix.Server;

// When a simulated player is online: several times a day, at hours of his own. The answer for a given moment is always
// the same.
public sealed partial class SimulatedPlayer
{
    /// <summary>One visit to the game. Its number is unique for this player.</summary>
    public readonly record struct Visit(DateTime Start, DateTime End, int Number);

    const int MaxVisitsPerDay = 8;

    IEnumerable<Visit> VisitsOf(int day)
    {
        const int MinVisits = 3;
        const double MinMinutes = 20;
        const double MaxMinutes = 80;
        int count = MinVisits + (int)((MaxVisitsPerDay - MinVisits) * Skill * StableRandom("visits", day));
        for (int i = 0; i < count; i++)
        {
            int number = day * MaxVisitsPerDay + i;
            // The visits are spread evenly over the day. Where they begin differs from player to player.
            double partOfDay = (StableRandom("hour") + (i + 0.6 * StableRandom("begins", number)) / count) % 1;
            DateTime start = DateTime.UnixEpoch.AddDays(day + partOfDay);
            double minutes = MinMinutes + (MaxMinutes - MinMinutes) * StableRandom("stays", number);
            yield return new(start, start.AddMinutes(minutes), number);
        }
    }

    static int DayOf(DateTime time) => (int)(time - DateTime.UnixEpoch).TotalDays;

    /// <summary>
    /// Returns the visits that ended after <paramref name="since"/> and no later than <paramref name="now"/>.
    /// </summary>
    public IEnumerable<Visit> VisitsBetween(DateTime since, DateTime now) =>
        Enumerable
            .Range(DayOf(since) - 1, Math.Max(0, DayOf(now) - DayOf(since) + 2))
            .SelectMany(VisitsOf)
            .Where(visit => visit.End > since && visit.End <= now);

    /// <summary>Returns when he was last online, which is <paramref name="now"/> if he is online.</summary>
    public DateTime LastOnline(DateTime now) =>
        VisitsOf(DayOf(now))
            .Concat(VisitsOf(DayOf(now) - 1))
            .Where(visit => visit.Start <= now)
            .Max(visit => visit.End < now ? visit.End : now);

    public bool IsOnline(DateTime now) => LastOnline(now) == now;

    /// <summary>Returns when he is next online, which is <paramref name="now"/> if he is online.</summary>
    public DateTime NextOnline(DateTime now) =>
        IsOnline(now)
            ? now
            : VisitsOf(DayOf(now))
                .Concat(VisitsOf(DayOf(now) + 1))
                .Where(visit => visit.Start > now)
                .Min(static visit => visit.Start);

    /// <summary>Whether he is in a battle. Between battles he looks at his ships and reads what others write.</summary>
    public bool IsInBattle(DateTime now)
    {
        const double RoundMinutes = 4;
        const double BattleShare = 0.45;
        int round = (int)((now - DateTime.UnixEpoch).TotalMinutes / RoundMinutes + StableRandom("rounds"));
        return IsOnline(now) && StableRandom("fights", round) < BattleShare;
    }
}
