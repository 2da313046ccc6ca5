using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Protocol;

/// <summary>What proves an account in place of its password. It takes a moment to make, so that nobody tries out thousands.</summary>
public static class AccountProof
{
    const int Rounds = 300_000, Length = 32, LongestName = 40;

    /// <summary>So the server keeps the name by which one signs in, whatever signs were typed with it.</summary>
    public static string NameOf(string typed) => PlainWords.Name(typed, LongestName).ToLowerInvariant();

    public static string Of(string account, string password) => OfTyped(NameOf(account), password);

    /// <summary>Who made his account with an older game is known by the name as he typed it, until he changes his password.</summary>
    public static string OfTyped(string account, string password) => Convert.ToHexString(
        Rfc2898DeriveBytes.Pbkdf2(password, Encoding.UTF8.GetBytes("vantorix " + account.Trim().ToLowerInvariant()), Rounds, HashAlgorithmName.SHA256, Length));
}
