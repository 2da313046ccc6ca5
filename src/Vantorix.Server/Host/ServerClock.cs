using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantorix.Server;

/// <summary>
/// The one clock of the game. All dates and periods go by it, on this side and in every game that is connected. It follows the machine's
/// date, and not what has passed since its start: that stands still while the machine sleeps.
/// </summary>
public sealed partial class ServerClock(TimeSpan ahead, double pace)
{
    /// <summary>Tests let a machine sleep, or set its date right.</summary>
    internal Func<DateTime> Machine = static () => DateTime.UtcNow;

    /// <summary>Replaced as a whole, for it is read from all sides: half of an old one would be days off.</summary>
    sealed record Course(DateTime From, DateTime Since, double Pace);

    Course course = new(DateTime.UtcNow + ahead, DateTime.UtcNow, pace);

    /// <summary>Seconds that pass here in one real second.</summary>
    public double Pace => course.Pace;

    public event Action? Moved;

    public DateTime UtcNow
    {
        get
        {
            (DateTime from, DateTime since, double pace) = course;
            return from + (Machine() - since) * pace;
        }
    }

    public long UtcMilliseconds => ToMilliseconds(UtcNow);

    public static long ToMilliseconds(DateTime utc) => (long)(utc - DateTime.UnixEpoch).TotalMilliseconds;

    public void Move(TimeSpan by, double? pace = null)
    {
        course = new(UtcNow + by, Machine(), pace ?? Pace);
        Moved?.Invoke();
    }

    /// <summary>Whether something began that goes on: what begins much later than now was begun by a clock that ran ahead, and never has.</summary>
    public bool HasBegun(long at) => at <= UtcMilliseconds + Correction;

    /// <summary>Nobody loses what he is in the middle of because a date is set right.</summary>
    const long Correction = 3_600_000;

    /// <summary>Whether a pause is over that is never longer than that. Where more of it is left, the clock ran ahead when it began.</summary>
    public bool IsOver(long until, long longest) => UtcMilliseconds >= until || until - UtcMilliseconds > longest + Grain;

    public bool IsOver(DateTime until, TimeSpan longest) => IsOver(ToMilliseconds(until), (long)longest.TotalMilliseconds);

    /// <summary>Machines set their dates right by some seconds now and then.</summary>
    const long Grain = 60_000;

    public static bool IsPace(double pace) => pace is > 0 and <= 100_000;

    /// <summary>"+3d12h", "-30m": days, hours, minutes and seconds.</summary>
    public static TimeSpan ParseSpan(string text)
    {
        if (Span().Match(text) is not { Success: true, Length: > 1 } match)
            throw new FormatException($"\"{text}\" is no span of time such as +3d12h");
        double Number(string unit) => match.Groups[unit] is { Success: true } group ? double.Parse(group.Value, CultureInfo.InvariantCulture) : 0;
        TimeSpan span = TimeSpan.FromSeconds(((Number("d") * 24 + Number("h")) * 60 + Number("m")) * 60 + Number("s"));
        return text[0] == '-' ? -span : span;
    }

    [GeneratedRegex(@"^[+-]?((?<d>\d{1,5})d)?((?<h>\d{1,6})h)?((?<m>\d{1,6})m)?((?<s>\d{1,6})s)?$")]
    private static partial Regex Span();
}
