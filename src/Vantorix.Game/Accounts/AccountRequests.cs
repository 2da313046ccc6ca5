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
    /// Signs in. An account from an older version has a proof that was derived from the name exactly as it was typed,
    /// without normalising it. If the server refuses the usual proof, this tries that one.
    /// </summary>
    public static void SignIn(string account, string password, bool mayCreate, Action<SignInResponse?> onDone)
    {
        SendSignIn(account, AccountProof.Create, password, mayCreate, TryOldProofIfRefused);

        void TryOldProofIfRefused(SignInResponse? reply)
        {
            // For most names, both proofs are the same.
            bool isOldProofDifferent = AccountProof.NormaliseName(account) != account.ToLowerInvariant();
            if (reply is { Status: SignInResponse.WrongProof } && isOldProofDifferent)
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
            // Deriving a proof is slow on purpose, to make guessing passwords hard.
            completeInBackground: () => request.PasswordProof = createProof(account, password)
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
            completeInBackground: () => request.NewPasswordProof = AccountProof.Create(account, password)
        );
    }

    /// <summary>
    /// Signs in again without the password, to the account that the server has linked to this device.
    /// </summary>
    public static void RenewSignIn(Action<RenewSignInResponse?> onDone) =>
        RequestExchange.Send(
            GameRequests.Instance,
            ServerEndpoints.Game,
            new RenewSignInRequest(),
            onDone,
            new(TimeoutSeconds) { Credentials = CurrentPlayer.CredentialsForRenewal }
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
                    SignInResponse.UnknownAccount => "account_not_on_server",
                    _ => "account_server_unreachable",
                };
                onDone(problem);
            },
            TimeoutSeconds
        );

    /// <summary>Deletes the player on the server, then on this device, and ends the game.</summary>
    public static void DeletePlayer() => GameRequests.Instance.StartRoutine(DeleteAfterPendingRequests());

    /// <summary>
    /// Waits for pending requests first. One that arrives after the deletion would register the player again, with a
    /// device password that their other devices do not have.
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
                    ConfirmPopup.Instance.Show(Localize("server_no_answer"));
            },
            TimeoutSeconds
        );
    }
}
