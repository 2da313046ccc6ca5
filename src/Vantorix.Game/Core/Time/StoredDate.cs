using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// A date in the save file, with the time at which it was written. If that time is still to come, the clock was ahead
/// when the date was written, or it is behind now.
/// <para>
/// Example: on a Monday, the clock wrongly shows Friday, and the player takes a daily gift. This stores "Friday,
/// written on Friday". As soon as the clock shows Monday again, the date is repaired: "Sunday, written on Monday", so
/// that the next gift does not have to wait until Saturday. The original date is kept as well, until it is clear which
/// of the two clocks was right.
/// </para>
/// <para>
/// If the days pass one by one until Friday, Monday was right, and the original date is dropped. If the clock leaps
/// from Monday to Friday, it was behind on that Monday, as on a machine without a battery until the network sets its
/// date. The original date is then restored.
/// </para>
/// </summary>
/// <param name="Date">In the binary form of <see cref="DateTime"/>. 0 if there is none.</param>
/// <param name="WrittenAt">In ticks, as the following times. Missing in very old dates.</param>
/// <param name="OriginalDate">The date from before the first repair.</param>
/// <param name="OriginalWrittenAt">When the original date was written.</param>
/// <param name="LastCheck">When a repaired date was last checked.</param>
readonly record struct StoredDate(
    long Date,
    long? WrittenAt,
    long? OriginalDate = null,
    long? OriginalWrittenAt = null,
    long? LastCheck = null
)
{
    static readonly TimeSpan OneDay = TimeSpan.FromDays(1);

    /// <summary>No stored date is further in the future than this.</summary>
    static readonly TimeSpan MaxAhead = TimeSpan.FromDays(400);

    bool IsRepaired => OriginalWrittenAt != null;

    /// <summary>Reads numbers separated by spaces. All but the first can be missing.</summary>
    public static StoredDate Parse(string text)
    {
        string[] fields = text.Split(' ');
        return new(ReadNumber(0) ?? 0, ReadNumber(1), ReadNumber(2), ReadNumber(3), ReadNumber(4));

        long? ReadNumber(int index) =>
            long.TryParse(fields.ElementAtOrDefault(index), CultureInfo.InvariantCulture, out long number)
                ? number
                : null;
    }

    public override string ToString()
    {
        long?[] fields = [Date, WrittenAt, OriginalDate, OriginalWrittenAt, LastCheck];
        return string.Join(' ', fields.Where(static field => field != null));
    }

    /// <summary>Returns null if there is no valid date.</summary>
    public DateTime? GetDate(DateTime now)
    {
        if (Date == 0)
            return null;
        try
        {
            DateTime date = DateTime.FromBinary(Date);
            // Very old dates cannot be repaired, so an impossible one is ignored.
            return WrittenAt == null && date - now > MaxAhead ? null : date;
        }
        catch (ArgumentException)
        {
            return null;
        }
    }

    /// <summary>Checks an earlier repair, and then repairs the date if necessary.</summary>
    public StoredDate Update(DateTime now)
    {
        StoredDate current = CheckRepair(now.Ticks);
        if (current.GetDate(now) is not { } date || current.WrittenAt is not { } writtenAt)
            return current;
        TimeSpan clockError = new(writtenAt - now.Ticks);
        if (clockError <= TrustedTime.Tolerance)
            return current;
        StoredDate repaired = new(MoveDate(date, writtenAt, now).ToBinary(), now.Ticks);
        // A small error does not need the original date, unless the clock has changed several times.
        if (clockError <= OneDay && !IsRepaired)
            return repaired;
        return repaired with
        {
            OriginalDate = current.OriginalDate ?? current.Date,
            OriginalWrittenAt = current.OriginalWrittenAt ?? writtenAt,
            LastCheck = now.Ticks,
        };
    }

    /// <summary>
    /// Moves a date from the clock by which it was written to the present one. The end of a cooldown keeps its
    /// distance. A past date moves to the present, or to yesterday if the clocks are far apart.
    /// </summary>
    static DateTime MoveDate(DateTime date, long writtenAt, DateTime now)
    {
        TimeSpan clockError = new(writtenAt - now.Ticks);
        bool wasInFuture = date.Ticks > writtenAt;
        if (wasInFuture)
            return date - clockError;
        return clockError > OneDay ? now - OneDay : now;
    }

    /// <summary>Restores the original date if the repair was wrong, and drops it if the repair was right.</summary>
    StoredDate CheckRepair(long now)
    {
        if (WrittenAt is not { } repairedAt || OriginalWrittenAt is not { } originallyWrittenAt)
            return this;
        long sinceLastCheck = now - (LastCheck ?? repairedAt);
        if (sinceLastCheck <= TrustedTime.Tolerance.Ticks)
            return this;
        // A clock that is off by decades may be corrected in two steps, by hand and then by the network. So a leap by
        // MaxAhead is enough.
        long clockError = originallyWrittenAt - repairedAt;
        bool hasLeapt = sinceLastCheck + TrustedTime.Tolerance.Ticks >= Math.Min(clockError, MaxAhead.Ticks);
        if (hasLeapt)
            return new(OriginalDate ?? 0, originallyWrittenAt);
        bool isRepairRight = now >= originallyWrittenAt;
        return isRepairRight ? new(Date, repairedAt) : this with { LastCheck = now };
    }
}
