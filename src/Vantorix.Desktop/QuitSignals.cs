using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>
/// Makes logging out, shutting down and Ctrl+C end the game like its close button, which saves first. A second request
/// ends it at once.
/// </summary>
sealed class QuitSignals : IDisposable
{
    /// <summary>
    /// Milliseconds in which several signals count as one request. Logging out and closing a terminal send two.
    /// </summary>
    const int SameRequestMilliseconds = 1000;

    readonly PosixSignalRegistration[] registrations;

    /// <summary>When the first signal arrived, or 0.</summary>
    long firstRequestTime;

    public QuitSignals() =>
        registrations = [
            PosixSignalRegistration.Create(PosixSignal.SIGTERM, OnSignal),
            PosixSignalRegistration.Create(PosixSignal.SIGINT, OnSignal),
            PosixSignalRegistration.Create(PosixSignal.SIGHUP, OnSignal),
        ];

    void OnSignal(PosixSignalContext signal)
    {
        long now = Environment.TickCount64;
        long first = Interlocked.CompareExchange(ref firstRequestTime, now, 0);
        bool isFirstRequest = first == 0 || now - first < SameRequestMilliseconds;
        // Cancelling the signal keeps the process alive until the game has saved.
        signal.Cancel = isFirstRequest;
        // The display may close at the same moment, and any call to it would then end the process before it has saved.
        // So leave the window alone.
        World.Quitting -= GameWindow.Hide;
        World.RunOnMainThread(World.Quit);
    }

    public void Dispose()
    {
        foreach (PosixSignalRegistration registration in registrations)
            registration.Dispose();
    }
}
