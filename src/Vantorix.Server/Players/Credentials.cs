using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Server;

/// <summary>The proofs of one player, by device. Only their hashes are kept: what makes them up are long random texts.</summary>
public sealed class Credentials
{
    const int MostDevices = 20;

    public Dictionary<string, string> keys = [];

    public static string Hash(string password) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(password)));

    public bool Accepts(string password)
    {
        byte[] given = Encoding.ASCII.GetBytes(Hash(password));
        bool accepts = false;
        foreach (string key in keys.Values)
            accepts |= CryptographicOperations.FixedTimeEquals(given, Encoding.ASCII.GetBytes(key));
        return accepts;
    }

    /// <summary>The device that was added first gives way when there are too many.</summary>
    public void Add(string device, string password)
    {
        keys.Remove(device);
        if (keys.Count >= MostDevices)
            keys.Remove(keys.First().Key);
        keys[device] = Hash(password);
    }
}
