namespace Vantorix.Server;

/// <summary>A season of the boss rush: one week, from Monday to Monday.</summary>
public readonly record struct BossRushSeasonTimes(int Number)
{
    const int Days = 7;
    static readonly DateTime FirstSeasonStart = new(2026, 1, 5, 0, 0, 0, DateTimeKind.Utc);

    public DateTime Start => FirstSeasonStart.AddDays(Days * (Number - 1));
    public DateTime End => Start.AddDays(Days);

    public static BossRushSeasonTimes At(DateTime now) =>
        new((int)Math.Floor((now - FirstSeasonStart).TotalDays / Days) + 1);
}
