namespace Vantorix.Game;

/// <summary>A booster in the list, with its name, description, stock and price.</summary>
public sealed class BoosterRow : Component
{
    public Image icon = null!;
    public Image money = null!;
    public Text txtName = null!;
    public Text txtAbout = null!;
    public Text txtOwned = null!;
    public Text txtPrice = null!;
    public Button btnBuy = null!;

    /// <summary>Shown if the booster is selected for the battle.</summary>
    public GameObject taken = null!;

    internal void Show(LoadoutBooster booster, Price price, Action buy)
    {
        ItemInfo info = ItemInfo.Of(booster.Stock);
        icon.Sprite = Sprite.Load(booster.Kinds[0].Sprite);
        txtName.Value = info.Name;
        txtAbout.Value = info.About;
        taken.SetActive(booster.IsChosen());
        txtOwned.Value = booster.Owned > 0 || !booster.IsChosen() ? "x" + Math.Max(0, booster.Owned) : "";
        money.GameObject.SetActive(booster.IsUnlocked);
        money.Sprite = Sprite.Load(price.Gold > 0 ? "icons/gold" : "icons/crystal");
        PlainPrice.Show(
            txtPrice,
            price.Gold > 0 ? TypeRewardAll.GOLD : TypeRewardAll.CRYSTAL,
            booster.IsUnlocked ? price.Gold + price.Crystals : 0,
            booster.IsUnlocked
        );
        if (!booster.IsUnlocked)
            txtPrice.Value = Localize(LocalizationKey.title_level_with_value, booster.FromLevel);
        btnBuy.Interactable = booster.IsUnlocked;
        // The subject changes with each purchase, so that the second tap of a double tap does not buy another one.
        btnBuy.Subject = $"{booster.IsChosen()} {booster.Owned}";
        btnBuy.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            buy();
        });
    }
}
