using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>Logging out, shutting down or Ctrl+C end the game as its close button does: everything is written first. Asked twice, it ends at once.</summary>
sealed class EndSignals : IDisposable
{
    /// <summary>In milliseconds. A session that ends, and a terminal that closes, ask twice in one go.</summary>
    const int OneGo = 1000;

    readonly PosixSignalRegistration[] heard;
    long asked;

    public EndSignals() => heard = [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP }.Select(s => PosixSignalRegistration.Create(s, Hear))];

    void Hear(PosixSignalContext signal)
    {
        long now = Environment.TickCount64, first = Interlocked.CompareExchange(ref asked, now, 0);
        signal.Cancel = first == 0 || now - first < OneGo;
        // The display may go in the same moment: whoever asks it for anything would be ended before he has written.
        World.Quitting -= GameWindow.Hide;
        World.RunOnMainThread(World.Quit);
    }

    public void Dispose() => Array.ForEach(heard, static h => h.Dispose());
}
