namespace Vantorix.Game;

/// <summary>The sign-in dialog, with a name and a password instead of third-party services.</summary>
public sealed class SignInPopup : SingletonPopup<SignInPopup>
{
    internal const int MinPasswordLength = 6;
    const int MinNameLength = 2;

    // The height of the frame is that of its parts.
    const float HeightWithoutMessage = 560;
    const float MinMessageHeight = 60;
    const float MessageGap = 16;
    const float RepeatFieldHeight = 94;

    public UIRect Frame = null!;
    public InputField NameInput = null!;
    public InputField PasswordInput = null!;
    public InputField RepeatPasswordInput = null!;
    public Text MessageText = null!;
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
        MessageText.Value = AccountGift.HasGift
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
            MessageText.Value = "";
            SetCreatingAccount(false);
        });
        PasswordInput.Changed.Add(_ => ClearError());
        NameInput.Submitted.Add(_ => PasswordInput.Focus());
        PasswordInput.Submitted.Add(_ =>
        {
            if (isCreatingAccount)
                RepeatPasswordInput.Focus();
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
        SignInButtonText.Key = isCreating ? "account_create" : "account_sign_in";
        // Make room for the whole explanation in full size: it tells what happens to the player's progress.
        float messageHeight = isCreating
            ? Math.Max(MinMessageHeight, MessageText.PreferredHeight + MessageGap)
            : MinMessageHeight;
        float repeatFieldHeight = isCreating ? RepeatFieldHeight : 0;
        MessageText.Rect.SizeDelta = MessageText.Rect.SizeDelta with { Y = messageHeight };
        Frame.SizeDelta = Frame.SizeDelta with { Y = HeightWithoutMessage + messageHeight + repeatFieldHeight };
        if (isCreating)
            RepeatPasswordInput.Focus();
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
            ShowError("account_passwords_differ", RepeatPasswordInput);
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

    /// <param name="problem">See <see cref="PlayerAccount.SignIn"/>.</param>
    void ShowResult(string? problem)
    {
        // The player may have closed the dialog meanwhile.
        if (!this.Exists())
            return;
        SignInButton.Interactable = true;
        if (problem == null)
        {
            Hide(WelcomeUnlessBusy);
            return;
        }
        bool isNameFree = problem == PlayerAccount.UnknownAccountProblem;
        if (isNameFree && PlayerAccount.IsSignedIn)
            MessageText.Value = Localize("account_unknown_signed_in", Text.Escape(PlayerAccount.AccountName));
        else if (isNameFree)
            ShowMessage(problem);
        else
            ShowError(problem, PasswordInput);
        SetCreatingAccount(isNameFree);
    }

    /// <summary>
    /// Shows the gift for a new account, and a toast unless another popup asks the player to choose between two saves.
    /// </summary>
    static void WelcomeUnlessBusy()
    {
        if (PlayerAccount.WasJustCreated && UnclaimedRewards.EndPeriodsAndTake() is { } gift)
            RewardPopup.Instance.Show(gift);
        if (!ProgressSync.IsChoosingOrEnding)
            ToastManager.Instance.Show(
                Localize(
                    PlayerAccount.WasJustCreated ? "account_created" : "account_signed_in_now",
                    PlayerAccount.AccountName
                )
            );
    }

    void ShowMessage(string key) => MessageText.Value = Localize(key);

    void ShowError(string key, InputField field)
    {
        ShowMessage(key);
        isShowingError = true;
        field.Focus();
    }

    /// <summary>Clears the error once the input changes. The explanation of a new account stays.</summary>
    void ClearError()
    {
        if (isShowingError && !isCreatingAccount)
            MessageText.Value = "";
        isShowingError = false;
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
