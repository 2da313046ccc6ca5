using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Estimates how interested a player is in free offers, from how many of the last ten he has accepted. The offer on
/// screen does not count yet.
/// </summary>
public static class FreeRewardInterest
{
    public const string VeryInterested = "VeryIntertested";

    const string SomewhatInterested = "SomewhatIntertested";
    const string ShownOfferCountKey = "UserCountVideoShow";
    const string AcceptedOffersKey = "UserCountVideoWatched";
    const int RecentOfferCount = 10;

    /// <summary>One bit for each offer, set if it was accepted. The latest offer is the lowest bit.</summary>
    static int AcceptedOfferBits
    {
        get => SavedValues.GetInt(AcceptedOffersKey);
        set => SavedValues.SetInt(AcceptedOffersKey, value);
    }

    public static void CountOffer()
    {
        SavedValues.SetInt(ShownOfferCountKey, SavedValues.GetInt(ShownOfferCountKey) + 1);
        // Keep the last ten offers and the new one.
        AcceptedOfferBits = (AcceptedOfferBits << 1) & ((2 << RecentOfferCount) - 1);
    }

    public static void MarkOfferAccepted() => AcceptedOfferBits |= 1;

    public static string GetSegment()
    {
        if (SavedValues.GetInt(ShownOfferCountKey) < RecentOfferCount)
            return SomewhatInterested;
        int accepted = BitOperations.PopCount((uint)AcceptedOfferBits >> 1);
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
