using System.Collections;

namespace Vantorix.Game;

/// <summary>Shop of the roguelite mode: daily free gifts, an exchange of currencies, and purchases.</summary>
public sealed class UniverseXShopPanel : UniverseXPanel
{
    const int SapphiresPerExchange = 10;

    internal const int EnergyGiftsPerDay = 3;
    internal const int CoinGiftsPerDay = 3;
    internal const int SapphireGiftsPerDay = 1;
    internal const int SapphirePacksPerDay = 2;

    /// <summary>
    /// The free gifts: reward, key of the number that is left today, number per day, and placement in the analytics.
    /// </summary>
    static readonly (RewardType Id, int Amount, string LeftKey, int PerDay, FreeRewardPlace Place)[] RewardOffers =
    [
        (RewardType.X_ENERGY, 1, SaveKeys.UniverseEnergyGiftsLeft, EnergyGiftsPerDay, FreeRewardPlace.UniverseXMap),
        (RewardType.X_COIN, 60, SaveKeys.UniverseCoinGiftsLeft, CoinGiftsPerDay, FreeRewardPlace.UniverseXTalent),
        (
            RewardType.X_SAPPHIRE,
            5,
            SaveKeys.UniverseSapphireGiftsLeft,
            SapphireGiftsPerDay,
            FreeRewardPlace.UniverseXTalent
        ),
    ];

    const int CoinsPerExchange = 200;
    const string SapphirePackSku = "xsapphire50";
    const string PassSku = "xpass";

    /// <summary>In the order of <see cref="RewardOffers"/>.</summary>
    public Button[] FreeRewardButtons = [];
    public Text[] FreeRewardsLeftTexts = [];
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
        for (int i = 0; i < FreeRewardButtons.Length; i++)
        {
            int gift = i;
            FreeRewardButtons[i].OnClick.SetOnlyListener(() => ClaimFreeReward(gift));
        }
        CoinExchangeButton.OnClick.SetOnlyListener(ExchangeCoins);
        PlainPrice.Show(CoinPriceText, RewardType.X_SAPPHIRE, SapphiresPerExchange);
        PlainPrice.Show(SapphirePriceText, ProductStore.GetProduct(SapphirePackSku));
        PlainPrice.Show(PassPriceText, ProductStore.GetProduct(PassSku));
        SapphirePackButton.OnClick.SetOnlyListener(() => Buy(SapphirePackSku));
        PassButton.OnClick.SetOnlyListener(() => Buy(PassSku));
    }

    protected override void Update() => Refresh();

    public void Show()
    {
        if (GameObject.Active)
            return;
        Open();
        AnalyticsManager.Instance.ReportFreeRewardOffer(FreeRewardPlace.UniverseXTalent);
        Refresh();
    }

    void Refresh()
    {
        for (int i = 0; i < FreeRewardButtons.Length; i++)
        {
            int left = ProtectedData.Get(RewardOffers[i].LeftKey);
            FreeRewardButtons[i].Interactable = left > 0;
            FreeRewardsLeftTexts[i].Value = $"{left}/{RewardOffers[i].PerDay}";
        }
        int packsLeft = ProtectedData.Get(SaveKeys.UniverseSapphirePurchasesLeft);
        SapphirePackButton.Interactable = packsLeft > 0;
        SapphirePacksLeftText.Value = $"{packsLeft}/{SapphirePacksPerDay}";
        PassButton.GameObject.SetActive(!UniverseXManager.HasPass);
        // Show how long the pass still lasts, so that nobody buys it by mistake on the last day of a season.
        PassEndText.Value = EventTime.FormatTimeLeft(UniverseXManager.EndOfSeason - TrustedTime.Instance.UtcNow);
    }

    void ClaimFreeReward(int gift)
    {
        SoundManager.PlayClick();
        if (FreeRewards.AreEnabled())
            FreeRewards.GrantIfEnabled(GrantFreeReward(gift), RewardOffers[gift].Place);
    }

    /// <summary>Grants the gift, even if the panel has been closed meanwhile.</summary>
    IEnumerator GrantFreeReward(int gift)
    {
        yield return Wait.RealSeconds(0.2f);
        (RewardType id, int amount, string key, _, _) = RewardOffers[gift];
        int left = ProtectedData.Get(key) - 1;
        // The button was clicked again before the last gift was granted.
        if (left < 0)
            yield break;
        RewardList rewards = new();
        ProtectedData.Set(key, left);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogUniverseFreeReward(
                $"{TrustedTime.Instance.Now.Date}",
                gift,
                left,
                rewards.BindingToken
            );
        RewardPopup.Instance.Show(rewards.Grant(id, amount, TransactionSource.UniX_Video));
    }

    void ExchangeCoins()
    {
        SoundManager.PlayClick();
        if (Rewards.TryPay(RewardType.X_SAPPHIRE, SapphiresPerExchange, TransactionSource.UniX_TradeXCoin, null))
            RewardPopup.Instance.Show(
                new RewardList().Grant(RewardType.X_COIN, CoinsPerExchange, TransactionSource.UniX_TradeXCoin)
            );
        else
            ToastManager.Instance.Show(Localize("unix_no_sapphires"));
    }

    void Buy(string sku)
    {
        SoundManager.PlayClick();
        ProductStore.Buy(sku);
    }
}
