using System.ComponentModel;
using System.Diagnostics;

namespace Vantorix.Desktop;

/// <summary>
/// Shows a desktop notification with whatever tool the system has. Without any tool, nothing appears.
/// </summary>
static class DesktopNotice
{
    const string Name = "Vantorix";
    const string TextVariable = "VANTORIX_NOTICE";
    const string ShownMilliseconds = "8000";

    /// <summary>
    /// Shows the notification on Windows. The text is passed in an environment variable, so that no character in it can
    /// act as code.
    /// </summary>
    const string BalloonScript = $"""
        Add-Type -AssemblyName System.Windows.Forms, System.Drawing
        $icon = New-Object System.Windows.Forms.NotifyIcon
        $icon.Icon = [System.Drawing.SystemIcons]::Information
        $icon.Visible = $true
        $icon.ShowBalloonTip({ShownMilliseconds}, '{Name}', $env:{TextVariable}, 'None')
        Start-Sleep 9
        $icon.Dispose()
        """;

    public static void Show(string text) => Task.Run(() => ShowAndWait(text));

    /// <summary>
    /// Shows the notification before it returns, so that it appears even if the process ends right afterwards.
    /// </summary>
    public static void ShowAndWait(string text)
    {
        foreach (string[] command in GetCommands(text))
        {
            if (TryStart(command, text))
                return;
        }
    }

    /// <summary>Returns false if the system does not have the program.</summary>
    static bool TryStart(string[] command, string text)
    {
        string program = command[0];
        ProcessStartInfo start = new(program, command.Skip(1))
        {
            CreateNoWindow = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        start.Environment[TextVariable] = text;
        try
        {
            using Process? process = Process.Start(start);
            return process != null;
        }
        catch (Exception error) when (error is Win32Exception or InvalidOperationException)
        {
            return false;
        }
    }

    /// <summary>Returns the commands to try, in this order, until one starts.</summary>
    static string[][] GetCommands(string text)
    {
        if (OperatingSystem.IsWindows())
            return
            [
                ["powershell", "-NoProfile", "-WindowStyle", "Hidden", "-Command", BalloonScript],
            ];
        if (OperatingSystem.IsMacOS())
            return
            [
                [
                    "osascript",
                    "-e",
                    "on run argv",
                    "-e",
                    $"display notification (item 1 of argv) with title \"{Name}\"",
                    "-e",
                    "end run",
                    text,
                ],
            ];
        return
        [
            ["notify-send", "--app-name", Name, "--", Name, text],
            GetBusCommand(text),
        ];
    }

    /// <summary>Returns the command that sends the notification to the Linux desktop through D-Bus.</summary>
    static string[] GetBusCommand(string text)
    {
        const string Service = "org.freedesktop.Notifications";
        const string ServiceObject = "/org/freedesktop/Notifications";
        string[] call = ["gdbus", "call", "--session", "--dest", Service, "--object-path", ServiceObject];
        string[] method = ["--method", Service + ".Notify"];
        string[] arguments = [Name, "uint32 0", "", Name, text, "@as []", "@a{sv} {}", ShownMilliseconds];
        return [.. call, .. method, .. arguments];
    }
}
