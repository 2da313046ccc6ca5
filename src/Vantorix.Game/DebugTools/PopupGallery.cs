namespace Vantorix.Game;

/// <summary>
/// A screen with a button for each kind of dialog: --scene PopupGallery. The answers do nothing.
/// </summary>
public class PopupGallery : Component
{
    const string LongText =
        "The Vaskors have broken through the outer ring. Every pilot who can still fly is called to the <color=#FFD45E>Zorvane Gate</color>. Do you want to join them now?";

    public void AskQuestion() => ConfirmPopup.Instance.Show(LongText, static () => { }, null, "Alarm");

    public void ShowMessage() => ConfirmPopup.Instance.Show("Your purchases have been restored.");

    /// <summary>Opens a question with a checkbox that stops the game from asking it again.</summary>
    public void AskWithOptOut() =>
        ConfirmPopup.Instance.Show(
            "Sell this card for 500 gold?",
            static () => { },
            null,
            "Sell",
            onDontAskAgain: static _ => { }
        );

    /// <summary>Opens a question that is confirmed by typing a word.</summary>
    public void AskForTypedWord() =>
        TypedConfirmPopup.Instance.Show("Delete Account", "Are you sure?", "DELETE", static () => { });

    public void ShowWaiting() => WaitingPopup.Instance.Show();

    public void ShowToast() => ToastManager.Instance.Show("Please check your internet connection.", 3);

    public void ShowSettings() => SettingsPopup.Instance.Show();

    /// <summary>Pauses the game for good, to test popups during a pause.</summary>
    public void Pause() => GameSpeed.Request(nameof(PopupGallery), 0);
}
