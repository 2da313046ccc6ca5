namespace Vantorix.Game;

/// <summary>What proves to a server on this machine that its owner asks.</summary>
public static class OwnerProof
{
    /// <summary>Where the server lies, if not in its usual place.</summary>
    public static string? Folder { get; set; }

    static OwnerProof() => World.OnReset(static () => Folder = null);

    /// <summary>Empty where there is none, and for other machines: they must not get to know it.</summary>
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
