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
        WriteForOwner(Path.Combine(options.Folder, ServerFolder.KeyFile), $"{Doors.OwnerHeader}: {text}\n");
    }

    /// <summary>A file that only the server's user can read.</summary>
    public static void WriteForOwner(string file, string text)
    {
        // One that lies there already might be open to others.
        File.Delete(file);
        FileStreamOptions own = new() { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            own.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using FileStream stream = new(file, own);
        stream.Write(Encoding.UTF8.GetBytes(text));
    }

    public bool IsIn(HttpRequest asked) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(asked.Headers[Doors.OwnerHeader].ToString()), key);
}
