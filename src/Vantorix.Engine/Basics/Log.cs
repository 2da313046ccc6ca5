namespace Vantorix.Engine;

public enum LogKind { Info, Warning, Error, Exception }

/// <summary>Plain lines for notable events.</summary>
public static class Log
{
    public static event Action<LogKind, string>? Written;

    /// <summary>Off keeps listeners informed and the console quiet.</summary>
    public static bool ToConsole { get; set; } = true;

    /// <summary>For developers. All others have the file, and see only what went wrong.</summary>
    public static bool IsWhole { get; set; }

    public static void Info(string text) => Write(LogKind.Info, text);
    public static void Warning(string text) => Write(LogKind.Warning, text);
    public static void Error(string text) => Write(LogKind.Error, text);

    public static void Exception(Exception error, Component? source = null) =>
        Write(LogKind.Exception, source == null ? error.ToString() : $"{source}: {error}");

    static void Write(LogKind kind, string text)
    {
        if (ToConsole && (IsWhole || kind >= LogKind.Error))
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
            // It may lead into a file on a full disk. Whoever tells of an error must not meet another one here.
        }
    }
}
