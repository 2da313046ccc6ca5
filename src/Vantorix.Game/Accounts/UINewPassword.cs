/*
 * Takes a new password typed twice, checks it locally and sends it for the current account.
 * Submitting the first field moves to the second, and submitting that one clicks btnOk. OnClickOk
 * hands the password to ChangePasswordBehaviour, whose reply either hides the dialog or leaves it
 * open for another try.
 */
namespace Vantorix.Game;

/// <summary>The dialog for changing the password of the current account.</summary>
public sealed class UINewPassword : SingletonPopup<UINewPassword>
{
    public InputField ifPassword = null!;
    public InputField ifRepeatPassword = null!;
    public Text txtProblem = null!;
    public Button btnOk = null!;

    protected override InputField RequestedField => ifPassword;

    protected override void Start()
    {
        base.Start();
        ifPassword.OnSubmit.Add(_ => ifRepeatPassword.FocusAndSelect());
        ifRepeatPassword.OnSubmit.Add(_ => btnOk.Click());
    }

    public void Show()
    {
        ShowMessage("account_stay_signed_in");
        ShowOnTop();
    }

    public void OnClickOk()
    {
        SoundManager.PlayClick();
        // Nothing is trimmed, so spaces count: with the minimum of 6, five characters stop here
        // and six go on to the comparison.
        if (ifPassword.Value.Length < UISignIn.MinPasswordLength)
        {
            ShowMessage("account_password_short");
            ifPassword.FocusAndSelect();
            return;
        }
        if (ifRepeatPassword.Value != ifPassword.Value)
        {
            ShowMessage("account_not_same");
            ifRepeatPassword.FocusAndSelect();
            return;
        }
        // Blocks a second request while this one runs, until the reply enables the button again.
        btnOk.Interactable = false;
        ShowMessage("gift_code_asking");
        MGMonoAccount
            .Instance.GameObject.GetOrAdd<ChangePasswordBehaviour>()
            .Change(
                ifPassword.Value,
                reply =>
                {
                    // A null reply does not match the pattern, so it counts as a failure.
                    bool isDone = reply is { status: ReplyStatus.Ok };
                    // Comes before the check for a living dialog, so that a player who has closed
                    // it still learns of the change.
                    if (isDone)
                        ToastManager.instance.Show(
                            Localize("account_password_changed", Text.Escape(MGMonoAccount.socialName))
                        );
                    if (!this.IsAlive())
                        return;
                    btnOk.Interactable = true;
                    if (isDone)
                        Hide();
                    else
                        ShowMessage("mna_login_failed_network");
                }
            );
    }

    void ShowMessage(string key) => txtProblem.Value = Localize(key);

    public void OnClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
