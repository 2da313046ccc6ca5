namespace Vantorix.Game;

/// <summary>Asks the player to confirm a purchase with play money.</summary>
public sealed class UIStoreCard : SingletonPopup<UIStoreCard>
{
    const float HeightAboveGoods = 110;
    const float HeightBelowGoods = 262;
    const float DescriptionHeight = 90;

    static readonly Color InsufficientColor = Color.Hex("#FF9C8C");
    static readonly Color SufficientColor = Color.Hex("#BFE6FF");

    public Text txtTitle = null!;
    public Text txtAbout = null!;
    public Text txtPrice = null!;
    public Text txtBalance = null!;
    public Button btnBuy = null!;
    public Button btnCancel = null!;
    public Button btnClose = null!;
    public UIRect frame = null!;
    public UIRect cards = null!;
    public GoodsView goods = null!;

    Action? yes;
    Action? no;

    protected override void Start()
    {
        btnBuy.OnClick.Set(() => Answer(yes));
        btnCancel.OnClick.Set(Hide);
        btnClose.OnClick.Set(Hide);
    }

    public void Show(Product product, Action onYes, Action onNo)
    {
        yes = onYes;
        no = onNo;
        PackGoods pack = product.Goods;
        txtTitle.Value = pack.Title;
        txtAbout.Value = pack.About != "" ? pack.About : MissingRequirements(pack.Goods);
        txtPrice.Value = product.PriceText;
        ShowBalance(product.Price);
        ShowGoods(pack.Goods);
        ShowOnTop();
    }

    /// <summary>
    /// Returns what the player lacks to use all of the goods. Ships are named, because a stone does not look like its
    /// ship, and another ship may be visible behind the popup.
    /// </summary>
    static string MissingRequirements(IReadOnlyList<PackItem> goods)
    {
        int[] ships =
        [
            .. goods
                .Select(static good => Rewards.MissingShipFor(good.DisplayedReward))
                .Where(static ship => ship > 0)
                .Distinct(),
        ];
        if (ships.Length > 0)
        {
            string names = string.Join(", ", ships.Select(static ship => UIUpgradeShip.NameOf(ship, 0)));
            return Localize("store_ships_to_come", names);
        }
        string? requirement = goods
            .Select(static good => Rewards.MissingWearerText(good.DisplayedReward))
            .FirstOrDefault(static text => text != null);
        if (requirement == null && goods.Count == 1)
            requirement = Rewards.MissingCounterpartText(goods[0].DisplayedReward);
        return requirement ?? "";
    }

    void ShowBalance(int price)
    {
        bool isEnough = PlayMoney.Balance >= price;
        txtBalance.Value = Localize(
            isEnough ? "store_purse" : "store_purse_short",
            PlayMoney.Text(PlayMoney.Balance),
            PlayMoney.DailyText
        );
        txtBalance.Color = isEnough ? SufficientColor : InsufficientColor;
        btnBuy.Interactable = isEnough;
    }

    /// <summary>Adapts the height of the panel to the goods.</summary>
    void ShowGoods(IReadOnlyList<PackItem> contents)
    {
        float goodsHeight = GoodsView.RowsOf(contents.Count, goods.columns) * GoodsView.CellHeight;
        float heightBelow = HeightBelowGoods;
        if (contents.Count > 0 && txtAbout.Value != "")
        {
            UIRect description = txtAbout.GameObject.Get<UIRect>()!;
            description.SizeDelta = description.SizeDelta with { Y = DescriptionHeight };
            description.AnchoredPosition = new Vector2(0, HeightBelowGoods + DescriptionHeight / 2 - 20);
            heightBelow += DescriptionHeight;
        }
        frame.SizeDelta = frame.SizeDelta with { Y = HeightAboveGoods + goodsHeight + heightBelow };
        cards.SizeDelta = cards.SizeDelta with { Y = goodsHeight };
        cards.AnchoredPosition = new Vector2(0, (heightBelow - HeightAboveGoods) / 2);
        goods.Show(contents);
    }

    /// <summary>Only the first answer counts, even if there is a second tap while the popup closes.</summary>
    void Answer(Action? action)
    {
        if (!IsShowed)
            return;
        SoundManager.PlayClick();
        yes = null;
        no = null;
        Hide(action);
    }

    /// <summary>Closing the popup in any other way declines the purchase.</summary>
    public override void Hide()
    {
        if (IsShowed)
            Answer(no);
    }
}
