namespace Vantorix.Engine;

/// <summary>
/// One sound being played. The game sets the wanted values, and the mixer follows on its own thread. Only the mixer
/// releases a voice.
/// </summary>
sealed class Voice
{
    /// <summary>Change of the volume per second that is just slow enough to avoid a click.</summary>
    const float ClickFreeChangePerSecond = 1 / 0.005f;

    /// <summary>Lower limit for calculating the speed of a fade, which would never end at a speed of 0.</summary>
    const float MinFadedGain = 0.01f;

    // Set when a sound begins.

    /// <summary>How many sounds this voice has begun, by which a <see cref="VoiceHandle"/> knows its own.</summary>
    public int PlayCount;

    /// <summary>Running number of the current sound among those of all voices. The oldest one has the lowest.</summary>
    public long PlayNumber;
    public SoundClip Clip = null!;
    public int Group;

    /// <summary>A random factor for the pitch, so that repeated sounds differ.</summary>
    public float PitchVariation = 1;

    // How loud the sound is on each side.
    public float LeftGain = 1;
    public float RightGain = 1;

    // The game may change these while the sound is playing.

    /// <summary>Whether the voice is playing a sound, even a paused one. The mixer ends it.</summary>
    public volatile bool IsBusy;

    /// <summary>Whether the sound is fading out.</summary>
    public volatile bool IsStopping;
    public volatile bool IsPaused;
    public bool Loops;
    public float Pitch;

    /// <summary>The volume that the game wants. The mixer multiplies it by that of the group and the side.</summary>
    public float TargetVolume;
    public float VolumeChangePerSecond;

    // The mixer updates these while the sound is playing.

    /// <summary>The next sample to play. A changed pitch leads to positions between two samples.</summary>
    public double Position;

    /// <summary>Follows the wanted volume gradually, to avoid clicks.</summary>
    public float CurrentVolume;

    /// <summary>The volume of the group at the last request of the device.</summary>
    public float GroupGain;

    public bool IsMusic => Group == AudioGroups.Music;

    /// <summary>Whether the sound goes on. A paused one does if it has to stop, so that it fades out.</summary>
    public bool IsAdvancing => IsBusy && (!IsPaused || IsStopping);

    public void Begin(SoundClip clip, int group, float volume, float pitch, bool loop, float fade, long playNumber)
    {
        PlayCount++;
        Clip = clip;
        Group = group;
        GroupGain = AudioGroups.Gains[group];
        TargetVolume = volume;
        Pitch = pitch;
        Loops = loop;
        // With a negative pitch, the clip is played backwards from its end.
        Position = pitch < 0 ? clip.Seconds * SoundClip.SampleRate - 1 : 0;
        CurrentVolume = fade > 0 ? 0 : volume;
        VolumeChangePerSecond = fade > 0 ? Math.Max(volume, MinFadedGain) / fade : ClickFreeChangePerSecond;
        PlayNumber = playNumber;
        IsStopping = false;
        IsPaused = false;
        IsBusy = true;
    }

    public void Stop(float fade)
    {
        VolumeChangePerSecond = fade > 0 ? Math.Max(CurrentVolume, MinFadedGain) / fade : ClickFreeChangePerSecond;
        IsStopping = true;
    }

    /// <summary>Advances the sound without playing it. Returns false when it has ended.</summary>
    public bool AdvanceSilently(double frames)
    {
        if (IsStopping)
            return false;
        Position += frames * Pitch;
        double end = (double)Clip.Seconds * SoundClip.SampleRate;
        if (Position >= 0 && Position < end)
            return true;
        if (!Loops || end < 1)
            return false;
        Position -= Math.Floor(Position / end) * end;
        return true;
    }
}

/// <summary>Refers to one sound played by a voice, and has no effect on a later one that reuses the voice.</summary>
readonly struct VoiceHandle(Voice? voice)
{
    readonly Voice? voice = voice;
    readonly int playCount = voice?.PlayCount ?? 0;

    public bool IsPlaying => LiveVoice is { IsPaused: false, IsStopping: false };

    Voice? LiveVoice => voice is { IsBusy: true } && voice.PlayCount == playCount ? voice : null;

    public void Set(float volume, float pitch, bool loop)
    {
        if (LiveVoice is not { } live)
            return;
        live.TargetVolume = volume;
        live.Pitch = pitch;
        live.Loops = loop;
    }

    public void Pause(bool paused)
    {
        if (LiveVoice is { } live)
            live.IsPaused = paused;
    }

    public void Stop(float fade = 0) => LiveVoice?.Stop(fade);
}
