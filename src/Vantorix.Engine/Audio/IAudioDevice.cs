namespace Vantorix.Engine;

/// <summary>
/// Requests the next frames: interleaved left and right samples from -1 to 1. Runs on the sound device's own thread.
/// </summary>
public delegate void AudioFill(Span<float> frames);

/// <summary>A sound device. The engine mixes; the device only plays what it is given.</summary>
public interface IAudioDevice
{
    /// <summary>Whether a device is available. Without one the game runs on silently.</summary>
    bool IsPlaying { get; }

    void Open(int rate, AudioFill fill);

    void Close();
}
