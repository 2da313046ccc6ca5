namespace Vantorix.Game;

/// <summary>A screen that opens every kind of dialog: --scene PopupGallery.</summary>
public class PopupGallery : Component
{
    const string Long =
        "The Vaskors have broken through the outer ring. Every pilot who can still fly is called to the <color=#FFD45E>Zorvane Gate</color>. Do you want to join them now?";

    public void Question() => DialogConfirm.Instance.Show(Long, static () => { }, null, "Alarm");

    public void Message() => DialogConfirm.Instance.Show("Your purchases have been restored.");

    public void AskNoMore() =>
        DialogConfirm.Instance.Show(
            "Sell this card for 500 gold?",
            static () => { },
            null,
            "Sell",
            OnDontAskAgain: static _ => { }
        );

    public void Danger() => DialogConfirmDelete.Instance.Show(OnYesAction: static () => { });

    public void Wait() => UIWaiting.Instance.Show();

    public void Toast() => ToastManager.instance.Show("Please check your internet connection.", 3);

    public void Settings() => UISetting.Instance.Show();

    public void Pause() => TimeScale.Request(nameof(PopupGallery), 0);
}
