namespace Vantorix.Game;

/// <summary>
/// The account that the player is signed in to. The servers keep all progress under its id, whichever device is used.
/// </summary>
public sealed class MGMonoAccount : PersistentSingleton<MGMonoAccount>
{
    /// <summary>Empty if the player is not signed in.</summary>
    public static string socialId => CurrentPlayer.AccountId;

    public static string socialName => CurrentPlayer.AccountName;

    public static bool IsSignedIn => socialId != "";

    /// <summary>
    /// Whether the last sign-in created the account. The player is told, because a mistyped name would otherwise look
    /// like lost progress.
    /// </summary>
    public static bool IsNew { get; private set; }

    /// <summary>The problem that <see cref="SignIn"/> reports if no account has that name.</summary>
    public const string UnknownAccount = "account_nobody_yet";

    /// <summary>
    /// Signs in. Calls back with the text key of the error, or null on success and when the player first has to choose
    /// between two saved games.
    /// </summary>
    /// <param name="mayCreate">Whether to create the account if the name is free.</param>
    public void SignIn(string account, string password, Action<string?> done, bool mayCreate = true) =>
        SyncGameManager.Instance.SaveData(
            (_, isSafe) =>
            {
                // Signing in replaces the progress on this device, so it must be saved on the server first.
                if (isSafe)
                    Link(account, password, mayCreate, done);
                else
                    done(SyncGameManager.IsChoosingOrEnding ? null : "mna_login_failed_network");
            },
            SendSaveReason.NONE
        );

    void Link(string account, string password, bool mayCreate, Action<string?> done)
    {
        // The reply may get lost. This device may then return without a password to the account that it was creating,
        // but never to an existing one.
        string previousAwaited = CurrentPlayer.SetAwaitedAccount(mayCreate ? account : CurrentPlayer.NoAccount);
        GameObject
            .GetOrAdd<MGMonoAccount_LinkBehaviour>()
            .Link(
                account,
                password,
                mayCreate,
                reply =>
                {
                    if (reply is { status: ReplyStatus.Ok })
                    {
                        // The current progress is safe on the server, unless it belongs to an account that this server
                        // does not know.
                        bool isSafe = !(IsSignedIn && reply.isStranger);
                        SwitchToAccount(reply);
                        // Nothing waits for this reply. If it comes too late, the player is asked which saved game to
                        // continue.
                        MGEncryptedData.ValidateEncryptionStatus(
                            reply.lId,
                            (_, isMarked) =>
                            {
                                if (isMarked && isSafe)
                                    CurrentPlayer.AllowReplacing(reply.lId);
                            },
                            retries: 3
                        );
                        AnalyticsManager.Instance.LoginAccountType(AccountType.Google);
                    }
                    else if (reply != null)
                    {
                        CurrentPlayer.SetAwaitedAccount(previousAwaited);
                    }
                    string? problem = reply switch
                    {
                        null => "mna_login_failed_network",
                        { status: ReplyStatus.Ok } => null,
                        { status: MGMonoAccount_LinkResponse.InvalidToken } => "account_wrong_password",
                        { status: MGMonoAccount_LinkResponse.NobodyYet } => UnknownAccount,
                        _ => "mna_login_failed_server",
                    };
                    done(problem);
                }
            );
    }

    /// <summary>
    /// Signs out: the progress stays with the account, and this device returns to its guest player. On success the game
    /// ends. Otherwise <paramref name="failed"/> receives the text key of the error, or null if the player first has to
    /// choose between two saved games.
    /// </summary>
    public void SignOut(Action<string?> failed) =>
        SyncGameManager.Instance.SaveData(
            (_, isSafe) =>
            {
                if (isSafe)
                    GameObject
                        .GetOrAdd<MGMonoAccount_ChangeLinkedStateBehaviour>()
                        .Leave(problem => Leave(problem, failed));
                else
                    failed(SyncGameManager.IsChoosingOrEnding ? null : "mna_login_failed_network");
            },
            SendSaveReason.Manual
        );

    static void Leave(string? problem, Action<string?> failed)
    {
        if (problem != null)
            failed(problem);
        else if (SyncGameManager.IsProgressOnServer)
            SyncGameManager.ChangeAndRestart(CurrentPlayer.SignOut);
        else
            Instance.SignOut(failed);
    }

    internal void Lose() => CurrentPlayer.HandleRefusedProof();

    /// <summary>
    /// Signs a device in again whose folder was deleted or whose proof was refused. If the account is gone, the player
    /// continues as a guest.
    /// </summary>
    /// <param name="done">Receives false if the server did not answer.</param>
    public void RenewSignIn(Action<bool> done)
    {
        if (CurrentPlayer.IsKnown)
            done(true);
        else
            GameObject
                .GetOrAdd<MGMonoAccount_RenewBehaviour>()
                .Request(reply =>
                {
                    if (
                        !CurrentPlayer.IsKnown
                        && reply is { status: ReplyStatus.Ok, pw.Length: > 0 }
                        && CurrentPlayer.CanRenewSignIn(reply.n)
                    )
                        SwitchToAccount(reply);
                    else if (reply != null && CurrentPlayer.FallBackToGuest() is { } lost)
                        DialogConfirm.Instance.Show(Localize("account_gone", Text.Escape(lost)));
                    done(reply != null);
                });
    }

    /// <summary>
    /// Switches this device to the account. The local progress stays until the server's arrives; the player may then
    /// have to choose.
    /// </summary>
    void SwitchToAccount(MGMonoAccount_LinkResponse reply)
    {
        IsNew = reply.fl;
        CurrentPlayer.EnterAccount(reply);
        // A player without a name takes that of the account.
        SyncDataUtil.SetNameUser(SyncDataUtil.GetNameUser(""));
        if (IsNew)
            Avatars.Own = Avatars.OwnOrRandom;
        MGEncryptedData.InitLastVersion(reply.lId);
        // Grant the gift at once, because the game may end before it can be shown. The account itself may be older, if
        // the reply that confirmed it was lost.
        if (IsNew)
            UnclaimedRewards.Add(AccountGift.Claim());
        MGEncryptedData.Save(checkLimit: false);
    }
}
