namespace Vantorix.Server;

/// <summary>What went wrong, in a file beside the state. It begins anew when it has grown long.</summary>
public sealed class ServerLog(string folder)
{
    const long LongestFile = 1 << 20;

    /// <summary>Whoever causes errors by the thousand must not keep all others waiting for the disk.</summary>
    readonly Pace pace = new(burst: 100, perSecond: 2);

    readonly string file = Path.Combine(folder, "server.log");

    /// <summary>What has no room there is said where whoever keeps the server sees it: the reason may be that the disk is full.</summary>
    public void Write(string line)
    {
        if (pace.Allow("") && !Append(line))
            Print(line.Split('\n')[0], Console.Error);
    }

    bool Append(string line)
    {
        lock (file)
        {
            try
            {
                if (File.Exists(file) && new FileInfo(file).Length > LongestFile)
                    File.Move(file, file + ".old", overwrite: true);
                OwnFile.Close(file);
                File.AppendAllText(file, $"{DateTime.UtcNow:u} {line}\n");
                return true;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // The disk is full, or the file another user's. Whoever tells of an error must not meet another one here.
                return false;
            }
        }
    }

    /// <summary>Whoever has started the server should not have to look for it.</summary>
    public void Tell(string line)
    {
        if (pace.Allow(""))
            Append(line);
        Print(line, Console.Error);
    }

    /// <summary>So long a line is waited for.</summary>
    static readonly TimeSpan Moment = TimeSpan.FromSeconds(1);

    static readonly Lock Printing = new();
    static Task last = Task.CompletedTask;

    /// <summary>
    /// A terminal may be stopped, on Windows by a mere click into it, and takes no line until somebody lets it go on. Whoever waited for that
    /// would keep all players waiting.
    /// </summary>
    public static void Print(string line, TextWriter console)
    {
        Task own;
        bool isStopped;
        lock (Printing)
        {
            isStopped = !last.IsCompleted;
            // On a thread of its own: all others may be waiting for whoever tells this.
            own = last = last.ContinueWith(_ => Speak(line, console), CancellationToken.None, TaskContinuationOptions.LongRunning, TaskScheduler.Default);
        }
        if (!isStopped)
            own.Wait(Moment);
    }

    /// <summary>These lines may go into a file on a full disk, too.</summary>
    static void Speak(string line, TextWriter console)
    {
        try
        {
            console.WriteLine(line);
        }
        catch (IOException)
        {
            // A server that cannot greet can still serve.
        }
    }
}
