namespace Vantorix.Protocol;

/// <summary>Where a server keeps its things unless it is told otherwise, so that a game of the same user finds its owner's key.</summary>
public static class ServerFolder
{
    /// <summary>Made anew at each start. Only the user who runs the server can read it.</summary>
    public const string KeyFile = "owner-key";

    /// <summary>Servers at other ports keep other worlds.</summary>
    public static string Of(int port) => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "VantorixServer" + (port == Doors.Port ? "" : $"-{port}"));
}
