namespace Vantorix.Engine;

enum Wave
{
    Sine,
    Triangle,
    Saw,
    Square,
    Noise,
}

/// <summary>One oscillator with its own envelope and filter. Sounds and instruments are stacks of these.</summary>
sealed class Layer(Wave wave)
{
    public readonly Wave Wave = wave;
    public Slide? Pitch;
    public Slide Tune = Slide.Zero;
    public float Gain = 1;
    public float Attack = 0.002f;
    public float Hold;
    public float Decay = 0.2f;
    public float Sustain;
    public float Release = 0.05f;
    public Slide? Lowpass;
    public Slide? Highpass;
    public Slide? Bandpass;
    public float Q = 0.7f;
    public float FmRatio;
    public Slide FmIndex = Slide.Zero;
    public float VibratoRate;
    public float VibratoDepth;
    public float TremoloRate;
    public float TremoloDepth;
    public float Duty = 0.5f;
    public int Unison = 1;
    public float Detune = 12;
    public float Width = 0.6f;
    public float Pan;
    public float Drive;
    public float[] StartTimes = [0];
    public int[] Melody = [];

    /// <summary>
    /// Returns the seconds until silence for a key held for <paramref name="gate"/> seconds. A layer without sustain
    /// fades by itself.
    /// </summary>
    public float Length(float gate) => Sustain > 0 ? gate + Release : Math.Min(Attack + Hold + Decay, gate + Release);

    /// <summary>Seconds for which the key is held by default.</summary>
    public float DefaultGate => Attack + Hold + Decay;

    /// <summary>Returns the volume at a time, for a key held for <paramref name="gate"/> seconds.</summary>
    public float Envelope(float time, float gate)
    {
        float level = Open(Math.Min(time, gate));
        if (time <= gate)
            return level;
        float remaining = 1 - (time - gate) / Release;
        return remaining > 0 ? level * remaining * remaining : 0;
    }

    /// <summary>Returns the volume while the key is held.</summary>
    float Open(float time)
    {
        if (time < Attack)
            return time / Attack;
        time -= Attack + Hold;
        if (time <= 0)
            return 1;
        float remaining = Math.Max(0, 1 - time / Decay);
        return Sustain + (1 - Sustain) * remaining * remaining * remaining;
    }
}
