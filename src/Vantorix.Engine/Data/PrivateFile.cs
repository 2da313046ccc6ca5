namespace Vantorix.Engine;

/// <summary>Files that only the current user can read. On Windows this depends on the folder's permissions.</summary>
public static class PrivateFile
{
    /// <summary>Error codes for a file that another process uses.</summary>
    static readonly int[] FileInUseErrors =
    [
        unchecked((int)0x80070020), // Windows
        11, // Linux
        35, // macOS
    ];

    public static FileStream Create(string path)
    {
        FileStreamOptions options = new() { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new(path, options);
    }

    public static bool IsInUse(Exception error) => Array.IndexOf(FileInUseErrors, error.HResult) >= 0;

    /// <summary>
    /// Retries while a backup program or virus scanner has the file open. Without that, the game would treat the
    /// player's data as unreadable.
    /// </summary>
    public static byte[] Read(string path)
    {
        byte[] bytes = [];
        Retry(() => bytes = File.ReadAllBytes(path), IsInUse);
        return bytes;
    }

    /// <summary>
    /// Retries for up to three seconds while <paramref name="isTemporary"/> returns true for the error.
    /// </summary>
    internal static void Retry(Action action, Func<Exception, bool> isTemporary)
    {
        const int MaxRetries = 120;
        const int PauseMilliseconds = 25;
        for (int triesLeft = MaxRetries; ; triesLeft--)
        {
            try
            {
                action();
                return;
            }
            catch (Exception error) when (triesLeft > 0 && isTemporary(error))
            {
                Thread.Sleep(PauseMilliseconds);
            }
        }
    }
}
