namespace Vantorix.Game;

/// <summary>
/// Red dots tell only of what is new. What the player left lying at a place calls him no more, until something comes on top
/// of it or a new day begins.
/// </summary>
public static class SeenNews
{
    const string Key = "SeenNews";

    /// <summary>A place keeps the day and, below it, how much was left.</summary>
    const int Day = 1000;

    static int Today => TrustedTime.Instance.Now.DayOfYear * Day;

    /// <summary>Somebody else on this device has not seen it.</summary>
    static string KeyOf(string place) => Key + WhoPlays.Id + place;

    static int Left(string place) => Prefs.GetInt(KeyOf(place)) - Today is >= 0 and < Day and var left ? left : 0;

    /// <summary>The player sees it now.</summary>
    public static void Mark(string place, int waiting)
    {
        if (waiting != Left(place))
            Prefs.SetInt(KeyOf(place), Today + Math.Min(waiting, Day - 1));
    }

    /// <summary>Letters, friends, clan and the world's boss call only once the server has told of them: until then less does not mean that something was taken.</summary>
    static bool IsAllTold => !ServerLink.MayAnswer || MailHome.HasHeard && !HomeWays.IsBossAwaited;

    /// <summary>Who asks often enough also notices what was taken meanwhile: the next thing is new again.</summary>
    public static bool Calls(string place, int waiting)
    {
        if (waiting < Left(place) && IsAllTold)
            Mark(place, waiting);
        return waiting > Left(place);
    }
}
