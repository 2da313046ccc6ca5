using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>
/// Feeds the engine's mix to the sound device. A machine without one plays silently until it gets one. Many a device never asks again
/// once the machine has slept or its cable was pulled: it is closed, and the one that is there now opened.
/// </summary>
public sealed unsafe class WindowSound : IAudioBackend
{
    const int BufferFrames = 1024;

    /// <summary>In milliseconds: between two looks, and how long the last device may take to close.</summary>
    const int Look = 1000, Goodbye = 1000;

    /// <summary>In looks: how long a silent device is left alone, for most find another way by themselves. Each try in vain doubles it.</summary>
    const int Least = 5, Most = 60;

    static AudioFill? fill;
    static long asked = -Look;
    readonly ManualResetEventSlim isOver = new();
    AudioStream stream;
    Thread? keeper;
    int rate;

    public bool IsPlaying => Environment.TickCount64 - Volatile.Read(ref asked) < Look;

    public void Open(int rate, AudioFill fill)
    {
        (this.rate, WindowSound.fill) = (rate, fill);
        keeper = new(Keep) { IsBackground = true, Name = "Sound device" };
        keeper.Start();
    }

    /// <summary>Beside the game: a sound system that hangs would stop it.</summary>
    void Keep()
    {
        Begin();
        for (int silent = 0, patience = Least; !isOver.Wait(Look);)
        {
            if (IsPlaying)
            {
                (silent, patience) = (0, Least);
            }
            else if (++silent >= patience)
            {
                End();
                Begin();
                (silent, patience) = (0, Math.Min(2 * patience, Most));
            }
        }
        End();
    }

    void Begin()
    {
        if (!MayHaveDevice())
            return;
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
            return;
        Volatile.Write(ref asked, Environment.TickCount64);
        Raylib.SetAudioStreamBufferSizeDefault(BufferFrames);
        stream = Raylib.LoadAudioStream((uint)rate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.PlayAudioStream(stream);
    }

    /// <summary>Where Linux's sound system has ended, the library waits for it forever: until the next start nothing is heard.</summary>
    void End()
    {
        if (!Raylib.IsAudioDeviceReady())
            return;
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }

    /// <summary>Trying in vain would fill the terminal with the sound system's complaints.</summary>
    static bool MayHaveDevice() =>
        !OperatingSystem.IsLinux()
        || (Directory.Exists("/dev/snd") && Directory.EnumerateFiles("/dev/snd", "pcm*p", new EnumerationOptions()).Any())
        || Environment.GetEnvironmentVariable("PULSE_SERVER") != null
        || Environment.GetEnvironmentVariable("ALSA_CONFIG_PATH") != null
        || File.Exists(Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "/", "pulse", "native"));

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(void* frames, uint count)
    {
        Volatile.Write(ref asked, Environment.TickCount64);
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

    /// <summary>Some devices never close: the game would not end, and the next one find it still open.</summary>
    public void Close()
    {
        fill = null;
        isOver.Set();
        keeper?.Join(Goodbye);
    }
}
