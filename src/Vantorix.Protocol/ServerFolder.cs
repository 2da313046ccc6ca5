namespace Vantorix.Protocol;

/// <summary>
/// The folder in which a server keeps its data by default. Games of the same user look there for the operator's key,
/// with which they can control the server.
/// </summary>
public static class ServerFolder
{
    /// <summary>
    /// File with the operator's key, renewed at each start and only readable by the user who runs the server. It
    /// contains the complete HTTP header, such as "owner: 1234". Tools can therefore send the file as it is, and the
    /// key never shows up in a list of processes.
    /// </summary>
    public const string KeyFile = "owner-key";

    /// <summary>Returns the key without the name of the header.</summary>
    public static string ReadKey(string folder)
    {
        string header = File.ReadAllText(Path.Combine(folder, KeyFile));
        string headerStart = ServerEndpoints.OperatorKeyHeader + ":";
        return header[headerStart.Length..].Trim();
    }

    /// <summary>Returns the default folder of the server on this port. Each port has a folder of its own.</summary>
    public static string GetDefaultPath(int port)
    {
        string userData = Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData,
            Environment.SpecialFolderOption.DoNotVerify
        );
        string name = port == ServerEndpoints.Port ? "VantorixServer" : $"VantorixServer-{port}";
        return Path.Combine(userData, name);
    }
}
