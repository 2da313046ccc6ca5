using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>Feeds the engine's mix to the sound device. A machine without one plays silently.</summary>
public sealed unsafe class WindowSound : IAudioBackend
{
    const int BufferFrames = 1024;

    /// <summary>In milliseconds.</summary>
    const int Goodbye = 1000;

    static AudioFill? fill;
    AudioStream stream;

    public bool Open(int rate, AudioFill fill)
    {
        if (!MayHaveDevice())
            return false;
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
            return false;
        WindowSound.fill = fill;
        Raylib.SetAudioStreamBufferSizeDefault(BufferFrames);
        stream = Raylib.LoadAudioStream((uint)rate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.PlayAudioStream(stream);
        return true;
    }

    /// <summary>Trying in vain would fill the terminal with the sound system's complaints.</summary>
    static bool MayHaveDevice() =>
        !OperatingSystem.IsLinux()
        || Directory.Exists("/dev/snd")
        || Environment.GetEnvironmentVariable("PULSE_SERVER") != null
        || Environment.GetEnvironmentVariable("ALSA_CONFIG_PATH") != null
        || File.Exists(Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "/", "pulse", "native"));

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(void* frames, uint count)
    {
        Span<float> into = new(frames, (int)count * 2);
        try
        {
            fill?.Invoke(into);
        }
        catch (Exception error)
        {
            into.Clear();
            fill = null;
            Log.Exception(error);
        }
    }

    /// <summary>The library waits for a device that is gone, and some never answer: the game would not end, and the next one find it still open.</summary>
    public void Close()
    {
        fill = null;
        Task.Run(End).Wait(Goodbye);
    }

    void End()
    {
        if (!Raylib.IsAudioDeviceReady())
            return;
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }
}
