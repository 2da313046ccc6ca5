/*
 * Checks the two typed passwords on the device, then sends the change and reports how it went.
 * ClickOk stops at the first failed check and moves the focus to the field concerned; otherwise it
 * calls AccountRequests.ChangePassword, which answers through ShowResult.
 */
namespace Vantorix.Game;

/// <summary>The dialog for changing the password of the current account.</summary>
public sealed class ChangePasswordPopup : SingletonPopup<ChangePasswordPopup>
{
    public InputField PasswordInput = null!;
    public InputField RepeatPasswordInput = null!;
    public Text MessageText = null!;
    public Button OkButton = null!;

    protected override InputField RequestedField => PasswordInput;

    protected override void Start()
    {
        base.Start();
        // Submitting the first field leads to the second, and submitting that one presses OK, so
        // the keyboard alone is enough.
        PasswordInput.Submitted.Add(_ => RepeatPasswordInput.Focus());
        RepeatPasswordInput.Submitted.Add(_ => OkButton.Click());
    }

    public void Show()
    {
        ShowMessage("account_stay_signed_in");
        ShowOnTop();
    }

    public void ClickOk()
    {
        SoundManager.PlayClick();
        if (PasswordInput.Value.Length < SignInPopup.MinPasswordLength)
        {
            ShowMessage("account_password_short");
            PasswordInput.Focus();
            return;
        }
        if (RepeatPasswordInput.Value != PasswordInput.Value)
        {
            ShowMessage("account_passwords_differ");
            RepeatPasswordInput.Focus();
            return;
        }
        // Prevents a second request while this one is pending; ShowResult enables the button
        // again.
        OkButton.Interactable = false;
        ShowMessage("account_one_moment");
        AccountRequests.ChangePassword(PasswordInput.Value, ShowResult);
    }

    void ShowResult(ChangePasswordResponse? reply)
    {
        // A null reply doesn't match the pattern, so it counts as a failure like any status other
        // than Ok. The toast doesn't need this dialog, which is why success is announced before
        // the check that it still exists.
        bool isDone = reply is { Status: ReplyStatus.Ok };
        if (isDone)
            ToastManager.Instance.Show(Localize("account_password_changed", Text.Escape(PlayerAccount.AccountName)));
        // The player may have closed the dialog meanwhile.
        if (!this.Exists())
            return;
        OkButton.Interactable = true;
        if (isDone)
            Hide();
        else
            ShowMessage("account_server_unreachable");
    }

    void ShowMessage(string key) => MessageText.Value = Localize(key);

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
