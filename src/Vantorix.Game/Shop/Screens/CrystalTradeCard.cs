namespace Vantorix.Game;

/// <summary>A card in the shop's list for something that the player pays with crystals.</summary>
public sealed class CrystalTradeCard : Component
{
    public Text TitleText = null!;
    public Text PriceText = null!;
    public GoodsView Goods = null!;
    public GameObject SoldOutLabel = null!;
    public Button BuyButton = null!;

    CrystalTrade trade = null!;
    Action onBought = null!;

    public void Show(CrystalTrade trade, Action bought)
    {
        this.trade = trade;
        onBought = bought;
        TitleText.Value = ItemInfo.Of(trade.Item.DisplayedReward).Name;
        PlainPrice.Show(PriceText, RewardType.Crystal, trade.Price);
        Goods.Show([trade.Item], trade.IsSoldOut);
        SoldOutLabel.SetActive(trade.IsSoldOut);
        BuyButton.Clicked.SetOnlyListener(AskToBuy);
    }

    public void AskToBuy()
    {
        SoundManager.PlayClick();
        if (trade.IsSoldOut)
            return;
        if (!Wallet.HasCrystals(trade.Price))
        {
            PurchasePopup.OfferMissingCrystals(trade.Price);
            return;
        }
        PackItem item = trade.Item;
        // The question about pieces already contains their number.
        PurchasePopup.Instance.Show(
            Rewards.FindIcon(item.DisplayedReward)!,
            trade.Price,
            isGold: false,
            Buy,
            question: item.IsPiece ? CreatePiecesQuestion(item) : null,
            amountText: item.IsPiece ? "" : Rewards.FormatAmount(item.DisplayedReward, item.Amount, "")
        );
    }

    /// <summary>
    /// Returns the question to ask before the player buys pieces. It also says if they are for a ship or drone that the
    /// player does not own, or more than are needed.
    /// </summary>
    static string CreatePiecesQuestion(PackItem pieces)
    {
        string name = ItemInfo.Of(pieces.DisplayedReward).Name;
        string question = Localize("shop_ask_pieces", name, pieces.Amount - pieces.SparePieces);
        if (Rewards.FindMissingUnitText(pieces.DisplayedReward) is { } requirement)
            question = requirement + "\n" + question;
        if (pieces.SparePieces > 0)
            question += "\n" + Localize("shop_ask_spare", pieces.SparePieces);
        return question;
    }

    void Buy()
    {
        if (trade.Buy() is not { } rewards)
            return;
        RewardPopup.Instance.Show(rewards);
        onBought();
    }
}
