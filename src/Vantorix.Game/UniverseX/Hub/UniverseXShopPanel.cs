/*
 * Runs the shop of the hub: free gifts with a daily count, an exchange of sapphires for coins, and
 * two store products. Show opens the panel, OnEnable connects buttons and prices, and Refresh runs
 * every frame, so changes to the stored counts or the pass appear without any event. Gifts are
 * granted by a static coroutine that lowers the stored count first. Purchases only start here;
 * UniverseXManager.ApplyPurchase records their effect.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Shop of the roguelite mode: daily free gifts, an exchange of currencies, and purchases.</summary>
public sealed class UniverseXShopPanel : UniverseXPanel
{
    /// <summary>
    /// These limits are the right-hand number in texts such as 2/3. Refresh takes the left-hand
    /// number from ProtectedData, so a new limit here does not change a count that is already
    /// stored.
    /// </summary>
    internal const int EnergyGiftsPerDay = 3;
    internal const int CoinGiftsPerDay = 3;
    internal const int SapphireGiftsPerDay = 1;
    internal const int SapphirePacksPerDay = 2;

    const int SapphiresPerExchange = 10;
    const int CoinsPerExchange = 200;
    const string SapphirePackSku = "xsapphire50";
    const string PassSku = "xpass";

    /// <param name="LeftKey">Key of the number of gifts that are left today.</param>
    /// <param name="Place">Name of the gift in the analytics.</param>
    sealed record FreeGift(RewardType Id, int Amount, string LeftKey, int PerDay, FreeRewardPlace Place);

    /// <summary>
    /// The position is the identity of a gift: buttons, texts and the logged index all use it.
    /// Reordering the entries changes which button grants what.
    /// </summary>
    static readonly FreeGift[] FreeGifts =
    [
        new(
            RewardType.UniverseXEnergy,
            1,
            SaveKeys.UniverseEnergyGiftsLeft,
            EnergyGiftsPerDay,
            FreeRewardPlace.UniverseXMap
        ),
        new(
            RewardType.UniverseXCoin,
            60,
            SaveKeys.UniverseCoinGiftsLeft,
            CoinGiftsPerDay,
            FreeRewardPlace.UniverseXTalent
        ),
        new(
            RewardType.UniverseXSapphire,
            5,
            SaveKeys.UniverseSapphireGiftsLeft,
            SapphireGiftsPerDay,
            FreeRewardPlace.UniverseXTalent
        ),
    ];

    /// <summary>In the order of <see cref="FreeGifts"/>.</summary>
    public Button[] FreeGiftButtons = [];
    /// <summary>
    /// Needs at least as many entries as FreeGiftButtons, since Refresh walks both with one index.
    /// </summary>
    public Text[] FreeGiftsLeftTexts = [];
    public Button SapphirePackButton = null!;
    public Button CoinExchangeButton = null!;
    public Button PassButton = null!;
    public Text SapphirePacksLeftText = null!;
    public Text CoinPriceText = null!;
    public Text SapphirePriceText = null!;
    public Text PassPriceText = null!;
    public Text PassEndText = null!;

    protected override void OnEnable()
    {
        for (int i = 0; i < FreeGiftButtons.Length; i++)
        {
            // A copy per pass of the loop, so that each button claims its own gift rather than the
            // final value of i.
            int gift = i;
            FreeGiftButtons[i].Clicked.SetOnlyListener(() => ClaimGift(gift));
        }
        CoinExchangeButton.Clicked.SetOnlyListener(ExchangeCoins);
        PlainPrice.Show(CoinPriceText, RewardType.UniverseXSapphire, SapphiresPerExchange);
        PlainPrice.Show(SapphirePriceText, ProductStore.GetProduct(SapphirePackSku));
        PlainPrice.Show(PassPriceText, ProductStore.GetProduct(PassSku));
        SapphirePackButton.Clicked.SetOnlyListener(() => Buy(SapphirePackSku));
        PassButton.Clicked.SetOnlyListener(() => Buy(PassSku));
    }

    protected override void Update() => Refresh();

    public void Show()
    {
        // Callers may ask for the shop while it is open. Returning here avoids a second opening
        // sound and a second report of the offer.
        if (GameObject.IsActive)
            return;
        Open();
        AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.UniverseXTalent);
        Refresh();
    }

    void Refresh()
    {
        for (int i = 0; i < FreeGiftButtons.Length; i++)
        {
            int left = ProtectedData.Get(FreeGifts[i].LeftKey);
            FreeGiftButtons[i].Interactable = left > 0;
            FreeGiftsLeftTexts[i].Value = $"{left}/{FreeGifts[i].PerDay}";
        }
        // Buy does not lower this count. UniverseXManager.CountSapphirePurchase does, and it stops
        // at 0, which disables the button.
        int packsLeft = ProtectedData.Get(SaveKeys.UniverseSapphirePurchasesLeft);
        SapphirePackButton.Interactable = packsLeft > 0;
        SapphirePacksLeftText.Value = $"{packsLeft}/{SapphirePacksPerDay}";
        // The pass is bought once, so its button disappears as soon as HasPass is true.
        PassButton.GameObject.SetActive(!UniverseXManager.HasPass);
        // The pass ends with the season. Nobody should buy it on the last day by mistake.
        PassEndText.Value = EventTime.FormatTimeLeft(UniverseXSeason.End - TrustedTime.Instance.UtcNow);
    }

    /// <param name="index">Index of the gift in <see cref="FreeGifts"/>.</param>
    static void ClaimGift(int index)
    {
        SoundManager.PlayClick();
        // Calling GrantGift only creates the iterator. Its body, including the change of the
        // count, does not start until the iterator is advanced.
        FreeRewards.GrantIfEnabled(GrantGift(index), FreeGifts[index].Place);
    }

    /// <summary>Grants the gift, even if the panel has been closed meanwhile.</summary>
    static IEnumerator GrantGift(int index)
    {
        yield return Wait.RealSeconds(0.2f);
        FreeGift gift = FreeGifts[index];
        // The count is read after the delay, so overlapping claims see each other's result: from
        // 1, the first claim stores 0 and the second computes -1 and ends without a reward.
        int left = ProtectedData.Get(gift.LeftKey) - 1;
        // This happens if the player clicks again before the last gift is granted.
        if (left < 0)
            yield break;
        // Created before the log call because the entry needs its BindingToken; the same list is
        // then granted, which links the two.
        RewardList rewards = new();
        // The lower count is stored before the reward is granted, so a second claim that runs
        // later already finds it.
        ProtectedData.Set(gift.LeftKey, left);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogUniverseFreeReward(
                $"{TrustedTime.Instance.Now.Date}",
                index,
                left,
                rewards.BindingToken
            );
        RewardPopup.Instance.Show(rewards.Grant(gift.Id, gift.Amount, TransactionSource.UniX_Video));
    }

    void ExchangeCoins()
    {
        // Payment and grant share one source, so both halves of the exchange are booked under the
        // same name.
        const TransactionSource Source = TransactionSource.UniX_TradeXCoin;
        SoundManager.PlayClick();
        // TryPay both checks and takes the 10 sapphires. If it returns false, no coins are granted
        // and the player gets a message instead.
        if (Rewards.TryPay(RewardType.UniverseXSapphire, SapphiresPerExchange, Source, bindingToken: null))
            RewardPopup.Instance.Show(new RewardList().Grant(RewardType.UniverseXCoin, CoinsPerExchange, Source));
        else
            ToastManager.Instance.Show(Localize("universe_x_no_sapphires"));
    }

    /// <summary>
    /// Only starts the purchase and grants nothing itself, so the panel changes once the stored
    /// count or HasPass does.
    /// </summary>
    void Buy(string sku)
    {
        SoundManager.PlayClick();
        ProductStore.Buy(sku);
    }
}
