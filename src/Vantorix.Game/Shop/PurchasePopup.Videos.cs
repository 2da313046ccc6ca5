using System.Collections;

namespace Vantorix.Game;

// What follows if the player does not buy what is missing: an offer of free gold or a free crystal, or something else
// that helps. "Video" is an old word for free rewards.
public partial class PurchasePopup
{
    /// <summary>Set once the free crystal of the day was claimed.</summary>
    internal const string CrystalClaimedKey = "EnoughCrystalToday";

    /// <summary>Seconds until gold is free again, by campaign level. The highest levels come first.</summary>
    static readonly (int FirstLevel, int Seconds)[] FreeGoldCooldowns =
    [
        (121, 3000),
        (81, 2400),
        (51, 1800),
        (26, 1200),
        (0, 600),
    ];

    /// <summary>
    /// Half of the gold that the player's current campaign level pays, rounded down to 500, but at least 1000.
    /// </summary>
    public static int FreeGoldAmount
    {
        get
        {
            const int MinGold = 1000;
            const int GoldStep = 500;
            int tenthOfLevelGold = BattleGold.GetLevelGold(
                ProtectedData.Get(SaveKeys.CampaignLevel),
                Difficulties.Normal,
                divisor: 10
            );
            int gold = Math.Max(MinGold, 5 * tenthOfLevelGold);
            return gold / GoldStep * GoldStep;
        }
    }

    public static int GetFreeGoldCooldownSeconds() =>
        Array
            .Find(FreeGoldCooldowns, static row => ProtectedData.Get(SaveKeys.CampaignLevel) >= row.FirstLevel)
            .Seconds;

    static void OfferFreeGoldIfDue()
    {
        DateTime now = TrustedTime.Instance.Now;
        bool isCooldownOver = Counters.ReadTimestamp(SaveKeys.FreeGoldCooldownEnd, now) <= now;
        if (isCooldownOver && OfferPacing.TryStartFreeOffer(RewardType.Gold))
            DailyOffers.OfferFreeGold();
    }

    /// <summary>Called when the player declines to buy a pack of the missing resource.</summary>
    static void OfferAlternative(RewardType resource, int missing)
    {
        if (resource == RewardType.Crystal)
            OfferAlternativeToCrystals(missing);
        else if (resource == RewardType.ShipPiece && CollectsPieces)
            FlashSales.OfferPieces();
    }

    static void OfferAlternativeToCrystals(int missing)
    {
        // A new sale only appears in the list of offers, so something else can be shown now.
        bool hasSale = !Wallet.IsCrystalSaleShown && FlashSales.OfferCrystals(missing);
        if (SaveData.GetInt(CrystalClaimedKey) == 0 && OfferPacing.TryStartFreeOffer(RewardType.Crystal))
            DailyOffers.OfferFreeCrystals();
        else if (!hasSale)
            DailyOffers.OfferFriendInvitation();
    }

    /// <summary>Whether the player has many pieces already, or the ship whose upgrades cost pieces.</summary>
    static bool CollectsPieces
    {
        get
        {
            const int ManyPieces = 20;
            const int ShipOfPieces = 10;
            return ItemStock.GetShipPieces() > ManyPieces || Ships.IsOwned(ShipOfPieces);
        }
    }

    public static void OfferFreeGold() => OfferFreeReward(RewardType.Gold, FreeGoldAmount, "txt_noti_freegold");

    public static void OfferFreeCrystal() => OfferFreeReward(RewardType.Crystal, 1, "txt_watch_ads_crystal");

    static void OfferFreeReward(RewardType resource, int amount, string textKey)
    {
        bool isGold = resource == RewardType.Gold;
        FreeRewardPlace place = isGold ? FreeRewardPlace.NotEnoughGold : FreeRewardPlace.BonusCrystal;
        PurchasePopup dialog = Instance;
        dialog.Ask(
            Sprite.Load(isGold ? "icons/gold-pile" : "icons/crystal-pile"),
            Rewards.FormatAmount(resource, amount, ""),
            Localize(textKey),
            onYes: null,
            onNo: isGold ? static () => FlashSales.OfferGold(missing: 0) : null
        );
        dialog.freeGiftOfferTime = Time.UnscaledNow;
        dialog.TitleText.Key = "btn_free";
        dialog.BuyButton.GameObject.SetActive(false);
        dialog.FreeRewardButton.GameObject.SetActive(true);
        dialog.FreeRewardButton.Clicked.SetOnlyListener(() => dialog.ClaimFreeReward(resource, amount, place));
        AnalyticsManager.Instance.FreeRewards.ReportOffer(place);
    }

    void ClaimFreeReward(RewardType resource, int amount, FreeRewardPlace place)
    {
        SoundManager.PlayClick();
        if (FreeRewards.AreEnabled())
            Hide(() => FreeRewards.GrantIfEnabled(GrantFreeReward(resource, amount, place), place));
    }

    static IEnumerator GrantFreeReward(RewardType resource, int amount, FreeRewardPlace place)
    {
        string token = BindingTokens.Create();
        if (resource == RewardType.Gold)
        {
            Counters.WriteTimestamp(
                SaveKeys.FreeGoldCooldownEnd,
                TrustedTime.Instance.Now.AddSeconds(GetFreeGoldCooldownSeconds())
            );
            Wallet.AddOrSpendGold(amount, GoldSource.NotEnoughGoldAds);
        }
        else
        {
            SaveData.SetInt(CrystalClaimedKey, 1);
            Wallet.AddOrSpendCrystals(
                amount,
                CrystalSource.NotEnoughCrystalAds,
                description: "",
                save: true,
                token,
                TransactionSource.NotEnoughCrystalAds
            );
        }
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogMissingResourceGift(resource == RewardType.Gold ? 0 : 1, token);
        RewardPopup.Instance.Show(new RewardList(token).AddGranted(resource, amount));
        yield break;
    }
}
