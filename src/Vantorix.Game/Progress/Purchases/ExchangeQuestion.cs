namespace Vantorix.Game;

/// <summary>
/// The question before the player exchanges coins, tokens or the like for an item. The dialog covers both the item and
/// its price, so the text names them.
/// </summary>
public static class ExchangeQuestion
{
    public static string Format(Prize prize, string price) =>
        prize.IsPiece
            ? Localize("shop_buy_piece_ask", prize.Info.Name, price)
            : Localize("shop_buy_ask", $"{prize.Info.Name} {prize.AmountText}".TrimEnd(), price);

    public static string Format(Prize prize, Prize price) => Format(prize, price.NameAndAmount);

    /// <summary>
    /// Asks the question. If the item cannot be used yet, the dialog also explains it, because a skin's icon looks like
    /// the ship or drone itself.
    /// </summary>
    public static void Ask(Prize prize, string question, Action onYes)
    {
        if (Rewards.ExplainWhyUnusable(prize.Id) is { } reason)
            ConfirmPopup.Instance.Show(
                $"{prize.Info.Description}\n{reason}\n{question}",
                onYes,
                title: prize.Info.Name
            );
        else
            ConfirmPopup.Instance.Show(question, onYes);
    }
}
