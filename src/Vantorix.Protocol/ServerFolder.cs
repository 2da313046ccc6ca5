namespace Vantorix.Protocol;

/// <summary>Default data folder of a server. Games of the same user look there for the owner's key.</summary>
public static class ServerFolder
{
    /// <summary>
    /// File with the owner's key, renewed at each start and only readable by the user who runs the server. It contains
    /// the complete HTTP header, so that tools can read it from there and the key never shows up in a list of
    /// processes.
    /// </summary>
    public const string KeyFile = "owner-key";

    public static string ReadKey(string folder) =>
        File.ReadAllText(Path.Combine(folder, KeyFile))[(ServerEndpoints.OwnerKeyHeader.Length + 1)..].Trim();

    /// <summary>Servers on other ports have separate data.</summary>
    public static string PathFor(int port) =>
        Path.Combine(
            Environment.GetFolderPath(
                Environment.SpecialFolder.LocalApplicationData,
                Environment.SpecialFolderOption.DoNotVerify
            ),
            "VantorixServer" + (port == ServerEndpoints.Port ? "" : $"-{port}")
        );
}
