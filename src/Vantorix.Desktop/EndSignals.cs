using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>
/// Makes logging out, shutting down and Ctrl+C end the game like its close button, which saves first. A second request
/// ends it at once.
/// </summary>
sealed class EndSignals : IDisposable
{
    /// <summary>
    /// Milliseconds in which several signals count as one request. Logging out and closing a terminal send two.
    /// </summary>
    const int SameRequestMilliseconds = 1000;

    readonly PosixSignalRegistration[] registrations;
    long firstRequestTime;

    public EndSignals() =>
        registrations = [
            .. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP }.Select(s =>
                PosixSignalRegistration.Create(s, OnSignal)
            ),
        ];

    void OnSignal(PosixSignalContext signal)
    {
        long now = Environment.TickCount64;
        long first = Interlocked.CompareExchange(ref firstRequestTime, now, 0);
        signal.Cancel = first == 0 || now - first < SameRequestMilliseconds;
        // The display may close at the same moment, and any call to it would then end the process before it has saved.
        // So leave the window alone.
        World.Quitting -= GameWindow.Hide;
        World.RunOnMainThread(World.Quit);
    }

    public void Dispose() => Array.ForEach(registrations, static h => h.Dispose());
}
