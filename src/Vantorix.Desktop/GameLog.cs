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

    public static void Open(string folder)
    {
        string path = Path.Combine(folder, "game.log");
        StreamWriter file;
        try
        {
            Directory.CreateDirectory(folder);
            if (File.Exists(path))
                File.Move(path, Path.Combine(folder, "game.earlier.log"), overwrite: true);
            file = new(path) { AutoFlush = true };
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return;
        }
        void Write(string line, bool isCrash = false)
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
        Write(
            $"{DateTime.Now:yyyy-MM-dd} Vantorix {AppVersion.Text}, {RuntimeInformation.OSDescription}, {RuntimeInformation.FrameworkDescription}"
        );
        Log.Written += (kind, line) => Write(kind == LogKind.Info ? line : $"{kind}: {line}");
        AppDomain.CurrentDomain.UnhandledException += (_, crash) =>
            Write($"The game has crashed: {crash.ExceptionObject}", isCrash: true);
    }
}
