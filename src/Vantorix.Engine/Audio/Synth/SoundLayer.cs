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

    /// <summary>Width of the peaks of a square wave, as a share of each wave.</summary>
    public float PulseWidth = 0.5f;

    /// <summary>A frequency that replaces that of the note.</summary>
    public GlidingValue? Pitch;
    public GlidingValue TuneSemitones = GlidingValue.Zero;

    /// <summary>The volume, as a factor.</summary>
    public float Gain = 1;

    // While the key is held, the volume rises to 1 (attack), stays there (hold) and falls (decay) to the sustain level,
    // a share of 1. Then it falls to 0 (release). All but that level are in seconds.
    public float Attack = 0.002f;
    public float Hold;
    public float Decay = 0.2f;
    public float SustainLevel;
    public float Release = 0.05f;

    // The cutoff frequencies of the filters in use, and how much they emphasise the frequencies around them.
    public GlidingValue? Lowpass;
    public GlidingValue? Highpass;
    public GlidingValue? Bandpass;
    public float Resonance = 0.7f;

    // A second wave that bends this one: its frequency as a factor of this one's, and how far it bends it.
    public float ModulationRatio;
    public GlidingValue ModulationDepth = GlidingValue.Zero;

    // Vibrato moves the pitch up and down, by a depth in semitones. Tremolo lowers the volume by up to a share of it.
    // The rates are in waves per second.
    public float VibratoRate;
    public float VibratoDepth;
    public float TremoloRate;
    public float TremoloDepth;

    // The same wave several times, each a little out of tune and at another place from left to right.
    public int UnisonVoiceCount = 1;
    public float DetuneCents = 12;
    public float StereoWidth = 0.6f;

    /// <summary>From -1 (left) to 1 (right).</summary>
    public float Pan;

    /// <summary>0 is none. Higher values make the sound rougher.</summary>
    public float Distortion;

    /// <summary>When each tone begins, in seconds.</summary>
    public float[] StartTimes = [0];

    /// <summary>The note of each tone, in turn. If it is empty, all have the same pitch.</summary>
    public int[] Melody = [];

    /// <summary>
    /// Returns the seconds from the press of a key until silence. A layer without sustain fades even while the key is
    /// held.
    /// </summary>
    public float GetSecondsUntilSilence(float heldSeconds) =>
        SustainLevel > 0 ? heldSeconds + Release : Math.Min(Attack + Hold + Decay, heldSeconds + Release);

    /// <summary>Seconds for which the key is held by default.</summary>
    public float DefaultNoteSeconds => Attack + Hold + Decay;

    /// <summary>Returns the volume at a time, for a key held for <paramref name="heldSeconds"/> seconds.</summary>
    public float GetVolume(float time, float heldSeconds)
    {
        float level = GetHeldVolume(Math.Min(time, heldSeconds));
        if (time <= heldSeconds)
            return level;
        float remaining = 1 - (time - heldSeconds) / Release;
        return remaining > 0 ? level * remaining * remaining : 0;
    }

    /// <summary>Returns the volume while the key is held.</summary>
    float GetHeldVolume(float time)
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
