namespace Vantorix.Game;

/// <summary>
/// The account that the player is signed in to. The servers keep all progress under its id, whichever device is used.
/// </summary>
public sealed class PlayerAccount : PersistentSingleton<PlayerAccount>
{
    /// <summary>Empty if the player is not signed in.</summary>
    public static string AccountId => CurrentPlayer.AccountId;

    public static string AccountName => CurrentPlayer.AccountName;

    public static bool IsSignedIn => AccountId != "";

    /// <summary>
    /// Whether the last sign-in created the account. The player is told, because a mistyped name would otherwise look
    /// like lost progress.
    /// </summary>
    public static bool WasJustCreated { get; private set; }

    /// <summary>The problem that <see cref="SignIn"/> reports if no account has that name.</summary>
    public const string UnknownAccountProblem = "account_nobody_yet";

    /// <summary>
    /// Signs in. Calls back with the text key of the error, or null on success and when the player first has to choose
    /// between two saved games.
    /// </summary>
    /// <param name="mayCreate">Whether to create the account if the name is free.</param>
    public void SignIn(string account, string password, Action<string?> onDone, bool mayCreate = true) =>
        ProgressSync.Instance.SaveNow(
            (_, isSaved) =>
            {
                // Signing in replaces the progress on this device, so it must be saved on the server first.
                if (isSaved)
                    RequestSignIn(account, password, mayCreate, onDone);
                else
                    onDone(GetFailedSaveProblem());
            },
            SaveUploadReason.None
        );

    /// <summary>Returns null if there is no problem, but the player first has to choose between two saves.</summary>
    static string? GetFailedSaveProblem() => ProgressSync.IsChoosingOrEnding ? null : "mna_login_failed_network";

    void RequestSignIn(string account, string password, bool mayCreate, Action<string?> onDone)
    {
        // The reply may get lost. This device may then return without a password to the account that it was creating,
        // but never to an existing one.
        string previousAccount = CurrentPlayer.SetRenewableAccount(mayCreate ? account : CurrentPlayer.NoAccount);
        AccountRequests.SignIn(account, password, mayCreate, HandleReply);

        void HandleReply(SignInResponse? reply)
        {
            if (reply is { Status: ReplyStatus.Ok })
                FinishSignIn(reply);
            else if (reply != null)
                CurrentPlayer.SetRenewableAccount(previousAccount);
            string? problem = reply switch
            {
                null => "mna_login_failed_network",
                { Status: ReplyStatus.Ok } => null,
                { Status: SignInResponse.WrongProof } => "account_wrong_password",
                { Status: SignInResponse.UnknownAccount } => UnknownAccountProblem,
                _ => "mna_login_failed_server",
            };
            onDone(problem);
        }
    }

    void FinishSignIn(SignInResponse reply)
    {
        // The current progress is safe on the server, unless it belongs to an account that this server does not know.
        bool isOldProgressSafe = !(IsSignedIn && reply.IsSenderUnknown);
        SwitchToAccount(reply);
        // Nothing waits for this reply. If it comes too late, the player is asked which saved game to continue.
        SaveData.CheckEncryptionStatusWithRetries(
            reply.PlayerId,
            (_, isEncrypted) =>
            {
                if (isEncrypted && isOldProgressSafe)
                    CurrentPlayer.AllowReplacing(reply.PlayerId);
            },
            retries: 3
        );
        AnalyticsManager.Instance.ReportSignIn(AccountType.Google);
    }

    /// <summary>
    /// Signs out: the progress stays with the account, and this device returns to its guest player. On success the game
    /// ends. Otherwise <paramref name="onFailed"/> receives the text key of the error, or null if the player first has
    /// to choose between two saved games.
    /// </summary>
    public void SignOut(Action<string?> onFailed) =>
        ProgressSync.Instance.SaveNow(
            (_, isSaved) =>
            {
                if (isSaved)
                    AccountRequests.SignOut(problem => FinishSignOut(problem, onFailed));
                else
                    onFailed(GetFailedSaveProblem());
            },
            SaveUploadReason.Manual
        );

    static void FinishSignOut(string? problem, Action<string?> onFailed)
    {
        if (problem != null)
            onFailed(problem);
        else if (ProgressSync.IsProgressOnServer)
            ProgressSync.ChangeAndRestart(CurrentPlayer.SignOut);
        else
            // The progress has changed since it was saved, so begin again.
            Instance.SignOut(onFailed);
    }

    internal void HandleRefusedProof() => CurrentPlayer.HandleRefusedProof();

    /// <summary>
    /// Signs this device in again after its folder was deleted or its proof was refused. If the account is gone, the
    /// player continues as a guest.
    /// </summary>
    /// <param name="onDone">Receives false if the server did not answer.</param>
    public void RenewSignIn(Action<bool> onDone)
    {
        if (CurrentPlayer.IsKnown)
        {
            onDone(true);
            return;
        }
        AccountRequests.RenewSignIn(HandleReply);

        void HandleReply(SignInResponse? reply)
        {
            bool isRenewed =
                !CurrentPlayer.IsKnown
                && reply is { Status: ReplyStatus.Ok, DevicePassword.Length: > 0 }
                && CurrentPlayer.CanRenewSignIn(reply.DisplayName);
            if (isRenewed)
                SwitchToAccount(reply!);
            else if (reply != null && CurrentPlayer.FallBackToGuest() is { } lostAccount)
                ConfirmPopup.Instance.Show(Localize("account_gone", Text.Escape(lostAccount)));
            onDone(reply != null);
        }
    }

    /// <summary>
    /// Switches this device to the account. The local progress stays until the server's arrives; the player may then
    /// have to choose.
    /// </summary>
    void SwitchToAccount(SignInResponse reply)
    {
        WasJustCreated = reply.IsNewAccount;
        CurrentPlayer.EnterAccount(reply);
        // A player without a name takes that of the account.
        ProgressStore.SetPlayerName(ProgressStore.GetPlayerName(""));
        if (WasJustCreated)
            Avatars.ChosenAvatar = Avatars.ChosenOrRandomAvatar;
        SaveData.ResetLastVersion(reply.PlayerId);
        // Grant the gift at once, because the game may end before it can be shown. The account itself may be older, if
        // the reply that confirmed it was lost.
        if (WasJustCreated)
            UnclaimedRewards.Add(AccountGift.Claim());
        SaveData.Save();
    }
}
