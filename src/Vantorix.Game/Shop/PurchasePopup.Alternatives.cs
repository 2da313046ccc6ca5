namespace Vantorix.Game;

// What follows if the player does not buy what is missing: an offer of free gold or a free crystal, or something else
// that helps.
public partial class PurchasePopup
{
    const float OfferDelaySeconds = 0.3f;

    /// <summary>Key of whether the free crystal of the day was claimed.</summary>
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
            int gold = Math.Max(MinGold, BattleGold.HalfOfCurrentLevel);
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
        bool isCooldownOver = PlayerValues.ReadTimestamp(SaveKeys.FreeGoldCooldownEnd, now) <= now;
        if (isCooldownOver && OfferPacing.TryStartFreeOffer(RewardType.Gold) && ShopFreeRewards.IsFreeGoldEnabled)
            SessionRunner.Instance.CallLater(OfferFreeGold, OfferDelaySeconds);
    }

    /// <summary>Called when the player declines to buy a pack of the missing resource.</summary>
    static void OfferAlternative(RewardType resource, int missing)
    {
        if (resource == RewardType.Crystal)
            OfferAlternativeToCrystals(missing);
        else if (resource == RewardType.ShipPiece && CollectsPieces)
            FlashSales.StartPieceSale();
    }

    static void OfferAlternativeToCrystals(int missing)
    {
        // A new sale only appears in the list of offers, so something else can be shown now.
        bool hasSale = !TopBar.IsCrystalSaleShown && FlashSales.StartCrystalSale(missing);
        if (SaveData.GetInt(CrystalClaimedKey) == 0 && OfferPacing.TryStartFreeOffer(RewardType.Crystal))
            SessionRunner.Instance.CallLater(OfferFreeCrystal, OfferDelaySeconds);
        else if (!hasSale)
            OfferFriendInvitation();
    }

    /// <summary>
    /// Offers crystals for inviting friends. This needs a server, because only the server knows who has joined.
    /// </summary>
    static void OfferFriendInvitation()
    {
        if (OperatorSettings.FriendInvitationSwitch != 1)
            return;
        Invitation.ToGame.RequestStatus(static isAvailable =>
        {
            if (isAvailable && OfferPacing.TryStartOffer())
                InviteFriendsPopup.Show(Invitation.ToGame);
        });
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

    static void OfferFreeGold() => OfferFreeReward(RewardType.Gold, FreeGoldAmount, "shop_take_free_gold");

    static void OfferFreeCrystal() => OfferFreeReward(RewardType.Crystal, 1, "shop_take_free_crystal");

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
            onNo: isGold ? static () => FlashSales.StartGoldSale(missing: 0) : null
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
            Hide(() => FreeRewards.GrantIfEnabled(() => GrantFreeReward(resource, amount), place));
    }

    static void GrantFreeReward(RewardType resource, int amount)
    {
        string token = BindingTokens.Create();
        if (resource == RewardType.Gold)
        {
            PlayerValues.WriteTimestamp(
                SaveKeys.FreeGoldCooldownEnd,
                TrustedTime.Instance.Now.AddSeconds(GetFreeGoldCooldownSeconds())
            );
            Wallet.EarnGold(amount, GoldSource.NotEnoughGoldAds);
        }
        else
        {
            SaveData.SetInt(CrystalClaimedKey, 1);
            Wallet.EarnCrystals(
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
    }
}
