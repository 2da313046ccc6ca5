using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Estimates how interested a player is in offers of free rewards, from how many of the last ten he has accepted.
/// </summary>
public static class FreeRewardInterest
{
    public const string VeryInterested = "VeryIntertested";

    const string SomewhatInterested = "SomewhatIntertested";
    const string ShownOfferCountKey = "UserCountVideoShow";
    const string AcceptedOffersKey = "UserCountVideoWatched";
    const int RecentOfferCount = 10;

    /// <summary>
    /// One bit for each recent offer, which is 1 if it was accepted. The lowest bit is the offer on screen; the ten
    /// before it follow.
    /// </summary>
    static int AcceptedOfferBits
    {
        get => SavedValues.GetInt(AcceptedOffersKey);
        set => SavedValues.SetInt(AcceptedOffersKey, value);
    }

    public static void CountOffer()
    {
        SavedValues.SetInt(ShownOfferCountKey, SavedValues.GetInt(ShownOfferCountKey) + 1);
        const int KeptBitCount = RecentOfferCount + 1;
        const int KeptBits = (1 << KeptBitCount) - 1;
        AcceptedOfferBits = (AcceptedOfferBits << 1) & KeptBits;
    }

    public static void MarkOfferAccepted() => AcceptedOfferBits |= 1;

    public static string GetSegment()
    {
        if (SavedValues.GetInt(ShownOfferCountKey) < RecentOfferCount)
            return SomewhatInterested;
        // The player has not answered the offer on screen yet.
        uint answeredOfferBits = (uint)AcceptedOfferBits >> 1;
        return BitOperations.PopCount(answeredOfferBits) switch
        {
            0 => "NotAtAllIntertested",
            1 => "NotIntertested",
            2 => SomewhatInterested,
            < 5 => VeryInterested,
            _ => "ExtremelyIntertested",
        };
    }
}
