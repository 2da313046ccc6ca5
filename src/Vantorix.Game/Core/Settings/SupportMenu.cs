/*
 * Collects digits typed on the title buttons and opens the support panel once they equal the
 * configured code. Start gives each button its index as digit, TypeDigit appends it and CheckCode
 * compares the result, while a timer clears unfinished input. The panel's own buttons ask the
 * player before they start a new game or restore a backup.
 */
namespace Vantorix.Game;

/// <summary>
/// A menu for support, hidden in the settings. Ten invisible buttons on their title stand for the digits 0 to 9, and
/// the code in data/Settings/Support.json opens the menu. Without a code there, nothing does.
/// </summary>
public sealed class SupportMenu : Component
{
    const float CodeTimeoutSeconds = 2;

    public GameObject MenuPanel = null!;
    public Button[] DigitButtons = [];
    public Button NewGameButton = null!;
    public Button DeviceIdButton = null!;
    public Button RestoreButton = null!;
    public Button CloseButton = null!;
    public string OpenSound = "chest";
    public string ProgressSound = "click";

    string typedDigits = "";

    public bool IsShown { get; private set; }

    protected override void Start()
    {
        for (int i = 0; i < DigitButtons.Length; i++)
        {
            // A for loop shares one variable between its closures. Without this copy, each of ten
            // buttons would type 10.
            int digit = i;
            DigitButtons[i].Clicked.SetOnlyListener(() => TypeDigit(digit));
        }
        NewGameButton.Clicked.SetOnlyListener(ClickNewGame);
        DeviceIdButton.Clicked.SetOnlyListener(ClickNewDeviceId);
        RestoreButton.Clicked.SetOnlyListener(ClickRestore);
        CloseButton.Clicked.SetOnlyListener(Hide);
    }

    public void TypeDigit(int digit)
    {
        if (IsShown)
            return;
        // Digits are joined as text, so leading zeros count: 0 and then 7 gives "07".
        typedDigits += digit;
        CheckCode();
        // Restarts the timer, so the two seconds run from the latest digit. A wrong digit stays in
        // the text and blocks a match until such a pause clears it.
        CancelCalls(nameof(ClearTypedDigits));
        CallLater(nameof(ClearTypedDigits), CodeTimeoutSeconds, unscaled: true);
    }

    void ClearTypedDigits() => typedDigits = "";

    void CheckCode()
    {
        string code = SupportSettings.Current.Code;
        if (code == "" || !code.StartsWith(typedDigits, StringComparison.Ordinal))
            return;
        // Reached only while the digits so far are a correct start of the code, so the sound
        // confirms the third and sixth digit.
        bool isProgressConfirmed = typedDigits.Length is 3 or 6;
        if (isProgressConfirmed)
            SoundManager.Instance.PlayEffect(ProgressSound);
        if (typedDigits == code)
            Show();
    }

    public void Show()
    {
        ClearTypedDigits();
        IsShown = true;
        MenuPanel.SetActive(true);
        RestoreButton.GameObject.SetActive(SaveBackup.Exists);
        SoundManager.Instance.PlayEffect(OpenSound);
    }

    public void Hide()
    {
        IsShown = false;
        MenuPanel.SetActive(false);
    }

    static void Ask(string questionKey, Action onYes)
    {
        SoundManager.PlayClick();
        ConfirmPopup.Instance.Show(Localize(questionKey), onYes);
    }

    public void ClickNewGame() => Ask("support_ask_new_game", static () => ProgressSync.StartNewGame(callback: null));

    /// <summary>A new id means a new player, so the player is asked before anything is lost.</summary>
    public void ClickNewDeviceId()
    {
        SoundManager.PlayClick();
        ProgressSync.EnsureInstance();
        CurrentPlayer.ConfirmAndBecomeNewPlayer();
    }

    public void ClickRestore() =>
        Ask(
            "support_ask_restore",
            static () =>
            {
                // Quits and restarts only after a successful restore; otherwise the game simply
                // goes on.
                if (SaveBackup.Restore())
                    GameExit.Quit(restart: true);
            }
        );
}
