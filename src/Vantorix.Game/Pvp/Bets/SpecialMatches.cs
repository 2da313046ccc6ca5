namespace Vantorix.Game;

/// <summary>What the server's week has open beside the usual matches: drawn ships at its end, and the champions' room.</summary>
public static class SpecialMatches
{
    /// <summary>Who has told something is asked again as soon as it has run out.</summary>
    const double Pause = 60, Soon = 2;

    /// <summary>Whether ships were drawn when the server told it, and when that changes. None before.</summary>
    static (bool Was, DateTime Until)? told;
    static double lastQuestion = double.NegativeInfinity;

    static SpecialMatches() => World.OnReset(static () => (told, lastQuestion, IsKnown) = (null, double.NegativeInfinity, false));

    /// <summary>The server has answered.</summary>
    public static bool IsKnown { get; private set; }

    /// <summary>It turns by the clock, also for who flies on and on.</summary>
    public static bool AreShipsDrawn => told is (var was, _) && was == Left > TimeSpan.Zero;

    /// <summary>Until ships are drawn, or not any more.</summary>
    public static TimeSpan Left => told is (_, var until) ? until - TrustedTime.Instance.UtcNow : TimeSpan.Zero;

    /// <summary>Asks as soon as what is known has run out.</summary>
    public static void Refresh()
    {
        if (Left > TimeSpan.Zero || Time.UnscaledNow < lastQuestion + (told == null ? Pause : Soon))
            return;
        lastQuestion = Time.UnscaledNow;
        GameRequests.mPvPSetting.Request(static (random, champions) =>
        {
            GAMESTATE.championRoomSetting = champions;
            Hear(random);
        });
    }

    internal static void Hear(PvPRandomSetting random)
    {
        IsKnown = true;
        if (random.enable)
            told = (random.ontime, TrustedTime.Instance.UtcNow.AddMilliseconds(random.ontime ? random.tillEndMs : random.tillNextMs));
    }
}
