namespace Vantorix.Game;

/// <summary>A screen that opens every kind of dialog: --scene PopupGallery.</summary>
public class PopupGallery : Component
{
    const string LongText =
        "The Vaskors have broken through the outer ring. Every pilot who can still fly is called to the <color=#FFD45E>Zorvane Gate</color>. Do you want to join them now?";

    public void Question() => ConfirmPopup.Instance.Show(LongText, static () => { }, null, "Alarm");

    public void Message() => ConfirmPopup.Instance.Show("Your purchases have been restored.");

    public void AskNoMore() =>
        ConfirmPopup.Instance.Show(
            "Sell this card for 500 gold?",
            static () => { },
            null,
            "Sell",
            OnDontAskAgain: static _ => { }
        );

    public void Danger() => TypedConfirmPopup.Instance.Show(OnYesAction: static () => { });

    public void Wait() => WaitingPopup.Instance.Show();

    public void Toast() => ToastManager.Instance.Show("Please check your internet connection.", 3);

    public void Settings() => SettingsPopup.Instance.Show();

    public void Pause() => GameSpeed.Request(nameof(PopupGallery), 0);
}
