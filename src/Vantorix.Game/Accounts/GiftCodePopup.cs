/*
 * Takes one line of text that is either a support command or a gift code. RedeemTypedCode tries
 * the commands first, and only text that matches none of them goes to GiftCodeRequests.Redeem.
 * That request ends either in the rewards, which replace this dialog, or in ShowError, which lets
 * the player try again.
 */
namespace Vantorix.Game;

/// <summary>The dialog for entering a gift code.</summary>
public sealed class GiftCodePopup : SingletonPopup<GiftCodePopup>
{
    /// <summary>
    /// Commands that support staff ask players to type here. A word that ends with a colon takes an argument.
    /// </summary>
    static readonly (string Word, Action<string> Run)[] SupportCommands =
    [
        ("pw:", SetDevicePassword),
        ("newgame", static _ => AccountPopup.Instance.Show(forSupport: true)),
        ("gendeviceid", static _ => CurrentPlayer.ConfirmAndBecomeNewPlayer()),
    ];

    public InputField CodeInput = null!;
    public Text MessageText = null!;
    public Button OkButton = null!;

    protected override InputField RequestedField => CodeInput;

    protected override void Start()
    {
        base.Start();
        // A message about the previous attempt disappears as soon as the text changes.
        CodeInput.Changed.Add(_ => MessageText.Value = "");
        CodeInput.Submitted.Add(_ => OkButton.Click());
    }

    public void Show()
    {
        MessageText.Value = "";
        ShowOnTop();
    }

    /// <summary>Replaces the device password, if the server accepts the new one for this player.</summary>
    static void SetDevicePassword(string password) =>
        ServerPing.TryDevicePassword(
            password,
            static isAccepted =>
                ToastManager.Instance.Show(
                    Localize(isAccepted ? "gift_code_password_set" : "gift_code_password_unknown")
                )
        );

    /// <summary>Runs the text if it is a command. Returns false if not.</summary>
    bool TryRunSupportCommand()
    {
        string text = CodeInput.Value.Trim();
        foreach ((string word, Action<string> run) in SupportCommands)
        {
            bool hasArgument = word.EndsWith(':');
            // A command with an argument needs only its start to match, while the others must
            // match the whole text. Thus "PW:Abc" runs the first command with "Abc", whose case is
            // kept, and "newgame2" is treated as a gift code.
            bool isTyped = hasArgument
                ? text.StartsWith(word, StringComparison.OrdinalIgnoreCase)
                : text.Equals(word, StringComparison.OrdinalIgnoreCase);
            if (!isTyped)
                continue;
            string argument = text[word.Length..];
            // The command is handed to Hide instead of being run here, because it may open another
            // dialog.
            Hide(() => run(argument));
            return true;
        }
        return false;
    }

    public void RedeemTypedCode()
    {
        SoundManager.PlayClick();
        if (CodeInput.Value.Trim() == "" || TryRunSupportCommand())
            return;
        // Stays disabled after success, when the dialog gives way to the rewards; ShowError
        // enables it for another attempt.
        OkButton.Interactable = false;
        ShowMessage("account_one_moment");
        GiftCodeRequests.Redeem(
            CodeInput.Value,
            rewards =>
            {
                // The player may have closed the dialog while waiting. The rewards must still be
                // shown then, so a routine that doesn't depend on this dialog does it.
                if (this.Exists())
                    RewardPopup.Instance.ShowAfterClosing(this, rewards);
                else
                    RoutineHost.Run(GiftLink.ShowRewards(rewards));
            },
            ShowError
        );
    }

    void ShowError(string reasonKey)
    {
        // Without the dialog there is no message or button left to update, so the error is
        // dropped.
        if (!this.Exists())
            return;
        OkButton.Interactable = true;
        ShowMessage(reasonKey);
        CodeInput.Focus();
    }

    void ShowMessage(string key) => MessageText.Value = Localize(key);

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
