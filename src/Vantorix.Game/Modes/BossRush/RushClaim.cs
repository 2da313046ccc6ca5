using System.Globalization;

namespace Vantorix.Game;

/// <summary>An award that was asked for. It is kept until the server has answered: a lost answer must not cost the award.</summary>
static class RushClaim
{
    const string Waiting = "BRCLAIM", DueKey = "BRDUE";

    /// <summary>From when on a season's award waits, in milliseconds since 1970: its end, for who has fought in it. 0 for none.</summary>
    public static long Due
    {
        get => long.TryParse(MGEncryptedData.GetString(DueKey), CultureInfo.InvariantCulture, out long time) ? time : 0;
        set => MGEncryptedData.SetString(DueKey, value == 0 ? "" : value.ToString(CultureInfo.InvariantCulture));
    }

    public static bool IsDue => Due is > 0 and var time && TrustedTime.DateOf(time) <= TrustedTime.Instance.UtcNow;

    public static (BossRushAward Award, long Mark)? Pending =>
        MGEncryptedData.GetString(Waiting).Split(' ') is [var season, var league, var place, var mark]
            ? (new() { ss = Number(season), lg = Number(league), r = Number(place) }, long.Parse(mark, CultureInfo.InvariantCulture)) : null;

    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>The mark to ask with: the same one for the same award.</summary>
    public static long Begin(BossRushAward award)
    {
        if (Pending is { } pending && pending.Award.ss == award.ss)
            return pending.Mark;
        long mark = Rng.Range(1, int.MaxValue);
        MGEncryptedData.SetString(Waiting, string.Create(CultureInfo.InvariantCulture, $"{award.ss} {award.lg} {award.r} {mark}"));
        MGEncryptedData.Save(false);
        return mark;
    }

    public static void End()
    {
        MGEncryptedData.SetString(Waiting, "");
        Due = 0;
    }
}
