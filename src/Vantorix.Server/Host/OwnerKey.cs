using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Server;

/// <summary>
/// Proves the owner: whoever can read this server's folder. Where a request comes from proves nothing, for a forwarder on
/// this machine speaks for strangers.
/// </summary>
public sealed class OwnerKey
{
    readonly byte[] key;

    public OwnerKey(ServerOptions options)
    {
        string text = RandomNumberGenerator.GetHexString(64, lowercase: true);
        key = Encoding.ASCII.GetBytes(text);
        OwnFile.Write(Path.Combine(options.Folder, ServerFolder.KeyFile), $"{Doors.OwnerHeader}: {text}\n");
    }

    public bool IsIn(HttpRequest asked) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(asked.Headers[Doors.OwnerHeader].ToString()), key);
}
