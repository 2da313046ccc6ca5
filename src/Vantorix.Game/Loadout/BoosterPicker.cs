namespace Vantorix.Game;

/// <summary>
/// The list of all boosters for the battle, with descriptions and prices. A booster bought here is selected at once.
/// </summary>
public sealed class BoosterPicker : SingletonPopup<BoosterPicker>
{
    static readonly Dictionary<TypeRewardAll, int> Gold = new()
    {
        [TypeRewardAll.ITEM_POWER] = 1000,
        [TypeRewardAll.ITEM_SUPER] = 2000,
        [TypeRewardAll.ITEM_LIFE] = 5000,
        [TypeRewardAll.ITEM_MISSILE] = 4000,
        [TypeRewardAll.ITEM_SHIELD] = 3000,
    };

    const float RowHeight = 114;

    public BoosterRow[] rows = [];
    public Text txtGold = null!;
    public UIRect frame = null!;

    (int Gold, int Crystals) shownMoney;

    /// <summary>Returns the price in gold, or in crystals if the booster is not sold for gold.</summary>
    internal static Price PriceOf(LoadoutBooster booster) =>
        Gold.TryGetValue(booster.Stock, out int gold) ? new(gold) : new(Crystals: booster.Price);

    protected override void Start()
    {
        for (int i = 0; i < rows.Length; i++)
        {
            if (UILoadout.Allows(LoadoutBoosters.All[i]))
                continue;
            rows[i].GameObject.SetActive(false);
            frame.SizeDelta -= new Vector2(0, RowHeight);
        }
        Refresh();
        if (UILoadout.Help is { IsLife: true })
            BoosterButton.StartPulse(rows[Array.IndexOf(LoadoutBoosters.All, RetryHelp.ExtraLife)].btnBuy.Transform);
    }

    /// <summary>The player may get gold or crystals while the list is open.</summary>
    protected override void Update()
    {
        if (shownMoney != (Wallet.gold, Wallet.crystal))
            Refresh();
    }

    void Refresh()
    {
        shownMoney = (Wallet.gold, Wallet.crystal);
        for (int i = 0; i < rows.Length; i++)
        {
            LoadoutBooster booster = LoadoutBoosters.All[i];
            rows[i].Show(booster, PriceOf(booster), () => Buy(booster));
        }
        txtGold.Value = Number(DecodeData.Get(SaveKeys.GOLD));
    }

    void Buy(LoadoutBooster booster)
    {
        if (Purchase.TryPay(PriceOf(booster), PaymentPurpose.Booster) is not { } token)
            return;
        Rewards.Grant(booster.Stock, 1, PaymentPurpose.Booster.Source, token);
        if (UILoadout.hasInstance)
            UILoadout.Instance.SelectBought(booster);
        MGEncryptedData.Save(false);
        Purchase.PlaySound();
        Refresh();
    }
}
