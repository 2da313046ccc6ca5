namespace Vantorix.Engine;

public enum LogKind
{
    Info,
    Warning,
    Error,
    Exception,
}

/// <summary>Reports notable events to the console, and to listeners such as the log file.</summary>
public static class Log
{
    public static event Action<LogKind, string>? Written;

    /// <summary>Whether lines are written to the console. Listeners receive them in any case.</summary>
    public static bool HasConsoleOutput { get; set; } = true;

    /// <summary>
    /// Whether the console shows all lines, for developers. Otherwise it shows only errors, and the log file has the
    /// rest.
    /// </summary>
    public static bool IsVerbose { get; set; }

    public static void Info(string text) => Write(LogKind.Info, text);

    public static void Warning(string text) => Write(LogKind.Warning, text);

    public static void Error(string text) => Write(LogKind.Error, text);

    public static void Exception(Exception error, Component? source = null) =>
        Write(LogKind.Exception, source == null ? error.ToString() : $"{source}: {error}");

    static void Write(LogKind kind, string text)
    {
        if (HasConsoleOutput && (IsVerbose || kind >= LogKind.Error))
            Print(kind == LogKind.Info ? text : $"{kind}: {text}", kind >= LogKind.Error ? Console.Error : Console.Out);
        Written?.Invoke(kind, text);
    }

    static void Print(string line, TextWriter console)
    {
        try
        {
            console.WriteLine(line);
        }
        catch (IOException)
        {
            // The output may go to a file on a full disk, and reporting an error must not cause another one.
        }
    }
}
