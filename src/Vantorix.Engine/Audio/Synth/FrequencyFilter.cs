namespace Vantorix.Engine;

/// <summary>
/// A state variable filter: low-pass, high-pass or band-pass. Its cutoff frequency may change while it runs.
/// </summary>
struct FrequencyFilter
{
    float bandFeedback;
    float bandInput;
    float lowInput;
    float damping;
    float lowState;
    float bandState;

    public void SetCutoff(float cutoff, float q)
    {
        float g = MathF.Tan(MathF.PI * Math.Clamp(cutoff, 15, SoundClip.SampleRate * 0.45f) / SoundClip.SampleRate);
        damping = 1 / q;
        bandFeedback = 1 / (1 + g * (g + damping));
        bandInput = g * bandFeedback;
        lowInput = g * bandInput;
    }

    void FilterSample(float input, out float lowpass, out float bandpass)
    {
        float v3 = input - lowState;
        bandpass = bandFeedback * bandState + bandInput * v3;
        lowpass = lowState + bandInput * bandState + lowInput * v3;
        bandState = 2 * bandpass - bandState;
        lowState = 2 * lowpass - lowState;
    }

    public float LowPass(float input)
    {
        FilterSample(input, out float lowpass, out _);
        return lowpass;
    }

    public float BandPass(float input)
    {
        FilterSample(input, out _, out float bandpass);
        return bandpass * damping;
    }

    public float HighPass(float input)
    {
        FilterSample(input, out float lowpass, out float bandpass);
        return input - damping * bandpass - lowpass;
    }
}
