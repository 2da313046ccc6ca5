/*
 * Fills the help text once, on start, with the results of GameManager.CrystalChance for 1, 2 and
 * 3, so the popup follows that method instead of repeating its numbers.
 */
namespace Vantorix.Game;

/// <summary>Explains fighting campaign bosses again: stars, rewards, crystals and the cooldown.</summary>
public sealed class UIHelpBoss : SingletonPopup<UIHelpBoss>
{
    public Button btnClose = null!;
    public Text txtCrystals = null!;

    protected override void Start()
    {
        btnClose.OnClick.Set(ClickClose);
        txtCrystals.Value = Localize(
            "boss_help_crystals",
            GameManager.CrystalChance(1),
            GameManager.CrystalChance(2),
            GameManager.CrystalChance(3)
        );
    }

    void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
