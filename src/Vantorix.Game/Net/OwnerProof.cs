namespace Vantorix.Game;

/// <summary>The key that proves to a server on this machine that a request comes from its owner.</summary>
public static class OwnerProof
{
    /// <summary>Folder of the server, if it is not the usual one.</summary>
    public static string? Folder { get; set; }

    static OwnerProof() => World.OnReset(static () => Folder = null);

    /// <summary>
    /// Returns an empty text if there is no key, and for servers on other machines, which must not learn it.
    /// </summary>
    public static string For(string server)
    {
        Uri address = new(server);
        if (!address.IsLoopback)
            return "";
        try
        {
            return ServerFolder.ReadKey(Folder ?? ServerFolder.Of(address.Port));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return "";
        }
    }
}
