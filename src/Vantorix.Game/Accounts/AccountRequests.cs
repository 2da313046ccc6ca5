using System.Collections;

namespace Vantorix.Game;

// The requests about the player's account. Each class sends one of them. A password never leaves the device: the server
// only gets a proof that is derived from it.

public sealed class SignInBehaviour : RequestBehaviour<SignInRequest, SignInResponse>
{
    /// <summary>
    /// Signs in. If the server refuses the proof, the account may be an old one with another kind of proof, so this is
    /// tried as well.
    /// </summary>
    public void SignIn(string account, string password, bool mayCreate, Action<SignInResponse?> done)
    {
        SendSignIn(account, AccountProof.Create, password, mayCreate, TryOldProofIfRefused);

        void TryOldProofIfRefused(SignInResponse? reply)
        {
            bool hasOtherOldProof = AccountProof.NormaliseName(account) != account.ToLowerInvariant();
            if (reply is { Status: SignInResponse.WrongProof } && hasOtherOldProof)
                SendSignIn(account, AccountProof.CreateForOldAccount, password, mayCreate, done);
            else
                done(reply);
        }
    }

    /// <param name="createProof">Creates the proof from the account name and the password.</param>
    void SendSignIn(
        string account,
        Func<string, string, string> createProof,
        string password,
        bool mayCreate,
        Action<SignInResponse?> done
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
        SendRequest(request, done, timeout: 10, fillIn: () => request.PasswordProof = createProof(account, password));
    }
}

public sealed class ChangePasswordBehaviour : RequestBehaviour<ChangePasswordRequest, ChangePasswordResponse>
{
    public void Change(string password, Action<ChangePasswordResponse?> done)
    {
        ChangePasswordRequest request = new();
        string account = PlayerAccount.AccountName;
        SendRequest(
            request,
            done,
            timeout: 10,
            fillIn: () => request.NewPasswordProof = AccountProof.Create(account, password)
        );
    }
}

public sealed class RenewSignInBehaviour : RequestBehaviour<RenewSignInRequest, RenewSignInResponse>
{
    /// <summary>Asks the server for the account that this device was signed in to.</summary>
    public void RequestCurrentAccount(Action<RenewSignInResponse?> done) =>
        RequestExchange.Send(
            this,
            ServerEndpoints.Game,
            ServerEndpoints.PasswordHeader,
            new RenewSignInRequest(),
            timeout: 10,
            tries: 1,
            done,
            credentials: CurrentPlayer.CredentialsForRenewal
        );
}

public sealed class SignOutBehaviour : RequestBehaviour<SignOutRequest, SignOutResponse>
{
    /// <summary>
    /// Signs this device out on the server. Calls back with the text key of the error, or null on success.
    /// </summary>
    public void Leave(Action<string?> done) =>
        SendRequest(
            new(),
            reply =>
            {
                string? problem = reply?.Status switch
                {
                    ReplyStatus.Ok => null,
                    SignInResponse.UnknownAccount => "account_not_here",
                    _ => "mna_login_failed_network",
                };
                done(problem);
            },
            timeout: 10
        );
}

public sealed class DeleteAccountBehaviour : RequestBehaviour<DeleteAccountRequest, DeleteAccountResponse>
{
    const float MaxWaitSeconds = 3;

    /// <summary>Deletes the player on the server, then on this device, and ends the game.</summary>
    public void Delete() => StartRoutine(DeleteAfterPendingRequests());

    /// <summary>
    /// Waits for pending requests first. One that arrives after the deletion would register the player again, with a
    /// proof that their other devices do not have.
    /// </summary>
    IEnumerator DeleteAfterPendingRequests()
    {
        double end = Time.NowIncludingPauses + MaxWaitSeconds;
        while (ServerLink.HasPendingResponses && Time.NowIncludingPauses < end)
            yield return null;
        SendRequest(
            new(),
            static reply =>
            {
                if (reply is { Status: ReplyStatus.Ok })
                    ProgressSync.EndAfterDeletion(reply.DeletedIds);
                else
                    ConfirmPopup.Instance.Show(Localize("txt_msg_server_error"));
            },
            timeout: 10
        );
    }
}
