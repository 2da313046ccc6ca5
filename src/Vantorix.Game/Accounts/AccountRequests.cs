using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The requests about the player's account. A password never leaves the device: the server only gets a proof that is
/// derived from it.
/// </summary>
static class AccountRequests
{
    const int TimeoutSeconds = 10;

    /// <summary>How long a deletion waits for the responses to earlier requests.</summary>
    const float MaxWaitSeconds = 3;

    /// <summary>
    /// Signs in. If the server refuses the proof, the account may be an old one with another kind of proof, so this is
    /// tried as well.
    /// </summary>
    public static void SignIn(string account, string password, bool mayCreate, Action<SignInResponse?> onDone)
    {
        SendSignIn(account, AccountProof.Create, password, mayCreate, TryOldProofIfRefused);

        void TryOldProofIfRefused(SignInResponse? reply)
        {
            bool hasOtherOldProof = AccountProof.NormaliseName(account) != account.ToLowerInvariant();
            if (reply is { Status: SignInResponse.WrongProof } && hasOtherOldProof)
                SendSignIn(account, AccountProof.CreateForOldAccount, password, mayCreate, onDone);
            else
                onDone(reply);
        }
    }

    /// <param name="createProof">Creates the proof from the account name and the password.</param>
    static void SendSignIn(
        string account,
        Func<string, string, string> createProof,
        string password,
        bool mayCreate,
        Action<SignInResponse?> onDone
    )
    {
        SignInRequest request = new()
        {
            LoginName = account,
            // The protocol has no provider for accounts with a name and a password, so they all use this one.
            Provider = AccountProvider.GooglePlay,
            DisplayName = account,
            ShouldExist = !mayCreate,
        };
        GameRequests.Send(
            request,
            onDone,
            TimeoutSeconds,
            fillIn: () => request.PasswordProof = createProof(account, password)
        );
    }

    public static void ChangePassword(string password, Action<ChangePasswordResponse?> onDone)
    {
        ChangePasswordRequest request = new();
        string account = PlayerAccount.AccountName;
        GameRequests.Send(
            request,
            onDone,
            TimeoutSeconds,
            fillIn: () => request.NewPasswordProof = AccountProof.Create(account, password)
        );
    }

    /// <summary>Asks the server for the account that this device was signed in to.</summary>
    public static void RenewSignIn(Action<RenewSignInResponse?> onDone) =>
        RequestExchange.Send(
            GameRequests.Instance,
            ServerEndpoints.Game,
            ServerEndpoints.PasswordHeader,
            new RenewSignInRequest(),
            TimeoutSeconds,
            tries: 1,
            onDone,
            credentials: CurrentPlayer.CredentialsForRenewal
        );

    /// <summary>
    /// Signs this device out on the server. Calls back with the text key of the error, or null on success.
    /// </summary>
    public static void SignOut(Action<string?> onDone) =>
        GameRequests.Send<SignOutResponse>(
            new SignOutRequest(),
            reply =>
            {
                string? problem = reply?.Status switch
                {
                    ReplyStatus.Ok => null,
                    SignInResponse.UnknownAccount => "account_not_here",
                    _ => "mna_login_failed_network",
                };
                onDone(problem);
            },
            TimeoutSeconds
        );

    /// <summary>Deletes the player on the server, then on this device, and ends the game.</summary>
    public static void DeletePlayer() => GameRequests.Instance.StartRoutine(DeleteAfterPendingRequests());

    /// <summary>
    /// Waits for pending requests first. One that arrives after the deletion would register the player again, with a
    /// proof that their other devices do not have.
    /// </summary>
    static IEnumerator DeleteAfterPendingRequests()
    {
        double end = Time.UnscaledNow + MaxWaitSeconds;
        while (ServerLink.HasPendingResponses && Time.UnscaledNow < end)
            yield return null;
        GameRequests.Send<DeleteAccountResponse>(
            new DeleteAccountRequest(),
            static reply =>
            {
                if (reply is { Status: ReplyStatus.Ok })
                    ProgressSync.EndAfterDeletion(reply.DeletedIds);
                else
                    ConfirmPopup.Instance.Show(Localize("txt_msg_server_error"));
            },
            TimeoutSeconds
        );
    }
}
