/*
 * Leads a player who declines an offer on to a free gift or another sale, and pays out that gift.
 * Declined gold offers arrive in OfferFreeGold, declined packs in OfferAlternative. ShowGoldAds
 * and ShowCrystalAds refill the shared popup as a gift offer; its button runs Watch, which hands
 * GrantFreeReward to FreeGifts. The grant stores a gold timestamp or the crystal flag, and the
 * decline handlers check these before they offer a gift again.
 */
using System.Collections;

namespace Vantorix.Game;

// What follows if the player declines an offer: free gold or a free crystal, and then other offers.
public partial class UIDialogBuyItem
{
    /// <summary>Set once the free crystal of the day was claimed.</summary>
    internal const string CrystalClaimedKey = "EnoughCrystalToday";

    /// <summary>Seconds until gold is free again, by campaign level.</summary>
    static readonly (int From, int Seconds)[] Cooldowns = [(121, 3000), (81, 2400), (51, 1800), (26, 1200), (0, 600)];

    /// <summary>Half of what the player's current campaign level pays, but at least 1000.</summary>
    public static int FreeGoldAmount
    {
        get
        {
            const int MinGold = 1000;
            const int GoldStep = 500;
            // Integer division rounds down to a multiple of 500: a reward of 730 gives 3650 and
            // then 3500. The minimum is such a multiple itself, so rounding cannot fall below it.
            return Math.Max(MinGold, 5 * EndGameGoldManager.LevelToGoldReward(DecodeData.Get(SaveKeys.LEVEL), 0, 10))
                / GoldStep
                * GoldStep;
        }
    }

    /// <summary>
    /// Takes the first row that the level reaches, so the rows must stay in descending order: level
    /// 60 misses 121 and 81 and gets 1800 seconds from row 51.
    /// </summary>
    public static int GetCooldownFreeGold() =>
        Array.Find(Cooldowns, static row => DecodeData.Get(SaveKeys.LEVEL) >= row.From).Seconds;

    static void OfferFreeGold()
    {
        DateTime now = TrustedTime.Instance.Now;
        if (
            ItemManager.ReadTimestamp(SaveKeys.SHOP_VIDEO_GOLD_CD, now) <= now
            && OfferPacing.TryStartFreeOffer(TypeRewardAll.GOLD)
        )
            ItemManager.ShowAdsNotEnoughGold();
    }

    /// <summary>
    /// Nothing follows for tickets and orbs. Pieces lead to a sale only if the player has at least
    /// 21 or owns ship 10.
    /// </summary>
    static void OfferAlternative(TypeRewardAll resource, int missing)
    {
        const int ManyPieces = 20;
        const int ShipOfPieces = 10;
        if (resource == TypeRewardAll.CRYSTAL)
        {
            // The sale only appears in the list of offers, so something else can be shown now.
            bool hasSale = !Wallet.ShowsCrystalSale && FlashSaleManager.ShowCrystalFlashSale(missing, false);
            // The free crystal is tried even if a sale was found; the invitation needs both to be
            // missing.
            if (MGEncryptedData.GetInt(CrystalClaimedKey) == 0 && OfferPacing.TryStartFreeOffer(resource))
                ItemManager.ShowAdsNotEnoughCrystal();
            else if (!hasSale)
                ItemManager.ShowInviteFriend();
        }
        else if (
            resource == TypeRewardAll.PIECE
            && (ItemManager.GetPiece() > ManyPieces || Ships.IsOwned(ShipOfPieces))
        )
            FlashSaleManager.ShowPieceFlashSale(false);
    }

    public static void ShowGoldAds() => OfferFreeReward(TypeRewardAll.GOLD, FreeGoldAmount, "txt_noti_freegold");

    public static void ShowCrystalAds() => OfferFreeReward(TypeRewardAll.CRYSTAL, 1, "txt_watch_ads_crystal");

    static void OfferFreeReward(TypeRewardAll resource, int amount, string textKey)
    {
        bool isGold = resource == TypeRewardAll.GOLD;
        PlacementName place = isGold ? PlacementName.NotEnoughGold : PlacementName.BonusCrystal;
        UIDialogBuyItem dialog = Instance;
        dialog.Ask(
            Sprite.Load(isGold ? "icons/gold-pile" : "icons/crystal-pile"),
            Rewards.AmountText(resource, amount, ""),
            Localize(textKey),
            null,
            isGold ? static () => FlashSaleManager.ShowGoldFlashSale(0, false) : null
        );
        // Starts the reading time that Hide checks: a gift offered at 10.0 cannot be declined at
        // 10.5.
        dialog.offeredAt = Time.UnscaledNow;
        dialog.txtTitle.Key = "btn_free";
        dialog.btnBuy.GameObject.SetActive(false);
        dialog.btnAds.GameObject.SetActive(true);
        dialog.btnAds.OnClick.Set(() => dialog.Watch(resource, amount, place));
        AnalyticsManager.Instance.VideoPopupShow(place);
    }

    /// <summary>
    /// Closes through the Hide overload that takes an action, so neither the reading time nor
    /// noAction applies. While gifts are not open, the popup stays.
    /// </summary>
    void Watch(TypeRewardAll resource, int amount, PlacementName place)
    {
        SoundManager.PlayClick();
        if (FreeGifts.AreOpen())
            Hide(() => FreeGifts.Give(GrantFreeReward(resource, amount, place), place));
    }

    /// <summary>
    /// As an iterator, this pays nothing when Watch calls it, only once it is stepped through. It
    /// has no yield return, so the first step does everything.
    /// </summary>
    static IEnumerator GrantFreeReward(TypeRewardAll resource, int amount, PlacementName place)
    {
        string token = MGUtils.NewId_FromRandomLong();
        if (resource == TypeRewardAll.GOLD)
        {
            ItemManager.WriteTimestamp(
                SaveKeys.SHOP_VIDEO_GOLD_CD,
                TrustedTime.Instance.Now.AddSeconds(GetCooldownFreeGold())
            );
            Wallet.UpdateGold(amount, CollectGold.NotEnoughGoldAds);
        }
        else
        {
            MGEncryptedData.SetInt(CrystalClaimedKey, 1);
            Wallet.UpdateCrystal(
                amount,
                CollectCrystal.NotEnoughCrystalAds,
                "",
                true,
                token,
                TransactionSource.NotEnoughCrystalAds
            );
        }
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnNotEnoughResource(resource == TypeRewardAll.GOLD ? 0 : 1, token);
        UIRewardAll.instance.Show(new RewardList(token).Show(resource, amount));
        yield break;
    }
}
