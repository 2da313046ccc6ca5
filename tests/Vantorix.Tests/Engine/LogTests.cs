/*
 * Checks that reporting an error never throws, even when the console and the log file both fail;
 * the process-wide console settings are put back in a finally block.
 */
namespace Vantorix.Tests;

public class LogTests : GameTest
{
    sealed class FullDisk : StringWriter
    {
        public override void WriteLine(string? line) => throw new IOException("No space left on device");
    }

    [Fact]
    public void Logging_an_error_does_not_throw_if_the_log_itself_cannot_be_written()
    {
        TextWriter console = Console.Error;
        bool isHeard = Log.HasConsoleOutput;
        string folder = TestProfile.CreateFolder();
        // A directory with the log's name makes it impossible to open a file there.
        Directory.CreateDirectory(Path.Combine(folder, "server.log"));
        try
        {
            Console.SetError(new FullDisk());
            Log.HasConsoleOutput = true;
            Log.Error("The preferences could not be written.");
            new Vantorix.Server.ServerLog(folder).WriteAndPrint("The state could not be read.");
        }
        finally
        {
            Console.SetError(console);
            Log.HasConsoleOutput = isHeard;
        }
    }
}
