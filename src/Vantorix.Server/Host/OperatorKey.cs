using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Server;

/// <summary>
/// Proves that a request comes from the operator, meaning anybody who can read the server's folder. The sender's
/// address proves nothing, because a reverse proxy on this machine also forwards requests from strangers.
/// </summary>
public sealed class OperatorKey
{
    readonly byte[] key;

    public OperatorKey(ServerOptions options)
    {
        string text = RandomNumberGenerator.GetHexString(64, lowercase: true);
        key = Encoding.ASCII.GetBytes(text);
        PrivateFile.Write(
            Path.Combine(options.Folder, ServerFolder.KeyFile),
            $"{ServerEndpoints.OperatorKeyHeader}: {text}\n"
        );
    }

    public bool IsIn(HttpRequest request) =>
        CryptographicOperations.FixedTimeEquals(
            Encoding.UTF8.GetBytes(request.Headers[ServerEndpoints.OperatorKeyHeader].ToString()),
            key
        );
}
