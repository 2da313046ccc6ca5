namespace Vantorix.Engine;

/// <summary>Files that only the current user can read. On Windows this depends on the folder's permissions.</summary>
public static class PrivateFile
{
    /// <summary>Error codes for a file in use by another process, on Windows, Linux and macOS.</summary>
    static readonly int[] FileInUseErrors = [unchecked((int)0x80070020), 11, 35];

    public static FileStream Create(string path)
    {
        FileStreamOptions options = new() { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new(path, options);
    }

    public static bool IsInUse(Exception error) => Array.IndexOf(FileInUseErrors, error.HResult) >= 0;

    /// <summary>
    /// Retries while a backup program or virus scanner has the file open, because the player's data would otherwise
    /// seem lost.
    /// </summary>
    public static byte[] Read(string path)
    {
        byte[] all = [];
        Retry(() => all = File.ReadAllBytes(path), IsInUse);
        return all;
    }

    /// <summary>Retries for up to three seconds while <paramref name="mayPass"/> returns true for the error.</summary>
    internal static void Retry(Action act, Func<Exception, bool> mayPass)
    {
        for (int left = 120; ; left--)
        {
            try
            {
                act();
                return;
            }
            catch (Exception error) when (left > 0 && mayPass(error))
            {
                Thread.Sleep(25);
            }
        }
    }
}
