/*
 * Shows one crystal trade in the shop's list and takes the player through buying it. Show must run
 * first, because the click handler reads the trade and callback it stores. A click only opens a
 * dialog; the trade itself happens in Buy, which the dialog receives as its callback.
 */
namespace Vantorix.Game;

/// <summary>Goods for crystals in the shop's list.</summary>
public sealed class ExchangeItemButton : Component
{
    public Text txtTitle = null!;
    public Text txtPrice = null!;
    public GoodsView goods = null!;
    public GameObject soldOut = null!;
    public Button btnBuy = null!;

    CrystalTrade trade = null!;
    Action bought = null!;

    public void Show(CrystalTrade trade, Action bought)
    {
        this.trade = trade;
        this.bought = bought;
        txtTitle.Value = ItemInfo.Of(trade.Good.DisplayedReward).Name;
        PlainPrice.Show(txtPrice, TypeRewardAll.CRYSTAL, trade.Price);
        goods.Show([trade.Good], trade.IsSoldOut);
        soldOut.SetActive(trade.IsSoldOut);
        btnBuy.OnClick.Set(ClickExchange);
    }

    public void ClickExchange()
    {
        SoundManager.PlayClick();
        // A sold-out trade still plays the click sound but opens no dialog.
        if (trade.IsSoldOut)
            return;
        if (!Wallet.CheckCrystal(trade.Price))
            UIDialogBuyItem.ShowNotEnoughCrystal(trade.Price);
        else
            UIDialogBuyItem.Instance.Show(
                Rewards.Icon(trade.Good.DisplayedReward)!,
                trade.Price,
                isGold: false,
                Buy,
                words: trade.Good.IsPiece ? QuestionOf(trade.Good) : null,
                value: trade.Good.IsPiece ? "" : Rewards.AmountText(trade.Good.DisplayedReward, trade.Good.Amount, "")
            );
    }

    /// <summary>
    /// Returns the question before buying pieces. It mentions a missing ship or drone, and pieces that are not needed.
    /// </summary>
    static string QuestionOf(PackItem pieces)
    {
        // With Amount 10 and Spare 3, the question names 7 pieces and a last line mentions the 3
        // spare ones. A missing ship or drone is put before the question.
        string name = ItemInfo.Of(pieces.DisplayedReward).Name;
        string question = Localize("shop_ask_pieces", name, pieces.Amount - pieces.Spare);
        if (Rewards.MissingWearerText(pieces.DisplayedReward) is { } requirement)
            question = requirement + "\n" + question;
        if (pieces.Spare > 0)
            question += "\n" + Localize("shop_ask_spare", pieces.Spare);
        return question;
    }

    void Buy()
    {
        // Null means that nothing was bought, so neither the reward popup nor the caller's
        // callback runs.
        if (trade.Buy() is not { } rewards)
            return;
        UIRewardAll.instance.Show(rewards);
        bought();
    }
}
