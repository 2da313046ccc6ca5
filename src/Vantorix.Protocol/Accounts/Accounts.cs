using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>The kinds of account that can be linked. The number travels.</summary>
public enum MGMonoAccount_AccountType { Facebook = 0, Google = 1, Apple = 2, GooglePlay = 3, GameCenter = 4 }

/// <summary>Signs this device in to an account. The sender's own identity is proven like that of every request.</summary>
public sealed class MGMonoAccount_LinkRequest() : BaseRequest(KorvoRequestType.MONO_ACCOUNT_LINK)
{
    /// <summary>The name of the account, and what proves it: made from the password, which never travels.</summary>
    public string sId { get; set; } = "";
    [JsonIgnore]
    public string tk { get; set; } = "";
    public MGMonoAccount_AccountType aT { get; set; }

    /// <summary>The player's name.</summary>
    public string n { get; set; } = "";

    /// <summary>The player has not said yet that he wants a new account: a name that nobody has may be a slip.</summary>
    public bool isKnown { get; set; }
}

public class MGMonoAccount_LinkResponse : BaseResponse
{
    public const int InvalidToken = 10, NobodyYet = 11;

    /// <summary>By this id the servers know the player from now on, and this device by this password. Without one the old one holds.</summary>
    public string lId { get; set; } = "";
    public string pw { get; set; } = "";

    public long nId { get; set; }
    public string n { get; set; } = "";

    /// <summary>What is linked to the account: kinds and their names, in the same order.</summary>
    public List<MGMonoAccount_AccountType> lATs { get; set; } = [];
    public List<string> lIds { get; set; } = [];

    /// <summary>The account was made just now.</summary>
    public bool fl { get; set; }

    /// <summary>The server has no account for who has signed in: nobody could come back to what he had until now.</summary>
    public bool isStranger { get; set; }
}

/// <summary>Who is signed in chooses a new password. His devices stay in.</summary>
public sealed class ChangePasswordRequest() : BaseRequest(KorvoRequestType.CHANGE_PASSWORD)
{
    /// <summary>Made from the new password as at the sign-in.</summary>
    [JsonIgnore]
    public string tk { get; set; } = "";
}

public sealed class ChangePasswordResponse : BaseResponse;

/// <summary>Takes this device out of its account: only the password lets it in again.</summary>
public sealed class MGMonoAccount_ChangeLinkedStateRequest() : BaseRequest(KorvoRequestType.CHANGE_LINKED_STATE);

public sealed class MGMonoAccount_ChangeLinkedStateResponse : BaseResponse;

/// <summary>A device that has signed in before is let in again, also after its folder was deleted.</summary>
public sealed class MGMonoAccount_RenewRequest() : BaseRequest(KorvoRequestType.MONO_ACCOUNT_RENEW);

/// <summary>Refused for a device without an account.</summary>
public sealed class MGMonoAccount_RenewResponse : MGMonoAccount_LinkResponse;
