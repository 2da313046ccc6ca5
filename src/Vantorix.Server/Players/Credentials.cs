using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>A player's passwords, stored as plain hashes. This is safe because they are long random texts.</summary>
public sealed class Credentials
{
    const int MaxPasswords = 40;

    /// <summary>
    /// Password hashes, newest last. A device may have several, because the response that brought one can be lost or
    /// overtaken.
    /// </summary>
    [JsonPropertyName("keys")]
    public List<string> PasswordHashes = [];

    public static string Hash(string password) =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(password)));

    public bool Accepts(string password)
    {
        byte[] given = Encoding.ASCII.GetBytes(Hash(password));
        bool accepts = false;
        foreach (string key in PasswordHashes)
            accepts |= CryptographicOperations.FixedTimeEquals(given, Encoding.ASCII.GetBytes(key));
        return accepts;
    }

    public void Add(string password)
    {
        if (PasswordHashes.Count >= MaxPasswords)
            PasswordHashes.RemoveAt(0);
        PasswordHashes.Add(Hash(password));
    }
}
