using System.Collections;

namespace Vantorix.Game;

// Chooses the pack on sale today, and shows offers for missing gold, missing crystals and invited friends.
public partial class PlayerState
{
    const int MaxPackDraws = 100;

    /// <summary>Today's pack.</summary>
    public static SalePackType PackOfToday;

    /// <summary>
    /// Returns the fixed pack of one of the first days. If the player owns the ship in it, another pack may replace it.
    /// </summary>
    static SalePackType PackOfFirstDays(int day) =>
        day switch
        {
            <= 1 => OwnsShip(5) ? SalePackType.ArrangeShip
            : OwnsShip(6) ? SalePackType.ThroughShip
            : SalePackType.LaserShip,
            2 => SalePackType.OfferPack,
            3 => SalePackType.PackStone4,
            4 => OwnsShip(8) ? SalePackType.Terminator
            : OwnsShip(9) ? SalePackType.DroneTicket
            : SalePackType.PirateKing,
            5 => SalePackType.PackStone7,
            6 => SalePackType.LegendaryPack,
            7 => SalePackType.PackStone1,
            8 => SalePackType.KingPack,
            _ => SalePackType.PackStone9,
        };

    public static SalePackType ChoosePackOfToday()
    {
        int day = GetSaleDay();
        if (day < 10)
        {
            PackOfToday = PackOfFirstDays(day);
        }
        else
        {
            for (int tries = 0; tries < MaxPackDraws && !CanOfferPackOfToday(); tries++)
                PackOfToday = SalePackRecommender.DrawPack();
            if (GetBestUnmergedShip() <= 8 && IsShipPack(PackOfToday))
                ChooseNextShipPack();
        }
        if (PackOfToday is >= SalePackType.GoldCardPack and <= SalePackType.CardGoldSuper)
            PackOfToday = SalePackType.OfferPack;
        SetSalePackOfDay(day, (int)PackOfToday);
        return PackOfToday;
    }

    static bool IsShipPack(SalePackType pack) =>
        pack
            is SalePackType.FlowShip
                or SalePackType.LaserShip
                or SalePackType.ArrangeShip
                or SalePackType.ThroughShip
                or SalePackType.PirateKing
                or SalePackType.Terminator;

    /// <summary>
    /// Returns whether the pack can be offered: it was not on sale during the last three days, and is not excluded.
    /// </summary>
    public static bool CanOfferPackOfToday()
    {
        int day = GetSaleDay();
        if (Enumerable.Range(1, 3).Any(ago => GetSalePackOfDay(day - ago) == (int)PackOfToday))
            return false;
        return PackOfToday
            is not (
                SalePackType.GunPack
                or SalePackType.X2InappGold
                or SalePackType.X2InappCrystal
                or SalePackType.GoldPack1
                or SalePackType.GoldPack2
                or SalePackType.FlowShip
            );
    }

    /// <summary>
    /// By the highest ship owned: the number under which the offer is recorded as shown, and its pack.
    /// </summary>
    static readonly (int Ship, int Mark, SalePackType Pack)[] ShipPacksByBestShip =
    [
        (3, 4, SalePackType.FlowShip),
        (4, 5, SalePackType.LaserShip),
        (5, 6, SalePackType.ArrangeShip),
        (6, 7, SalePackType.ThroughShip),
        (7, 8, SalePackType.PirateKing),
        (8, 9, SalePackType.Terminator),
    ];

    /// <summary>
    /// Returns the next ship pack that has not been offered yet. If all have been, today's pack stays.
    /// </summary>
    public static SalePackType ChooseNextShipPack()
    {
        int ship = GetBestUnmergedShip();
        foreach ((int highestShip, int mark, SalePackType pack) in ShipPacksByBestShip)
        {
            if (highestShip < ship || GetShipPackShown(mark) != 0)
                continue;
            SetShipPackShown(mark);
            return PackOfToday = pack;
        }
        return PackOfToday;
    }

    const float OfferDelaySeconds = 0.3f;
    const float NoticePauseSeconds = 10;

    public static void OfferFreeGold()
    {
        if (ShopFreeRewards.IsFreeGoldEnabled)
            Instance.CallLater(PurchasePopup.OfferFreeGold, OfferDelaySeconds);
    }

    public static void OfferFreeCrystals() => Instance.CallLater(PurchasePopup.OfferFreeCrystal, OfferDelaySeconds);

    /// <summary>
    /// Offers crystals for inviting friends. This needs a server, because only that knows who has joined.
    /// </summary>
    public static void OfferFriendInvitation()
    {
        if (FriendInvitationSwitch != 1)
            return;
        Invitation.ToGame.RequestStatus(static isThere =>
        {
            if (isThere && OfferPacing.TryStartOffer())
                InviteFriendsPopup.Show(false, null);
        });
    }

    /// <summary>Suppresses notices from friends for a moment after a purchase.</summary>
    public static void PauseFriendNotices()
    {
        CanShowFriendNotices = false;
        Instance.StartRoutine(ResumeFriendNoticesLater());
    }

    static IEnumerator ResumeFriendNoticesLater()
    {
        yield return Wait.Seconds(NoticePauseSeconds);
        CanShowFriendNotices = true;
    }
}
