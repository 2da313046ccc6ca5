namespace Vantorix.Game;

/// <summary>The key that proves to a server on this machine that a request comes from its operator.</summary>
public static class OperatorProof
{
    /// <summary>Folder of the server, if it is not the usual one.</summary>
    public static string? CustomServerFolder { get; set; }

    static OperatorProof() => World.OnReset(static () => CustomServerFolder = null);

    /// <summary>
    /// Returns an empty text if there is no key, and for servers on other machines, which must not learn it.
    /// </summary>
    public static string GetProof(string server)
    {
        Uri address = new(server);
        if (!address.IsLoopback)
            return "";
        try
        {
            return ServerFolder.ReadKey(CustomServerFolder ?? ServerFolder.GetDefaultPath(address.Port));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return "";
        }
    }
}
