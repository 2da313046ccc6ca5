using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Estimates how interested a player is in free offers, from how many of the last ten he has accepted. The offer on screen does not count yet.
/// </summary>
public static class WatchVideoSegment
{
    public const string VeryInterested = "VeryIntertested";

    const string SomewhatInterested = "SomewhatIntertested", ShownKey = "UserCountVideoShow", TakenKey = "UserCountVideoWatched";
    const int Judged = 10;

    /// <summary>One bit for each offer, set if it was accepted. The latest offer is the lowest bit.</summary>
    static int Taken
    {
        get => Prefs.GetInt(TakenKey);
        set => Prefs.SetInt(TakenKey, value);
    }

    public static void OnVideoPopupShow()
    {
        Prefs.SetInt(ShownKey, Prefs.GetInt(ShownKey) + 1);
        Taken = (Taken << 1) & ((2 << Judged) - 1);
    }

    public static void OnVideoWatched() => Taken |= 1;

    public static string GetStateUserCareVideo() => Prefs.GetInt(ShownKey) < Judged ? SomewhatInterested : BitOperations.PopCount((uint)Taken >> 1) switch
    {
        0 => "NotAtAllIntertested",
        1 => "NotIntertested",
        2 => SomewhatInterested,
        < 5 => VeryInterested,
        _ => "ExtremelyIntertested",
    };
}
