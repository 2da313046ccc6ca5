using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// A season award that was requested from the server. The request is stored until the server has answered, so that a
/// lost response does not cost the player the award.
/// </summary>
static class RushClaim
{
    const string Waiting = "BRCLAIM";
    const string DueKey = "BRDUE";

    /// <summary>
    /// The time from which a season award can be claimed, in milliseconds since 1970: the end of a season in which the
    /// player has fought. 0 for none.
    /// </summary>
    public static long Due
    {
        get => long.TryParse(MGEncryptedData.GetString(DueKey), CultureInfo.InvariantCulture, out long time) ? time : 0;
        set => MGEncryptedData.SetString(DueKey, value == 0 ? "" : value.ToString(CultureInfo.InvariantCulture));
    }

    public static bool IsDue => Due is > 0 and var time && TrustedTime.DateOf(time) <= TrustedTime.Instance.UtcNow;

    public static (BossRushAward Award, long Mark)? Pending =>
        MGEncryptedData.GetString(Waiting).Split(' ') is [var season, var league, var place, var mark]
            ? (
                new()
                {
                    ss = Number(season),
                    lg = Number(league),
                    r = Number(place),
                },
                long.Parse(mark, CultureInfo.InvariantCulture)
            )
            : null;

    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>Stores the request and returns its id. Repeated requests for the same award use the same id.</summary>
    public static long Begin(BossRushAward award)
    {
        if (Pending is { } pending && pending.Award.ss == award.ss)
            return pending.Mark;
        long mark = Rng.Range(1, int.MaxValue);
        MGEncryptedData.SetString(
            Waiting,
            string.Create(CultureInfo.InvariantCulture, $"{award.ss} {award.lg} {award.r} {mark}")
        );
        MGEncryptedData.Save(false);
        return mark;
    }

    public static void End()
    {
        MGEncryptedData.SetString(Waiting, "");
        Due = 0;
    }
}
