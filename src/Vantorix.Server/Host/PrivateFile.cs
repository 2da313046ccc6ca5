namespace Vantorix.Server;

/// <summary>
/// Files that only the server's user can read. The folder does not protect them, because it may have existed before
/// with open permissions.
/// </summary>
static class PrivateFile
{
    const UnixFileMode OwnerOnlyMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>
    /// Restricts a file to the server's user, and creates it empty if it is missing. Returns false if others can still
    /// read it, because it belongs to another user or the disk does not support file modes.
    /// </summary>
    public static bool Restrict(string path)
    {
        if (OperatingSystem.IsWindows())
            return true;
        if (!File.Exists(path))
            new FileStream(
                path,
                new FileStreamOptions
                {
                    Mode = FileMode.CreateNew,
                    Access = FileAccess.Write,
                    UnixCreateMode = OwnerOnlyMode,
                }
            ).Dispose();
        try
        {
            if ((File.GetUnixFileMode(path) & ~OwnerOnlyMode) != 0)
                File.SetUnixFileMode(path, OwnerOnlyMode);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    public static void Write(string path, string text)
    {
        // A process that already has the old file open could otherwise read the new text.
        File.Delete(path);
        Restrict(path);
        File.WriteAllText(path, text);
    }
}
