using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// With whom a player has his account. This server keeps all accounts itself, as <see cref="GooglePlay"/>. The numeric
/// values are part of the protocol.
/// </summary>
public enum AccountProvider
{
    Facebook = 0,
    Google = 1,
    Apple = 2,
    GooglePlay = 3,
    GameCenter = 4,
}

/// <summary>
/// Logs this device in to an account. The sender is still the player who used the device before, usually a guest.
/// </summary>
public sealed class SignInRequest() : BaseRequest(GameRequestType.SignIn)
{
    [JsonPropertyName("sId")]
    public string LoginName { get; set; } = "";

    /// <summary>
    /// Derived from the password by <see cref="AccountProof"/>. The password itself is never sent. It is only ignored
    /// when the message is written to the log as JSON; <see cref="MessageFormat"/> still sends it.
    /// </summary>
    [JsonPropertyName("tk")]
    [JsonIgnore]
    public string PasswordProof { get; set; } = "";

    [JsonPropertyName("aT")]
    public AccountProvider Provider { get; set; }

    [JsonPropertyName("n")]
    public string DisplayName { get; set; } = "";

    /// <summary>
    /// Whether the account must already exist. An unknown name may be a typo, so the game asks the player before it
    /// creates an account.
    /// </summary>
    [JsonPropertyName("isKnown")]
    public bool ShouldExist { get; set; }
}

public class SignInResponse : BaseResponse
{
    // Status codes.
    public const int WrongProof = 10;
    public const int UnknownAccount = 11;

    /// <summary>Id with which this device logs in from now on.</summary>
    [JsonPropertyName("lId")]
    public string LoginId { get; set; } = "";

    /// <summary>Id by which others know the player of the account.</summary>
    [JsonPropertyName("pId")]
    public string PlayerId { get; set; } = "";

    /// <summary>Device password to use from now on. If it is empty, the old one stays valid.</summary>
    [JsonPropertyName("pw")]
    public string DevicePassword { get; set; } = "";

    /// <summary>A random number. The game only stores it.</summary>
    [JsonPropertyName("nId")]
    public long UnusedNumber { get; set; }

    [JsonPropertyName("n")]
    public string DisplayName { get; set; } = "";

    [JsonPropertyName("lATs")]
    public List<AccountProvider> LinkedProviders { get; set; } = [];

    /// <summary>Login name at each of the <see cref="LinkedProviders"/>.</summary>
    [JsonPropertyName("lIds")]
    public List<string> LinkedLoginNames { get; set; } = [];

    /// <summary>Whether the account has just been created.</summary>
    [JsonPropertyName("fl")]
    public bool IsNewAccount { get; set; }

    /// <summary>
    /// Whether the sender's previous player id has no account on this server. Progress left behind under such an id is
    /// lost, because nobody can log in to it again.
    /// </summary>
    [JsonPropertyName("isStranger")]
    public bool IsSenderUnknown { get; set; }
}

/// <summary>Changes the password of the account. Devices that are logged in stay logged in.</summary>
public sealed class ChangePasswordRequest() : BaseRequest(GameRequestType.ChangePassword)
{
    /// <summary>Proof derived from the new password, as for logging in.</summary>
    [JsonPropertyName("tk")]
    [JsonIgnore]
    public string NewPasswordProof { get; set; } = "";
}

public sealed class ChangePasswordResponse : BaseResponse;

/// <summary>Logs this device out of its account. Logging in again requires the password.</summary>
public sealed class SignOutRequest() : BaseRequest(GameRequestType.SignOut);

public sealed class SignOutResponse : BaseResponse;

/// <summary>
/// Restores the login of a device that has used the account before, even if its data folder was deleted.
/// </summary>
public sealed class RenewSignInRequest() : BaseRequest(GameRequestType.RenewSignIn);

/// <summary>Refused if the device has no account.</summary>
public sealed class RenewSignInResponse : SignInResponse;
