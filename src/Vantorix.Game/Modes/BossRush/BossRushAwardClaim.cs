using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The next season award: when the player can claim it, and the claim itself. The claim is stored until the server has
/// answered, so that a lost response does not cost the player the award.
/// </summary>
static class BossRushAwardClaim
{
    const string PendingRequestKey = "BRCLAIM";
    const string DueKey = "BRDUE";

    /// <summary>
    /// The time from which a season award can be claimed, in milliseconds since 1970: the end of a season in which the
    /// player has fought. 0 for none.
    /// </summary>
    public static long DueMilliseconds
    {
        get => long.TryParse(SaveData.GetString(DueKey), CultureInfo.InvariantCulture, out long time) ? time : 0;
        set => SaveData.SetString(DueKey, value == 0 ? "" : value.ToString(CultureInfo.InvariantCulture));
    }

    public static bool IsDue
    {
        get
        {
            long due = DueMilliseconds;
            return due > 0 && TrustedTime.ToDate(due) <= TrustedTime.Instance.UtcNow;
        }
    }

    /// <summary>The requested award and the id of the request, or null if no request is open.</summary>
    public static (BossRushAward Award, long RequestId)? Pending
    {
        get
        {
            string[] words = SaveData.GetString(PendingRequestKey).Split(' ');
            if (words is not [var season, var league, var place, var id])
                return null;
            BossRushAward award = new()
            {
                Season = ParseNumber(season),
                League = ParseNumber(league),
                Place = ParseNumber(place),
            };
            return (award, long.Parse(id, CultureInfo.InvariantCulture));
        }
    }

    static int ParseNumber(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>
    /// Stores the request and returns its id. If the same award is requested again, the id stays the same.
    /// </summary>
    public static long StoreRequest(BossRushAward award)
    {
        if (Pending is { } pending && pending.Award.Season == award.Season)
            return pending.RequestId;
        long id = GameRandom.Range(1, int.MaxValue);
        SaveData.SetString(
            PendingRequestKey,
            string.Create(CultureInfo.InvariantCulture, $"{award.Season} {award.League} {award.Place} {id}")
        );
        SaveData.Save();
        return id;
    }

    /// <summary>Removes the claim after the server has answered it. No award is due any more.</summary>
    public static void Complete()
    {
        SaveData.SetString(PendingRequestKey, "");
        DueMilliseconds = 0;
    }
}
