namespace Vantorix.Game;

/// <summary>
/// Explains what the player gets for fighting the campaign's bosses again, and how often that is possible.
/// </summary>
public sealed class BossHelpPopup : SingletonPopup<BossHelpPopup>
{
    public Button CloseButton = null!;
    public Text CrystalsText = null!;

    protected override void Start()
    {
        CloseButton.Clicked.SetOnlyListener(ClickClose);
        CrystalsText.Value = Localize(
            "boss_help_crystals",
            BossCrystals.GetChance(Difficulties.Normal),
            BossCrystals.GetChance(Difficulties.Hard),
            BossCrystals.GetChance(Difficulties.Crazy)
        );
    }

    void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
