using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// An account with which a player uses the same progress on several devices. Stored under his player id.
/// </summary>
public sealed class Account
{
    [JsonPropertyName("name")]
    public string DisplayName = "";

    /// <summary>Random, and the same on all devices of the account. The game stores it, but does not use it.</summary>
    [JsonPropertyName("number")]
    public long UnusedNumber;

    /// <summary>
    /// The id with which devices log in to the account. Empty if it is the player's id, as in accounts that were created
    /// while both were the same.
    /// </summary>
    [JsonPropertyName("login")]
    public string LoginId = "";

    [JsonPropertyName("logins")]
    public Dictionary<AccountProvider, string> LoginNamesByProvider = [];

    public string GetLoginId(string playerId) => LoginId == "" ? playerId : LoginId;
}

/// <summary>Marks the id of a deleted account, so that a device that still knows it cannot start it anew.</summary>
public sealed class DeletedAccount;

/// <summary>
/// A login of an account, by provider and name. What proves that the player knows the password is stored as a hash.
/// </summary>
public sealed class Login : ISharedRecord
{
    [JsonPropertyName("account")]
    public string AccountId = "";

    [JsonPropertyName("proof")]
    public string ProofHash = "";

    public static string GetKey(AccountProvider provider, string name) => $"{provider}:{name}";
}

/// <summary>
/// The account that a device is logged in to. Stored under the device's own id, with which its guest logs in.
/// </summary>
public sealed class LinkedDevice
{
    [JsonPropertyName("account")]
    public string AccountId = "";
}
