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

    /// <summary>The requested award and the id of the request, or null if no request is open.</summary>
    public static (BossRushAward Award, long RequestId)? Pending
    {
        get
        {
            string[] words = MGEncryptedData.GetString(Waiting).Split(' ');
            if (words is not [var season, var league, var place, var id])
                return null;
            BossRushAward award = new()
            {
                ss = ParseNumber(season),
                lg = ParseNumber(league),
                r = ParseNumber(place),
            };
            return (award, long.Parse(id, CultureInfo.InvariantCulture));
        }
    }

    static int ParseNumber(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>Stores the request and returns its id. Repeated requests for the same award use the same id.</summary>
    public static long Begin(BossRushAward award)
    {
        if (Pending is { } pending && pending.Award.ss == award.ss)
            return pending.RequestId;
        long id = Rng.Range(1, int.MaxValue);
        MGEncryptedData.SetString(
            Waiting,
            string.Create(CultureInfo.InvariantCulture, $"{award.ss} {award.lg} {award.r} {id}")
        );
        MGEncryptedData.Save(false);
        return id;
    }

    public static void End()
    {
        MGEncryptedData.SetString(Waiting, "");
        Due = 0;
    }
}
