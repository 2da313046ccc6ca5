namespace Vantorix.Engine;

/// <summary>
/// Lets only low, only high, or only middle frequencies through. Its cutoff frequency may change while it runs. This is
/// the usual "state variable filter": it divides the input into high, band (middle) and low, where
/// <para>high = input - damping * band - low</para>
/// <para>band = sum of all high * rate</para>
/// <para>low = sum of all band * rate</para>
/// The sums react too slowly to high frequencies, and the more so, the lower the rate is.
/// </summary>
struct FrequencyFilter
{
    const float MinCutoff = 15;
    const float MaxCutoff = SoundClip.SampleRate * 0.45f;

    float damping;

    // Since high, band and low depend on each other, the equations above were solved for band and low. These are the
    // factors in the solution: for the last sum of band, and for what the input adds to band and to low.
    float bandFeedback;
    float bandInput;
    float lowInput;

    // The two sums up to the last sample.
    float lowState;
    float bandState;

    /// <summary>Sets the cutoff frequency, and how much the filter emphasises the frequencies around it.</summary>
    public void SetCutoff(float cutoff, float resonance)
    {
        float rate = MathF.Tan(MathF.PI * Math.Clamp(cutoff, MinCutoff, MaxCutoff) / SoundClip.SampleRate);
        damping = 1 / resonance;
        bandFeedback = 1 / (1 + rate * (rate + damping));
        bandInput = rate * bandFeedback;
        lowInput = rate * bandInput;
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
        // Each sample counts half for its own result, and half for the next one.
        bandState = 2 * bandpass - bandState;
        lowState = 2 * lowpass - lowState;
    }
}
