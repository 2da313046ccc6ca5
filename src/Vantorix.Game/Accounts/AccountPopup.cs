/*
 * Lets the player manage the account and leaves the actual work to other classes. Show fixes the
 * layout from the sign-in state and the support flag, then brings the dialog to the front. While
 * the dialog is enabled, RefreshStatus keeps the texts and buttons in step with the account and
 * the server link. The click methods either start a request, ask for confirmation first, or hide
 * this dialog behind another one that later returns to it.
 */
namespace Vantorix.Game;

/// <summary>
/// The account dialog: sign in or out, save now, change the password, start a new game or delete the account.
/// </summary>
public sealed class AccountPopup : SingletonPopup<AccountPopup>
{
    const string DeleteConfirmationWord = "DELETE";
    const float BaseHeight = 520;
    const float ExtraHeightForSupport = 120;
    const float ExtraHeightWhenSignedIn = 92;
    const float RefreshInterval = 0.5f;

    public UIRect Frame = null!;
    public UIRect LowerPart = null!;

    public Text StatusText = null!;
    public Text OfflineNoticeText = null!;
    public Text SignInButtonText = null!;
    public Button SaveButton = null!;
    public Button SignInButton = null!;
    public Button SignOutButton = null!;
    public Button NewPasswordButton = null!;
    public GameObject SignedInPart = null!;
    public GameObject NewGameButton = null!;
    public GameObject DeleteAccountButton = null!;

    /// <summary>
    /// Kept from the last Show, because HideAndOpen has to pass the same value when it brings the
    /// dialog back.
    /// </summary>
    bool isForSupport;

    /// <param name="forSupport">Also offers a new game and deleting the account.</param>
    public void Show(bool forSupport = false)
    {
        isForSupport = forSupport;
        NewGameButton.SetActive(forSupport);
        DeleteAccountButton.SetActive(forSupport);
        // The layout is decided here and not in RefreshStatus, so it reflects the sign-in state at
        // the moment of the call. Returning from another dialog runs Show again and thereby picks
        // up a change.
        SignedInPart.SetActive(PlayerAccount.IsSignedIn);
        float signedInHeight = PlayerAccount.IsSignedIn ? ExtraHeightWhenSignedIn : 0;
        float supportHeight = forSupport ? ExtraHeightForSupport : 0;
        LowerPart.AnchoredPosition = new Vector2(0, -signedInHeight);
        // Only the height changes; the width stays as it was laid out. Signed in with support, it
        // is 520 + 92 + 120 = 732, and the lower part moves down by 92. A guest without support
        // gets 520.
        Frame.SizeDelta = Frame.SizeDelta with { Y = BaseHeight + signedInHeight + supportHeight };
        ShowOnTop();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // Refreshes at once, since the repeated calls start only after the first interval. They
        // use unscaled time, so they don't depend on the game's time scale.
        RefreshStatus();
        CallRepeatedly(nameof(RefreshStatus), RefreshInterval, RefreshInterval, unscaled: true);
    }

    public void RefreshStatus()
    {
        // The name goes through Text.Escape so that its characters are not taken for markup in the
        // text.
        StatusText.Value = PlayerAccount.IsSignedIn
            ? Localize("account_signed_in", Text.Escape(PlayerAccount.AccountName))
            : Localize("account_guest");
        SignInButtonText.Key = PlayerAccount.IsSignedIn ? "account_switch" : "account_sign_in";
        bool isOnline = ServerLink.IsUp;
        SaveButton.Interactable = isOnline;
        SignInButton.Interactable = isOnline;
        SignOutButton.Interactable = isOnline;
        NewPasswordButton.Interactable = isOnline;
        OfflineNoticeText.GameObject.SetActive(!isOnline);
    }

    public void ClickSignIn()
    {
        SoundManager.PlayClick();
        HideAndOpen(SignInPopup.Instance.Show);
    }

    public void SaveChanges()
    {
        SoundManager.PlayClick();
        // Absorbs quick repeated presses. The next RefreshStatus sets the button by the server
        // link again, within about half a second, so the callback doesn't touch it.
        SaveButton.Interactable = false;
        ProgressSync.Instance.SaveNow(
            static (isReached, isAccepted) =>
            {
                // If the server has another saved game, the player is asked which one to keep, without a message here.
                if (!isReached)
                    ToastManager.Instance.Show(Localize("server_unreachable"));
                else if (isAccepted)
                    ToastManager.Instance.Show(Localize("account_saved"));
            },
            SaveUploadReason.Manual
        );
    }

    public void ClickNewPassword()
    {
        SoundManager.PlayClick();
        HideAndOpen(ChangePasswordPopup.Instance.Show);
    }

    /// <summary>Hides this dialog while another one is open.</summary>
    void HideAndOpen(Action open) => HideUntilReturn(open, () => Instance.Show(isForSupport));

    public void ClickSignOut()
    {
        SoundManager.PlayClick();
        ConfirmPopup.Instance.Show(
            Localize("account_sign_out_about"),
            static () =>
            {
                // The waiting dialog covers the time until SignOut calls back. A null problem
                // means success; anything else is a text key, which is localised for the player.
                WaitingPopup.Instance.Show();
                PlayerAccount.Instance.SignOut(static problem =>
                {
                    if (problem == null)
                        WaitingPopup.Instance.Finish();
                    else
                        WaitingPopup.Instance.FinishWithError(Localize(problem));
                });
            }
        );
    }

    public void ClickNewGame()
    {
        SoundManager.PlayClick();
        // Starting over resets the account on every device that is signed in to it, so the question says so.
        string question = PlayerAccount.IsSignedIn
            ? Localize("account_new_game_signed_in_ask", Text.Escape(PlayerAccount.AccountName))
            : Localize("account_new_game_ask");
        ConfirmPopup.Instance.Show(question, static () => ProgressSync.StartNewGame(callback: null));
    }

    public void ClickDelete()
    {
        SoundManager.PlayClick();
        // The same constant fills the explanation and serves as the word to type, so the two can't
        // drift apart. DeletePlayer then waits up to three seconds for pending responses before it
        // sends the request.
        TypedConfirmPopup.Instance.Show(
            Localize("account_delete"),
            Localize("account_delete_about", DeleteConfirmationWord),
            DeleteConfirmationWord,
            AccountRequests.DeletePlayer
        );
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
