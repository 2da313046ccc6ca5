namespace Vantorix.Game;

/// <summary>
/// Recognises what a click on a button costs, by the icons on the button. This protects players who tap quickly: if the
/// costs of a button change, it ignores the next tap.
/// </summary>
public static class ButtonCurrencies
{
    /// <summary>
    /// The icons of all currencies, and of items with which players pay. Energy is left out: a "Start" button often
    /// replaces "Again", and a player who keeps tapping there does want to start.
    /// </summary>
    static readonly HashSet<string> MoneyIcons =
    [
        .. ItemKinds.Currencies.Select(Rewards.FindIcon).OfType<Sprite>().Select(GetShortName),
        "piece",
        "overload-ball",
        "ticket-drone",
        "ticket-matrix",
        "ticket-spin",
        "key-hextech",
        "key-piece",
        "tech-core",
        "boss-medal",
        "pvp-coin",
        "event-coin",
        "sub-event-coin",
        .. Enumerable.Range(1, StoneStock.KindCount).Select(static kind => $"stone-{kind:00}"),
    ];

    static string GetShortName(Sprite icon) => icon.Name.Split('/')[^1];

    /// <summary>
    /// Returns the currencies that a click on the button costs, separated by spaces. The icons of prizes on it do not
    /// count.
    /// </summary>
    public static string Get(Button button)
    {
        IEnumerable<UIGraphic> ownParts = button
            .GetAllInChildren<UIGraphic>()
            .Where(part =>
                part.GameObject.GetInParent<Button>() == button
                && part.GameObject.GetInParent<PrizeTag>() is null or { IsNumberOnly: true }
            );
        IEnumerable<string> currencies = ownParts.Select(GetCurrency).Where(static currency => currency != "");
        return string.Join(' ', currencies.Distinct().Order());
    }

    /// <summary>Returns the icon or sign of the currency that the graphic shows; empty if it shows none.</summary>
    static string GetCurrency(UIGraphic part) =>
        part switch
        {
            Image { Sprite: { } picture } when MoneyIcons.Contains(GetShortName(picture)) => picture.Name,
            Text text when text.Value.Contains(PlayMoney.CurrencySign) => PlayMoney.CurrencySign,
            _ => "",
        };
}
