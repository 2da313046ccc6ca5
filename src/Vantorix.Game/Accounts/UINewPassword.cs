namespace Vantorix.Game;

/// <summary>The dialog for changing the password of the current account.</summary>
public sealed class UINewPassword : SingletonPopup<UINewPassword>
{
    public InputField ifPassword = null!, ifAgain = null!;
    public Text txtProblem = null!;
    public Button btnOk = null!;

    protected override InputField Asks => ifPassword;

    protected override void Start()
    {
        base.Start();
        ifPassword.OnSubmit.Add(_ => ifAgain.Offer());
        ifAgain.OnSubmit.Add(_ => btnOk.Click());
    }

    public void Show()
    {
        Tell("account_stay_signed_in");
        Show(null, true, null);
    }

    public void OnClickOk()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (ifPassword.Value.Length < UISignIn.ShortestPassword || ifAgain.Value != ifPassword.Value)
        {
            bool isShort = ifPassword.Value.Length < UISignIn.ShortestPassword;
            Tell(isShort ? "account_password_short" : "account_not_same");
            (isShort ? ifPassword : ifAgain).Offer();
            return;
        }
        btnOk.Interactable = false;
        Tell("gift_code_asking");
        MGMonoAccount.Instance.GameObject.GetOrAdd<ChangePasswordBehaviour>().Change(ifPassword.Value, reply =>
        {
            bool isDone = reply is { status: ReplyStatus.Ok };
            if (isDone)
                ToastManager.instance.Show(Say("account_password_changed", Text.Escape(MGMonoAccount.socialName)));
            if (!this.IsAlive())
                return;
            btnOk.Interactable = true;
            if (isDone)
                Hide();
            else
                Tell("mna_login_failed_network");
        });
    }

    void Tell(string key) => txtProblem.Value = Say(key);

    public void OnClickClose()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }
}
