namespace Vantorix.Game;

/// <summary>
/// A button that switches desktop notifications on or off. It is placed next to things that become available again after some hours.
/// </summary>
public sealed class NoticeBell : Component
{
    public Image icon = null!;
    public Button button = null!;

    protected override void Wake()
    {
        GameObject.SetActive(Outside.Notify != null);
        button.OnClick.Set(Flip);
        Show();
    }

    void Flip()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        NotificationManager.IsWanted = !NotificationManager.IsWanted;
        ToastManager.instance.Show(Say(NotificationManager.IsWanted ? "notices_on" : "notices_off"));
        Show();
    }

    void Show() => icon.Color = Color.White.WithAlpha(NotificationManager.IsWanted ? 1 : 0.35f);
}
