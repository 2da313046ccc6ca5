namespace Vantorix.Game;

/// <summary>The sign-in dialog, with a name and a password instead of third-party services.</summary>
public sealed class SignInPopup : SingletonPopup<SignInPopup>
{
    internal const int MinPasswordLength = 6;
    const int MinNameLength = 2;

    const float BaseHeight = 620;
    const float RepeatFieldHeight = 94;

    /// <summary>Normal height of the message, which is included in the base height.</summary>
    const float MessageHeight = 60;
    const float MessageGap = 16;

    public UIRect Frame = null!;
    public InputField NameInput = null!;
    public InputField PasswordInput = null!;
    public InputField RepeatPasswordInput = null!;
    public Text ProblemText = null!;
    public Text SignInButtonText = null!;
    public Button SignInButton = null!;

    /// <summary>
    /// Whether the dialog creates an account, because the name is free. The password is then typed twice, since it is
    /// hidden.
    /// </summary>
    bool isCreatingAccount;

    /// <summary>Whether the message is an error, which disappears as soon as the player types.</summary>
    bool isShowingError;

    protected override InputField RequestedField => NameInput;

    public void Show()
    {
        ProblemText.Value = AccountGift.HasGift
            ? Localize("account_first_gift", AccountGift.Crystals, AccountGift.Gold)
            : "";
        SetCreatingAccount(false);
        ShowOnTop();
    }

    protected override void Start()
    {
        base.Start();
        NameInput.Changed.Add(_ =>
        {
            ClearError();
            if (!isCreatingAccount)
                return;
            // Another name may belong to an existing account.
            ProblemText.Value = "";
            SetCreatingAccount(false);
        });
        PasswordInput.Changed.Add(_ => ClearError());
        NameInput.Submitted.Add(_ => PasswordInput.FocusAndSelect());
        PasswordInput.Submitted.Add(_ =>
        {
            if (isCreatingAccount)
                RepeatPasswordInput.FocusAndSelect();
            else
                SignInButton.Click();
        });
        RepeatPasswordInput.Submitted.Add(_ => SignInButton.Click());
    }

    void SetCreatingAccount(bool isCreating)
    {
        isCreatingAccount = isCreating;
        RepeatPasswordInput.Value = "";
        RepeatPasswordInput.GameObject.SetActive(isCreating);
        SignInButtonText.Key = isCreating ? "account_make" : "txt_login";
        // Make room for the whole explanation in full size: it tells what happens to the player's progress.
        float messageHeight = isCreating
            ? Math.Max(MessageHeight, ProblemText.PreferredHeight + MessageGap)
            : MessageHeight;
        float repeatFieldHeight = isCreating ? RepeatFieldHeight : 0;
        ProblemText.Rect.SizeDelta = ProblemText.Rect.SizeDelta with { Y = messageHeight };
        Frame.SizeDelta = Frame.SizeDelta with { Y = BaseHeight + repeatFieldHeight + messageHeight - MessageHeight };
        if (isCreating)
            RepeatPasswordInput.FocusAndSelect();
    }

    public void ClickSignIn()
    {
        SoundManager.PlayClick();
        bool isNameShort = NameInput.Value.Trim().Length < MinNameLength;
        if (isNameShort || PasswordInput.Value.Length < MinPasswordLength)
        {
            ShowError("account_too_short", isNameShort ? NameInput : PasswordInput);
            return;
        }
        if (isCreatingAccount && RepeatPasswordInput.Value != PasswordInput.Value)
        {
            ShowError("account_not_same", RepeatPasswordInput);
            return;
        }
        SignInButton.Interactable = false;
        ShowMessage("account_signing_in");
        PlayerAccount.Instance.SignIn(
            NameInput.Value.Trim(),
            PasswordInput.Value,
            ShowResult,
            mayCreate: isCreatingAccount
        );
    }

    /// <param name="problem">Text key of the problem, or null if the player is signed in.</param>
    void ShowResult(string? problem)
    {
        // The player may have closed the dialog meanwhile.
        if (!this.Exists())
            return;
        SignInButton.Interactable = true;
        if (problem == null)
        {
            Hide(WelcomePlayer);
            return;
        }
        bool isNameFree = problem == PlayerAccount.UnknownAccountProblem;
        if (isNameFree && PlayerAccount.IsSignedIn)
            ProblemText.Value = Localize("account_another", Text.Escape(PlayerAccount.AccountName));
        else if (isNameFree)
            ShowMessage(problem);
        else
            ShowError(problem, PasswordInput);
        SetCreatingAccount(isNameFree);
    }

    static void WelcomePlayer()
    {
        if (PlayerAccount.WasJustCreated && UnclaimedRewards.Take() is { } gift)
            RewardPopup.Instance.Show(gift);
        if (!ProgressSync.IsChoosingOrEnding)
            ToastManager.Instance.Show(
                Localize(PlayerAccount.WasJustCreated ? "account_made" : "mna_link_success", PlayerAccount.AccountName)
            );
    }

    void ShowMessage(string key) => ProblemText.Value = Localize(key);

    void ShowError(string key, InputField field)
    {
        ShowMessage(key);
        isShowingError = true;
        field.FocusAndSelect();
    }

    /// <summary>Clears the error once the input changes. The explanation of a new account stays.</summary>
    void ClearError()
    {
        if (isShowingError && !isCreatingAccount)
            ProblemText.Value = "";
        isShowingError = false;
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
