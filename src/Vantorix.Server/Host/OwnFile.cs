namespace Vantorix.Server;

/// <summary>
/// Files that only the server's user can read, wherever they lie: the folder may have been there before, open to everybody on the machine.
/// </summary>
static class OwnFile
{
    const UnixFileMode Own = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>Makes it, empty, if it is not there yet. False if it stays open: it is another user's, or lies on a disk that knows no modes.</summary>
    public static bool Close(string path)
    {
        if (OperatingSystem.IsWindows())
            return true;
        if (!File.Exists(path))
            new FileStream(path, new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, UnixCreateMode = Own }).Dispose();
        try
        {
            if ((File.GetUnixFileMode(path) & ~Own) != 0)
                File.SetUnixFileMode(path, Own);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    public static void Write(string path, string text)
    {
        // Who has it open already would read on.
        File.Delete(path);
        Close(path);
        File.WriteAllText(path, text);
    }
}
