namespace Vantorix.Engine;

enum Waveform
{
    Sine,
    Triangle,
    Saw,
    Square,
    Noise,
}

/// <summary>One oscillator with its own envelope and filter. Sounds and instruments are stacks of these.</summary>
sealed class SoundLayer(Waveform wave)
{
    public readonly Waveform Waveform = wave;
    public GlidingValue? Pitch;
    public GlidingValue TuneSemitones = GlidingValue.Zero;
    public float Gain = 1;
    public float Attack = 0.002f;
    public float Hold;
    public float Decay = 0.2f;
    public float SustainLevel;
    public float Release = 0.05f;
    public GlidingValue? Lowpass;
    public GlidingValue? Highpass;
    public GlidingValue? Bandpass;
    public float Resonance = 0.7f;
    public float ModulationRatio;
    public GlidingValue ModulationDepth = GlidingValue.Zero;
    public float VibratoRate;
    public float VibratoDepth;
    public float TremoloRate;
    public float TremoloDepth;
    public float PulseWidth = 0.5f;
    public int UnisonVoiceCount = 1;
    public float DetuneCents = 12;
    public float StereoWidth = 0.6f;
    public float Pan;
    public float Distortion;
    public float[] StartTimes = [0];
    public int[] Melody = [];

    /// <summary>
    /// Returns the seconds until silence for a key held for <paramref name="gate"/> seconds. A layer without sustain
    /// fades by itself.
    /// </summary>
    public float SecondsUntilSilence(float gate) =>
        SustainLevel > 0 ? gate + Release : Math.Min(Attack + Hold + Decay, gate + Release);

    /// <summary>Seconds for which the key is held by default.</summary>
    public float DefaultNoteSeconds => Attack + Hold + Decay;

    /// <summary>Returns the volume at a time, for a key held for <paramref name="gate"/> seconds.</summary>
    public float VolumeAt(float time, float gate)
    {
        float level = HeldVolumeAt(Math.Min(time, gate));
        if (time <= gate)
            return level;
        float remaining = 1 - (time - gate) / Release;
        return remaining > 0 ? level * remaining * remaining : 0;
    }

    /// <summary>Returns the volume while the key is held.</summary>
    float HeldVolumeAt(float time)
    {
        if (time < Attack)
            return time / Attack;
        time -= Attack + Hold;
        if (time <= 0)
            return 1;
        float remaining = Math.Max(0, 1 - time / Decay);
        return SustainLevel + (1 - SustainLevel) * remaining * remaining * remaining;
    }
}
