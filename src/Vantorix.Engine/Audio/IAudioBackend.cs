namespace Vantorix.Engine;

/// <summary>Asks for the next frames: left and right by turns, -1 to 1. Runs on the sound device's own thread.</summary>
public delegate void AudioFill(Span<float> frames);

/// <summary>A sound device. The engine mixes; the device only plays what it is given.</summary>
public interface IAudioBackend
{
    /// <summary>False when there is no device: the game then runs on silently.</summary>
    bool Open(int rate, AudioFill fill);

    void Close();
}
