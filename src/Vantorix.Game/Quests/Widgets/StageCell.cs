namespace Vantorix.Game;

/// <summary>One prize of a <see cref="StageBar"/>. Before it is reached, a tap tells what it is.</summary>
public sealed class StageCell : Component
{
    public Image frame = null!;
    public PrizeTag prize = null!;
    public Text mark = null!;
    public Button button = null!;
    public GameObject done = null!, glow = null!;

    public void Show(Stage stage, Action open)
    {
        prize.Show(stage.Prize);
        mark.Value = stage.Mark.ToString("N0", System.Globalization.CultureInfo.InvariantCulture);
        done.SetActive(stage.IsOpened);
        glow.SetActive(stage.CanOpen);
        frame.Sprite = Sprite.Load(stage.CanOpen ? "ui/frame-legend" : stage.IsOpened ? "ui/frame-common" : "ui/frame-rare");
        prize.icon.Color = Color.White.WithAlpha(stage.IsOpened ? 0.4f : 1);
        GameObject.GetOrAdd<Pulse>().Enabled = stage.CanOpen;
        Transform.LocalScale = Vector2.One;
        button.OnClick.Set(() =>
        {
            SoundManager.instance.PlaySoundUI(stage.CanOpen ? GAMESTATE.SOUND_DAILY_SUCCESS : GAMESTATE.SOUND_CLICK);
            if (stage.CanOpen)
                open();
            else if (!stage.IsOpened)
                ToastManager.instance.Show(LocalizationManager.Instance.GetLocalizedValue("quests_chest_at", stage.Mark));
        });
    }
}
