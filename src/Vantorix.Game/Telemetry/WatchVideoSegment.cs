using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Estimates how interested a player is in free offers, from how many of the last ten he has accepted. The offer on
/// screen does not count yet.
/// </summary>
public static class WatchVideoSegment
{
    public const string VeryInterested = "VeryIntertested";

    const string SomewhatInterested = "SomewhatIntertested";
    const string ShownKey = "UserCountVideoShow";
    const string TakenKey = "UserCountVideoWatched";
    const int RecentOfferCount = 10;

    /// <summary>One bit for each offer, set if it was accepted. The latest offer is the lowest bit.</summary>
    static int AcceptedOffers
    {
        get => Prefs.GetInt(TakenKey);
        set => Prefs.SetInt(TakenKey, value);
    }

    public static void OnVideoPopupShow()
    {
        Prefs.SetInt(ShownKey, Prefs.GetInt(ShownKey) + 1);
        // Keep the last ten offers and the new one.
        AcceptedOffers = (AcceptedOffers << 1) & ((2 << RecentOfferCount) - 1);
    }

    public static void OnVideoWatched() => AcceptedOffers |= 1;

    public static string GetStateUserCareVideo()
    {
        if (Prefs.GetInt(ShownKey) < RecentOfferCount)
            return SomewhatInterested;
        int accepted = BitOperations.PopCount((uint)AcceptedOffers >> 1);
        return accepted switch
        {
            0 => "NotAtAllIntertested",
            1 => "NotIntertested",
            2 => SomewhatInterested,
            < 5 => VeryInterested,
            _ => "ExtremelyIntertested",
        };
    }
}
