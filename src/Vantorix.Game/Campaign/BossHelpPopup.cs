namespace Vantorix.Game;

/// <summary>Explains fighting campaign bosses again: stars, rewards, crystals and the cooldown.</summary>
public sealed class BossHelpPopup : SingletonPopup<BossHelpPopup>
{
    public Button CloseButton = null!;
    public Text CrystalsText = null!;

    protected override void Start()
    {
        CloseButton.OnClick.SetOnlyListener(ClickClose);
        CrystalsText.Value = Localize(
            "boss_help_crystals",
            BattleManager.CrystalChance(1),
            BattleManager.CrystalChance(2),
            BattleManager.CrystalChance(3)
        );
    }

    void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
