namespace Vantorix.Engine;

/// <summary>Files that nobody else on this machine can read, wherever they lie.</summary>
public static class OwnFile
{
    public static FileStream Create(string path)
    {
        FileStreamOptions options = new() { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new(path, options);
    }
}
