using System.Runtime.InteropServices;
using Vantorix.Game;

namespace Vantorix.Desktop;

/// <summary>
/// A log file next to the player's data, for players without a console. Each start begins a new file and keeps the
/// previous one.
/// </summary>
static class GameLog
{
    const int MaxBytes = 1_000_000;

    /// <summary>
    /// Begins a new file in the folder, and writes everything into it that the game logs from now on.
    /// </summary>
    public static void Open(string folder)
    {
        if (CreateFile(folder) is not { } file)
            return;
        Write(
            file,
            $"{DateTime.Now:yyyy-MM-dd} Vantorix {AppVersion.Text}, {RuntimeInformation.OSDescription}, {RuntimeInformation.FrameworkDescription}"
        );
        Log.Written += (kind, line) => Write(file, kind == LogKind.Info ? line : $"{kind}: {line}");
        AppDomain.CurrentDomain.UnhandledException += (_, crash) =>
            Write(file, $"The game has crashed: {crash.ExceptionObject}", isCrash: true);
    }

    /// <summary>Returns null where no file can be written. The game then runs without a log.</summary>
    static StreamWriter? CreateFile(string folder)
    {
        string path = Path.Combine(folder, "game.log");
        try
        {
            Directory.CreateDirectory(folder);
            if (File.Exists(path))
                File.Move(path, Path.Combine(folder, "game.earlier.log"), overwrite: true);
            return new StreamWriter(path) { AutoFlush = true };
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Writes a line while the file is not too long. A crash is always written.</summary>
    static void Write(StreamWriter file, string line, bool isCrash = false)
    {
        lock (file)
        {
            try
            {
                if (isCrash || file.BaseStream.Length < MaxBytes)
                    file.WriteLine($"{DateTime.Now:HH:mm:ss} {line}");
            }
            catch (IOException)
            {
                // A full disk must not end the game, least of all while it reports an error.
            }
        }
    }
}
