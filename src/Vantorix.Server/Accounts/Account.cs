namespace Vantorix.Server;

/// <summary>
/// An account with which a player uses the same progress on several devices. Its id is a player id like any other.
/// </summary>
public sealed class Account
{
    public string name = "";
    public long number;

    /// <summary>
    /// Whether the account has received everything that the server stored for the guest who created it.
    /// </summary>
    public bool isWhole;

    public Dictionary<MGMonoAccount_AccountType, string> logins = [];
}

/// <summary>Marks the id of a deleted account, so that a device that still knows it cannot start it anew.</summary>
public sealed class DeletedAccount;

/// <summary>A login of an account, by provider and name. The proof is stored as a hash.</summary>
public sealed class Login : IShared
{
    public string account = "";
    public string proof = "";

    public static string Key(MGMonoAccount_AccountType kind, string name) => $"{kind}:{name}";
}

/// <summary>
/// Account that a device is logged in to, stored under the device's own id. The guest who plays under that id is a
/// different player.
/// </summary>
public sealed class LinkedDevice
{
    public string account = "";
}

/// <summary>
/// Stored under the id of a guest whose data has moved to an account that he created. Whoever plays as that guest
/// afterwards starts without it.
/// </summary>
public sealed class FormerGuest
{
    /// <summary>
    /// Latest first. Several members of a family may create accounts on one device, one after another.
    /// </summary>
    public List<string> accounts = [];
}
