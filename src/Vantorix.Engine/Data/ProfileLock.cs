namespace Vantorix.Engine;

/// <summary>
/// Lets only one process at a time write a player's files. The system releases the lock when the process ends, even in
/// a crash.
/// </summary>
public static class ProfileLock
{
    const string Name = "in-use";

    static FileStream? lockFile;

    /// <summary>
    /// Returns false when another process uses the folder. A folder without write permission needs no lock.
    /// </summary>
    public static bool TryAcquire(string folder)
    {
        string file = Path.Combine(folder, Name);
        try
        {
            Directory.CreateDirectory(folder);
            lockFile = new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            return true;
        }
        catch (IOException error) when (PrivateFile.IsInUse(error))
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
        lockFile?.Dispose();
        lockFile = null;
    }
}
