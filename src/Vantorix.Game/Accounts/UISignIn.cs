namespace Vantorix.Game;

/// <summary>The sign-in dialog, with a name and a password instead of third-party services.</summary>
public sealed class UISignIn : SingletonPopup<UISignIn>
{
    internal const int ShortestPassword = 6;

    const float Height = 620, ForAgain = 94, ForProblem = 60, Gap = 16;

    public UIRect frame = null!;
    public InputField ifName = null!, ifPassword = null!, ifAgain = null!;
    public Text txtProblem = null!, txtSignIn = null!;
    public Button btnSignIn = null!;

    /// <summary>Whether the dialog creates an account, because the name is free. The password is then typed twice, since it is hidden.</summary>
    bool makes;

    bool isRefused;

    protected override InputField Asks => ifName;

    public void Show()
    {
        txtProblem.Value = FirstAccount.HasGift ? Say("account_first_gift", FirstAccount.Crystals, FirstAccount.Gold) : "";
        AskAgain(false);
        Show(null, true, null);
    }

    protected override void Start()
    {
        base.Start();
        ifName.OnChanged.Add(_ =>
        {
            ForgetRefusal();
            if (!makes)
                return;
            txtProblem.Value = "";
            AskAgain(false);
        });
        ifPassword.OnChanged.Add(_ => ForgetRefusal());
        ifName.OnSubmit.Add(_ => ifPassword.Offer());
        ifPassword.OnSubmit.Add(_ =>
        {
            if (makes)
                ifAgain.Offer();
            else
                btnSignIn.Click();
        });
        ifAgain.OnSubmit.Add(_ => btnSignIn.Click());
    }

    void AskAgain(bool makes)
    {
        this.makes = makes;
        ifAgain.Value = "";
        ifAgain.GameObject.SetActive(makes);
        txtSignIn.Key = makes ? "account_make" : "txt_login";
        // Make room for the whole explanation in full size: it tells what happens to the player's progress.
        float words = makes ? Math.Max(ForProblem, txtProblem.PreferredHeight + Gap) : ForProblem;
        txtProblem.Rect.SizeDelta = txtProblem.Rect.SizeDelta with { Y = words };
        frame.SizeDelta = frame.SizeDelta with { Y = Height + (makes ? ForAgain : 0) + words - ForProblem };
        if (makes)
            ifAgain.Offer();
    }

    public void OnClickSignIn()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (ifName.Value.Trim().Length < 2 || ifPassword.Value.Length < ShortestPassword)
        {
            Refuse("account_too_short", ifName.Value.Trim().Length < 2 ? ifName : ifPassword);
            return;
        }
        if (makes && ifAgain.Value != ifPassword.Value)
        {
            Refuse("account_not_same", ifAgain);
            return;
        }
        btnSignIn.Interactable = false;
        Tell("account_signing_in");
        MGMonoAccount.Instance.SignIn(ifName.Value.Trim(), ifPassword.Value, problem =>
        {
            if (!this.IsAlive())
                return;
            btnSignIn.Interactable = true;
            if (problem == null)
            {
                Hide(Welcome);
                return;
            }
            bool isNew = problem == MGMonoAccount.NobodyYet;
            if (isNew && MGMonoAccount.IsSignedIn)
                txtProblem.Value = Say("account_another", Text.Escape(MGMonoAccount.socialName));
            else if (isNew)
                Tell(problem);
            else
                Refuse(problem, ifPassword);
            AskAgain(isNew);
        }, makes);
    }

    static void Welcome()
    {
        if (MGMonoAccount.IsNew && EarnedBefore.Take() is { } gift)
            UIRewardAll.instance.Show(gift);
        if (!SyncGameManager.IsSettling)
            ToastManager.instance.Show(Say(MGMonoAccount.IsNew ? "account_made" : "mna_link_success", MGMonoAccount.socialName));
    }

    void Tell(string key) => txtProblem.Value = Say(key);

    void Refuse(string key, InputField again)
    {
        Tell(key);
        isRefused = true;
        again.Offer();
    }

    /// <summary>Clears the error once the input changes. The explanation of a new account stays.</summary>
    void ForgetRefusal()
    {
        if (isRefused && !makes)
            txtProblem.Value = "";
        isRefused = false;
    }

    public void OnClickClose()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }
}
