namespace Vantorix.Protocol;

/// <summary>Where a server keeps its things unless it is told otherwise, so that a game of the same user finds its owner's key.</summary>
public static class ServerFolder
{
    /// <summary>Made anew at each start. Only the user who runs the server can read it. It holds the whole header, so that tools can take it from there, and nobody sees it among the running commands.</summary>
    public const string KeyFile = "owner-key";

    public static string ReadKey(string folder) => File.ReadAllText(Path.Combine(folder, KeyFile))[(Doors.OwnerHeader.Length + 1)..].Trim();

    /// <summary>Servers at other ports keep other worlds.</summary>
    public static string Of(int port) => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "VantorixServer" + (port == Doors.Port ? "" : $"-{port}"));
}
