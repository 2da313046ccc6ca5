namespace Vantorix.Game;

/// <summary>
/// The list of all boosters for the battle, with descriptions and prices. A booster bought here is selected at once.
/// </summary>
public sealed class BoosterPopup : SingletonPopup<BoosterPopup>
{
    static readonly Dictionary<RewardType, int> GoldPrices = new()
    {
        [RewardType.PowerBooster] = 1000,
        [RewardType.SuperBooster] = 2000,
        [RewardType.ExtraLife] = 5000,
        [RewardType.BombBooster] = 4000,
        [RewardType.Shield] = 3000,
    };

    const float RowHeight = 114;

    /// <summary>One row for each booster, in the order of <see cref="LoadoutBoosters.All"/>.</summary>
    public BoosterRow[] Rows = [];
    public Text GoldText = null!;
    public UIRect Frame = null!;

    (int Gold, int Crystals) shownMoney;

    /// <summary>Returns the price in gold, or in crystals if the booster is not sold for gold.</summary>
    internal static Price GetPrice(LoadoutBooster booster) =>
        GoldPrices.TryGetValue(booster.Item, out int gold) ? new(gold) : new(Crystals: booster.CrystalPrice);

    protected override void Start()
    {
        for (int i = 0; i < Rows.Length; i++)
        {
            if (BoosterSelection.IsAllowed(LoadoutBoosters.All[i]))
                continue;
            Rows[i].GameObject.SetActive(false);
            Frame.SizeDelta -= new Vector2(0, RowHeight);
        }
        Refresh();
        // After several defeats, the loadout may recommend an extra life.
        if (BoosterSelection.HighlightedHelp is { IsExtraLife: true })
        {
            int row = Array.IndexOf(LoadoutBoosters.All, RetryHelp.ExtraLife);
            BoosterButton.StartPulse(Rows[row].BuyButton.Transform);
        }
    }

    protected override void Update()
    {
        // The player may get gold or crystals while the list is open.
        if (shownMoney != (Wallet.Gold, Wallet.Crystals))
            Refresh();
    }

    void Refresh()
    {
        shownMoney = (Wallet.Gold, Wallet.Crystals);
        for (int i = 0; i < Rows.Length; i++)
        {
            LoadoutBooster booster = LoadoutBoosters.All[i];
            Rows[i].Show(booster, GetPrice(booster), () => Buy(booster));
        }
        GoldText.Value = FormatNumber(ProtectedData.Get(SaveKeys.Gold));
    }

    void Buy(LoadoutBooster booster)
    {
        if (Purchase.TryPay(GetPrice(booster), PaymentPurpose.Booster) is not { } token)
            return;
        Rewards.Grant(booster.Item, 1, PaymentPurpose.Booster.Source, token);
        if (LoadoutPopup.HasInstance)
            LoadoutPopup.Instance.Boosters.SelectBought(booster);
        SaveData.Save();
        Purchase.PlaySound();
        Refresh();
    }
}
