namespace Vantorix.Game;

/// <summary>
/// A button that switches desktop notifications on or off. It is placed next to things that become available again
/// after some hours.
/// </summary>
public sealed class NotificationButton : Component
{
    public Image BellImage = null!;
    public Button Button = null!;

    protected override void Wake()
    {
        GameObject.SetActive(BackgroundNotifier.Notify != null);
        Button.Clicked.SetOnlyListener(ToggleNotifications);
        Refresh();
    }

    void ToggleNotifications()
    {
        SoundManager.PlayClick();
        NotificationManager.IsEnabled = !NotificationManager.IsEnabled;
        ToastManager.Instance.Show(Localize(NotificationManager.IsEnabled ? "notification_on" : "notification_off"));
        Refresh();
    }

    void Refresh() => BellImage.Color = Color.White.WithAlpha(NotificationManager.IsEnabled ? 1 : 0.35f);
}
