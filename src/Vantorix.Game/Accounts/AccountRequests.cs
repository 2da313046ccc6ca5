using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Game;

public sealed class MGMonoAccount_LinkBehaviour : RequestBehaviour<MGMonoAccount_LinkRequest, MGMonoAccount_LinkResponse>
{
    const int Rounds = 300_000, Length = 32;

    /// <summary>The password stays here: what is made from it takes a moment, so that nobody tries out thousands.</summary>
    public void Link(string account, string password, Action<MGMonoAccount_LinkResponse?> answered)
    {
        MGMonoAccount_LinkRequest request = new() { sId = account, aT = MGMonoAccount_AccountType.GooglePlay, n = account };
        byte[] salt = Encoding.UTF8.GetBytes("vantorix " + account.Trim().ToLowerInvariant());
        Ask(request, answered, timeout: 10, finish: () => request.tk = Convert.ToHexString(Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA256, Length)));
    }
}

public sealed class MGMonoAccount_RenewBehaviour : RequestBehaviour<MGMonoAccount_RenewRequest, MGMonoAccount_RenewResponse>
{
    public void Request(Action<MGMonoAccount_RenewResponse?> answered) => Ask(new(), answered, timeout: 10);
}

public sealed class MGMonoAccount_ChangeLinkedStateBehaviour : RequestBehaviour<MGMonoAccount_ChangeLinkedStateRequest, MGMonoAccount_ChangeLinkedStateResponse>
{
    /// <summary>Tells whether the server has let this device go.</summary>
    public void Leave(Action<bool> answered) => Ask(new(), reply => answered(reply is { status: ReplyStatus.Ok }), timeout: 10);
}

public sealed class DeleteAccountBehaviour : RequestBehaviour<DeleteAccountRequest, DeleteAccountResponse>
{
    /// <summary>Once the server has forgotten the player, this device does, and the game ends.</summary>
    public void Delete() => Ask(new(), reply =>
    {
        if (reply is not { status: ReplyStatus.Ok })
        {
            DialogConfirm.Instance.Show(Say("txt_msg_server_error"));
            return;
        }
        SyncGameManager.Forget();
    }, timeout: 10);
}
