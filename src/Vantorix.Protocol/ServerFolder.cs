namespace Vantorix.Protocol;

/// <summary>Default data folder of a server. Games of the same user look there for the owner's key.</summary>
public static class ServerFolder
{
    /// <summary>
    /// File with the owner's key, renewed at each start and only readable by the user who runs the server. It contains
    /// the complete HTTP header, such as "owner: 1234". Tools can therefore send the file as it is, and the key never
    /// shows up in a list of processes.
    /// </summary>
    public const string KeyFile = "owner-key";

    public static string ReadKey(string folder)
    {
        string header = File.ReadAllText(Path.Combine(folder, KeyFile));
        string headerStart = ServerEndpoints.OwnerKeyHeader + ":";
        return header[headerStart.Length..].Trim();
    }

    /// <summary>Servers on other ports have separate data.</summary>
    public static string PathFor(int port)
    {
        string userData = Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData,
            Environment.SpecialFolderOption.DoNotVerify
        );
        string name = port == ServerEndpoints.Port ? "VantorixServer" : $"VantorixServer-{port}";
        return Path.Combine(userData, name);
    }
}
