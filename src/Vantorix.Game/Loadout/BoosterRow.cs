namespace Vantorix.Game;

/// <summary>A booster in the list, with its name, description, stock and price.</summary>
public sealed class BoosterRow : Component
{
    public Image Icon = null!;
    public Image CurrencyImage = null!;
    public Text NameText = null!;
    public Text DescriptionText = null!;
    public Text StockText = null!;
    public Text PriceText = null!;
    public Button BuyButton = null!;

    /// <summary>Shown if the booster is selected for the battle.</summary>
    public GameObject SelectedMark = null!;

    internal void Show(LoadoutBooster booster, Price price, Action buy)
    {
        ItemInfo info = ItemInfo.Of(booster.Item);
        Icon.Sprite = Sprite.Load(booster.Variants[0].Sprite);
        NameText.Value = info.Name;
        DescriptionText.Value = info.Description;
        SelectedMark.SetActive(booster.IsSelected());
        // A selected booster is not in stock any more. Do not show 0 if it was the last one.
        bool isLastSelected = booster.IsSelected() && booster.OwnedPieces <= 0;
        StockText.Value = isLastSelected ? "" : "x" + Math.Max(0, booster.OwnedPieces);
        CurrencyImage.GameObject.SetActive(booster.IsUnlocked);
        CurrencyImage.Sprite = Sprite.Load(price.Gold > 0 ? "icons/gold" : "icons/crystal");
        PlainPrice.Show(
            PriceText,
            price.Gold > 0 ? RewardType.Gold : RewardType.Crystal,
            booster.IsUnlocked ? price.Gold + price.Crystals : 0,
            booster.IsUnlocked
        );
        if (!booster.IsUnlocked)
            PriceText.Value = Localize(LocalizationKey.title_level_with_value, booster.UnlockLevel);
        BuyButton.Interactable = booster.IsUnlocked;
        // The subject changes with each purchase, so that the second tap of a double tap does not buy another one.
        BuyButton.Subject = $"{booster.IsSelected()} {booster.OwnedPieces}";
        BuyButton.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            buy();
        });
    }
}
