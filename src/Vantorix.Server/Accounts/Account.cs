using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// An account with which a player uses the same progress on several devices. Its id is a player id like any other.
/// </summary>
public sealed class Account
{
    [JsonPropertyName("name")]
    public string DisplayName = "";

    /// <summary>Random, and the same on all devices of the account. The game stores it, but does not use it.</summary>
    [JsonPropertyName("number")]
    public long UnusedNumber;

    /// <summary>
    /// Whether the account has received everything that the server stored for the guest who created it.
    /// </summary>
    [JsonPropertyName("isWhole")]
    public bool HasAllGuestData;

    [JsonPropertyName("logins")]
    public Dictionary<AccountProvider, string> LoginNamesByProvider = [];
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
/// The account that a device is logged in to. Stored under the device's own id, which is also the player id of the
/// guest on that device.
/// </summary>
public sealed class LinkedDevice
{
    [JsonPropertyName("account")]
    public string AccountId = "";
}

/// <summary>
/// Stored under the id of a guest whose data has moved to an account that he created. If that guest plays
/// again, he starts without it.
/// </summary>
public sealed class FormerGuest
{
    /// <summary>
    /// Latest first. Several members of a family may create accounts on one device, one after another.
    /// </summary>
    [JsonPropertyName("accounts")]
    public List<string> AccountIds = [];

    [JsonIgnore]
    public string LatestAccountId => AccountIds[0];
}
