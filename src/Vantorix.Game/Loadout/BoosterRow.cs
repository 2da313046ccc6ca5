namespace Vantorix.Game;

/// <summary>A booster with its name, its use, how many there are, and what one more costs.</summary>
public sealed class BoosterRow : Component
{
    public Image icon = null!, money = null!;
    public Text txtName = null!, txtAbout = null!, txtOwned = null!, txtPrice = null!;
    public Button btnBuy = null!;

    /// <summary>One lies in the loadout already.</summary>
    public GameObject taken = null!;

    internal void Show(LoadoutBooster booster, Price price, Action buy)
    {
        ItemInfo info = ItemInfo.Of(booster.Stock);
        icon.Sprite = Sprite.Load(booster.Kinds[0].Sprite);
        (txtName.Value, txtAbout.Value) = (info.Name, info.About);
        taken.SetActive(booster.IsChosen());
        txtOwned.Value = booster.Owned > 0 || !booster.IsChosen() ? "x" + Math.Max(0, booster.Owned) : "";
        money.GameObject.SetActive(booster.IsUnlocked);
        money.Sprite = Sprite.Load(price.Gold > 0 ? "icons/gold" : "icons/crystal");
        PlainPrice.Show(txtPrice, price.Gold > 0 ? TypeRewardAll.GOLD : TypeRewardAll.CRYSTAL, booster.IsUnlocked ? price.Gold + price.Crystals : 0, booster.IsUnlocked);
        if (!booster.IsUnlocked)
            txtPrice.Value = Say(LocalizationKey.title_level_with_value, booster.FromLevel);
        btnBuy.Interactable = booster.IsUnlocked;
        // Each is a purchase of its own, for this battle or for the store: the second half of a double click pays for none.
        btnBuy.Subject = $"{booster.IsChosen()} {booster.Owned}";
        btnBuy.OnClick.Set(() =>
        {
            SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
            buy();
        });
    }
}
