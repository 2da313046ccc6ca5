namespace Vantorix.Game;

/// <summary>
/// A button that switches desktop notifications on or off. It is placed next to things that become available again
/// after some hours.
/// </summary>
public sealed class NoticeBell : Component
{
    public Image icon = null!;
    public Button button = null!;

    protected override void Wake()
    {
        GameObject.SetActive(BackgroundNotifier.Notify != null);
        button.OnClick.Set(ToggleNotifications);
        Show();
    }

    void ToggleNotifications()
    {
        SoundManager.PlayClick();
        NotificationManager.IsEnabled = !NotificationManager.IsEnabled;
        ToastManager.instance.Show(Localize(NotificationManager.IsEnabled ? "notices_on" : "notices_off"));
        Show();
    }

    void Show() => icon.Color = Color.White.WithAlpha(NotificationManager.IsEnabled ? 1 : 0.35f);
}
