using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Protocol;

/// <summary>
/// Derives the proof that is sent instead of an account's password. Deliberately slow, so that guessing passwords takes
/// too long.
/// </summary>
public static class AccountProof
{
    const int Rounds = 300_000;
    const int Length = 32;
    const int LongestName = 40;

    /// <summary>Normalises a login name, so that the same account is found however the name was typed.</summary>
    public static string NameOf(string typed) => PlainWords.Name(typed, LongestName).ToLowerInvariant();

    public static string Of(string account, string password) => OfTyped(NameOf(account), password);

    /// <summary>
    /// Accounts made with an older version of the game use a proof of the name exactly as typed, until their password
    /// is changed.
    /// </summary>
    public static string OfTyped(string account, string password) =>
        Convert.ToHexString(
            Rfc2898DeriveBytes.Pbkdf2(
                password,
                Encoding.UTF8.GetBytes("vantorix " + account.Trim().ToLowerInvariant()),
                Rounds,
                HashAlgorithmName.SHA256,
                Length
            )
        );
}
