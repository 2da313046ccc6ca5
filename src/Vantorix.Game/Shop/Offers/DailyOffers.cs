using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Chooses the pack that is on sale today. Also helps players who lack something with free gold, free crystals or an
/// invitation for friends.
/// </summary>
public static class DailyOffers
{
    /// <summary>
    /// The sale has a fixed pack on each day before this one. Only days on which the player plays count.
    /// </summary>
    const int FirstDayWithRandomPack = 10;
    const int MaxPackPicks = 100;
    const int DaysWithoutRepetition = 3;
    const float OfferDelaySeconds = 0.3f;
    const float NoticePauseSeconds = 10;

    /// <summary>The packs with a ship, and the number of that ship.</summary>
    static readonly (int Ship, SalePackType Pack)[] ShipPacks =
    [
        (4, SalePackType.Ship4),
        (5, SalePackType.Ship5),
        (6, SalePackType.Ship6),
        (7, SalePackType.Ship7),
        (8, SalePackType.Ship8),
        (9, SalePackType.Ship9),
    ];

    public static SalePackType TodaysPack;

    /// <summary>
    /// Returns the fixed pack of one of the first days. Packs with a ship that the player owns are replaced by others,
    /// if there are any for that day.
    /// </summary>
    static SalePackType GetFirstDaysPack(int day) =>
        day switch
        {
            <= 1 when Ships.IsOwned(5) => SalePackType.Ship6,
            <= 1 when Ships.IsOwned(6) => SalePackType.Ship7,
            <= 1 => SalePackType.Ship5,
            2 => SalePackType.OfferPack,
            3 => SalePackType.PackStone4,
            4 when Ships.IsOwned(8) => SalePackType.Ship9,
            4 when Ships.IsOwned(9) => SalePackType.DroneTicket,
            4 => SalePackType.Ship8,
            5 => SalePackType.PackStone7,
            6 => SalePackType.LegendaryPack,
            7 => SalePackType.PackStone1,
            8 => SalePackType.KingPack,
            _ => SalePackType.PackStone9,
        };

    /// <summary>
    /// Chooses the pack and stores it. After the first days it is a random one, but players without the best ships get
    /// the ships one after another.
    /// </summary>
    public static SalePackType ChooseTodaysPack()
    {
        int day = OfferCounters.GetSaleDay();
        if (day < FirstDayWithRandomPack)
        {
            TodaysPack = GetFirstDaysPack(day);
        }
        else
        {
            for (int tries = 0; tries < MaxPackPicks && !CanOfferTodaysPack(); tries++)
                TodaysPack = SalePackRecommender.PickPack();
            if (PlayerHangar.GetBestUnmergedShip() <= 8 && IsShipPack(TodaysPack))
                ChooseNextShipPack();
        }
        OfferCounters.SetSalePack(day, (int)TodaysPack);
        return TodaysPack;
    }

    static bool IsShipPack(SalePackType pack) => Array.Exists(ShipPacks, row => row.Pack == pack);

    /// <summary>
    /// Returns whether <see cref="TodaysPack"/> may be on sale: it is not one of those that never are, and was not on
    /// sale in the last three days.
    /// </summary>
    public static bool CanOfferTodaysPack()
    {
        int today = OfferCounters.GetSaleDay();
        for (int day = today - DaysWithoutRepetition; day < today; day++)
        {
            if (OfferCounters.GetSalePack(day) == (int)TodaysPack)
                return false;
        }
        return TodaysPack
            is not (
                SalePackType.GunPack
                or SalePackType.DoubledGold
                or SalePackType.DoubledCrystals
                or SalePackType.GoldPack1
                or SalePackType.GoldPack2
                or SalePackType.Ship4
            );
    }

    /// <summary>
    /// Chooses the pack with the next better ship that has not been offered yet. If all have been, today's pack stays.
    /// </summary>
    public static SalePackType ChooseNextShipPack()
    {
        int bestShip = PlayerHangar.GetBestUnmergedShip();
        foreach ((int ship, SalePackType pack) in ShipPacks)
        {
            if (ship <= bestShip || OfferCounters.IsShipPackShown(ship))
                continue;
            OfferCounters.SetShipPackShown(ship);
            TodaysPack = pack;
            break;
        }
        return TodaysPack;
    }

    public static void OfferFreeGold()
    {
        if (ShopFreeRewards.IsFreeGoldEnabled)
            SessionRunner.Instance.CallLater(PurchasePopup.OfferFreeGold, OfferDelaySeconds);
    }

    public static void OfferFreeCrystals() =>
        SessionRunner.Instance.CallLater(PurchasePopup.OfferFreeCrystal, OfferDelaySeconds);

    /// <summary>
    /// Offers crystals for inviting friends. This needs a server, because only the server knows who has joined.
    /// </summary>
    public static void OfferFriendInvitation()
    {
        if (OperatorSettings.FriendInvitationSwitch != 1)
            return;
        Invitation.ToGame.RequestStatus(static isAvailable =>
        {
            if (isAvailable && OfferPacing.TryStartOffer())
                InviteFriendsPopup.Show(Invitation.ToGame);
        });
    }

    /// <summary>Suppresses notices from friends for some seconds, while a battle starts.</summary>
    public static void PauseFriendNotices()
    {
        OpenScreens.CanShowFriendNotices = false;
        SessionRunner.Instance.StartRoutine(ResumeFriendNoticesLater());
    }

    static IEnumerator ResumeFriendNoticesLater()
    {
        yield return Wait.Seconds(NoticePauseSeconds);
        OpenScreens.CanShowFriendNotices = true;
    }
}
