using System.Diagnostics;

namespace Vantorix.Tests;

/// <summary>Runs the game, the server or a command of these tests as a process of its own.</summary>
static class TestProcess
{
    /// <summary>These tests, which have a command for each test that needs one.</summary>
    public static readonly string Tests = typeof(TestProcess).Assembly.GetName().Name!;

    /// <summary>Starts the game without a window.</summary>
    public static Process StartGame(string profile, params string[] options) =>
        Start("vantorix", ["--profile", profile, "--headless", .. options]);

    /// <param name="program">Name of an assembly, such as "vantorix-server".</param>
    public static Process Start(string program, params string[] options) =>
        Process.Start(
            new ProcessStartInfo(
                Environment.ProcessPath!,
                ["exec", Path.Combine(AppContext.BaseDirectory, program + ".dll"), .. options]
            )
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            }
        )!;

    /// <summary>Waits until the process has written a line with these words, and fails if it ends before.</summary>
    public static async Task WaitForOutput(Process process, string words)
    {
        while (await process.StandardOutput.ReadLineAsync() is { } line)
        {
            if (line.Contains(words))
                return;
        }
        Assert.Fail($"no \"{words}\" in the output: {await process.StandardError.ReadToEndAsync()}");
    }
}
