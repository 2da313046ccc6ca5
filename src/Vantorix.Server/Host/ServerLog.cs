namespace Vantorix.Server;

/// <summary>
/// The server's error log, a file next to the database. A file that has grown too long is renamed, and a new one
/// begins.
/// </summary>
public sealed class ServerLog(string folder)
{
    const long MaxFileBytes = 1 << 20;

    /// <summary>Longest time to wait for a line to be printed.</summary>
    static readonly TimeSpan PrintTimeout = TimeSpan.FromSeconds(1);

    static readonly Lock PrintLock = new();
    static Task lastPrint = Task.CompletedTask;

    /// <summary>
    /// Limits the number of entries. Otherwise a player who causes thousands of errors would keep the others waiting
    /// for the disk.
    /// </summary>
    readonly RateLimit entryLimit = new(burst: 100, perSecond: 2);

    /// <summary>A <see cref="RateLimit"/> counts each caller separately, but here all entries count together.</summary>
    const string OnlyCaller = "";

    readonly string file = Path.Combine(folder, "server.log");

    /// <summary>
    /// Logs an error. If the file cannot be written, perhaps because the disk is full, the first line of the error is
    /// printed to the console instead.
    /// </summary>
    public void Write(string line)
    {
        bool hasTooManyEntries = !entryLimit.Allow(OnlyCaller);
        if (hasTooManyEntries || Append(line))
            return;
        string firstLine = line.Split('\n')[0];
        Print(firstLine, Console.Error);
    }

    /// <summary>Returns false if the file cannot be written.</summary>
    bool Append(string line)
    {
        lock (file)
        {
            try
            {
                if (File.Exists(file) && new FileInfo(file).Length > MaxFileBytes)
                    File.Move(file, file + ".old", overwrite: true);
                PrivateFile.Restrict(file);
                File.AppendAllText(file, $"{DateTime.UtcNow:u} {line}\n");
                return true;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // The disk is full, or the file belongs to another user.
                return false;
            }
        }
    }

    /// <summary>
    /// Logs an error and also prints it to the console, so that whoever started the server sees it at once.
    /// </summary>
    public void WriteAndPrint(string line)
    {
        if (entryLimit.Allow(OnlyCaller))
            Append(line);
        Print(line, Console.Error);
    }

    /// <summary>
    /// Prints a line, but does not wait long until it appears. A terminal may be paused, on Windows by a mere click
    /// into it, and then accepts no output until it is resumed. Waiting for that would block all players.
    /// </summary>
    public static void Print(string line, TextWriter console)
    {
        Task printing;
        bool isConsoleBlocked;
        lock (PrintLock)
        {
            // If an earlier line still waits, this one is printed after it.
            isConsoleBlocked = !lastPrint.IsCompleted;
            // Use a separate thread, because all threads of the pool may be waiting for the caller.
            printing = lastPrint.ContinueWith(
                _ => WriteToConsole(line, console),
                CancellationToken.None,
                TaskContinuationOptions.LongRunning,
                TaskScheduler.Default
            );
            lastPrint = printing;
        }
        if (!isConsoleBlocked)
            printing.Wait(PrintTimeout);
    }

    static void WriteToConsole(string line, TextWriter console)
    {
        try
        {
            console.WriteLine(line);
        }
        catch (IOException)
        {
            // The output may be redirected to a file on a full disk. The server can run without it.
        }
    }
}
