/*
 * Gives away and sells the currencies of the mode in a panel that redraws itself every frame while
 * it is open. Show opens it and reports the offer, OnEnable wires the buttons and prices, and
 * UpdateUI copies the stored counts to the screen. A click on a gift goes through Watch to the
 * coroutine GrantFreeReward, which lowers the stored count and then grants. The exchange pays
 * first and grants at once, while purchases are only handed to InAppManager. One index ties
 * together watch, remain and FreeRewards.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Shop of the roguelite mode: daily free gifts, an exchange of currencies, and purchases.</summary>
public sealed class UIWatchAds : UniverseXPanel
{
    /// <summary>
    /// The price is in sapphires: one exchange takes 10 of them and gives CoinsPerExchange, which
    /// is 200 coins.
    /// </summary>
    const int CoinPrice = 10;

    internal const int EnergyGiftsPerDay = 3;
    internal const int CoinGiftsPerDay = 3;
    internal const int SapphireGiftsPerDay = 1;
    internal const int SapphirePacksPerDay = 2;

    /// <summary>
    /// The free gifts: reward, key of the number that is left today, number per day, and placement in the analytics.
    /// </summary>
    static readonly (TypeRewardAll Id, int Amount, string LeftKey, int PerDay, PlacementName Place)[] FreeRewards =
    [
        (TypeRewardAll.X_ENERGY, 1, SaveKeys.X_WATCH_X_ENERGY_REMAIN, EnergyGiftsPerDay, PlacementName.UniverseXMap),
        (TypeRewardAll.X_COIN, 60, SaveKeys.X_WATCH_X_COIN_REMAIN, CoinGiftsPerDay, PlacementName.UniverseXTalent),
        (
            TypeRewardAll.X_SAPPHIRE,
            5,
            SaveKeys.X_WATCH_X_SAPPHIRE_REMAIN,
            SapphireGiftsPerDay,
            PlacementName.UniverseXTalent
        ),
    ];

    const int CoinsPerExchange = 200;
    const string SapphirePackSku = "xsapphire50";
    const string PassSku = "xpass";

    /// <summary>In the order of <see cref="FreeRewards"/>.</summary>
    public Button[] watch = [];
    /// <summary>
    /// Parallel to watch. UpdateUI uses one index for both, so a shorter array here would throw.
    /// </summary>
    public Text[] remain = [];
    public Button buyXSapphireBtn = null!;
    public Button buyXCoinBtn = null!;
    public Button buttonBuyBattlePass = null!;
    public Text buyRemain = null!;
    public Text coinPrice = null!;
    public Text sapphirePrice = null!;
    public Text passPrice = null!;
    public Text passEnds = null!;

    protected override void OnEnable()
    {
        for (int i = 0; i < watch.Length; i++)
        {
            // Each handler needs its own copy. The closures would share the loop variable, which
            // equals watch.Length by the time of a click.
            int gift = i;
            watch[i].OnClick.Set(() => Watch(gift));
        }
        buyXCoinBtn.OnClick.Set(OnBuyXCoinButtonClick);
        PlainPrice.Show(coinPrice, TypeRewardAll.X_SAPPHIRE, CoinPrice);
        PlainPrice.Show(sapphirePrice, InAppManager.GetProduct(SapphirePackSku));
        PlainPrice.Show(passPrice, InAppManager.GetProduct(PassSku));
        buyXSapphireBtn.OnClick.Set(() => Buy(SapphirePackSku));
        buttonBuyBattlePass.OnClick.Set(() => Buy(PassSku));
    }

    protected override void Update() => UpdateUI();

    public void Show()
    {
        // An open panel is left alone, so the opening animation and the analytics report are not
        // repeated.
        if (GameObject.Active)
            return;
        Open();
        AnalyticsManager.Instance.VideoPopupShow(PlacementName.UniverseXTalent);
        UpdateUI();
    }

    void UpdateUI()
    {
        for (int i = 0; i < watch.Length; i++)
        {
            int left = DecodeData.Get(FreeRewards[i].LeftKey);
            watch[i].Interactable = left > 0;
            remain[i].Value = $"{left}/{FreeRewards[i].PerDay}";
        }
        int packsLeft = DecodeData.Get(SaveKeys.X_BUY_DAILY_SAPPHIRE);
        buyXSapphireBtn.Interactable = packsLeft > 0;
        buyRemain.Value = $"{packsLeft}/{SapphirePacksPerDay}";
        buttonBuyBattlePass.GameObject.SetActive(!UniverseXManager.XMapRewardIAP);
        // Show how long the pass still lasts, so that nobody buys it by mistake on the last day of a season.
        passEnds.Value = EventTime.Text(UniverseXManager.EndOfSeason - TrustedTime.Instance.UtcNow);
    }

    void Watch(int gift)
    {
        SoundManager.PlayClick();
        if (FreeGifts.AreOpen())
            FreeGifts.Give(GrantFreeReward(gift), FreeRewards[gift].Place);
    }

    /// <summary>Grants the gift, even if the panel has been closed meanwhile.</summary>
    IEnumerator GrantFreeReward(int gift)
    {
        yield return Wait.RealSeconds(0.2f);
        (TypeRewardAll id, int amount, string key, _, _) = FreeRewards[gift];
        // Read after the wait, not at the click. With one gift left, two quick clicks can start
        // two coroutines: the first stores 0, the second gets -1 and stops.
        int left = DecodeData.Get(key) - 1;
        // The button was clicked again before the last gift was granted.
        if (left < 0)
            yield break;
        RewardList rewards = new();
        // Stored before Grant, so a failure in between costs the player a gift instead of leaving
        // the old count in place.
        DecodeData.Set(key, left);
        // The log entry carries the token of the list that is granted below, so the list has to
        // exist before this call.
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnUnixWatchAdv(
                $"{TrustedTime.Instance.Now.Date}",
                gift,
                left,
                rewards.BindingToken
            );
        UIRewardAll.instance.Show(rewards.Grant(id, amount, TransactionSource.UniX_Video));
    }

    void OnBuyXCoinButtonClick()
    {
        SoundManager.PlayClick();
        // The coins depend on the payment: they are granted only after TryPay has returned true.
        if (Rewards.TryPay(TypeRewardAll.X_SAPPHIRE, CoinPrice, TransactionSource.UniX_TradeXCoin, null))
            UIRewardAll.instance.Show(
                new RewardList().Grant(TypeRewardAll.X_COIN, CoinsPerExchange, TransactionSource.UniX_TradeXCoin)
            );
        else
            ToastManager.instance.Show(Localize("unix_no_sapphires"));
    }

    void Buy(string sku)
    {
        SoundManager.PlayClick();
        InAppManager.Buy(sku);
    }
}
