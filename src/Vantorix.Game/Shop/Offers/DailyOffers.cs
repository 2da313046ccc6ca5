using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Chooses the pack on sale today, and shows offers for missing gold, missing crystals and invited friends.
/// </summary>
public static class DailyOffers
{
    const int FirstDayWithRandomPack = 10;
    const int MaxPackDraws = 100;

    public static SalePackType PackOfToday;

    /// <summary>
    /// Returns the fixed pack of one of the first days. If the player owns the ship in it, another pack may replace it.
    /// </summary>
    static SalePackType PackOfFirstDays(int day) =>
        day switch
        {
            <= 1 when PlayerHangar.OwnsShip(5) => SalePackType.ArrangeShip,
            <= 1 when PlayerHangar.OwnsShip(6) => SalePackType.ThroughShip,
            <= 1 => SalePackType.LaserShip,
            2 => SalePackType.OfferPack,
            3 => SalePackType.PackStone4,
            4 when PlayerHangar.OwnsShip(8) => SalePackType.Terminator,
            4 when PlayerHangar.OwnsShip(9) => SalePackType.DroneTicket,
            4 => SalePackType.PirateKing,
            5 => SalePackType.PackStone7,
            6 => SalePackType.LegendaryPack,
            7 => SalePackType.PackStone1,
            8 => SalePackType.KingPack,
            _ => SalePackType.PackStone9,
        };

    public static SalePackType ChoosePackOfToday()
    {
        int day = OfferCounters.GetSaleDay();
        if (day < FirstDayWithRandomPack)
        {
            PackOfToday = PackOfFirstDays(day);
        }
        else
        {
            for (int tries = 0; tries < MaxPackDraws && !CanOfferPackOfToday(); tries++)
                PackOfToday = SalePackRecommender.DrawPack();
            if (PlayerHangar.GetBestUnmergedShip() <= 8 && IsShipPack(PackOfToday))
                ChooseNextShipPack();
        }
        if (PackOfToday is >= SalePackType.GoldCardPack and <= SalePackType.CardGoldSuper)
            PackOfToday = SalePackType.OfferPack;
        OfferCounters.SetSalePackOfDay(day, (int)PackOfToday);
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
        int day = OfferCounters.GetSaleDay();
        if (Enumerable.Range(1, 3).Any(ago => OfferCounters.GetSalePackOfDay(day - ago) == (int)PackOfToday))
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

    /// <summary>The packs with a ship, and the number of that ship.</summary>
    static readonly (int Ship, SalePackType Pack)[] ShipPacks =
    [
        (4, SalePackType.FlowShip),
        (5, SalePackType.LaserShip),
        (6, SalePackType.ArrangeShip),
        (7, SalePackType.ThroughShip),
        (8, SalePackType.PirateKing),
        (9, SalePackType.Terminator),
    ];

    /// <summary>
    /// Chooses the pack with the next better ship that has not been offered yet. If all have been, today's pack stays.
    /// </summary>
    public static SalePackType ChooseNextShipPack()
    {
        int bestShip = PlayerHangar.GetBestUnmergedShip();
        foreach ((int ship, SalePackType pack) in ShipPacks)
        {
            if (ship <= bestShip || OfferCounters.GetShipPackShown(ship) != 0)
                continue;
            OfferCounters.SetShipPackShown(ship);
            PackOfToday = pack;
            break;
        }
        return PackOfToday;
    }

    const float OfferDelaySeconds = 0.3f;
    const float NoticePauseSeconds = 10;

    public static void OfferFreeGold()
    {
        if (ShopFreeRewards.IsFreeGoldEnabled)
            SessionRunner.Instance.CallLater(PurchasePopup.OfferFreeGold, OfferDelaySeconds);
    }

    public static void OfferFreeCrystals() =>
        SessionRunner.Instance.CallLater(PurchasePopup.OfferFreeCrystal, OfferDelaySeconds);

    /// <summary>
    /// Offers crystals for inviting friends. This needs a server, because only that knows who has joined.
    /// </summary>
    public static void OfferFriendInvitation()
    {
        if (OperatorSettings.FriendInvitationSwitch != 1)
            return;
        Invitation.ToGame.RequestStatus(static isAvailable =>
        {
            if (isAvailable && OfferPacing.TryStartOffer())
                InviteFriendsPopup.Show(false, null);
        });
    }

    /// <summary>Suppresses notices from friends for a moment after a purchase.</summary>
    public static void PauseFriendNotices()
    {
        GameSession.CanShowFriendNotices = false;
        SessionRunner.Instance.StartRoutine(ResumeFriendNoticesLater());
    }

    static IEnumerator ResumeFriendNoticesLater()
    {
        yield return Wait.Seconds(NoticePauseSeconds);
        GameSession.CanShowFriendNotices = true;
    }
}
