/*
 * Offers the account actions and passes each on to the class that carries it out. Show sets the
 * height and the visible parts once per opening, whereas UpdateButtonState runs repeatedly while
 * the dialog is enabled and follows the account and the network. Signing out, starting anew and
 * deleting first go through a confirmation dialog. Signing in and changing the password hide this
 * dialog and show it again afterwards.
 */
namespace Vantorix.Game;

/// <summary>
/// The account dialog: sign in or out, save now, change the password, start a new game or delete the account.
/// </summary>
public sealed class DialogAccount : SingletonPopup<DialogAccount>
{
    const string Confirmation = "DELETE";
    const float Height = 520;
    const float SupportHeight = 120;
    const float SignedInHeight = 92;

    public UIRect frame = null!;
    public UIRect lowerPart = null!;

    public Text txtState = null!;
    public Text txtKeepPlaying = null!;
    public Text txtLogin = null!;
    public Button SaveBtn = null!;
    public Button btnLogin = null!;
    public Button btnSignOut = null!;
    public Button btnNewPassword = null!;
    public GameObject own = null!;
    public GameObject NewGameBtn = null!;
    public GameObject btnDeleteAccount = null!;

    /// <param name="forSupport">Also offers a new game and deleting the account.</param>
    public void Show(bool forSupport = false)
    {
        // The active state of this button also serves as the memory of forSupport: HideAndOpen
        // reads it back.
        NewGameBtn.SetActive(forSupport);
        btnDeleteAccount.SetActive(forSupport);
        float extraHeight = MGMonoAccount.IsSignedIn ? SignedInHeight : 0;
        own.SetActive(MGMonoAccount.IsSignedIn);
        lowerPart.AnchoredPosition = new Vector2(0, -extraHeight);
        // For a guest with support the height is 520 + 0 + 120 = 640; signed in without support it
        // is 520 + 92 = 612. The lower part moves down by the signed-in share only, to make room
        // for that section.
        frame.SizeDelta = new Vector2(frame.SizeDelta.X, Height + extraHeight + (forSupport ? SupportHeight : 0));
        ShowOnTop();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UpdateButtonState();
        // The method is called by its name, so it has to stay callable without arguments. The
        // direct call before this covers the first half second.
        InvokeRepeating(nameof(UpdateButtonState), 0.5f, 0.5f, unscaled: true);
    }

    public void UpdateButtonState()
    {
        txtState.Value = MGMonoAccount.IsSignedIn
            ? Localize("account_signed_in", Text.Escape(MGMonoAccount.socialName))
            : Localize("account_guest");
        txtLogin.Key = MGMonoAccount.IsSignedIn ? "account_switch" : "txt_login";
        // The chained assignment reads the network state once and gives all four buttons the same
        // value.
        SaveBtn.Interactable =
            btnLogin.Interactable =
            btnSignOut.Interactable =
            btnNewPassword.Interactable =
                SyncUtils.IsNetworkAvailable;
        txtKeepPlaying.GameObject.SetActive(!SyncUtils.IsNetworkAvailable);
    }

    public void OnClickLogin()
    {
        SoundManager.PlayClick();
        HideAndOpen(UISignIn.Instance.Show);
    }

    public void OnClickSave()
    {
        SoundManager.PlayClick();
        // Stays off only until the next UpdateButtonState, which sets it from the network state
        // again.
        SaveBtn.Interactable = false;
        SyncGameManager.Instance.SaveData(
            static (success, accepted) =>
            {
                // A failed call shows the connection error and an accepted save shows the
                // confirmation. A call that succeeds without being accepted shows no toast.
                if (accepted || !success)
                    ToastManager.instance.Show(Localize(success ? "account_saved" : "txt_cant_connect_host"));
            },
            SendSaveReason.Manual
        );
    }

    public void OnClickNewPassword()
    {
        SoundManager.PlayClick();
        HideAndOpen(UINewPassword.Instance.Show);
    }

    void HideAndOpen(Action open)
    {
        // Read into a local before hiding, so the callback that runs later reopens the dialog in
        // the same mode.
        bool forSupport = NewGameBtn.ActiveSelf;
        HideUntilReturn(open, () => Instance.Show(forSupport));
    }

    public void OnClickSignOut()
    {
        SoundManager.PlayClick();
        DialogConfirm.Instance.Show(
            Localize("account_sign_out_about"),
            static () =>
            {
                UIWaiting.Instance.Show();
                MGMonoAccount.Instance.SignOut(static problem =>
                {
                    // The cast selects the overload of Hide that takes an action, as a bare null
                    // could also stand for the text that the other branch passes.
                    if (problem == null)
                        UIWaiting.Instance.Hide((Action?)null);
                    else
                        UIWaiting.Instance.Hide(Localize(problem));
                });
            },
            static () => { }
        );
    }

    public void OnClickNewGame()
    {
        SoundManager.PlayClick();
        // Starting over resets the account on every device that is signed in to it, so the question says so.
        string question = MGMonoAccount.IsSignedIn
            ? Localize("account_begin_anew", Text.Escape(MGMonoAccount.socialName))
            : Localize("account_new_game");
        DialogConfirm.Instance.Show(question, static () => SyncGameManager.CreateNewGame(null), static () => { });
    }

    public void OnClickDelete()
    {
        SoundManager.PlayClick();
        // The deletion runs in a component on the account object rather than on this dialog.
        // GetOrAdd reuses a component that is already there, so repeated confirmations don't pile
        // up more of them.
        DialogConfirmDelete.Instance.Show(
            Localize("account_delete"),
            Localize("account_delete_about", Confirmation),
            Confirmation,
            static () => MGMonoAccount.Instance.GameObject.GetOrAdd<DeleteAccountBehaviour>().Delete()
        );
    }

    public void OnClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
