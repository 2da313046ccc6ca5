namespace Vantorix.Engine;

/// <summary>Asks for the next frames: left and right by turns, -1 to 1. Runs on the sound device's own thread.</summary>
public delegate void AudioFill(Span<float> frames);

/// <summary>A sound device. The engine mixes; the device only plays what it is given.</summary>
public interface IAudioBackend
{
    /// <summary>False while there is no device, or it is gone: the game then runs on silently.</summary>
    bool IsPlaying { get; }

    void Open(int rate, AudioFill fill);

    void Close();
}
