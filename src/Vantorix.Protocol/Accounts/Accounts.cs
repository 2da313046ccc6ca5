using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Account providers that can be linked. The numeric values are part of the protocol.</summary>
public enum MGMonoAccount_AccountType
{
    Facebook = 0,
    Google = 1,
    Apple = 2,
    GooglePlay = 3,
    GameCenter = 4,
}

/// <summary>Logs this device in to an account. The sender's own identity is verified as for every request.</summary>
public sealed class MGMonoAccount_LinkRequest() : BaseRequest(KorvoRequestType.MONO_ACCOUNT_LINK)
{
    /// <summary>Login name, and a proof derived from the password. The password itself is never sent.</summary>
    public string sId { get; set; } = "";

    [JsonIgnore]
    public string tk { get; set; } = "";
    public MGMonoAccount_AccountType aT { get; set; }

    /// <summary>Display name of the player.</summary>
    public string n { get; set; } = "";

    /// <summary>
    /// Whether the account must already exist. An unknown name may be a typo, so the game asks before it creates an
    /// account.
    /// </summary>
    public bool isKnown { get; set; }
}

public class MGMonoAccount_LinkResponse : BaseResponse
{
    public const int InvalidToken = 10;
    public const int NobodyYet = 11;

    /// <summary>
    /// Player id and device password to use from now on. If the password is empty, the old one stays valid.
    /// </summary>
    public string lId { get; set; } = "";
    public string pw { get; set; } = "";

    public long nId { get; set; }
    public string n { get; set; } = "";

    /// <summary>Linked account types and their login names, in the same order.</summary>
    public List<MGMonoAccount_AccountType> lATs { get; set; } = [];
    public List<string> lIds { get; set; } = [];

    /// <summary>Whether the account has just been created.</summary>
    public bool fl { get; set; }

    /// <summary>
    /// Whether the player id that sent the request has no account on this server. Nobody could log in again to progress
    /// left behind under it.
    /// </summary>
    public bool isStranger { get; set; }
}

/// <summary>Changes the password of the account. Devices that are logged in stay logged in.</summary>
public sealed class ChangePasswordRequest() : BaseRequest(KorvoRequestType.CHANGE_PASSWORD)
{
    /// <summary>Proof derived from the new password, as for logging in.</summary>
    [JsonIgnore]
    public string tk { get; set; } = "";
}

public sealed class ChangePasswordResponse : BaseResponse;

/// <summary>Logs this device out of its account. Logging in again requires the password.</summary>
public sealed class MGMonoAccount_ChangeLinkedStateRequest() : BaseRequest(KorvoRequestType.CHANGE_LINKED_STATE);

public sealed class MGMonoAccount_ChangeLinkedStateResponse : BaseResponse;

/// <summary>
/// Restores the login of a device that has used the account before, even if its data folder was deleted.
/// </summary>
public sealed class MGMonoAccount_RenewRequest() : BaseRequest(KorvoRequestType.MONO_ACCOUNT_RENEW);

/// <summary>Refused if the device has no account.</summary>
public sealed class MGMonoAccount_RenewResponse : MGMonoAccount_LinkResponse;
