using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>
/// Plays the engine's mix on the sound device, and stays silent while there is none. The device asks for samples
/// whenever it needs more. Some devices never ask again after the machine has slept or a cable was pulled, so a device
/// that is silent for too long is closed, and the system's present one is opened.
/// </summary>
public sealed unsafe class AudioDevice : IAudioDevice
{
    const int BufferFrames = 1024;
    const int BitsPerSample = 32;
    const int Channels = 2;

    /// <summary>Time between two checks whether the device still asks for samples.</summary>
    const int CheckMilliseconds = 1000;

    /// <summary>Longest wait for the device to close when the game ends.</summary>
    const int MaxCloseMilliseconds = 1000;

    /// <summary>
    /// Checks in a row that must find the device silent before it is reopened for the first time. Most devices recover
    /// by themselves.
    /// </summary>
    const int MinSilentChecks = 5;

    /// <summary>That number of checks doubles with every reopening that does not help, up to this one.</summary>
    const int MaxSilentChecks = 60;

    // These two are static, because the device can only call a static method.

    /// <summary>Writes the engine's mix into the device's buffer.</summary>
    static AudioFill? fill;

    /// <summary>When the device last asked for samples. At the start, this seems long ago.</summary>
    static long lastRequestTime = -CheckMilliseconds;

    readonly ManualResetEventSlim closeEvent = new();
    AudioStream stream;
    Thread? watchThread;
    int rate;

    /// <summary>Whether the device has asked for samples within the last second.</summary>
    public bool IsPlaying => Environment.TickCount64 - Volatile.Read(ref lastRequestTime) < CheckMilliseconds;

    public void Open(int rate, AudioFill fill)
    {
        this.rate = rate;
        AudioDevice.fill = fill;
        watchThread = new(WatchDevice) { IsBackground = true, Name = "Sound device" };
        watchThread.Start();
    }

    /// <summary>Runs on its own thread, because a hanging sound system would freeze the game.</summary>
    void WatchDevice()
    {
        int silentChecks = 0;
        int checksBeforeReopening = MinSilentChecks;
        StartStream();
        while (!closeEvent.Wait(CheckMilliseconds))
        {
            if (IsPlaying)
            {
                silentChecks = 0;
                checksBeforeReopening = MinSilentChecks;
                continue;
            }
            silentChecks++;
            if (silentChecks < checksBeforeReopening)
                continue;
            StopStream();
            StartStream();
            silentChecks = 0;
            checksBeforeReopening = Math.Min(2 * checksBeforeReopening, MaxSilentChecks);
        }
        StopStream();
    }

    /// <summary>Opens the device if there is one, and starts the stream.</summary>
    void StartStream()
    {
        if (!MayHaveDevice())
            return;
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
            return;
        Volatile.Write(ref lastRequestTime, Environment.TickCount64);
        Raylib.SetAudioStreamBufferSizeDefault(BufferFrames);
        stream = Raylib.LoadAudioStream((uint)rate, BitsPerSample, Channels);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.PlayAudioStream(stream);
    }

    /// <summary>
    /// Closes the device. If the Linux sound server has died, raylib waits for it forever here, and the game stays
    /// silent until it is restarted.
    /// </summary>
    void StopStream()
    {
        if (!Raylib.IsAudioDeviceReady())
            return;
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }

    /// <summary>
    /// Whether there may be a sound device. Asked first, because each failed attempt to open one fills the terminal
    /// with errors of the sound system.
    /// </summary>
    static bool MayHaveDevice()
    {
        const string Devices = "/dev/snd";
        if (!OperatingSystem.IsLinux())
            return true;
        if (Directory.Exists(Devices) && Directory.EnumerateFiles(Devices, "pcm*p", new EnumerationOptions()).Any())
            return true;
        // Without a device of its own, the machine may still reach a sound server.
        bool isServerConfigured =
            Environment.GetEnvironmentVariable("PULSE_SERVER") != null
            || Environment.GetEnvironmentVariable("ALSA_CONFIG_PATH") != null;
        string runtimeFolder = Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "/";
        return isServerConfigured || File.Exists(Path.Combine(runtimeFolder, "pulse", "native"));
    }

    /// <summary>Called by the device, on a thread of its own, when it needs samples.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(void* frames, uint count)
    {
        Volatile.Write(ref lastRequestTime, Environment.TickCount64);
        Span<float> samples = new(frames, (int)count * Channels);
        try
        {
            fill?.Invoke(samples);
        }
        catch (Exception error)
        {
            samples.Clear();
            fill = null;
            Log.Exception(error);
        }
    }

    /// <summary>
    /// Waits only briefly, because some devices never close: the process would stay alive and keep the device open for
    /// the next start.
    /// </summary>
    public void Close()
    {
        fill = null;
        closeEvent.Set();
        watchThread?.Join(MaxCloseMilliseconds);
    }
}
