using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Protocol;

/// <summary>
/// Derives the proof that is sent instead of an account's password. Deliberately slow, so that guessing passwords takes
/// too long.
/// </summary>
public static class AccountProof
{
    const int HashRounds = 300_000;
    const int ProofLength = 32;
    const int MaxNameLength = 40;

    /// <summary>Normalises a login name, so that the same account is found however the name was typed.</summary>
    public static string NormaliseName(string typed) => CleanText.CleanName(typed, MaxNameLength).ToLowerInvariant();

    public static string Create(string account, string password) =>
        CreateForOldAccount(NormaliseName(account), password);

    /// <summary>
    /// Accounts made with an older version of the game use a proof of the name exactly as typed, until their password
    /// is changed.
    /// </summary>
    public static string CreateForOldAccount(string account, string password) =>
        Convert.ToHexString(
            Rfc2898DeriveBytes.Pbkdf2(
                password,
                Encoding.UTF8.GetBytes("vantorix " + account.Trim().ToLowerInvariant()),
                HashRounds,
                HashAlgorithmName.SHA256,
                ProofLength
            )
        );
}
