namespace Vantorix.Game;

/// <summary>A prize that can be claimed once it is reached.</summary>
public sealed class StageCell : Component
{
    public Image frame = null!;
    public PrizeTag prize = null!;
    public Text mark = null!;
    public Button button = null!;
    public GameObject done = null!;
    public GameObject glow = null!;
    public GameObject padlock = null!;

    /// <summary>
    /// Shows a prize. <paramref name="press"/> is also called if the prize is not reached yet, and can then explain
    /// what is missing.
    /// </summary>
    public void Show(Prize content, TaskState state, Action press, string textBelow = "")
    {
        bool isReached = state == TaskState.Reached;
        bool isDone = state == TaskState.Done;
        prize.Show(isDone ? content : content.Payout);
        prize.icon.Color = Color.White.WithAlpha(isDone ? 0.4f : 1);
        mark.Value = textBelow;
        done.SetActive(isDone);
        glow.SetActive(isReached);
        padlock.SetActive(state == TaskState.Locked);
        frame.Sprite = Sprite.Load(
            isReached ? "ui/frame-legend"
            : isDone ? "ui/frame-common"
            : "ui/frame-rare"
        );
        GameObject.GetOrAdd<Pulse>().Enabled = isReached;
        Transform.LocalScale = Vector2.One;
        button.OnClick.Set(() =>
        {
            SoundManager.instance.PlaySoundUI(isReached ? Sounds.SOUND_DAILY_SUCCESS : Sounds.SOUND_CLICK);
            if (!isDone)
                press();
        });
    }
}
