using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantorix.Server;

/// <summary>
/// The game's only clock: all dates and periods follow it, on the server and in every connected game. The operator can
/// move it, or let it run faster than real time. So a stored time may come from a clock that ran ahead.
/// </summary>
public sealed partial class ServerClock(TimeSpan ahead, double speed)
{
    /// <summary>
    /// The date of this machine. The time since the start would not do, because it stands still while the machine
    /// sleeps. Replaced by tests that simulate a sleeping machine or a corrected date.
    /// </summary>
    internal Func<DateTime> MachineTime = static () => Machine.UtcNow;

    /// <summary>What the clock and the machine showed when the clock was last set, and its speed since then.</summary>
    sealed record ClockState(DateTime ServerTimeWhenSet, DateTime MachineTimeWhenSet, double Speed);

    /// <summary>
    /// Replaced as a whole, because several threads read it. A mix of old and new values could be days off.
    /// </summary>
    ClockState state = new(Machine.UtcNow + ahead, Machine.UtcNow, speed);

    /// <summary>Server seconds per real second.</summary>
    public double Speed => state.Speed;

    public event Action? Moved;

    public DateTime UtcNow
    {
        get
        {
            ClockState current = state;
            return current.ServerTimeWhenSet + (MachineTime() - current.MachineTimeWhenSet) * current.Speed;
        }
    }

    public long UtcMilliseconds => ToMilliseconds(UtcNow);

    public static long ToMilliseconds(DateTime utc) => (long)(utc - DateTime.UnixEpoch).TotalMilliseconds;

    /// <summary>Moves the clock, and changes its speed if one is given.</summary>
    public void Move(TimeSpan offset, double? speed = null)
    {
        state = new(UtcNow + offset, MachineTime(), speed ?? Speed);
        Moved?.Invoke();
    }

    /// <summary>
    /// One hour in milliseconds. If the clock is set back by less, everything that has begun before still counts as
    /// begun.
    /// </summary>
    const long BeginTolerance = 3_600_000;

    /// <summary>
    /// Whether something with this start time has really begun. A start time far in the future was recorded while the
    /// clock ran ahead, and does not count.
    /// </summary>
    public bool HasBegun(long start) => start <= UtcMilliseconds + BeginTolerance;

    /// <summary>One minute in milliseconds. Machines correct their clocks by some seconds now and then.</summary>
    const long PauseTolerance = 60_000;

    /// <summary>
    /// Whether a pause is over. If more is left of it than such a pause ever lasts, it began while the clock ran ahead,
    /// and counts as over too.
    /// </summary>
    /// <param name="maxPause">How long such a pause lasts at most.</param>
    public bool IsOver(long until, long maxPause)
    {
        long timeLeft = until - UtcMilliseconds;
        return timeLeft <= 0 || timeLeft > maxPause + PauseTolerance;
    }

    public bool IsOver(DateTime until, TimeSpan maxPause) =>
        IsOver(ToMilliseconds(until), (long)maxPause.TotalMilliseconds);

    /// <summary>
    /// Whether a pause of this length is over that began at <paramref name="start"/>. Also true if it began while the
    /// clock ran ahead.
    /// </summary>
    public bool HasPassed(long start, long pause) => IsOver(start + pause, maxPause: pause);

    public static bool IsValidSpeed(double speed) => speed is > 0 and <= 100_000;

    /// <summary>Parses a time span such as "+3d12h" or "-30m", in days, hours, minutes and seconds.</summary>
    public static TimeSpan ParseSpan(string text)
    {
        // The pattern also matches an empty text and a lone sign.
        if (SpanPattern().Match(text) is not { Success: true, Length: > 1 } match)
            throw new FormatException($"\"{text}\" is not a time span; use one such as +3d12h");
        double ParseNumber(string unit) =>
            match.Groups[unit] is { Success: true } group ? double.Parse(group.Value, CultureInfo.InvariantCulture) : 0;
        TimeSpan span = TimeSpan.FromSeconds(
            ((ParseNumber("d") * 24 + ParseNumber("h")) * 60 + ParseNumber("m")) * 60 + ParseNumber("s")
        );
        return text[0] == '-' ? -span : span;
    }

    /// <summary>A sign, then days, hours, minutes and seconds. Each of these may be missing.</summary>
    [GeneratedRegex(@"^[+-]?((?<d>\d{1,5})d)?((?<h>\d{1,6})h)?((?<m>\d{1,6})m)?((?<s>\d{1,6})s)?$")]
    private static partial Regex SpanPattern();
}
