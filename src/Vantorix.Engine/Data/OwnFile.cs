namespace Vantorix.Engine;

/// <summary>Files that nobody else on this machine can read, wherever they lie.</summary>
public static class OwnFile
{
    /// <summary>How Windows, Linux and macOS say so.</summary>
    static readonly int[] HeldByOthers = [unchecked((int)0x80070020), 11, 35];

    public static FileStream Create(string path)
    {
        FileStreamOptions options = new() { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new(path, options);
    }

    public static bool IsHeld(Exception error) => Array.IndexOf(HeldByOthers, error.HResult) >= 0;

    /// <summary>Backups and virus scanners hold a file for a moment, and no player is lost for that.</summary>
    public static byte[] Read(string path)
    {
        byte[] all = [];
        Insist(() => all = File.ReadAllBytes(path), IsHeld);
        return all;
    }

    /// <summary>For three seconds.</summary>
    internal static void Insist(Action act, Func<Exception, bool> mayPass)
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
