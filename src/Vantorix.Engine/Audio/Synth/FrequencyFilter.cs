namespace Vantorix.Engine;

/// <summary>
/// Lets only low, only high, or only middle frequencies through. Its cutoff frequency may change while it runs. This is
/// the usual "state variable filter", which keeps two values from one sample to the next.
/// </summary>
struct FrequencyFilter
{
    const float MinCutoff = 15;
    const float MaxCutoff = SoundClip.SampleRate * 0.45f;

    // Factors that follow from the cutoff frequency.
    float bandFeedback;
    float bandInput;
    float lowInput;
    float damping;

    // The two values that it keeps.
    float lowState;
    float bandState;

    /// <summary>Sets the cutoff frequency, and how much the filter emphasises the frequencies around it.</summary>
    public void SetCutoff(float cutoff, float resonance)
    {
        float g = MathF.Tan(MathF.PI * Math.Clamp(cutoff, MinCutoff, MaxCutoff) / SoundClip.SampleRate);
        damping = 1 / resonance;
        bandFeedback = 1 / (1 + g * (g + damping));
        bandInput = g * bandFeedback;
        lowInput = g * bandInput;
    }

    public float ApplyLowPass(float input)
    {
        FilterSample(input, out float lowpass, out _);
        return lowpass;
    }

    public float ApplyBandPass(float input)
    {
        FilterSample(input, out _, out float bandpass);
        return bandpass * damping;
    }

    public float ApplyHighPass(float input)
    {
        FilterSample(input, out float lowpass, out float bandpass);
        return input - damping * bandpass - lowpass;
    }

    void FilterSample(float input, out float lowpass, out float bandpass)
    {
        float difference = input - lowState;
        bandpass = bandFeedback * bandState + bandInput * difference;
        lowpass = lowState + bandInput * bandState + lowInput * difference;
        bandState = 2 * bandpass - bandState;
        lowState = 2 * lowpass - lowState;
    }
}
