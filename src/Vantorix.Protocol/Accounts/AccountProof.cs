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

    public static string Create(string account, string password) => DeriveProof(NormaliseName(account), password);

    /// <summary>
    /// Older versions of the game did not normalise the login name. Their accounts keep a proof of the name as it was
    /// typed, until the password is changed.
    /// </summary>
    public static string CreateForOldAccount(string account, string password) => DeriveProof(account, password);

    static string DeriveProof(string account, string password)
    {
        byte[] salt = Encoding.UTF8.GetBytes("vantorix " + account.Trim().ToLowerInvariant());
        byte[] proof = Rfc2898DeriveBytes.Pbkdf2(password, salt, HashRounds, HashAlgorithmName.SHA256, ProofLength);
        return Convert.ToHexString(proof);
    }
}
