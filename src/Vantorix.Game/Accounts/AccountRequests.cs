using System.Collections;

namespace Vantorix.Game;

public sealed class MGMonoAccount_LinkBehaviour
    : RequestBehaviour<MGMonoAccount_LinkRequest, MGMonoAccount_LinkResponse>
{
    public void Link(string account, string password, bool mayCreate, Action<MGMonoAccount_LinkResponse?> done) =>
        Link(
            account,
            AccountProof.Of,
            password,
            mayCreate,
            reply =>
            {
                if (
                    reply is { status: MGMonoAccount_LinkResponse.InvalidToken }
                    && AccountProof.NameOf(account) != account.ToLowerInvariant()
                )
                    Link(account, AccountProof.OfTyped, password, mayCreate, done);
                else
                    done(reply);
            }
        );

    /// <summary>Sends a proof derived from the password, never the password itself.</summary>
    void Link(
        string account,
        Func<string, string, string> createProof,
        string password,
        bool mayCreate,
        Action<MGMonoAccount_LinkResponse?> done
    )
    {
        MGMonoAccount_LinkRequest request = new()
        {
            sId = account,
            aT = MGMonoAccount_AccountType.GooglePlay,
            n = account,
            isKnown = !mayCreate,
        };
        SendRequest(request, done, timeout: 10, finish: () => request.tk = createProof(account, password));
    }
}

public sealed class ChangePasswordBehaviour : RequestBehaviour<ChangePasswordRequest, ChangePasswordResponse>
{
    public void Change(string password, Action<ChangePasswordResponse?> done)
    {
        ChangePasswordRequest request = new();
        string account = MGMonoAccount.socialName;
        SendRequest(request, done, timeout: 10, finish: () => request.tk = AccountProof.Of(account, password));
    }
}

public sealed class MGMonoAccount_RenewBehaviour
    : RequestBehaviour<MGMonoAccount_RenewRequest, MGMonoAccount_RenewResponse>
{
    public void Request(Action<MGMonoAccount_RenewResponse?> done) =>
        Exchange.Send(
            this,
            Doors.Game,
            Doors.PasswordHeader,
            new MGMonoAccount_RenewRequest(),
            seconds: 10,
            tries: 1,
            done,
            credentials: CurrentPlayer.RenewCredentials
        );
}

public sealed class MGMonoAccount_ChangeLinkedStateBehaviour
    : RequestBehaviour<MGMonoAccount_ChangeLinkedStateRequest, MGMonoAccount_ChangeLinkedStateResponse>
{
    /// <summary>
    /// Signs this device out on the server. Calls back with the text key of the error, or null on success.
    /// </summary>
    public void Leave(Action<string?> done) =>
        SendRequest(
            new(),
            reply =>
            {
                string? problem = reply?.status switch
                {
                    ReplyStatus.Ok => null,
                    MGMonoAccount_LinkResponse.NobodyYet => "account_not_here",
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
        double end = Time.UnscaledNow + MaxWaitSeconds;
        while (ServerLink.HasPendingResponses && Time.UnscaledNow < end)
            yield return null;
        SendRequest(
            new(),
            static reply =>
            {
                if (reply is { status: ReplyStatus.Ok })
                    SyncGameManager.EndAfterDeletion(reply.gone);
                else
                    DialogConfirm.Instance.Show(Localize("txt_msg_server_error"));
            },
            timeout: 10
        );
    }
}
