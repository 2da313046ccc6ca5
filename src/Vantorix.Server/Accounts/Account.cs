namespace Vantorix.Server;

/// <summary>Who signs in with one name from several devices. Its id is a player's id like any other.</summary>
public sealed class Account
{
    public string name = "";
    public long number;

    /// <summary>It has all that the server kept for the guest who made it.</summary>
    public bool isWhole;

    public Dictionary<MGMonoAccount_AccountType, string> logins = [];
}

/// <summary>Stands where an account was, so that a device that still knows it does not begin it anew.</summary>
public sealed class DeletedAccount;

/// <summary>One way into an account: by kind and name. The proof is kept as a hash.</summary>
public sealed class Login : IShared
{
    public string account = "", proof = "";

    public static string Key(MGMonoAccount_AccountType kind, string name) => $"{kind}:{name}";
}

/// <summary>The account of a device, by the id that the device made for itself. Who plays there as a guest is somebody else.</summary>
public sealed class LinkedDevice
{
    public string account = "";
}

/// <summary>Stands under a guest's id: all that he had went to the account that he has made. Whoever is the guest there now begins with nothing of it.</summary>
public sealed class FormerGuest
{
    /// <summary>The latest first: a family makes one after the other on its machine.</summary>
    public List<string> accounts = [];
}
