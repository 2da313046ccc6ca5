using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>Logging out, shutting down or Ctrl+C end the game as its close button does: everything is written first. Asked twice, it ends at once.</summary>
sealed class EndSignals : IDisposable
{
    readonly PosixSignalRegistration[] heard;
    bool isAsked;

    public EndSignals() => heard = [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP }.Select(s => PosixSignalRegistration.Create(s, Hear))];

    void Hear(PosixSignalContext signal)
    {
        signal.Cancel = !isAsked;
        isAsked = true;
        World.RunOnMainThread(World.Quit);
    }

    public void Dispose() => Array.ForEach(heard, static h => h.Dispose());
}
