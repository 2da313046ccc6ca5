using System.Collections;

namespace Vantorix.Game;

// Chooses the pack on sale today, and shows offers for missing gold, missing crystals and invited friends.
public partial class ItemManager
{
    const int MaxTries = 100;

    /// <summary>Today's pack.</summary>
    public static SalePackType showedPack;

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

    public static SalePackType GetSalePackRandom()
    {
        int day = GetDaySaleNew();
        if (day < 10)
        {
            showedPack = PackOfFirstDays(day);
        }
        else
        {
            for (int tries = 0; tries < MaxTries && !CheckSaleShow(); tries++)
                showedPack = SalePackRecommender.GetRecommendSalePack();
            if (GetSpaceshipMax() <= 8 && IsShipPack(showedPack))
                GetPackShipSale();
        }
        if (showedPack is >= SalePackType.GoldCardPack and <= SalePackType.CardGoldSuper)
            showedPack = SalePackType.OfferPack;
        SetDaySaleItem(day, (int)showedPack);
        return showedPack;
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
    public static bool CheckSaleShow()
    {
        int day = GetDaySaleNew();
        if (Enumerable.Range(1, 3).Any(ago => GetDaySaleItem(day - ago) == (int)showedPack))
            return false;
        return showedPack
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
    static readonly (int Ship, int Mark, SalePackType Pack)[] ShipPacks =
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
    public static SalePackType GetPackShipSale()
    {
        int ship = GetSpaceshipMax();
        foreach ((int highestShip, int mark, SalePackType pack) in ShipPacks)
        {
            if (highestShip < ship || GetPackShipShowed(mark) != 0)
                continue;
            SetPackShipShowed(mark);
            return showedPack = pack;
        }
        return showedPack;
    }

    const float OfferDelay = 0.3f;
    const float NoticePauseSeconds = 10;

    public static void ShowAdsNotEnoughGold()
    {
        if (ShopGifts.HasGold)
            Instance.Invoke(UIDialogBuyItem.ShowGoldAds, OfferDelay);
    }

    public static void ShowAdsNotEnoughCrystal() => Instance.Invoke(UIDialogBuyItem.ShowCrystalAds, OfferDelay);

    /// <summary>
    /// Offers crystals for inviting friends. This needs a server, because only that knows who has joined.
    /// </summary>
    public static void ShowInviteFriend()
    {
        if (on_off_invite_friend != 1)
            return;
        Invitation.ToGame.RequestStatus(static isThere =>
        {
            if (isThere && OfferPacing.TryStartOffer())
                InviteFriends.Show(false, null);
        });
    }

    /// <summary>Suppresses notices from friends for a moment after a purchase.</summary>
    public static void BlockReceiptNote()
    {
        isReceiptNoti = false;
        Instance.StartRoutine(AllowNoticesLater());
    }

    static IEnumerator AllowNoticesLater()
    {
        yield return Wait.Seconds(NoticePauseSeconds);
        isReceiptNoti = true;
    }
}
