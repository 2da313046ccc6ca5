namespace Vantorix.Game;

/// <summary>Asks the player to confirm a purchase with play money.</summary>
public sealed class StorePurchasePopup : SingletonPopup<StorePurchasePopup>
{
    // From top to bottom, the panel contains the title, the goods, perhaps a description, and a footer with the balance
    // and the buttons.
    const float TitleHeight = 110;
    const float DescriptionHeight = 90;
    const float FooterHeight = 262;

    /// <summary>The footer is empty at its top, so the description is moved down into it by this distance.</summary>
    const float DescriptionShift = 20;

    static readonly Color InsufficientColor = Color.FromHex("#FF9C8C");
    static readonly Color SufficientColor = Color.FromHex("#BFE6FF");

    public Text TitleText = null!;
    public Text DescriptionText = null!;
    public Text PriceText = null!;
    public Text BalanceText = null!;
    public Button BuyButton = null!;
    public Button CancelButton = null!;
    public Button CloseButton = null!;
    public UIRect Frame = null!;
    public UIRect GoodsArea = null!;
    public GoodsView Goods = null!;

    Action? onAccepted;
    Action? onDeclined;

    protected override void Start()
    {
        BuyButton.Clicked.SetOnlyListener(() => Answer(onAccepted));
        CancelButton.Clicked.SetOnlyListener(Hide);
        CloseButton.Clicked.SetOnlyListener(Hide);
    }

    public void Show(Product product, Action onYes, Action onNo)
    {
        onAccepted = onYes;
        onDeclined = onNo;
        PackContents pack = product.Contents;
        TitleText.Value = pack.Title;
        DescriptionText.Value = pack.Description != "" ? pack.Description : DescribeMissingRequirements(pack.Items);
        PriceText.Value = product.PriceText;
        ShowBalance(product.PriceInCents);
        ShowGoods(pack.Items);
        ShowOnTop();
    }

    /// <summary>
    /// Returns what the player lacks to use all of the goods. Ships are named, because a stone does not look like its
    /// ship, and another ship may be visible behind the popup.
    /// </summary>
    static string DescribeMissingRequirements(IReadOnlyList<PackItem> goods)
    {
        int[] ships =
        [
            .. goods
                .Select(static item => Rewards.FindMissingShip(item.DisplayedReward))
                .Where(static ship => ship > 0)
                .Distinct(),
        ];
        if (ships.Length > 0)
        {
            string names = string.Join(", ", ships.Select(static ship => HangarDetailsPanel.GetShipName(ship, 0)));
            return Localize("store_ships_to_come", names);
        }
        string? requirement = goods
            .Select(static item => Rewards.FindMissingUnitText(item.DisplayedReward))
            .FirstOrDefault(static text => text != null);
        if (requirement == null && goods.Count == 1)
            requirement = Rewards.FindMissingKeyOrChestText(goods[0].DisplayedReward);
        return requirement ?? "";
    }

    void ShowBalance(int price)
    {
        bool isEnough = PlayMoney.Balance >= price;
        BalanceText.Value = Localize(
            isEnough ? "store_purse" : "store_purse_short",
            PlayMoney.FormatAmount(PlayMoney.Balance),
            PlayMoney.DailyAmountText
        );
        BalanceText.Color = isEnough ? SufficientColor : InsufficientColor;
        BuyButton.Interactable = isEnough;
    }

    /// <summary>Adapts the height of the panel to the goods.</summary>
    void ShowGoods(IReadOnlyList<PackItem> goods)
    {
        float goodsHeight = GoodsView.CountRows(goods.Count, Goods.MaxColumns) * GoodsView.CardHeight;
        float heightBelowGoods = FooterHeight;
        if (goods.Count > 0 && DescriptionText.Value != "")
        {
            heightBelowGoods += DescriptionHeight;
            PlaceDescriptionBelowGoods();
        }
        Frame.SizeDelta = Frame.SizeDelta with { Y = TitleHeight + goodsHeight + heightBelowGoods };
        GoodsArea.SizeDelta = GoodsArea.SizeDelta with { Y = goodsHeight };
        // The position is relative to the centre of the panel.
        GoodsArea.AnchoredPosition = new Vector2(0, (heightBelowGoods - TitleHeight) / 2);
        Goods.Show(goods);
    }

    /// <summary>A pack without goods has a larger description, in the middle of the panel.</summary>
    void PlaceDescriptionBelowGoods()
    {
        UIRect description = DescriptionText.GameObject.Get<UIRect>()!;
        description.SizeDelta = description.SizeDelta with { Y = DescriptionHeight };
        description.AnchoredPosition = new Vector2(0, FooterHeight + DescriptionHeight / 2 - DescriptionShift);
    }

    /// <summary>Only the first answer counts, even if there is a second tap while the popup closes.</summary>
    void Answer(Action? action)
    {
        if (!IsShown)
            return;
        SoundManager.PlayClick();
        onAccepted = null;
        onDeclined = null;
        Hide(action);
    }

    /// <summary>Closing the popup in any other way declines the purchase.</summary>
    public override void Hide()
    {
        if (IsShown)
            Answer(onDeclined);
    }
}
