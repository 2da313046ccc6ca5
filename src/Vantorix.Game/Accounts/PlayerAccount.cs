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
    public const string UnknownAccountProblem = "account_unknown";

    /// <summary>Signs in, after saving the progress on this device, because the account's replaces it.</summary>
    /// <param name="onDone">
    /// Receives the text key of a problem to show, or null if there is nothing to show: the player is signed in, or
    /// another popup already asks them to choose between two saved games first.
    /// </param>
    /// <param name="mayCreate">Whether to create the account if the name is free.</param>
    public void SignIn(string account, string password, Action<string?> onDone, bool mayCreate = true) =>
        ProgressSync.Instance.SaveNow(
            (_, isSaved) =>
            {
                if (isSaved)
                    RequestSignIn(account, password, mayCreate, onDone);
                else
                    onDone(FindSaveProblemToShow());
            },
            SaveUploadReason.None
        );

    /// <summary>
    /// Returns the text key for a save that has failed, or null if another popup already asks the player what to do.
    /// </summary>
    static string? FindSaveProblemToShow() => ProgressSync.IsChoosingOrEnding ? null : "account_server_unreachable";

    void RequestSignIn(string account, string password, bool mayCreate, Action<string?> onDone)
    {
        string previouslyAllowed = RenewableAccount.Stored;
        // The reply may get lost after the server has created the account. The device may then enter that account
        // without the password. It must not enter an existing one, because the password may have been wrong.
        if (mayCreate)
            RenewableAccount.AllowOnly(account);
        else
            RenewableAccount.AllowNone();
        AccountRequests.SignIn(account, password, mayCreate, HandleReply);

        void HandleReply(SignInResponse? reply)
        {
            if (reply is { Status: ReplyStatus.Ok })
                FinishSignIn(reply);
            else if (reply != null)
                RenewableAccount.Restore(previouslyAllowed);
            onDone(FindProblem(reply));
        }
    }

    static string? FindProblem(SignInResponse? reply) =>
        reply switch
        {
            null => "account_server_unreachable",
            { Status: ReplyStatus.Ok } => null,
            { Status: SignInResponse.WrongProof } => "account_wrong_password",
            { Status: SignInResponse.UnknownAccount } => UnknownAccountProblem,
            _ => "account_name_refused",
        };

    void FinishSignIn(SignInResponse reply)
    {
        // The current progress is safe on the server, unless it belongs to an account that this server does not know.
        bool isOldProgressSafe = !(IsSignedIn && reply.IsSenderUnknown);
        SwitchToAccount(reply);
        // Nothing waits for this reply. If it comes too late, the player is asked which saved game to continue.
        SaveData.CheckSaveProtectionWithRetries(
            reply.LoginId,
            (_, isEncrypted) =>
            {
                if (isEncrypted && isOldProgressSafe)
                    SafeProgress.Mark(reply.LoginId);
            },
            retries: 3
        );
        // The statistics have no type for accounts with a name and a password, so they are all counted as this one.
        AnalyticsManager.Instance.ReportSignIn(AccountType.Google);
    }

    /// <summary>
    /// Signs out: the progress stays with the account, and this device returns to its guest player. On success the game
    /// restarts.
    /// </summary>
    /// <param name="onFailed">
    /// Receives the text key of a problem to show, or null if another popup already asks the player to choose between
    /// two saved games first.
    /// </param>
    public void SignOut(Action<string?> onFailed) =>
        ProgressSync.Instance.SaveNow(
            (_, isSaved) =>
            {
                if (isSaved)
                    AccountRequests.SignOut(problem => FinishSignOut(problem, onFailed));
                else
                    onFailed(FindSaveProblemToShow());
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

    internal void HandleRefusedDevicePassword() => CurrentPlayer.HandleRefusedDevicePassword();

    /// <summary>
    /// Signs this device in again after its folder was deleted or its device password was refused. If the account is
    /// gone, the player continues as a guest.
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
                && RenewableAccount.TryAccept(reply.DisplayName);
            if (isRenewed)
                SwitchToAccount(reply!);
            else if (reply != null && CurrentPlayer.FallBackToGuest() is { } lostAccount)
                ConfirmPopup.Instance.Show(Localize("account_access_lost", Text.Escape(lostAccount)));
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
        SaveData.StoreCurrentSaveFormat(reply.LoginId);
        // Grant the gift at once, because the game may end before it can be shown. The account itself may be older, if
        // the reply that confirmed it was lost.
        if (WasJustCreated)
            UnclaimedRewards.Add(AccountGift.Claim());
        SaveData.Save();
    }
}
