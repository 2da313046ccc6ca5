using System.Collections;

namespace Vantorix.Game;

// What follows if the player declines an offer: free gold or a free crystal, and then other offers.
public partial class PurchasePopup
{
    /// <summary>Set once the free crystal of the day was claimed.</summary>
    internal const string CrystalClaimedKey = "EnoughCrystalToday";

    /// <summary>Seconds until gold is free again, by campaign level.</summary>
    static readonly (int From, int Seconds)[] FreeGoldCooldowns =
    [
        (121, 3000),
        (81, 2400),
        (51, 1800),
        (26, 1200),
        (0, 600),
    ];

    /// <summary>Half of what the player's current campaign level pays, but at least 1000.</summary>
    public static int FreeGoldAmount
    {
        get
        {
            const int MinGold = 1000;
            const int GoldStep = 500;
            return Math.Max(MinGold, 5 * BattleGold.GoldForLevel(ProtectedData.Get(SaveKeys.CampaignLevel), 0, 10))
                / GoldStep
                * GoldStep;
        }
    }

    public static int FreeGoldCooldownSeconds() =>
        Array.Find(FreeGoldCooldowns, static row => ProtectedData.Get(SaveKeys.CampaignLevel) >= row.From).Seconds;

    static void OfferFreeGoldIfDue()
    {
        DateTime now = TrustedTime.Instance.Now;
        if (
            PlayerState.ReadTimestamp(SaveKeys.FreeGoldCooldownEnd, now) <= now
            && OfferPacing.TryStartFreeOffer(RewardType.GOLD)
        )
            PlayerState.OfferFreeGold();
    }

    static void OfferAlternative(RewardType resource, int missing)
    {
        const int ManyPieces = 20;
        const int ShipOfPieces = 10;
        if (resource == RewardType.CRYSTAL)
        {
            // The sale only appears in the list of offers, so something else can be shown now.
            bool hasSale = !Wallet.IsCrystalSaleShown && FlashSales.OfferCrystals(missing, false);
            if (SaveData.GetInt(CrystalClaimedKey) == 0 && OfferPacing.TryStartFreeOffer(resource))
                PlayerState.OfferFreeCrystals();
            else if (!hasSale)
                PlayerState.OfferFriendInvitation();
        }
        else if (resource == RewardType.PIECE && (PlayerState.GetPieces() > ManyPieces || Ships.IsOwned(ShipOfPieces)))
            FlashSales.OfferPieces(false);
    }

    public static void OfferFreeGold() => OfferFreeReward(RewardType.GOLD, FreeGoldAmount, "txt_noti_freegold");

    public static void OfferFreeCrystal() => OfferFreeReward(RewardType.CRYSTAL, 1, "txt_watch_ads_crystal");

    static void OfferFreeReward(RewardType resource, int amount, string textKey)
    {
        bool isGold = resource == RewardType.GOLD;
        FreeRewardPlace place = isGold ? FreeRewardPlace.NotEnoughGold : FreeRewardPlace.BonusCrystal;
        PurchasePopup dialog = Instance;
        dialog.Ask(
            Sprite.Load(isGold ? "icons/gold-pile" : "icons/crystal-pile"),
            Rewards.AmountText(resource, amount, ""),
            Localize(textKey),
            null,
            isGold ? static () => FlashSales.OfferGold(0, false) : null
        );
        dialog.freeGiftOfferTime = Time.NowIncludingPauses;
        dialog.TitleText.Key = "btn_free";
        dialog.BuyButton.GameObject.SetActive(false);
        dialog.FreeRewardButton.GameObject.SetActive(true);
        dialog.FreeRewardButton.OnClick.SetOnlyListener(() => dialog.ClaimFreeReward(resource, amount, place));
        AnalyticsManager.Instance.ReportFreeRewardOffer(place);
    }

    void ClaimFreeReward(RewardType resource, int amount, FreeRewardPlace place)
    {
        SoundManager.PlayClick();
        if (FreeRewards.AreEnabled())
            Hide(() => FreeRewards.GrantIfEnabled(GrantFreeReward(resource, amount, place), place));
    }

    static IEnumerator GrantFreeReward(RewardType resource, int amount, FreeRewardPlace place)
    {
        string token = GameUtilities.NewActionToken();
        if (resource == RewardType.GOLD)
        {
            PlayerState.WriteTimestamp(
                SaveKeys.FreeGoldCooldownEnd,
                TrustedTime.Instance.Now.AddSeconds(FreeGoldCooldownSeconds())
            );
            Wallet.AddOrSpendGold(amount, GoldSource.NotEnoughGoldAds);
        }
        else
        {
            SaveData.SetInt(CrystalClaimedKey, 1);
            Wallet.AddOrSpendCrystals(
                amount,
                CrystalSource.NotEnoughCrystalAds,
                "",
                true,
                token,
                TransactionSource.NotEnoughCrystalAds
            );
        }
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogMissingResourceGift(resource == RewardType.GOLD ? 0 : 1, token);
        RewardPopup.Instance.Show(new RewardList(token).Show(resource, amount));
        yield break;
    }
}
