/*
 * Lets the player choose amounts of gold and crystals and hands the choice to a callback. Show
 * keeps the callback and sets up both steppers, which share ShowGain to refresh the gain line.
 * ClickGive checks the wallet, then hides the popup and passes on the amounts; it deducts nothing
 * itself.
 */
namespace Vantorix.Game;

/// <summary>The popup for the daily donation of gold and crystals to the clan.</summary>
public sealed class PopupDonate : SingletonPopup<PopupDonate>
{
    public Stepper gold = null!;
    public Stepper crystals = null!;
    public Text txtGain = null!;

    Action<DonateClanRequest>? onSubmit;
    int points;

    /// <param name="points">Clan points that the player earns for it.</param>
    public void Show(int points, Action<DonateClanRequest> onSubmit)
    {
        // ShowGain reads this field, so it is set before the steppers receive that method.
        this.points = points;
        this.onSubmit = onSubmit;
        gold.Show(
            ClanRules.Donation,
            ClanRules.Donation,
            ClanRules.MostGold,
            ClanRules.Donation,
            static amount => Number(amount),
            ShowGain
        );
        crystals.Show(0, 0, ClanRules.MostCrystals, 1, static amount => Number(amount), ShowGain);
        ShowGain();
        ShowOnTop();
    }

    void ShowGain() =>
        txtGain.Value = Localize("clan_donate_gain", Number(ClanRules.ToTreasury(gold.Value, crystals.Value)), points);

    public void ClickGive()
    {
        SoundManager.PlayClick();
        // Gold is checked first, so a player short of both is told only about gold. Either
        // shortage skips Hide and the callback.
        if (!Wallet.CheckGold(gold.Value))
            UIDialogBuyItem.CallShowGoldEnough(gold.Value);
        else if (!Wallet.CheckCrystal(crystals.Value))
            UIDialogBuyItem.ShowNotEnoughCrystal(crystals.Value);
        else
            Hide(() => onSubmit?.Invoke(new() { gold = gold.Value, crystals = crystals.Value }));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
