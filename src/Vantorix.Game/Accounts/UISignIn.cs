/*
 * Signs the player in, or creates an account in a second step if the name is unknown. The first
 * attempt goes to MGMonoAccount.SignIn with createsAccount off. If the answer is UnknownAccount,
 * the dialog stays open, explains the situation and grows by a field for repeating the password,
 * and the next click sends the same request with createsAccount on. Changing the name returns to
 * plain sign-in, because the answer held only for the old name.
 */
namespace Vantorix.Game;

/// <summary>The sign-in dialog, with a name and a password instead of third-party services.</summary>
public sealed class UISignIn : SingletonPopup<UISignIn>
{
    internal const int MinPasswordLength = 6;
    const int MinNameLength = 2;

    const float Height = 620;
    const float RepeatFieldHeight = 94;
    const float MessageHeight = 60;
    const float Gap = 16;

    public UIRect frame = null!;
    public InputField ifName = null!;
    public InputField ifPassword = null!;
    public InputField ifRepeatPassword = null!;
    public Text txtProblem = null!;
    public Text txtSignIn = null!;
    public Button btnSignIn = null!;

    /// <summary>
    /// Whether the dialog creates an account, because the name is free. The password is then typed twice, since it is
    /// hidden.
    /// </summary>
    bool createsAccount;

    /// <summary>
    /// Whether txtProblem holds an error rather than information. ShowError sets it and the next
    /// change of name or password resets it, so typing does not wipe the gift offer from Show.
    /// </summary>
    bool isRefused;

    protected override InputField RequestedField => ifName;

    public void Show()
    {
        txtProblem.Value = AccountGift.HasGift
            ? Localize("account_first_gift", AccountGift.Crystals, AccountGift.Gold)
            : "";
        SetCreatesAccount(false);
        ShowOnTop();
    }

    protected override void Start()
    {
        base.Start();
        ifName.OnChanged.Add(_ =>
        {
            ClearError();
            if (!createsAccount)
                return;
            // ClearError keeps the text while createsAccount is on, so the explanation for the old
            // name has to be removed here.
            txtProblem.Value = "";
            SetCreatesAccount(false);
        });
        ifPassword.OnChanged.Add(_ => ClearError());
        ifName.OnSubmit.Add(_ => ifPassword.FocusAndSelect());
        ifPassword.OnSubmit.Add(_ =>
        {
            if (createsAccount)
                ifRepeatPassword.FocusAndSelect();
            else
                btnSignIn.Click();
        });
        ifRepeatPassword.OnSubmit.Add(_ => btnSignIn.Click());
    }

    void SetCreatesAccount(bool creates)
    {
        createsAccount = creates;
        // Emptied in both directions, so that a repetition typed earlier is never compared with a
        // later password.
        ifRepeatPassword.Value = "";
        ifRepeatPassword.GameObject.SetActive(creates);
        txtSignIn.Key = creates ? "account_make" : "txt_login";
        // Make room for the whole explanation in full size: it tells what happens to the player's progress.
        float messageHeight = creates ? Math.Max(MessageHeight, txtProblem.PreferredHeight + Gap) : MessageHeight;
        txtProblem.Rect.SizeDelta = txtProblem.Rect.SizeDelta with { Y = messageHeight };
        // The frame grows by the repeat field and by whatever the message needs beyond its usual
        // 60. With a preferred text height of 100, the message gets 116 and the frame 620 + 94 +
        // 116 - 60 = 770; in plain sign-in it is 620.
        frame.SizeDelta = frame.SizeDelta with
        {
            Y = Height + (creates ? RepeatFieldHeight : 0) + messageHeight - MessageHeight,
        };
        if (creates)
            ifRepeatPassword.FocusAndSelect();
    }

    public void OnClickSignIn()
    {
        SoundManager.PlayClick();
        // The name is measured as it is sent, without outer spaces, while the password is taken as
        // typed. If both are too short, the name gets the focus first.
        bool isNameShort = ifName.Value.Trim().Length < MinNameLength;
        if (isNameShort || ifPassword.Value.Length < MinPasswordLength)
        {
            ShowError("account_too_short", isNameShort ? ifName : ifPassword);
            return;
        }
        if (createsAccount && ifRepeatPassword.Value != ifPassword.Value)
        {
            ShowError("account_not_same", ifRepeatPassword);
            return;
        }
        btnSignIn.Interactable = false;
        ShowMessage("account_signing_in");
        MGMonoAccount.Instance.SignIn(
            ifName.Value.Trim(),
            ifPassword.Value,
            problem =>
            {
                if (!this.IsAlive())
                    return;
                btnSignIn.Interactable = true;
                if (problem == null)
                {
                    Hide(Welcome);
                    return;
                }
                // An unknown name is a question to the player, not an error, so these branches
                // avoid ShowError and leave isRefused alone. Someone already signed in gets a text
                // naming the current account instead.
                bool isNew = problem == MGMonoAccount.UnknownAccount;
                if (isNew && MGMonoAccount.IsSignedIn)
                    txtProblem.Value = Localize("account_another", Text.Escape(MGMonoAccount.socialName));
                else if (isNew)
                    ShowMessage(problem);
                else
                    ShowError(problem, ifPassword);
                // Has to follow the messages above, because it measures the text in txtProblem to
                // size the frame. Any other problem leads back to plain sign-in.
                SetCreatesAccount(isNew);
            },
            createsAccount
        );
    }

    static void Welcome()
    {
        // Take is called only for a new account, so signing in to an existing one leaves unclaimed
        // rewards untouched.
        if (MGMonoAccount.IsNew && UnclaimedRewards.Take() is { } gift)
            UIRewardAll.instance.Show(gift);
        if (!SyncGameManager.IsChoosingOrEnding)
            ToastManager.instance.Show(
                Localize(MGMonoAccount.IsNew ? "account_made" : "mna_link_success", MGMonoAccount.socialName)
            );
    }

    void ShowMessage(string key) => txtProblem.Value = Localize(key);

    void ShowError(string key, InputField field)
    {
        ShowMessage(key);
        isRefused = true;
        field.FocusAndSelect();
    }

    /// <summary>Clears the error once the input changes. The explanation of a new account stays.</summary>
    void ClearError()
    {
        if (isRefused && !createsAccount)
            txtProblem.Value = "";
        isRefused = false;
    }

    public void OnClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
