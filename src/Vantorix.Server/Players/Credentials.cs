using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// The player who logs in with an id, and the passwords for it. They are stored as plain hashes, which is safe because
/// they are long random texts.
/// </summary>
public sealed class Credentials
{
    const int MaxPasswords = 40;

    /// <summary>
    /// Password hashes, newest last. Each login gives the device a new password. The older ones stay valid, because the
    /// response with the new one may be lost.
    /// </summary>
    [JsonPropertyName("keys")]
    public List<string> PasswordHashes = [];

    /// <summary>
    /// The player who logs in with this id. Empty if it is also his player id, as for the first guest of a device.
    /// </summary>
    [JsonPropertyName("player")]
    public string PlayerId = "";

    /// <summary>
    /// Whether the next login is accepted with any password, which is then the only valid one. See <see
    /// cref="NextGuests.Reopen"/>.
    /// </summary>
    [JsonPropertyName("isOpen")]
    public bool AcceptsNextPassword;

    public string GetPlayerId(string loginId) => PlayerId == "" ? loginId : PlayerId;

    /// <summary>Returns the player who logs in with this id.</summary>
    public static string GetPlayerId(Store store, string loginId) =>
        store.Get<Credentials>(loginId).GetPlayerId(loginId);

    public static string Hash(string password) =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(password)));

    public bool Accepts(string password)
    {
        byte[] givenHash = Encoding.ASCII.GetBytes(Hash(password));
        bool accepts = false;
        // Compare all of them, so that the time it takes reveals nothing.
        foreach (string hash in PasswordHashes)
            accepts |= CryptographicOperations.FixedTimeEquals(givenHash, Encoding.ASCII.GetBytes(hash));
        return accepts;
    }

    public void Add(string password)
    {
        if (PasswordHashes.Count >= MaxPasswords)
            PasswordHashes.RemoveAt(0);
        PasswordHashes.Add(Hash(password));
        AcceptsNextPassword = false;
    }
}
