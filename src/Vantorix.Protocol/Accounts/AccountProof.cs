using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Protocol;

/// <summary>What proves an account in place of its password. It takes a moment to make, so that nobody tries out thousands.</summary>
public static class AccountProof
{
    const int Rounds = 300_000, Length = 32;

    public static string Of(string account, string password) => Convert.ToHexString(
        Rfc2898DeriveBytes.Pbkdf2(password, Encoding.UTF8.GetBytes("vantorix " + account.Trim().ToLowerInvariant()), Rounds, HashAlgorithmName.SHA256, Length));
}
