namespace Vantorix.Engine;

/// <summary>One run at a time may write a player's files. The system lets go of the lock with the process, however it ends.</summary>
public static class ProfileLock
{
    const string Name = "in-use";

    static FileStream? held;

    /// <summary>False when another run holds the folder. One in which nobody can write needs no lock.</summary>
    public static bool TryTake(string folder)
    {
        string file = Path.Combine(folder, Name);
        try
        {
            Directory.CreateDirectory(folder);
            held = new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            return true;
        }
        catch (IOException error) when (OwnFile.IsHeld(error))
        {
            return false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return true;
        }
    }

    public static void Release()
    {
        held?.Dispose();
        held = null;
    }
}
