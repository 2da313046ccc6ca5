namespace Vantorix.Server;

/// <summary>Schedule of all events. It follows from the date alone, so nothing has to be announced by hand.</summary>
public static class EventCalendar
{
    /// <summary>Day of the month on which the big event begins.</summary>
    const int BigEventFirstDay = 5;
    const int BigEventDays = 10;

    /// <summary>Duration of the mini events that always run. Each is followed by a new one of the same kind.</summary>
    const int LongEventDays = 28;

    /// <summary>Mini events that run one after another in an endless cycle.</summary>
    static readonly (MiniEvent Kind, int Days)[] MiniEventCycle =
    [
        (MiniEvent.Bosses, 14),
        (MiniEvent.Stones, 28),
        (MiniEvent.Drones, 35),
        (MiniEvent.Matches, 14),
    ];

    /// <summary>Start of the first mini events.</summary>
    static readonly DateTime FirstMiniEventStart = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// Returns the current big event, which runs for ten days of each month. It stays current until the period for
    /// claiming its awards is over.
    /// </summary>
    public static EventInfo GetCurrentBigEvent(DateTime now)
    {
        DateTime month = new(now.Year, now.Month, 1, 0, 0, 0, DateTimeKind.Utc);
        EventInfo current = CreateBigEvent(month);
        return now < GetEnd(current) + EventAwards.ClaimPeriod ? current : CreateBigEvent(month.AddMonths(1));
    }

    /// <summary>Returns the big event with this id. Ids count the months since the year 0.</summary>
    public static EventInfo GetBigEvent(int id)
    {
        int year = (id - 1) / 12;
        int month = (id - 1) % 12 + 1;
        return CreateBigEvent(new DateTime(year, month, 1, 0, 0, 0, DateTimeKind.Utc));
    }

    /// <param name="month">The first day of the month.</param>
    static EventInfo CreateBigEvent(DateTime month)
    {
        DateTime start = month.AddDays(BigEventFirstDay - 1);
        return new()
        {
            Id = month.Year * 12 + month.Month,
            StartTime = ServerClock.ToMilliseconds(start),
            EndTime = ServerClock.ToMilliseconds(start.AddDays(BigEventDays)),
            IsEnabled = true,
        };
    }

    public static DateTime GetEnd(EventInfo info) => DateTime.UnixEpoch.AddMilliseconds(info.EndTime);

    /// <summary>Returns the mini event whose turn it is, followed by those that always run.</summary>
    public static IEnumerable<MiniEventInfo> GetMiniEvents(DateTime now)
    {
        DateTime start = GetPeriodStart(now, MiniEventCycle.Sum(static turn => turn.Days));
        foreach ((MiniEvent kind, int days) in MiniEventCycle)
        {
            if (now < start.AddDays(days))
            {
                yield return CreateMiniEvent(kind, start, days);
                break;
            }
            start = start.AddDays(days);
        }
        DateTime longEventStart = GetPeriodStart(now, LongEventDays);
        yield return CreateMiniEvent(MiniEvent.Energy, longEventStart, LongEventDays);
        yield return CreateMiniEvent(MiniEvent.UniverseX, longEventStart, LongEventDays);
    }

    /// <summary>
    /// Returns when the present period began. Periods of this length follow one another since the first mini events.
    /// </summary>
    static DateTime GetPeriodStart(DateTime now, int days)
    {
        double today = Math.Floor((now - FirstMiniEventStart).TotalDays);
        double finishedPeriods = Math.Floor(today / days);
        return FirstMiniEventStart.AddDays(finishedPeriods * days);
    }

    static MiniEventInfo CreateMiniEvent(MiniEvent kind, DateTime start, int days) =>
        new()
        {
            RunNumber = (int)(start - DateTime.UnixEpoch).TotalDays,
            StartTime = ServerClock.ToMilliseconds(start),
            EndTime = ServerClock.ToMilliseconds(start.AddDays(days)),
            Kind = (int)kind,
            IsEnabled = true,
        };
}
